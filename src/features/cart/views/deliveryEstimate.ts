import { html, nothing } from 'lit-html';
import { type DeliveryDays, describeDelivery } from '#buttons';
import { __ } from '#framework';
import { AccessibilityAriaLabelsValuesEnum } from '#shell';
import type { Product } from '../../catalogue/models/Product';
import type { Cart } from '../models/Cart';
import './deliveryEstimate.css';

interface Delivery {
  cart: Cart;
  product: Product;
  /** Whether anybody can tell when it comes: unless given, that of a product in stock. */
  isKnown?: boolean;
  /** Those of the product, unless given. */
  days?: DeliveryDays;
  onExplain(): void;
}

/** When a product will arrive at home, or where it will be collected. */
export const deliveryEstimate = (delivery: Delivery) => {
  const { cart, product, isKnown = product.isInStock(), days, onExplain } = delivery;
  if (cart.isDeliveryModePickUpStoreSync()) {
    const store = cart.getDeliveryStore('nameForWeb');
    return html`<p class="delivery-estimate">${__('Ritira in negozio')} <b>${store}</b></p>`;
  }
  const ordinary = html`
    ${isKnown ? __('Consegna a domicilio stimata') : __('Consegna a domicilio')}
    ${isKnown ? describeDelivery(product, days) : nothing}`;
  return html`
    <p class="delivery-estimate">
      ${product.isPreOrder() ? describeDelivery(product) : ordinary}
      ${isKnown ? explainButton(onExplain) : nothing}
    </p>`;
};

const explainButton = (onExplain: () => void) => html`
  <button
    class="explain"
    aria-label=${AccessibilityAriaLabelsValuesEnum.SHIPPING_MODAL_INFO}
    @click=${onExplain}
  ><i class="icon-question"></i></button>`;
