/*
 * Draws a payment sheet in a modal dialog and answers as a wallet would, without contacting any
 * payment service. The exported functions share one module-level sheet, so the two completing
 * calls act on the sheet that was opened last. Submitting the form resolves the promise but leaves
 * the dialog open and locked; completeLastTransaction then writes the outcome and closes it after
 * a pause. Choosing a delivery sends an event and blocks payment until
 * completeLastSelectShippingMethod brings new summary lines. Each change of state is followed by a
 * full redraw from the request, the status and the choosing flag.
 */
import { html, nothing, render } from 'lit-html';
import type { WalletEvent, WalletLine, WalletRequest, WalletResult } from './walletSheet';
import './testWallet.css';

/** The sheet on screen. */
let sheet: TestWallet | undefined;

/** Stands in for the wallet of a phone: nobody's money moves. */
export function makePaymentRequest(
  request: WalletRequest,
  onEvent: (event: WalletEvent) => void,
): Promise<WalletResult> {
  sheet = new TestWallet(request, onEvent);
  return sheet.open();
}

export async function completeLastTransaction(status: string) {
  await sheet?.finish(status);
}

export async function completeLastSelectShippingMethod(_status: string, items: WalletLine[]) {
  sheet?.show(items);
}

/**
 * Only 'success' has a text of its own; any other status falls back to the failure text below.
 */
const results: Record<string, string> = { success: 'Pagamento riuscito' };
const otherResult = 'Pagamento non riuscito';

/** How long the shopper can read how it went, in ms. */
const RESULT_TIME = 1000;

/** The fields of the sheet, by what they are called in its answer. */
const contactFields: [name: string, label: string, value: string][] = [
  ['shippingEmailAddress', 'E-mail', 'anna.prova@example.com'],
  ['shippingPhone', 'Telefono', '333 123 4567'],
];
/**
 * These names have no prefix because one set of inputs serves both addresses: read() puts
 * "billing" or "shipping" before each of them.
 */
const addressFields: typeof contactFields = [
  ['NameFirst', 'Nome', 'Anna'],
  ['NameLast', 'Cognome', 'Prova'],
  ['AddressStreet', 'Via e numero', 'Via Torino 21'],
  ['PostalCode', 'CAP', '20123'],
  ['AddressCity', 'Città', 'Milano'],
  ['AddressState', 'Provincia', 'MI'],
];

const money = new Intl.NumberFormat('it-IT', { style: 'currency', currency: 'EUR' });

/**
 * Binding defaultValue rather than value keeps what the shopper has typed when the sheet is drawn
 * again.
 */
const field = ([name, label, value]: (typeof contactFields)[number]) => html`
  <label>${label} <input name=${name} .defaultValue=${value} required /></label>`;

class TestWallet {
  private dialog = document.createElement('dialog');
  private status = '';
  /** Nobody pays before the sheet shows what the chosen delivery costs. */
  private isChoosing = false;

  constructor(
    private request: WalletRequest,
    private onEvent: (event: WalletEvent) => void,
  ) {
    this.dialog.className = 'test-wallet';
    this.dialog.ariaLabel = 'Portafoglio di prova';
  }

  open() {
    return new Promise<WalletResult>((resolve, reject) => {
      // Runs for the cancel button, the Escape key and finish() alike, so the dialog leaves the
      // document however it ends.
      this.dialog.onclose = () => {
        this.dialog.remove();
        reject(new Error('Payment not completed.')); // says nothing after an answer
      };
      this.dialog.onsubmit = event => {
        // Without this the browser would submit the form itself and leave the page.
        event.preventDefault();
        // The form must be read before the redraw: that disables the fieldset, and FormData leaves
        // out disabled inputs.
        resolve(this.read(event.target as HTMLFormElement));
        this.status = 'Pagamento in corso…';
        this.draw();
      };
      document.body.append(this.dialog);
      this.draw();
      this.dialog.showModal();
    });
  }

  show(items: WalletLine[]) {
    // Writes into the request object that the caller passed in, since draw() takes the lines from
    // there.
    this.request.items = items;
    this.isChoosing = false;
    this.draw();
  }

  private choose(identifier: string) {
    // The lock comes before the event, so that a listener that answers at once through show() can
    // lift it again. In the opposite order the pay button would stay disabled.
    this.isChoosing = true;
    this.draw();
    this.onEvent({ event: 'ShippingMethodSelected', identifier });
  }

  async finish(status: string) {
    this.status = results[status] ?? otherResult;
    this.draw();
    // The caller's await lasts through this pause, so it continues only once the dialog has been
    // told to close.
    await new Promise(resolve => setTimeout(resolve, RESULT_TIME));
    this.dialog.close();
  }

  /**
   * Every requirement other than 'none' counts as a request for the address.
   */
  private asksFor(type: 'billing' | 'shipping') {
    return this.request[`${type}AddressRequirement`] !== 'none';
  }

  private read(form: HTMLFormElement): WalletResult {
    const fields = Object.fromEntries(new FormData(form)) as Record<string, string>;
    // Takes out what is not part of an address, so that the rest can be copied under both
    // prefixes. The delivery is dropped because its choice has already gone out as an event.
    const { card, shippingEmailAddress, shippingPhone, delivery: _delivery, ...address } = fields;
    const country = { Country: 'Italia', ISOCountryCode: 'IT' };
    // For 'billing', the entry NameFirst with "Anna" becomes billingNameFirst with "Anna"; the
    // fixed country is prefixed in the same way.
    const describe = (type: 'billing' | 'shipping') =>
      Object.entries({ ...address, ...country }).map(([name, value]) => [type + name, value]);
    // When both requirements are 'none' this is empty, and the answer holds only the transaction
    // identifier and the payment data.
    const types = (['billing', 'shipping'] as const).filter(type => this.asksFor(type));
    return {
      transactionIdentifier: crypto.randomUUID(),
      paymentData: `test-${card}`,
      ...(this.asksFor('shipping') && { shippingEmailAddress, shippingPhone }),
      ...Object.fromEntries(types.flatMap(describe)),
    };
  }

  private draw() {
    const { items, shippingMethods } = this.request;
    const asksForAddress = this.asksFor('billing') || this.asksFor('shipping');
    // The status is empty until the form is submitted and is never emptied again, so the fields
    // stay locked up to the closing of the dialog.
    const isBusy = this.status !== '';
    const content = html`
      <form>
        <h2>Portafoglio di prova</h2>
        <fieldset ?disabled=${isBusy}>
          <label>
            Carta
            <select name="card">
              <option value="approved">•••• 4242, approvata</option>
              <option value="declined">•••• 0002, rifiutata</option>
            </select>
          </label>
          ${asksForAddress ? [...contactFields, ...addressFields].map(field) : nothing}
          ${shippingMethods.map(
            ({ identifier, label, amount }, index) => html`
              <label class="delivery">
                <input
                  type="radio"
                  name="delivery"
                  ?checked=${index === 0}
                  @change=${() => this.choose(identifier)}
                />
                ${label} ${money.format(amount)}
              </label>`,
          )}
        </fieldset>
        <dl>${items.map(({ label, amount }) => html`<dt>${label}</dt><dd>${money.format(amount)}</dd>`)}</dl>
        <p role="status">${this.status}</p>
        <div class="buttons">
          <button type="button" ?disabled=${isBusy} @click=${() => this.dialog.close()}>Annulla</button>
          <button ?disabled=${isBusy || this.isChoosing}>Paga</button>
        </div>
      </form>`;
    render(content, this.dialog);
  }
}
