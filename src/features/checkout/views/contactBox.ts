/*
 * Draws the part of the checkout that tells who orders and how to reach them, and the box that
 * asks a new shopper for these data. Both are plain templates without state: they read the order
 * anew at each call and hand taps back through callbacks.
 */
import { html, nothing } from 'lit-html';
import { __ } from '#framework';
import type { PlaceOrder } from '../models/PlaceOrder';
import { missingData, writePlace } from './addressLines';
import { sectionHeader } from './sectionHeader';

interface ContactBox {
  order: PlaceOrder;
  isPickUp: boolean;
  onEdit(): void;
}

/** Who orders, and how to reach them. */
export const contactBox = ({ order, isPickUp, onEdit }: ContactBox) => {
  const { firstName, lastName, email, phone } = order.attributes;
  // Leaves out a missing name, so that no stray space remains.
  const name = [firstName, lastName].filter(Boolean).join(' ');
  // The order must have a shipping address object here, though it may be incomplete: then the
  // place is undefined. A delivery shows the marker for missing data instead, while an order to
  // collect drops the row.
  const place = writePlace(order.shippingAddress!.attributes);
  const isPhoneMissing = !phone && !order.checkDeliveryPayment;
  return html`
    <section class="contact">
      ${sectionHeader({ title: __('I tuoi dati'), onEdit })}
      ${row('icon-user', name)}
      ${place || !isPickUp ? row('icon-house', place ?? missingData()) : nothing}
      ${row('nvt-icon-mail', email)}
      ${row('icon-phone', isPhoneMissing ? missingData() : phone)}
    </section>`;
};

const row = (icon: string, content: unknown) => html`
  <p class="row"><i class=${icon}></i> <span>${content}</span></p>`;

/** In place of everything that waits for the data of a new shopper. */
export const completionBox = (onComplete: () => void) => html`
  <section class="completion">
    <h2>${__('Completa i tuoi dati')}</h2>
    <p>${__("Ci servono il tuo indirizzo e i tuoi recapiti per consegnarti l'ordine.")}</p>
    <button class="main-action" @click=${onComplete}>${__('Inserisci i tuoi dati')}</button>
  </section>`;
