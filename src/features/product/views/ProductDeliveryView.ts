/*
 * Draws how a product is delivered: a row for the home and, while the configuration allows pickup,
 * a row for the store with a button below it. The templates are plain functions; the view feeds
 * them and keeps one button, whose element it passes in again at each render. Each render first
 * shows or hides that button, depending on whether the product is for sale. A change of
 * `storePickupEnabled` draws everything anew.
 */
import { html, nothing } from 'lit-html';
import { describeDelivery } from '#buttons';
import { __, context, money } from '#framework';
import { AccessibilityAriaLabelsValuesEnum, openDeliveryInformation } from '#shell';
import type { Product } from '../../catalogue/models/Product';
import { ButtonCheckStockView } from './ButtonCheckStockView';
import { getCategoryLook } from './getCategoryLook';
import { type ProductSectionOptions, ProductSectionView } from './ProductSectionView';
import './ProductDeliveryView.css';

interface Delivery {
  product: Product;
  /** Asks in which stores the product is. Missing while the shop hands out nothing there. */
  stockButton?: HTMLElement;
  onExplain(): void;
}

const delivery = ({ product, stockButton, onExplain }: Delivery) => html`
  ${homeDelivery(product, onExplain)}
  ${stockButton ? storeDelivery(product, stockButton) : nothing}`;

/**
 * Stock and preorder differ here. A preorder that isn't in stock still gets the text of
 * `describeDelivery`, but under the plain "Consegna a domicilio" and without the button that
 * explains.
 */
const homeDelivery = (product: Product, onExplain: () => void) => {
  const isInStock = product.isInStock();
  return html`
    <div class="row">
      <i class="icon-delivery"></i>
      <p>
        ${isInStock ? __('Consegna a domicilio stimata') : __('Consegna a domicilio')}
        <b>${isInStock || product.isPreOrder() ? describeDelivery(product) : nothing}</b>
      </p>
      ${isInStock ? explainButton(onExplain) : nothing}
      <p class="cost">${writeHomeCost(product)}</p>
    </div>`;
};

const explainButton = (onExplain: () => void) => html`
  <button aria-label=${AccessibilityAriaLabelsValuesEnum.SHIPPING_MODAL_INFO} @click=${onExplain}>
    <i class="icon-question"></i>
  </button>`;

const storeDelivery = (product: Product, stockButton: HTMLElement) => {
  const cost = product.getStoreDeliveryCost();
  return html`
    <div class="row">
      <i class="icon-store"></i>
      <p>${__('Ritira in negozio')}</p>
      <p class="cost">${cost ? money(cost) : __('Gratuito')}</p>
    </div>
    ${stockButton}`;
};

/**
 * Zero and a missing cost are alike: "Gratuita" needs `freeShipping` as well, otherwise the cost
 * stays blank. The store row has no such condition and calls both "Gratuito".
 */
function writeHomeCost(product: Product) {
  const cost = product.getHomeDeliveryCost();
  if (cost) return money(cost);
  return product.get('freeShipping') ? __('Gratuita') : '';
}

/** How the product gets to the shopper, when, and for how much. */
export class ProductDeliveryView extends ProductSectionView {
  private stockButton: ButtonCheckStockView;

  constructor(options: ProductSectionOptions) {
    super(options);
    const { model } = this;
    this.stockButton = new ButtonCheckStockView({
      model,
      label: __('Controlla la disponibilità'),
      customClass: 'link-button',
      classNameByCategory: getCategoryLook(model).classNameByCategory,
    });
    this.addSubView('buttonCheckStock', this.stockButton);
    this.listenTo(context.configuration, 'change:storePickupEnabled', this.render);
  }

  addClass() {
    return 'product-delivery';
  }

  onRender() {
    const { model: product, stockButton } = this;
    // Either call also renders the button, so its element is up to date before the template below
    // places it.
    if (product.isForSale()) stockButton.show();
    else stockButton.hide();
    const content = delivery({
      product,
      stockButton: context.configuration.pickupInStore() ? stockButton.el : undefined,
      onExplain: () => openDeliveryInformation(this.state!, 'PDPCART'),
    });
    this.renderTemplate(content);
  }
}
