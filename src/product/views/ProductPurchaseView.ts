/*
 * Chooses which purchase buttons suit the state of the product and places them in the section. On
 * each render listButtons gives the names in their order on screen, and getButton creates a button
 * the first time its name comes up. Buttons are kept as subviews, so a product that changes state
 * and back gets its earlier button again.
 */
import { nothing, render } from 'lit-html';
import {
  ButtonCartView,
  ButtonNotifyStockView,
  ButtonPurchaseInCombinationView,
  LateApplePayView,
} from '../../buttons';
import type { Product } from '../../catalogue/models/Product';
import { __, type BaseView } from '../../framework';
import { later } from '../../shell';
import { type ProductSectionOptions, ProductSectionView } from './ProductSectionView';
import './ProductPurchaseView.css';

type CreateButton = (options: { model: Product }) => BaseView | undefined;

/**
 * Each entry is a function, so a button that is never listed is never built. The keys also serve
 * as the subview names.
 */
const buttons = {
  buttonApplePay: ({ model }: ProductPurchaseOptions) =>
    new LateApplePayView({ model, categoryId: model.getCategoryId() ?? undefined }),
  buttonPayPal: later<CreateButton>('buttons', 'ButtonPayPalView'),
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

type ButtonName = keyof typeof buttons;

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
    // A button that could not be made leaves an empty place, and the others still appear.
    render(
      this.listButtons().map(name => this.getButton(name)?.el ?? nothing),
      this.el,
    );
  }

  protected listButtons(): ButtonName[] {
    const { model } = this;
    // Asks for a known status as well: a product without one is not announced as sold out but
    // falls through to the usual three buttons.
    if (model.stock() && !model.isInStock()) return ['buttonNotifyStock'];
    // A product sold only in combination gets that single button in place of the direct ways to
    // pay.
    if (model.isInStock() && model.purchaseInCombination()) return ['buttonPurchaseInCombination'];
    return ['buttonApplePay', 'buttonPayPal', 'buttonBigCart'];
  }

  private getButton(name: ButtonName) {
    // Creating a button only when its name is missing keeps one instance per name across renders.
    if (!this.views.has(name)) {
      const { model, options } = this;
      const { itemListNameToCart } = options;
      const button = buttons[name]({ model, itemListNameToCart });
      // A creator may return undefined. Nothing is stored then, so the next render tries again.
      if (button) this.addSubView(name, button.render());
    }
    return this.getSubView<BaseView>(name);
  }
}
