/*
 * Shows the shopper what became of an order that was just placed. The constructor makes a picture
 * view for the purchased lines and keeps it under the product code; onRender reads the same lines
 * again, finds the pictures by that code and passes both to the lit-html templates. The templates
 * read the order's attributes and change nothing. Without an order code they leave out the number,
 * the delivery and the costs, and just the header, the server's text and one button remain. Taps
 * return to the view through two callbacks.
 */
import { html, nothing } from 'lit-html';
import { __, AppView, type BaseViewOptions, env, ImageView, money } from '#framework';
import {
  cleanHtml,
  getStaticAddress,
  NO_PICTURE,
  openPage,
  report,
  StaticPage,
  serverMarkup,
} from '#shell';
import { listPurchases } from '../../cart/models/listPurchases';
import type { PlaceOrder } from '../models/PlaceOrder';
import type { OrderAddress, OrderData, OrderedLine } from '../models/PlaceOrderRecord';
import './CheckoutResumeView.css';

const preOrdered = 'Il tuo preorder è stato completato correttamente.';

// Where the shopper reads what happens next
const toHome = 'Ti aggiorneremo sullo stato dell’ordine tramite questa email: ';
/**
 * Contains tags, so it has to go through serverMarkup: lit-html would show them as text in a plain
 * string.
 */
const toStore =
  "<b>Attendi la mail della disponibilità al ritiro prima di recarti in negozio.</b><br>Ti aggiorneremo sullo stato dell'ordine tramite questo indirizzo di posta elettronica:";
const whenSent =
  'Ti invieremo un e-mail quando il prodotto sarà spedito tramite questo indirizzo di posta elettronica:';

/**
 * The tags that shown texts may keep. toStore needs "b" and "br" from this list.
 */
const keepLinks = (markup: string) => cleanHtml(markup, ['a', 'br', 'strong', 'b']);

interface Receipt {
  order: PlaceOrder;
  products: ProductRow[];
  /**
   * Gets the event itself, because the listener sits on the whole paragraph and the view has to
   * find out what was tapped.
   */
  onTapText(event: Event): void;
  onGoOn(): void;
}

/**
 * A purchased line with the element of its picture view. lit-html puts the element in as it is, so
 * later renders reuse it.
 */
interface ProductRow {
  line: OrderedLine;
  picture: HTMLElement;
}

/**
 * The preorder sentence needs both an order code and onlyPreorderEntries; otherwise the server's
 * own subject is shown. With a code the button appears twice, above and below the summary.
 */
const receipt = ({ order, products, onTapText, onGoOn }: Receipt) => {
  const { attributes } = order;
  // The empty default lets an order without orderData render, as one that has no code.
  const { orderData = {}, successfulAuthorization, thankYouPageSubject } = attributes;
  const { code, onlyPreorderEntries, user } = orderData;
  return html`
    <header>
      <h1>${__('Grazie')} 🤩</h1>
      <i class="icon-parcel-sent"></i>
      ${user?.name ? html`<p>${__('Grazie')} ${user.name}</p>` : nothing}
      <p class="outcome ${successfulAuthorization ? 'good' : ''}">
        ${code && onlyPreorderEntries ? __(preOrdered) : thankYouPageSubject}
      </p>
      <p>${attributes.thankYouPageAvailability}</p>
    </header>
    ${code ? whereabouts(order) : nothing}
    <p class="text" @click=${onTapText}>
      ${serverMarkup(attributes.thankYouPageText ?? '', keepLinks)}
    </p>
    ${goOnButton(onGoOn)}
    ${code ? html`${summary(order, products)} ${goOnButton(onGoOn)}` : nothing}`;
};

const goOnButton = (onTap: () => void) => html`
  <button class="main-action" @click=${onTap}>${__('Continua con i tuoi acquisti')}</button>`;

