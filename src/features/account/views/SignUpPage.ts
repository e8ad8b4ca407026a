import { __, type PageViewOptions } from '#framework';
import { createPageBar, report } from '#shell';
import { Signup } from '../models/Signup';
import { FormPage } from './FormPage';
import { FormSignUpView } from './FormSignUpView';

/** Makes an account, and signs its owner in. */
export class SignUpPage extends FormPage {
  constructor(options: PageViewOptions) {
    super(options);
    this.addSubView('navigationBar', createPageBar(this, { center: __('Registrati') }));
    this.addSubView('form', new FormSignUpView({ model: new Signup(), state: this.state }));
    report('screenView', { screenType: 'signupPage', screenName: 'sign up' });
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    report('signup', { data: { type: 'std' }, method: 'Zelvaro' });
  }
}
