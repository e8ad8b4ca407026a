import { __, context, pubsub } from '../../../framework';
import { report } from '../../analytics';
import { MessageModalView } from './MessageModalView';

/** The sign-in with Apple has run out. */
export class MessageLogoutAppleModalView extends MessageModalView {
  protected text = __(
    "La tua sessione è scaduta, premi 'continua' per eseguire nuovamente il login",
  );
  protected label = __('Continua');

  static open() {
    context.viewstack.pushView(new MessageLogoutAppleModalView(), { animated: true });
  }

  addClass() {
    return 'message-upgrade-modal message-logout-apple';
  }

  protected onTap() {
    const { auth, loadingScreen, viewstack } = context;
    // Several requests may have found out, and each has opened one.
    viewstack.popViewFromClassType(MessageLogoutAppleModalView);
    loadingScreen.show();
    auth.appleSignInLogin((error, token) => {
      loadingScreen.hide();
      if (error) pubsub.trigger('error', error);
      else if (token) report('login', { method: 'apple' });
    });
  }
}
