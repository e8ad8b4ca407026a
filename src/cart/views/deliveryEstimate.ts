import { html, nothing } from 'lit-html';
import type { Product } from '../../catalogue/models/Product';
import { __ } from '../../framework';
import { AccessibilityAriaLabelsValuesEnum, writeDate } from '../../shell';
import type { Cart } from '../models/Cart';
import './deliveryEstimate.css';

interface Delivery {
  cart: Cart;
  product: Product;
  /** Whether anybody can tell when it comes: unless given, that of a product in stock. */
  isKnown?: boolean;
  /** The earliest and the latest day: those of the product, unless given. */
  days?: { leadTimeMin?: string; leadTimeMax?: string };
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
      ${product.isPreOrder() ? describePreOrder(product) : ordinary}
      ${isKnown ? explainButton(onExplain) : nothing}
    </p>`;
};

/** The first and the last day, or what is said of a product that is still to come out. */
export function describeDelivery(product: Product, days: Delivery['days'] = product.attributes) {
  if (product.isPreOrder()) return describePreOrder(product);
  const [first, last] = [writeDate(days.leadTimeMin), writeDate(days.leadTimeMax)];
  return first && last ? html`<b>${first} - ${last}</b>` : undefined;
}

const describePreOrder = ({ attributes }: Product) => {
  const { showPersonalisedMessageForPreOrder, personalisedMessageForPreOrder } = attributes;
  if (showPersonalisedMessageForPreOrder) return personalisedMessageForPreOrder;
  return html`
    ${__('Disponibile alla spedizione a partire dal')} <b>${writeDate(attributes.preOrderUntil)}</b>`;
};

const explainButton = (onExplain: () => void) => html`
  <button
    class="explain"
    aria-label=${AccessibilityAriaLabelsValuesEnum.SHIPPING_MODAL_INFO}
    @click=${onExplain}
  ><i class="icon-question"></i></button>`;