/** The number of the order, and where it goes. */
const whereabouts = ({ attributes }: PlaceOrder) => {
  const { orderData: order = {}, thankYouPageEmailText } = attributes;
  const { code, created, user, deliveryAddress, deliveryStore } = order;
  // Decides icon, heading and name together. The address lines come from deliveryAddress in both
  // cases, and just the name changes to the store's description.
  const isCollected = isPickUp(order);
  return html`
    <section class="notice">
      <p>${serverMarkup(getEmailNotice(order, thankYouPageEmailText), keepLinks)}</p>
      <b>${user?.uid}</b>
    </section>
    <dl class="numbers">
      <div><dt>${__('NUMERO ORDINE')}</dt><dd>${code}</dd></div>
      <div><dt>${__('DATA ORDINE')}</dt><dd>${writeLongDate(created)}</dd></div>
    </dl>
    <section class="delivery">
      <i class=${isCollected ? 'icon-store' : 'icon-house'}></i>
      <div>
        <h2>${isCollected ? __('Ritiro presso') : __('Consegna presso')}</h2>
        ${place(isCollected ? deliveryStore?.description : writeName(deliveryAddress), deliveryAddress)}
      </div>
    </section>`;
};

/**
 * Leaves out what is missing. With line1 "A" and line2 "B" the street reads "A, B", with line1
 * alone "A". Postal code and district hang on the town: without one, neither is shown.
 */
const place = (name: string | undefined, address: OrderAddress = {}) => {
  const { line1, line2, postalCode = '', town = '', district = '' } = address;
  const street = [line1, line2].filter(Boolean).join(', ');
  return html`
    <p>
      <b>${name}</b>
      ${street ? html`<br>${street}` : nothing}
      ${town ? html`<br>${postalCode} ${town} (${district})` : nothing}
    </p>`;
};

/**
 * The section on billing disappears when the order has a digital receipt. Its name is the company
 * of the payment address, or else the person of the delivery address.
 */
const summary = ({ attributes }: PlaceOrder, products: ProductRow[]) => {
  const { orderData: order = {}, paymentModeCode } = attributes;
  const { entries = [], deliveryAddress, paymentAddress, digitalReceipt } = order;
  // Adds up the services of the order's entries, where a missing price counts as 0: prices of 10,
  // none and 5 make 15. A sum of 0 gets no row.
  const services = entries.reduce((sum, line) => sum + (line.totalServicesPrice?.value ?? 0), 0);
  const loyaltyDiscount = order.loyaltyDiscount?.value;
  const discounts = order.orderDiscounts?.value;
  return html`
    <section class="summary">
      <h2>${__('Riepilogo ordine')}</h2>
      <ul>${products.map(productRow)}</ul>
      <dl>
        ${services > 0 ? amount(__('Totale servizi aggiuntivi'), services) : nothing}
        ${
          loyaltyDiscount
            ? amount(
                __('Hai utilizzato i tuoi punti ed hai ricevuto uno sconto di'),
                loyaltyDiscount,
              )
            : nothing
        }
        ${discounts ? amount(__('Sconti'), discounts) : nothing}
        ${amount(__('Spese di spedizione'), order.deliveryCost?.value)}
        ${amount(html`<b>${__('Totale')}</b><br><small>${__('Iva e servizi inclusi')}</small>`, order.totalPrice?.value)}
      </dl>
    </section>
    <section>
      <h2>${__('Modalità di pagamento')}</h2>
      <p>${getPaymentLabel(paymentModeCode)}</p>
    </section>
    <section>
      <h2>${__('Spedizione')}</h2>
      ${place(writeName(deliveryAddress), deliveryAddress)}
    </section>
    ${
      digitalReceipt
        ? nothing
        : html`
            <section>
              <h2>${__('Fatturato a')}</h2>
              ${place(getCompany(paymentAddress) || writePerson(deliveryAddress), paymentAddress)}
            </section>`
    }`;
};

const productRow = ({ line, picture }: ProductRow) => html`
  <li>
    ${picture}
    <div>
      <h3>${line.product.title}</h3>
      <p>${__('Quantità')} <b>${line.quantity}</b></p>
      <p>${__('Prezzo unit.')} <b>${money(line.basePrice?.value ?? 0)}</b></p>
      <p>${__('Prezzo tot.')} <b>${money(line.totalPrice?.value ?? 0)}</b></p>
    </div>
  </li>`;

/**
 * The label may be a string or a template, as the total uses one. An undefined value is written as
 * zero, so the row for delivery costs stays even if the server sent none.
 */
const amount = (label: unknown, value = 0) => html`
  <div><dt>${label}</dt> <dd>${money(value)}</dd></div>`;

