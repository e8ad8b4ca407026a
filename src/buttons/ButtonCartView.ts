import { html, nothing } from 'lit-html';
import { __, type BaseViewOptions, context, pubsub } from '#framework';
import { loadCode, whileBusy } from '#shell';
import { openCart } from '../features/cart/models/loadCart';
import type { BaseProduct } from '../features/catalogue/models/BaseProduct';
import { ButtonView } from './ButtonView';
import './ButtonCartView.css';

export interface ButtonCartViewOptions extends BaseViewOptions<BaseProduct> {
  /** A big button says what it does, any other one only has its icon. */
  type?: 'big' | 'small';
  label?: string;
  /** In place of the label, as long as the product can only be ordered in advance. */
  labelPreOrder?: string;
  icon?: string;
  iconFirst?: boolean;
  customClass?: string;
  /** Whether the notice that follows leads to the cart. */
  clickable?: boolean;
  /** The screen on which the button stands, and whether that is the one in augmented reality. */
  analyticsScreenName?: string;
  ar?: boolean;
  /** The list in which the shopper has found the product. */
  itemListNameToCart?: string;
}

interface CartButton {
  icon: string;
  iconFirst?: boolean;
  /** Missing where there is only the icon. */
  label?: string;
}

const cartButton = ({ icon, iconFirst, label }: CartButton) => {
  const image = html`<i class=${icon} aria-hidden="true"></i>`;
  return html`
    ${iconFirst || label === undefined ? image : nothing}
    ${label === undefined ? nothing : html`<span class="button-cart-label">${label}</span>`}
    ${iconFirst || label === undefined ? nothing : image}`;
};

/**
 * Puts its product into the cart. Triggers "add" with the product after each attempt, and "cart:add"
 * once it is in the cart.
 */
export class ButtonCartView extends ButtonView<BaseProduct, ButtonCartViewOptions> {
  declare model: BaseProduct;

  constructor(options: ButtonCartViewOptions) {
    super(options);
    this.setDefaultOptions({
      type: 'small',
      labelPreOrder: __('Prenotalo subito'),
      icon: 'icon-cart',
      analyticsScreenName: 'productDetail',
      clickable: true,
      ar: false,
    });
  }

  addClass() {
    return 'button-cart';
  }

  onTap() {
    this.add();
  }

  async add(quantity?: number) {
    const { model, options } = this;
    const { clickable, analyticsScreenName: screenName, ar: fromAR } = options;
    const cart = await loadCode(openCart);
    if (!cart) return;
    const pieces = typeof quantity === 'number' ? quantity : 1;
    const circumstances = { screenName, fromAR, itemListName: options.itemListNameToCart };
    const line = await whileBusy(cart.add(model, pieces, circumstances));
    this.trigger('add', model);
    if (!line) return;
    pubsub.trigger('notify', model, { clickable });
    this.trigger('cart:add', model);
    context.vibrate();
  }

  /** The text stays as it was drawn first. */
  onRender(rendered: boolean) {
    if (!rendered) this.draw();
  }

  /** Takes another product, in a list that uses its cells in turn. */
  setModel(model: BaseProduct) {
    this.model = model;
    if (this.rendered) this.draw();
  }

  private draw() {
    const { type, icon, iconFirst, customClass, label, labelPreOrder } = this.options;
    const text = this.model.isPreOrder() ? labelPreOrder : label;
    const isBig = type === 'big';
    this.el.classList.toggle('button-cart-big', isBig);
    if (customClass) this.el.classList.add(customClass);
    this.el.ariaLabel = text || __('Aggiungi al carrello');
    this.renderTemplate(
      cartButton({ icon: icon!, iconFirst, label: isBig ? (text ?? '') : undefined }),
    );
  }
}
