import { context } from '#framework';
import { PageModalView, type SignInAnswer, type SignInOptions } from '#shell';
import { isSignedIn } from '../models/isSignedIn';
import { SignInPage } from './SignInPage';

/**
 * The dialog in which a shopper signs in or signs up. Triggers "login" with true once somebody is
 * signed in, and "close" when its close button is tapped.
 */
export class SignInModalView extends PageModalView {
  /**
   * Calls back once: whether somebody is signed in, and whether that was so before. Without a
   * sign-in the dialog stays away, and one that is open already answers everybody.
   */
  static requestSignIn(
    options: SignInOptions | SignInAnswer = {},
    callback: SignInAnswer = () => {},
  ): SignInModalView | undefined {
    if (typeof options === 'function') return SignInModalView.requestSignIn({}, options);
    const { viewstack } = context;
    if (isSignedIn()) {
      setTimeout(() => callback(true, true));
      return;
    }

    const openModal = viewstack.getFirstInstanceFromClassType(SignInModalView);
    const modal = openModal ?? new SignInModalView(options);
    // The first of the two counts: a dialog that has signed somebody in goes as well.
    const ending = new Promise<boolean>(resolve => {
      modal.once('login', resolve);
      modal.once('pop', () => resolve(false));
    });
    ending.then(isSignedIn => callback(isSignedIn, false));
    if (!openModal) viewstack.pushView(modal, { animated: true });
    return modal;
  }

  constructor({ registration = false }: SignInOptions = {}) {
    super({ createPage: place => new SignInPage({ ...place, registration }) });
    this.listenTo(this.state, 'close', this.onClose);
    this.listenTo(context.auth, 'login', this.onLogin);
  }

  addClass() {
    return 'sign-in';
  }

  onClose(event?: Event) {
    this.trigger('close', event);
    super.onClose(event);
  }

  private onLogin() {
    this.trigger('login', true);
    this.close();
  }
}
