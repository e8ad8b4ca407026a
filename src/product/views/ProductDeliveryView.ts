/*
 * Draws one row for home delivery and, if the configuration offers pickup, another for collection
 * in a store. The rows are templates that read the model on each render, while the button that
 * checks store stock is a subview, created once and placed in the template by its element. A
 * change of the pickup setting renders the section again.
 */
import { html, nothing } from 'lit-html';
import { describeDelivery } from '../../buttons';
import type { Product } from '../../catalogue/models/Product';
import { __, context, money } from '../../framework';
import { AccessibilityAriaLabelsValuesEnum, openDeliveryInformation } from '../../shell';
import { ButtonCheckStockView } from './ButtonCheckStockView';
import { getCategoryLook } from './getCategoryLook';
import { type ProductSectionOptions, ProductSectionView } from './ProductSectionView';
import './ProductDeliveryView.css';

const delivery = (view: ProductDeliveryView) => html`
  ${homeDelivery(view)} ${context.configuration.pickupInStore() ? storeDelivery(view) : nothing}`;

/**
 * A product in stock gets the estimated delivery and a button that explains it. A preorder gets
 * the delivery text without that button, and any other product just the plain label and the cost.
 */
const homeDelivery = ({ model, state }: ProductDeliveryView) => {
  const isInStock = model.isInStock();
  return html`
    <div class="row">
      <i class="icon-delivery"></i>
      <p>
        ${isInStock ? __('Consegna a domicilio stimata') : __('Consegna a domicilio')}
        <b>${isInStock || model.isPreOrder() ? describeDelivery(model) : nothing}</b>
      </p>
      ${isInStock ? explainButton(() => openDeliveryInformation(state!, 'PDPCART')) : nothing}
      <p class="cost">${writeHomeCost(model)}</p>
    </div>`;
};

const explainButton = (onExplain: () => void) => html`
  <button aria-label=${AccessibilityAriaLabelsValuesEnum.SHIPPING_MODAL_INFO} @click=${onExplain}>
    <i class="icon-question"></i>
  </button>`;

const storeDelivery = (view: ProductDeliveryView) => {
  // A cost of zero and a missing cost both read as free here, unlike the home cost below.
  const cost = view.model.getStoreDeliveryCost();
  return html`
    <div class="row">
      <i class="icon-store"></i>
      <p>${__('Ritira in negozio')}</p>
      <p class="cost">${cost ? money(cost) : __('Gratuito')}</p>
    </div>
    ${view.stockButton.el}`;
};

/**
 * A cost of zero or none is called free only if the product says so through freeShipping.
 * Otherwise the place stays empty, so that an unknown cost isn't presented as free.
 */
function writeHomeCost(product: Product) {
  const cost = product.getHomeDeliveryCost();
  if (cost) return money(cost);
  return product.get('freeShipping') ? __('Gratuita') : '';
}

/** How the product gets to the shopper, when, and for how much. */
export class ProductDeliveryView extends ProductSectionView {
  stockButton: ButtonCheckStockView;

  constructor(options: ProductSectionOptions) {
    super(options);
    const { model } = this;
    // Kept in a field because the template needs its element and onRender its visibility.
    this.stockButton = new ButtonCheckStockView({
      model,
      label: __('Controlla la disponibilità'),
      customClass: 'link-button',
      classNameByCategory: getCategoryLook(model).classNameByCategory,
    });
    this.addSubView('buttonCheckStock', this.stockButton);
    // The template asks for the pickup setting only while it renders, so without this a later
    // change would not show.
    this.listenTo(context.configuration, 'change:storePickupEnabled', this.render);
  }

  addClass() {
    return 'product-delivery';
  }

  onRender() {
    // Visibility is set on every render, as the stock may have changed since the button was made.
    if (this.model.isInStock()) this.stockButton.show();
    else this.stockButton.hide();
    this.renderTemplate(delivery(this));
  }
}
