/*
 * Renders the checkout section that lists the products of the cart with the time each is expected
 * to arrive. The rows follow the collection given in the options, and describeDelivery words the
 * time. A 'change:delivery-address' event from pubsub draws the list again; the view does not
 * listen to the collection itself.
 */
import { html, render } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { describeDelivery } from '../../buttons';
import type { CartEntries, CartEntry } from '../../cart/models/CartEntries';
import { __, AppView, type BaseViewOptions, pubsub } from '../../framework';
import {
  AccessibilityAriaLabelsValuesEnum,
  NO_PICTURE,
  openDeliveryInformation,
} from '../../shell';
import './CheckoutDeliveryDateView.css';

interface CheckoutDeliveryDateViewOptions extends BaseViewOptions {
  collection: CartEntries;
  /** "cart" takes the general dates of the products. */
  type?: 'cart';
}

const deliveryDates = (view: CheckoutDeliveryDateView) => html`
  <header>
    <h2>${__('Consegna a domicilio stimata')}</h2>
    <button
      class="tool-button edit"
      aria-label=${AccessibilityAriaLabelsValuesEnum.SHIPPING_MODAL_INFO}
      @click=${view.onDeliveryInfoClick}
    ><i class="icon-question"></i></button>
  </header>
  <ul>
    ${repeat(
      view.collection.models,
      line => line.cid,
      line => deliveryDate(line, view.options.type !== 'cart'),
    )}
  </ul>`;

const deliveryDate = ({ product, attributes }: CartEntry, isOfOrder: boolean) => {
  const { leadTimeMin, leadTimeMax } = attributes;
  // The order's own lead times count when both are set: 2 and 5 are passed on, while 2 and
  // nothing, or 0 and 5, give undefined and leave describeDelivery with the product alone.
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
    this.listenTo(pubsub, 'change:delivery-address', this.render);
  }

  addClass() {
    return 'checkout-section checkout-delivery-date';
  }

  onRender() {
    // lit-html calls the click listener with host as its this; without it, onDeliveryInfoClick
    // would look for state on the button.
    render(deliveryDates(this), this.el, { host: this });
  }

  onDeliveryInfoClick() {
    openDeliveryInformation(this.state!, 'CHECKOUT');
  }
}
