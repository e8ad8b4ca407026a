/*
 * Draws the box with the shopper's name, address, mail and phone, read from the order, and a
 * button that calls onEdit. A missing address or phone that the order needs turns its row into an
 * error; writePlace decides whether the address is complete.
 */
import { html, nothing } from 'lit-html';
import { __ } from '../../framework';
import type { Address } from '../../profile/models/Address';
import type { PlaceOrder } from '../models/PlaceOrder';

interface ContactBox {
  order: PlaceOrder;
  isPickUp: boolean;
  onEdit(): void;
}

/** Who orders, and how to reach them. */
export const contactBox = ({ order, isPickUp, onEdit }: ContactBox) => {
  const { firstName, lastName, email, phone, shippingAddress = {} } = order.attributes;
  const place = writePlace(shippingAddress);
  return html`
    <section class="contact">
      <header>
        <h2>${__('I tuoi dati')}</h2>
        <button class="edit" aria-label=${__('Modifica i tuoi dati')} @click=${onEdit}>
          <i class="icon-edit"></i>
        </button>
      </header>
      ${row('icon-user', [firstName, lastName].filter(Boolean).join(' '))}
      ${place || !isPickUp ? row('icon-house', place, !place) : nothing}
      ${row('icon-mail', email)}
      ${row('icon-phone', phone, !phone && !order.checkDeliveryPayment)}
    </section>`;
};

/**
 * With isMissing set, the notice replaces the text. The phone gets it only while
 * checkDeliveryPayment is false, the address only when the order isn't a pick-up; a pick-up
 * without an address has no such row.
 */
const row = (icon: string, text: unknown, isMissing = false) => html`
  <p class=${isMissing ? 'error' : ''}>
    <i class=${icon}></i> <span>${isMissing ? __('Informazioni mancanti') : text}</span>
  </p>`;

/** Nothing when a parcel would not arrive there. */
export function writePlace(address: Partial<Address['attributes']>) {
  const { streetName, streetNumber, postalCode, town, district } = address;
  // All five parts are needed; a single empty one gives undefined, which contactBox takes as no
  // address.
  if (!streetName || !streetNumber || !postalCode || !town || !district) return undefined;
  return html`
    ${streetName}, ${streetNumber}<br>
    ${postalCode} - ${town} (${district.toUpperCase()})`;
}
