/*
 * Shows a total split into monthly instalments and checks the phone number for them. The split is
 * for display: submit returns a new state and leaves the payment itself to goOn in index.ts.
 */
import { addMonths } from 'date-fns';
import { html } from 'hono/html';
import { writeCents } from '../../cart/cents.ts';
import { getTotal } from '../../orders/order.ts';
import type { PaymentForm } from './forms.ts';

const count = 3;

/** The cents that can't be shared are in the first one. */
function listInstalments(total: number) {
  // With 10000 cents the share is 3333, and the first instalment is 10000 - 2 * 3333 = 3334, so
  // the parts add up to the total.
  const amount = Math.floor(total / count);
  return Array.from({ length: count }, (_, index) => ({
    date: addMonths(new Date(), index),
    amount: index === 0 ? total - amount * (count - 1) : amount,
  }));
}

export const instalmentsForm: PaymentForm = {
  title: 'Klarna',
  color: '#8a2a4a',
  // The sample number appears on the first visit. After a failed submit the typed one comes back.
  show: ({ order }, { phone = '333 123 4567' }) => html`
    <p>Paghi in ${count} rate, senza interessi:</p>
    <ol class="instalments">
      ${listInstalments(getTotal(order)).map(
        ({ date, amount }, index) => html`
          <li>
            <span>${index === 0 ? 'Oggi' : date.toLocaleDateString('it', { day: 'numeric', month: 'long' })}</span>
            <b>${writeCents(amount).formattedValue}</b>
          </li>`,
      )}
    </ol>
    <label>Cellulare
      <input name="phone" type="tel" autocomplete="tel" value="${phone}" required>
      <small>Con un numero che finisce per 000 la richiesta viene rifiutata.</small>
    </label>`,
  submit(_payment, { phone = '' }) {
    // Spaces and signs don't count: "333 123 4567" becomes ten digits and leads to "code".
    const digits = phone.replace(/\D/g, '');
    if (digits.length < 9) return 'Controlla il numero di cellulare';
    return { state: digits.endsWith('000') ? 'refused' : 'code' };
  },
};
