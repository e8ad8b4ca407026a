/*
 * A dialog that offers a new sign-in with Apple. A tap first takes all dialogs of this class off
 * the view stack, then wraps the callback of the sign-in in a promise and waits for it.
 */
import { __, context } from '#framework';
import { report } from '../../analytics';
import { whileBusy } from '../../whileBusy';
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

  protected async onTap() {
    // Several requests may have found out, and each has opened one.
    context.viewstack.popViewFromClassType(MessageLogoutAppleModalView);
    const signIn = new Promise((resolve, reject) => {
      context.auth.appleSignInLogin((error, token) => (error ? reject(error) : resolve(token)));
    });
    // Only a token counts as a login: a sign-in that is given up calls back with neither error nor
    // token, so the promise resolves to undefined.
    if (await whileBusy(signIn)) report('login', { method: 'apple' });
  }
}
