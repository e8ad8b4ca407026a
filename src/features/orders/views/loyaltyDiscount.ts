/*
 * Draws a card with the discount for points, shown as a negative amount, or nothing when it is
 * missing, zero or negative.
 */
import { html, nothing } from 'lit-html';
import { __, money } from '#framework';
import type { Order } from '../models/Order';

/** What the shopper has paid with points. */
export const loyaltyDiscount = (order: Order) => {
  const value = order.get('loyaltyDiscount')?.value ?? 0;
  if (value <= 0) return nothing;
  return html`
    <p class="card">
      ${__('Hai utilizzato i tuoi punti ed hai ricevuto uno sconto di')} <b>-${money(value)}</b>
    </p>`;
};
