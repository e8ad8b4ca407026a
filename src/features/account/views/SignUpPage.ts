/*
 * Puts a navigation bar and the sign-up form on a page, both built in the constructor, with the
 * form working on the model and state of the page.
 */
import { __, type PageViewOptions } from '#framework';
import { createPageBar, report } from '#shell';
import type { Signup } from '../models/Signup';
import { FormPage } from './FormPage';
import { FormSignUpView } from './FormSignUpView';

/** Makes an account, and signs its owner in. */
export class SignUpPage extends FormPage {
  declare model: Signup;

  constructor(options: PageViewOptions<Signup>) {
    super(options);
    this.addSubView('navigationBar', createPageBar(this, { center: __('Registrati') }));
    const { model, state } = this;
    this.addSubView('form', new FormSignUpView({ model, state }));
    report('screenView', { screenType: 'signupPage', screenName: 'sign up' });
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    // Unlike the screen view, which the constructor reports once per page, this goes out at each
    // call of onRender.
    report('signup', { data: { type: 'std' }, method: 'Zelvaro' });
  }
}
