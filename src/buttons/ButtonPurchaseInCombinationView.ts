import { html } from 'lit-html';
import { __, type BaseViewOptions } from '#framework';
import type { Product } from '../features/catalogue/models/Product';
import { ButtonView } from './ButtonView';
import './ButtonCartView.css';

export interface ButtonPurchaseInCombinationViewOptions extends BaseViewOptions<Product> {
  model: Product;
  label?: string;
}

/**
 * Stands in place of the cart button of a product that is only sold together with another one, and
 * leads to them both. Hidden until somebody shows it.
 */
export class ButtonPurchaseInCombinationView extends ButtonView<
  Product,
  ButtonPurchaseInCombinationViewOptions
> {
  declare model: Product;

  constructor(options: ButtonPurchaseInCombinationViewOptions) {
    super(options);
    options.label ??= __('Solo in abbinata');
    this.hide();
  }

  addClass() {
    return 'button-purchase-in-combination button-cart button-cart-big';
  }

  onRender() {
    this.renderTemplate(html`<span class="button-cart-label">${this.options.label}</span>`);
  }

  protected onTap() {
    const link = this.model.getUrlProductSellableOnlyOnBundle();
    if (link) window.handleOpenURL(link);
  }
}
