/*
 * Chooses which buying buttons suit the product's stock and price, and shows them in a fixed
 * order. A render first decides between a plain notice and buttons; the buttons are then named by
 * one method, and looked up or built by another from a table of factories. Built buttons stay as
 * subviews under their names, so later renders place the same elements again.
 */
import { html } from 'lit-html';
import {
  ButtonCartView,
  ButtonNotifyStockView,
  ButtonPayPalView,
  ButtonPurchaseInCombinationView,
  LateApplePayView,
} from '#buttons';
import { __, type BaseView } from '#framework';
import { NO_PRICE } from '../../catalogue/models/BaseProduct';
import { type ProductSectionOptions, ProductSectionView } from './ProductSectionView';
import './ProductPurchaseView.css';

/**
 * The keys double as subview names and give the ButtonName type, so a new button needs an entry
 * here and a place in listButtons.
 */
const buttons = {
  buttonApplePay: ({ model }: ProductPurchaseOptions) =>
    new LateApplePayView({ model, categoryId: model.getCategoryId() ?? undefined }),
  buttonPayPal: ({ model }: ProductPurchaseOptions) =>
    new ButtonPayPalView({ model, iconFirst: true, customClass: 'product-page-button' }),
  buttonPurchaseInCombination: ({ model }: ProductPurchaseOptions) => {
    const button = new ButtonPurchaseInCombinationView({ model });
    button.show();
    return button;
  },
  buttonNotifyStock: ({ model }: ProductPurchaseOptions) =>
    new ButtonNotifyStockView({ model, type: 'big', label: __('Notifica disponibilità') }),
  buttonBigCart: (options: ProductPurchaseOptions) =>
    new ButtonCartView({
      ...options,
      type: 'big',
      label: __('Aggiungi al carrello'),
      icon: 'nvt-icon-tool-cart',
      iconFirst: true,
    }),
};

export type ButtonName = keyof typeof buttons;

export interface ProductPurchaseOptions extends ProductSectionOptions {
  /** The list in which the shopper has found the product. */
  itemListNameToCart?: string;
}

/** The ways to buy the product, or to be told when that is possible again. */
export class ProductPurchaseView extends ProductSectionView {
  declare options: ProductPurchaseOptions;

  constructor(options: ProductPurchaseOptions) {
    super(options);
  }

  addClass() {
    return 'product-purchase';
  }

  onRender() {
    const { model } = this;
    // In stock but without a price: the notice stands in for the buttons, and none of them is
    // built.
    const isShownOnly = model.isInStock() && !model.hasPrice();
    this.renderTemplate(
      isShownOnly
        ? html`<p>${__(NO_PRICE)}</p>`
        : this.listButtons().map(name => this.getButton(name).el),
    );
  }

  /**
   * The first case that fits wins. Known stock that doesn't count as in stock gives the notify
   * button alone, and a product in stock that sells in combination gives that button alone. All
   * the rest, including a product whose stock() is falsy, gets PayPal and the cart, with Apple Pay
   * ahead of them when the model enables it.
   */
  protected listButtons(): ButtonName[] {
    const { model } = this;
    if (model.stock() && !model.isInStock()) return ['buttonNotifyStock'];
    if (model.isInStock() && model.purchaseInCombination()) return ['buttonPurchaseInCombination'];
    const wallet = model.get('applePayEnabled') ? (['buttonApplePay'] as const) : [];
    return [...wallet, 'buttonPayPal', 'buttonBigCart'];
  }

  /**
   * Creates a button on first use and afterwards returns the stored one, so a refresh of the
   * section doesn't build it anew.
   */
  private getButton(name: ButtonName) {
    if (!this.views.has(name)) {
      const button = this.createButton(name);
      this.addSubView(name, button);
      button.renderNow(); // the place of one that comes later would push the others away
    }
    return this.getSubView<BaseView>(name)!;
  }

  protected createButton(name: ButtonName): BaseView {
    const { model, options } = this;
    const { itemListNameToCart } = options;
    return buttons[name]({ model, itemListNameToCart });
  }
}
