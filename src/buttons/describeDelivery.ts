import { html } from 'lit-html';
import { __ } from '#framework';
import { writeDate } from '#shell';
import type { Product } from '../features/catalogue/models/Product';

/** The earliest and the latest day. */
export interface DeliveryDays {
  leadTimeMin?: string;
  leadTimeMax?: string;
}

/** When a product arrives at home, or what is said of one that is still to come out. */
export function describeDelivery(product: Product, days: DeliveryDays = product.attributes) {
  if (product.isPreOrder()) return describePreOrder(product);
  const [first, last] = [writeDate(days.leadTimeMin), writeDate(days.leadTimeMax)];
  return first && last ? html`<b>${first} - ${last}</b>` : undefined;
}

function describePreOrder({ attributes }: Product) {
  const { showPersonalisedMessageForPreOrder, personalisedMessageForPreOrder } = attributes;
  if (showPersonalisedMessageForPreOrder) return personalisedMessageForPreOrder;
  return html`
    ${__('Disponibile alla spedizione a partire dal')} <b>${writeDate(attributes.preOrderUntil)}</b>`;
}
