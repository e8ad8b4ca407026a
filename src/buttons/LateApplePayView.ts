import type { Product } from '../catalogue/models/Product';
import { AppView, device } from '../framework';
import type { ButtonApplePayViewOptions } from './ButtonApplePayView';

/** The place of the wallet's button, whose code only comes to a phone that has a wallet. */
export class LateApplePayView extends AppView<Product> {
  constructor(private choices: ButtonApplePayViewOptions) {
    super();
    this.el.style.display = 'contents'; // elsewhere nothing is there
  }

  onRender(rendered: boolean) {
    if (!rendered && device.isIos()) this.showButton().catch(() => {}); // other ways to pay remain
  }

  private async showButton() {
    const { ButtonApplePayView } = await import('./ButtonApplePayView');
    if (this.destroyed) return;
    const button = new ButtonApplePayView(this.choices);
    this.addSubView('button', button);
    this.el.append(button.render().el);
  }
}
