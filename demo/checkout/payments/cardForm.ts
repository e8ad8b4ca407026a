/*
 * Shows and checks the card step of the payment page. Without a card on the payment it asks for a
 * new one, otherwise just for the security code. A submit returns either a message for the shopper
 * or the bank's answer, which goOn in index.ts copies onto the payment.
 */
import { html } from 'hono/html';
import type { SavedCardRecord } from '../../../src/features/cart/models/CartPaymentMethods';
import { hideDigits, isExpired } from '../savedCards.ts';
import { askBank, findBrand, isCardNumber, testCards } from './cards.ts';
import type { Fields, PaymentForm } from './forms.ts';

/** Pays with a card that was saved before, or with a new one. */
export const cardForm: PaymentForm = {
  title: 'Carta di credito',
  color: '#0b5563',
  show: ({ card }, fields) => (card ? savedCard(card) : newCard(fields)),
  submit(payment, fields) {
    if (!/^\d{3,4}$/.test(fields.cvc ?? '')) return 'Controlla il codice di sicurezza';
    // The form for a saved card has no number field, so this block is skipped and payment.card
    // must be set already. For a new card the checks come first, and the payment changes once they
    // have passed.
    if (fields.number !== undefined) {
      const number = fields.number.replace(/\D/g, '');
      const { expiration = '', owner = '' } = fields;
      const type = findBrand(number);
      if (!type || !isCardNumber(number)) return 'Controlla il numero della carta';
      if (isExpired({ expiration })) return 'Controlla la scadenza della carta';
      const message = hideDigits(number);
      payment.card = { code: crypto.randomUUID(), type, message, expiration, owner };
      payment.savesCard = Boolean(fields.save);
    }
    // The last four characters of the message decide: 2228 gives "approved", and an ending that no
    // test card has gives "code".
    return askBank(payment.card!.message);
  },
};

const securityCode = html`
  <label>Codice di sicurezza
    <input name="cvc" inputmode="numeric" autocomplete="cc-csc" maxlength="4" placeholder="123" required>
  </label>`;

const savedCard = ({ type, message, owner, expiration }: SavedCardRecord) => html`
  <p class="card"><b>${type}</b> •••• ${message.slice(-4)}<br>${owner}, scadenza ${expiration}</p>
  ${securityCode}`;

/**
 * The script in page.ts fills in a test card by position, into the inputs without a type: number,
 * expiry, security code, owner. Keep that order. The 23 characters of the number are 19 digits and
 * 4 spaces.
 */
const newCard = ({ number, expiration, owner, save }: Fields) => html`
  <label>Numero della carta
    <input name="number" inputmode="numeric" autocomplete="cc-number" maxlength="23"
      placeholder="1234 5678 9012 3456" data-groups="4" value="${number ?? ''}" required>
  </label>
  <div class="pair">
    <label>Scadenza
      <input name="expiration" inputmode="numeric" autocomplete="cc-exp" maxlength="5"
        placeholder="MM/AA" data-groups="2" value="${expiration ?? ''}" required>
    </label>
    ${securityCode}
  </div>
  <label>Titolare
    <input name="owner" autocomplete="cc-name" placeholder="Nome e cognome" value="${owner ?? ''}" required>
  </label>
  <label class="choice"><input type="checkbox" name="save" ${save ? 'checked' : ''}> Salva carta</label>
  <details>
    <summary>Carte di prova</summary>
    ${testCards.map(
      ({ number, hint }) => html`
        <button type="button" class="test-card" data-number="${number}">${number}<small>${hint}</small></button>`,
    )}
  </details>`;
