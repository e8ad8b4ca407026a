import { FormSignUpView } from '../../account';
import { Signup } from '../../account/models/Signup';
import { BeforePayPage, type BeforePayPageOptions } from './BeforePayPage';

/** Makes an account before a payment by wallet. Triggers "signup". Agreed name. */
export class SignupAndPayPage extends BeforePayPage {
  constructor(options: BeforePayPageOptions) {
    const { state } = options;
    const needs = { taxCode: true, vatCode: true, applePay: true };
    super(options, new FormSignUpView({ state, model: new Signup(), ...needs }), 'signup');
  }
}
