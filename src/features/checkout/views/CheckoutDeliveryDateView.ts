/*
 * Lists the products of a cart with the time each one is expected at home. The view keeps no dates
 * of its own: each render reads the lines from the cart, and the pubsub event
 * "change:delivery-address" brings a new render. Its options decide whether the lines' own lead
 * times count or just those of the products. Drawing is left to template functions, which get the
 * data and one handler.
 */
import { html } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { describeDelivery } from '#buttons';
import { __, AppView, type BaseViewOptions, pubsub } from '#framework';
import { AccessibilityAriaLabelsValuesEnum, NO_PICTURE, openDeliveryInformation } from '#shell';
import type { CartEntries, CartEntry } from '../../cart/models/CartEntries';
import './CheckoutDeliveryDateView.css';

interface CheckoutDeliveryDateViewOptions extends BaseViewOptions {
  collection: CartEntries;
  /** "cart" takes the general dates of the products. */
  type?: 'cart';
}

interface DeliveryDates {
  lines: CartEntry[];
  /** Those of the order, where they are known; or else the general ones of the products. */
  areOfOrder: boolean;
  onExplain(): void;
}

const deliveryDates = ({ lines, areOfOrder, onExplain }: DeliveryDates) => html`
  <header>
    <h2>${__('Consegna a domicilio stimata')}</h2>
    <button
      class="tool-button edit"
      aria-label=${AccessibilityAriaLabelsValuesEnum.SHIPPING_MODAL_INFO}
      @click=${onExplain}
    ><i class="icon-question"></i></button>
  </header>
  <ul>
    ${repeat(
      lines,
      line => line.cid,
      line => deliveryDate(line, areOfOrder),
    )}
  </ul>`;

const deliveryDate = ({ product, attributes }: CartEntry, isOfOrder: boolean) => {
  const { leadTimeMin, leadTimeMax } = attributes;
  // Both ends must be there. With only a leadTimeMax of 2027-03-07 on the line, days is undefined
  // and describeDelivery has just the product to go by. The promise to tell the date later appears
  // when it gives null or undefined.
  const days = isOfOrder && leadTimeMin && leadTimeMax ? { leadTimeMin, leadTimeMax } : undefined;
  return html`
    <li>
      <img src=${product.getProductImage() ?? NO_PICTURE} alt=${product.get('title')}>
      <p>${describeDelivery(product, days) ?? __('La data ti sarà comunicata')}</p>
    </li>`;
};

/** When each product is expected at the shopper's home. */
export class CheckoutDeliveryDateView extends AppView {
  declare options: CheckoutDeliveryDateViewOptions;
  declare collection: CartEntries;

  constructor(options: CheckoutDeliveryDateViewOptions) {
    super(options);
    // The dates depend on more than this view can see, so whoever changes the cart has to announce
    // it there.
    this.listenTo(pubsub, 'change:delivery-address', this.render);
  }

  addClass() {
    return 'checkout-section checkout-delivery-date';
  }

  onRender() {
    const dates = deliveryDates({
      lines: this.collection.listProductEntries(),
      areOfOrder: this.options.type !== 'cart',
      onExplain: () => this.onDeliveryInfoClick(),
    });
    this.renderTemplate(dates);
  }

  onDeliveryInfoClick() {
    openDeliveryInformation(this.state!, 'CHECKOUT');
  }
}
