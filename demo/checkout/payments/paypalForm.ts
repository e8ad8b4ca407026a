/*
 * Draws a payment step in which the shopper picks one of a fixed set of accounts and, for an
 * express order, one of a fixed set of addresses. The radio values that are shown are the keys
 * looked up when the fields come back: the email for an account, the property name for an address.
 * The result of submitting is either a new state, with the payer if the order is express, or a
 * text that says what is still to be chosen.
 */
import { html } from 'hono/html';
import config from '../../../config/config.json' with { type: 'json' };
import type { PaymentForm } from './forms.ts';
import type { Payer, Payment } from './payments.ts';

const accounts: (Payer & { hint: string; isBlocked?: boolean })[] = [
  {
    email: 'giulia@example.com',
    firstName: 'Giulia',
    lastName: 'Ferretti',
    phone: '3331234567',
    hint: 'paga con il saldo',
  },
  {
    email: 'marta@example.com',
    firstName: 'Marta',
    lastName: 'Sala',
    hint: 'non ha un account Zelvaro',
  },
  {
    email: 'dario@example.com',
    firstName: 'Dario',
    lastName: 'Longo',
    hint: 'il conto è bloccato',
    isBlocked: true,
  },
];

/** The shop only sends to complete addresses in Italy. */
const addresses: Record<string, Payer & { hint: string }> = {
  complete: {
    streetName: 'Via Torino',
    streetNumber: '21',
    postalCode: '20123',
    town: 'Milano',
    district: 'MI',
    countryIso: 'it',
    hint: 'completo',
  },
  incomplete: {
    streetName: 'Via Volta',
    town: 'Monza',
    district: 'MB',
    countryIso: 'it',
    hint: 'senza numero e CAP',
  },
  foreign: {
    streetName: 'Rue de Lyon',
    streetNumber: '8',
    postalCode: '75012',
    town: 'Paris',
    countryIso: 'fr',
    hint: 'in Francia',
  },
};

export const paypalForm: PaymentForm = {
  title: 'PayPal',
  color: '#003087',
  show: payment => html`
    <p>Con quale conto vuoi pagare?</p>
    ${accounts.map(({ email, firstName, lastName, hint }, index) =>
      showChoice('email', email!, index, `${firstName} ${lastName}`, `${email}, ${hint}`),
    )}
    ${isExpress(payment) ? showAddresses() : ''}`,
  submit(payment, fields) {
    const account = accounts.find(({ email }) => email === fields.email);
    // An email that fits no account ends like a blocked one, so a form sent without a choice is
    // refused rather than asked again.
    if (!account || account.isBlocked) return { state: 'refused' };
    // Has to be the same test as in `show`: without it, an order that never offered addresses
    // would be asked for one.
    if (!isExpress(payment)) return { state: 'approved' };
    const address = addresses[fields.address ?? ''];
    if (!address) return "Scegli dove ricevere l'ordine";
    // Both objects carry a `hint`, which is taken out so that it doesn't end up in the payer. The
    // first account with "complete" gives her name, email and phone together with Via Torino 21,
    // 20123 Milano.
    const { hint: _hint, ...payer } = { ...account, ...address };
    return { state: 'approved', payer };
  },
};

const showAddresses = () => html`
  <p>Dove vuoi ricevere l'ordine?</p>
  ${Object.entries(addresses).map(([name, { streetName, streetNumber, town, hint }], index) =>
    showChoice('address', name, index, [streetName, streetNumber, town].join(' '), hint),
  )}`;

/** The first one is chosen. */
const showChoice = (
  field: string,
  value: string,
  index: number,
  text: string,
  hint: string,
) => html`
  <label class="choice">
    <input type="radio" name="${field}" value="${value}" ${index === 0 ? 'checked' : ''}>
    <span>${text}<small>${hint}</small></span>
  </label>`;

/** The shopper hasn't told the shop where the order goes. */
function isExpress({ order }: Payment) {
  return order.paymentModeCode === config.PAYMENT_METHODS.INGENICO_PAYPAL_EXPRESS;
}
