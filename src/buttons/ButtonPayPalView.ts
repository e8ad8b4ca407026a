import { html, nothing } from 'lit-html';
import { __, type BaseViewOptions, context } from '#framework';
import { screens } from '#shell';
import type { Cart } from '../features/cart/models/Cart';
import type { Product } from '../features/catalogue/models/Product';
import { ButtonView } from './ButtonView';
import './ButtonPayPalView.css';

interface ButtonPayPalViewOptions extends BaseViewOptions<Product> {
  /** What is bought: a cart, or else one piece of the product. */
  cart?: Cart;
  /** The first step of the checkout was reported before. */
  ignoreStep1?: boolean;
  textOnly?: boolean;
  iconFirst?: boolean;
  customClass?: string;
}

const logo = html`<i class="paypal-logo" aria-hidden="true"></i><b>PayPal</b>`;

/** Buys at once by PayPal, as long as the retailer offers that. */
export class ButtonPayPalView extends ButtonView<Product, ButtonPayPalViewOptions> {
  constructor(options: ButtonPayPalViewOptions) {
    super(options);
    if (options.customClass) this.el.classList.add(options.customClass);
    this.listenTo(context.configuration, 'change:paypalExpressEnabled', this.render);
  }

  addClass() {
    return 'button-paypal';
  }

  onRender() {
    const { textOnly, iconFirst } = this.options;
    const label = textOnly ? __('Cassa veloce PAYPAL') : __('Cassa veloce');
    const isBehind = !textOnly && !iconFirst;
    this.renderTemplate([
      iconFirst ? logo : nothing,
      html`<span>${label}</span>`,
      isBehind ? logo : nothing,
    ]);
    this.show();
  }

  show() {
    if (context.configuration.paypalExpress()) super.show();
    else this.hide();
  }

  pay() {
    const { cart, model: product, ignoreStep1 } = this.options;
    screens.payWithPayPalExpress?.({ cart, product, ignoreStep1 });
  }

  protected onTap() {
    this.pay();
  }
}
