/*
 * Wraps the registration form in a page and reports its use. The constructor gives the form a new,
 * empty model and the page's own state; the first render puts the form into the page.
 */
import { __, PageView, type PageViewOptions } from '../../framework';
import { createPageBar, report } from '../../shell';
import { Signup } from '../models/Signup';
import { FormSignUpView } from './FormSignUpView';
import './accountForms.css';

/** Makes an account, and signs its owner in. */
export class SignUpPage extends PageView {
  private form: FormSignUpView;

  constructor(options: PageViewOptions) {
    super(options);
    this.form = new FormSignUpView({ model: new Signup(), state: this.state });
    this.addSubView('form', this.form);
    this.addSubView('navigationBar', createPageBar(this, { center: __('Registrati') }));
    // Stands in the constructor, so a page counts as one screen view however often it renders.
    report('screenView', { screenType: 'signupPage', screenName: 'sign up' });
  }

  addClass() {
    return 'account-page overflow-scroll';
  }

  onBeforeActivate(isPush: boolean, animated: boolean) {
    super.onBeforeActivate(isPush, animated);
    this.state?.trigger('navigationbar:color', 'C0');
  }

  onRender(rendered: boolean) {
    if (!rendered) this.el.append(this.form.render().el);
    report('signup', { data: { type: 'std' }, method: 'Zelvaro' });
  }
}