/** How the shopper hears of the order from now on. */
function getEmailNotice(order: OrderData, ownText?: string) {
  // Comes before the test for pick-up, so an order of preorders alone gets this text whatever its
  // delivery mode.
  if (order.onlyPreorderEntries) return __(whenSent);
  // The server's own text counts for home delivery alone, and an empty one gives way to toHome.
  return isPickUp(order) ? __(toStore) : ownText || __(toHome);
}

function isPickUp({ deliveryMode }: OrderData) {
  // An order without a delivery mode counts as sent home.
  return deliveryMode?.code === 'RitiroInNegozio';
}

/**
 * A company name wins over the person's. With neither the result is an empty string.
 */
function writeName(address?: OrderAddress) {
  return getCompany(address) || writePerson(address);
}

function getCompany({ companyName, company }: OrderAddress = {}) {
  return companyName || company;
}

/**
 * Filters before joining, so a single name gets no stray space.
 */
function writePerson({ firstName, lastName }: OrderAddress = {}) {
  return [firstName, lastName].filter(Boolean).join(' ');
}

function writeLongDate(text = '') {
  const date = new Date(text);
  // An empty or unreadable text makes an invalid date, which would otherwise be printed as
  // "Invalid Date".
  if (Number.isNaN(date.getTime())) return '';
  return date.toLocaleDateString('it', { day: 'numeric', month: 'long', year: 'numeric' });
}

function getPaymentLabel(code?: string | null) {
  const codes = env.PAYMENT_METHODS;
  // Built anew on each call, so __ runs at render time. Card and token share one label.
  const labels: Record<string, string> = {
    [codes.INGENICO_CARD]: __('Carta di Credito'),
    [codes.INGENICO_TOKEN]: __('Carta di Credito'),
    [codes.INGENICO_PAYPAL]: __('PayPal'),
    [codes.INGENICO_PAYPAL_EXPRESS]: __('PayPal Cassa Veloce'),
    [codes.APPLE_PAY]: __('Apple Pay'),
    [codes.IN_STORE]: __('Pagamento in negozio'),
    [codes.INGENICO_KLARNA]: __('Klarna'),
  };
  // A code without a label gives undefined, for which lit-html shows nothing.
  return labels[code ?? ''];
}

/** What the server tells of an order that was just made. Triggers "close". */
export class CheckoutResumeView extends AppView<PlaceOrder> {
  /**
   * With "declare" no field is created here, so the model that the base class has set isn't
   * overwritten.
   */
  declare model: PlaceOrder;

  constructor(options: BaseViewOptions<PlaceOrder>) {
    super(options);
    for (const line of this.getLines()) {
      const image = new ImageView({ src: this.getFullUrl(line), placeholder: NO_PICTURE });
      // onRender looks the picture up by this code, so each line has to have one, and both places
      // must take their lines from getLines.
      this.addSubView(line.product.code!, image);
    }
  }

  addClass() {
    return 'checkout-resume-view overflow-scroll';
  }

  onRender(rendered: boolean) {
    const content = receipt({
      order: this.model,
      products: this.getLines().map(line => ({
        line,
        picture: this.getSubView(line.product.code!)!.el,
      })),
      onTapText: event => this.followLink(event),
      onGoOn: () => this.trigger('close'),
    });
    this.renderTemplate(content);
    if (rendered) return;
    // Runs after the first render alone. The cast holds because the constructor adds nothing but
    // ImageViews.
    for (const image of this.views.values()) (image as ImageView).render();
  }

  private getLines() {
    // An order without orderData or entries gives an empty list, so neither the constructor nor
    // onRender has to check.
    return listPurchases(this.model.get('orderData')?.entries ?? []);
  }

  /** The address of a product's picture. */
  getFullUrl({ product }: OrderedLine) {
    const url = product.picture?.url;
    return url ? getStaticAddress(url) : NO_PICTURE;
  }

  private followLink(event: Event) {
    // Searches upwards from the tapped element, since a tap may land on bold text inside the link.
    // The link arrives within the server's text and has no listener of its own.
    const link = (event.target as Element).closest('.js-general-condition-ty');
    if (!link) return;
    // Comes after the check, so other links in the text keep their normal behaviour.
    event.preventDefault();
    const [key, title] = ['condizionigeneralivendita', __('Condizioni generali di vendita')];
    openPage(place => new StaticPage({ ...place, key, title }), { state: this.state });
    report('screenView', { screenType: 'ty-page', screenName: 'info/general-conditions' });
  }
}
