/*
 * Shows the sign-in form and opens the pages for a forgotten password and for a new account. The
 * constructor ties three events of the form to the two private openers, and the first render calls
 * openSignUp itself when the options ask for registration.
 */
import { AppView, type BaseViewOptions } from '#framework';
import { openPage, report } from '#shell';
import { Login } from '../models/Password';
import { Signup } from '../models/Signup';
import { FormSignInView } from './FormSignInView';
import { PassForgottenPage } from './PassForgottenPage';
import { SignUpPage } from './SignUpPage';

interface SignInViewOptions extends BaseViewOptions {
  registration?: boolean;
}

/** The ways into the shop: the sign-in form, and what it leads to. */
export class SignInView extends AppView {
  declare options: SignInViewOptions;

  private form: FormSignInView;
  /**
   * Kept as long as the view, so a sign-up page opened a second time gets the same model as the
   * first.
   */
  private signup = new Signup();

  constructor(options: SignInViewOptions) {
    super(options);
    this.form = new FormSignInView({ model: new Login(), state: this.state });
    this.addSubView('form', this.form);
    this.listenTo(this.form, 'onPasswordForgotten', () => this.openPassForgotten());
    // Passed without a wrapper, so the first argument of the event arrives as userName; the arrow
    // function above drops whatever its event carries.
    this.listenTo(this.form, 'login:InvalidGrantError', this.openPassForgotten);
    this.listenTo(this.form, 'onSignUp', this.openSignUp);
    report('screenView', { screenType: 'signinPage', screenName: 'sign in' });
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    this.el.append(this.form.render().el);
    if (this.options.registration) this.openSignUp();
  }

  private openPassForgotten(userName?: string) {
    const { state, isTablet } = this;
    openPage(place => new PassForgottenPage({ ...place, userName, animated: !isTablet }), {
      state,
    });
  }

  private openSignUp() {
    const { state, isTablet, signup: model } = this;
    const options = { model, swipeBack: false, animated: !isTablet };
    openPage(place => new SignUpPage({ ...place, ...options }), { state });
  }
}
