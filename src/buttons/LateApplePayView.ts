import { AppView, device } from '#framework';
import type { Product } from '../features/catalogue/models/Product';
import type { ButtonApplePayViewOptions } from './ButtonApplePayView';

/** Only comes to a phone that has a wallet. */
let buttonCode: typeof import('./ButtonApplePayView') | undefined;

/** The place of the wallet's button, which may come later than the view around it. */
export class LateApplePayView extends AppView<Product> {
  /** Whoever calls this in time has the button at once, and nothing moves when it comes. */
  static async prepare() {
    if (device.isIos()) buttonCode ??= await import('./ButtonApplePayView');
  }

  constructor(private choices: ButtonApplePayViewOptions) {
    super();
    this.el.style.display = 'contents'; // elsewhere nothing is there
  }

  onRender(rendered: boolean) {
    if (!rendered && device.isIos()) this.showButton();
  }

  private async showButton() {
    if (!buttonCode) await LateApplePayView.prepare().catch(() => {}); // other ways to pay remain
    if (!buttonCode || this.destroyed) return;
    const button = new buttonCode.ButtonApplePayView(this.choices);
    this.addSubView('button', button);
    this.el.append(button.el);
    button.renderNow();
  }
}
