import { __, PageView, type PageViewOptions } from '../../framework';
import { createPageBar } from '../../shell';
import { SignInView } from './SignInView';
import './accountForms.css';

interface SignInPageOptions extends PageViewOptions {
  /** Opens the form for new shoppers at once. */
  registration?: boolean;
}

/** The first page of the sign-in dialog. Triggers "close" with the tap on its close button. */
export class SignInPage extends PageView {
  private signIn: SignInView;

  constructor(options: SignInPageOptions) {
    super(options);
    const bar = createPageBar(this, {
      layout: 'modal',
      center: __('Accedi'),
      popViewOnBackButton: false, // the whole dialog goes
    });
    this.addSubView('navigationBar', bar);
    this.listenTo(bar, 'leftClick', event => {
      this.trigger('close', event);
      this.state!.trigger('close', event);
    });
    this.signIn = new SignInView({ state: this.state, registration: options.registration });
    this.addSubView('signIn', this.signIn);
  }

  addClass() {
    return 'account-page overflow-scroll';
  }

  onBeforeActivate(isPush: boolean, animated: boolean) {
    super.onBeforeActivate(isPush, animated);
    this.state?.trigger('navigationbar:color', 'C0');
  }

  onRender(rendered: boolean) {
    if (!rendered) this.el.append(this.signIn.render().el);
  }
}
