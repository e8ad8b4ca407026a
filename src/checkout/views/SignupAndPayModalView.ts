import { SignupAndPayPage } from './SignupAndPayPage';
import { StepModalView } from './StepModalView';

/** Lets a guest make an account before a payment by wallet. No screen asks for it at present. */
export class SignupAndPayModalView extends StepModalView {
  constructor() {
    super({ event: 'signup', createPage: place => new SignupAndPayPage(place) });
  }

  static signupAndPay(callback: (isSignedUp: boolean) => void) {
    return new SignupAndPayModalView().ask('signup', callback);
  }
}
