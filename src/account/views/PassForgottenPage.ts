/*
 * Shows the form for a forgotten password on a page of its own, which leaves the stack when the
 * form triggers "sent". The form is built in the constructor, with the address to begin with if
 * the caller has one, and joins the page at the first render.
 */
import { __, PageView, type PageViewOptions } from '../../framework';
import { createPageBar } from '../../shell';
import { FormPassForgottenView } from './FormPassForgottenView';
import './accountForms.css';

interface PassForgottenPageOptions extends PageViewOptions {
  /** The address to begin with. */
  userName?: string;
}

/** Has a mail sent to a shopper who has forgotten the password. */
export class PassForgottenPage extends PageView {
  private form: FormPassForgottenView;

  constructor({ userName, ...options }: PassForgottenPageOptions) {
    super(options);
    this.form = new FormPassForgottenView({ userName });
    this.listenTo(this.form, 'sent', () => this.viewstack.popView(this, { animated: true }));
    this.addSubView('form', this.form);
    this.addSubView('navigationBar', createPageBar(this, { center: __('Recupero password') }));
  }

  addClass() {
    return 'account-page overflow-scroll';
  }

  onBeforeActivate(isPush: boolean, animated: boolean) {
    super.onBeforeActivate(isPush, animated);
    this.state?.trigger('navigationbar:color', 'C0');
  }

  onRender(rendered: boolean) {
    // Later renders leave the form's element where it is, so they don't append it a second time.
    if (!rendered) this.el.append(this.form.render().el);
  }
}
