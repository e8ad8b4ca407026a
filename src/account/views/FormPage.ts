import { type BaseView, PageView } from '../../framework';
import './accountForms.css';

/** A page about the shopper's account: the sub-view "form" under a quiet bar. */
export class FormPage extends PageView {
  addClass() {
    return 'account-page overflow-scroll';
  }

  onBeforeActivate(isPush: boolean, animated: boolean) {
    super.onBeforeActivate(isPush, animated);
    this.state?.trigger('navigationbar:color', 'C0');
  }

  onRender(rendered: boolean) {
    if (!rendered) this.el.append(this.getSubView<BaseView>('form')!.render().el);
  }
}
