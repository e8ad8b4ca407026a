/*
 * Renders the payment page for whatever state a payment is in. showPage draws the frame, contents
 * supplies the middle by state, and forms supplies the fields by payment mode. The buttons post
 * back to the same address, where index.ts moves the payment on and shows the page again or leads
 * back to the shop.
 */
import { html, raw } from 'hono/html';
import { writeCents } from '../../cart/cents.ts';
import { getTotal } from '../../orders/order.ts';
import { type Fields, forms, type Markup } from './forms.ts';
import type { Payment, PaymentState } from './payments.ts';
import { style } from './style.ts';

/** What the bank sends to the shopper's phone. */
export const bankCode = '123456';

/**
 * checkCode in index.ts counts the wrong codes: the first two bring a message, the third refuses
 * the payment.
 */
export const attempts = 3;

/** The provider's page as it stands. A problem is what is wrong with the fields. */
export function showPage(payment: Payment, fields: Fields = {}, problem?: string) {
  // The order's payment mode must have an entry in forms, or there is no title to read here.
  const { order } = payment;
  const { title, color } = forms[order.paymentModeCode]!;
  const amount = writeCents(getTotal(order)).formattedValue!;
  const shop = new URL(payment.returnUrl).origin;
  // The html helper escapes the values put into it, so typed fields show up as text. Style and
  // script go through raw because escaping would break them.
  return html`
    <!doctype html>
    <html lang="it">
      <meta charset="utf-8">
      <meta name="viewport" content="width=device-width">
      ${payment.state === 'waiting' ? html`<meta http-equiv="refresh" content="3">` : ''}
      <title>${title}</title>
      <style>${raw(style)}</style>
      <body style="--color: ${color}">
        <header>
          <button type="button" id="cart">‹ Carrello</button>
          <b>${title}</b>
        </header>
        <main>
          <p class="amount"><small>Zelvaro, ordine ${order.code}</small>${amount}</p>
          <form method="post">
            ${problem ? html`<p class="problem" role="alert">${problem}</p>` : ''}
            ${contents[payment.state](payment, amount, fields)}
          </form>
        </main>
        <footer>Connessione protetta. <a href="${shop}/online/richieste-privacy" target="_blank">I tuoi dati</a></footer>
        <script>(${raw(String(animate))})()</script>
      </body>
    </html>`;
}

/**
 * Without formnovalidate the browser would hold back a cancel while required fields are empty.
 */
const button = (action: string, text: string) => html`
  <button name="action" value="${action}" formnovalidate>${text}</button>`;

/**
 * Typed by PaymentState, so a new state doesn't compile until it has its content here.
 */
const contents: Record<PaymentState, (payment: Payment, amount: string, fields: Fields) => Markup> =
  {
    // The pay button has no name, so no action is sent and goOn submits the fields. It stands
    // before the cancel button because Enter presses the first submit button of a form.
    form: (payment, amount, fields) => html`
    ${forms[payment.order.paymentModeCode]!.show(payment, fields)}
    <button class="main">Paga ${amount}</button>
    ${button('cancel', 'Annulla il pagamento')}`,
    code: () => html`
    <h1>La tua banca chiede conferma</h1>
    <p>Scrivi il codice che hai ricevuto per SMS. Il telefono della demo riceve sempre ${bankCode}.</p>
    <label>Codice
      <input name="code" inputmode="numeric" autocomplete="one-time-code" maxlength="6" required>
    </label>
    <button class="main">Conferma</button>
    ${button('cancel', 'Annulla il pagamento')}`,
    waiting: () => html`
    <h1>Aspettiamo la tua banca</h1>
    <progress aria-label="In attesa"></progress>`,
    refused: () => html`
    <h1>Il pagamento è stato rifiutato</h1>
    <p>Nessun importo è stato addebitato.</p>
    ${button('retry', 'Riprova')} ${button('return', 'Torna al negozio')}`,
    expired: () => html`
    <h1>Il tempo per pagare è finito</h1>
    <p>Nessun importo è stato addebitato.</p>
    ${button('return', 'Torna al negozio')}`,
    cancelled: () =>
      html`<h1>Il pagamento è stato annullato</h1> ${button('return', 'Torna al negozio')}`,
    approved: () => html`<h1>Il pagamento è riuscito</h1> ${button('return', 'Torna al negozio')}`,
  };

/** Runs in the page: writes numbers in groups, fills in a test card, and speaks to the app. */
function animate() {
  // This function is sent to the browser as text, so it can't use imports or constants of the
  // module. The message goes to the window that opened the page, or else to the frame around it.
  document
    .querySelector('#cart')!
    .addEventListener('click', () =>
      (window.opener ?? parent).postMessage({ type: 'backToCart' }, '*'),
    );

  for (const input of document.querySelectorAll<HTMLInputElement>('[data-groups]')) {
    const size = Number(input.dataset.groups);
    input.addEventListener('input', () => {
      // With size 4, "41230000" becomes "4123 0000"; with size 2, "1228" becomes "12/28". An empty
      // field matches nothing and stays empty.
      const groups = input.value.replace(/\D/g, '').match(new RegExp(`.{1,${size}}`, 'g')) ?? [];
      input.value = groups.join(size === 2 ? '/' : ' ');
    });
  }
  for (const card of document.querySelectorAll<HTMLElement>('[data-number]')) {
    card.addEventListener('click', () => {
      // Two years ahead keeps the sample expiry valid whenever the page is used.
      const year = String(new Date().getFullYear() + 2).slice(-2);
      const values = [card.dataset.number, `12/${year}`, '123', 'Giulia Ferretti'];
      // Values and fields pair up by position, and the checkbox is left out because it has a type.
      // Setting a value fires no input event, so the number has to come with its spaces.
      const fields = document.querySelectorAll<HTMLInputElement>('input:not([type])');
      for (const [index, field] of [...fields].entries()) field.value = values[index]!;
      card.closest('details')!.open = false;
    });
  }
}
