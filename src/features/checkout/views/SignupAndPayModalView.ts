/*
 * Wraps the sign-up page in a step modal and reports through a callback whether an account was
 * made.
 */
import { SignupAndPayPage } from './SignupAndPayPage';
import { type StepModalOptions, StepModalView } from './StepModalView';

type Callback = (isSignedUp: boolean) => void;

/** Lets a guest make an account before a payment by wallet. Agreed names. */
export class SignupAndPayModalView extends StepModalView {
  constructor(options?: StepModalOptions) {
    // The event and page come after the caller's options, so these can't replace them.
    super({ ...options, event: 'signup', createPage: place => new SignupAndPayPage(place) });
  }

  static signupAndPay(
    options: StepModalOptions | Callback,
    callback: Callback = () => {},
  ): SignupAndPayModalView {
    // Allows the callback to be passed as the only argument.
    if (typeof options === 'function') return SignupAndPayModalView.signupAndPay({}, options);
    return new SignupAndPayModalView(options).ask('signup', callback);
  }
}
