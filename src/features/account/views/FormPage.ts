import { type BaseView, PageView } from '#framework';
import './accountForms.css';

/** A page about the shopper's account: the sub-view "form" under a quiet bar. */
export class FormPage extends PageView {
  protected barColor = 'C0';

  addClass() {
    return 'account-page overflow-scroll';
  }

  onRender(rendered: boolean) {
    if (!rendered) this.el.append(this.getSubView<BaseView>('form')!.render().el);
  }
}
