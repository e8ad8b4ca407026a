/*
 * Shows a past order from top to bottom: its state and pickup, its lines, the facts of payment and
 * delivery, the costs and the invoices. Template functions build the markup from an OrderScreen,
 * which carries the order, the elements of the child views and the callbacks for the buttons. The
 * page draws itself again when the order changes, whereas lines and invoices are drawn by their
 * own views. A failed reading leads to an offer to retry only if there are no lines to show.
 */
import { isValid, lightFormat, parseISO } from 'date-fns';
import { html, nothing } from 'lit-html';
import { __, money, PageView, type PageViewOptions } from '#framework';
import { createAreaBar, report, writeDate } from '#shell';
import { openCheckIn } from '../controllers/clickAndDrive';
import { offerRetry } from '../controllers/offerRetry';
import { openAfterSalePage } from '../controllers/openAfterSalePage';
import { openWebLink } from '../controllers/openWebLink';
import type { Order, OrderAddress } from '../models/Order';
import { InvoicesView } from './InvoicesView';
import { loyaltyDiscount } from './loyaltyDiscount';
import { OrderLinesView } from './OrderLinesView';
import { orderStatus } from './orderStatus';
import './orderPage.css';
import './OrderDetailPage.css';

export interface OrderDetailPageOptions extends PageViewOptions<Order> {
  model: Order;
  /** Colours the state of the order. */
  classTitle: string;
  /** The list that the order was chosen from. */
  ordersPageInstance: PageView;
  hideSearch?: boolean;
}

/**
 * Carries the child views as finished elements and the actions as callbacks, so the template
 * functions need no access to the page.
 */
interface OrderScreen {
  order: Order;
  /** Colours the state of the order. */
  statusStyle: string;
  /** Where the order could not be read. */
  retry?: HTMLElement;
  lines: HTMLElement;
  invoices: HTMLElement;
  onBook(): void;
  onCheckIn(): void;
  onCancel(): void;
}

const orderScreen = (screen: OrderScreen) => {
  const { order, retry, lines, invoices, onCancel } = screen;
  return html`
    ${summary(screen)}
    ${retry}
    ${lines}
    ${facts(order)}
    ${loyaltyDiscount(order)}
    ${costs(order)}
    ${
      order.get('selfCancellable')
        ? html`<button class="other-action" @click=${onCancel}>${__('Annulla')}</button>`
        : nothing
    }
    ${invoices}`;
};

const summary = (screen: OrderScreen) => {
  const { order, statusStyle } = screen;
  const { customerStatusDisplay, deliveryMode } = order.attributes;
  // False when the order is not picked up in a store or its date cannot be read; the one test
  // below then drops the line.
  const pickupTime = order.isDeliveryModePickUpStore() && writePickupTime(order);
  return html`
    <header class="card">
      ${customerStatusDisplay ? orderStatus(customerStatusDisplay, statusStyle) : nothing}
      <p class="delivery-mode">${deliveryMode?.title}</p>
      <p>${__('Ordine del ')}<b>${writeDate(order.getDate())}</b></p>
      ${pickupTime ? html`<p>${__('Ritirato il ')}<b>${pickupTime}</b></p>` : nothing}
      ${pickUpButton(screen)}
    </header>`;
};

const pickUpButton = ({ order, onBook, onCheckIn }: OrderScreen) => {
  // Booking comes first: an order that allows both booking and check-in shows only the booking
  // button.
  if (order.enableBooking()) {
    return html`
      <button class="main-action" @click=${onBook}>${__('Prenota il tuo ritiro')}</button>`;
  }
  if (!order.enableForClickAndDrive()) return nothing;
  return html`
    <button class="main-action" @click=${onCheckIn}>
      ${__('Disponibile con Pickovia')} <i class="icon-car"></i>
    </button>`;
};

const facts = (order: Order) => {
  const { paymentMode, paymentAddress, deliveryAddress } = order.attributes;
  // An order picked up in a store shows no billing address, even if it has an invoice.
  const hasBillingAddress = order.hasInvoice() && !order.isDeliveryModePickUpStore();
  return html`
    <dl class="card facts">
      <div><dt>${__('Modalità di pagamento')}</dt><dd>${paymentMode?.name}</dd></div>
      ${
        hasBillingAddress
          ? html`<div><dt>${__('Indirizzo di fatturazione')}</dt>${address(paymentAddress)}</div>`
          : nothing
      }
      <div><dt>${__('Spedizione')}</dt>${address(deliveryAddress)}</div>
    </dl>`;
};

/**
 * A company name takes the place of first and last name. Fields that are undefined print as empty
 * text, and an undefined address gives blank lines instead of failing.
 */
const address = ({
  companyName,
  firstName = '',
  lastName = '',
  streetName = '',
  streetNumber = '',
  postalCode = '',
  town = '',
}: OrderAddress = {}) => html`
  <dd>
    ${companyName || `${firstName} ${lastName}`}<br>
    ${streetName} ${streetNumber}<br>
    ${postalCode} ${town}
  </dd>`;

/**
 * The total is not added up here but read from order.price, so it need not equal the rows above
 * it. With goods at 100 and discounts at 15 the rows read 100 and -15. A discount of 0 gets no
 * row, whereas a delivery cost of 0 does, provided the delivery mode has a title.
 */
const costs = (order: Order) => {
  const { subTotal, totalDiscounts, deliveryCost, deliveryMode } = order.attributes;
  const goods = subTotal?.value ?? 0;
  // A missing subtotal counts as 0, and the whole card goes, total included.
  if (goods <= 0) return nothing;
  const discount = totalDiscounts?.value ?? 0;
  return html`
    <dl class="card costs">
      ${sum(__('Subtotale'), money(goods))}
      ${discount > 0 ? sum(__('Sconti'), `-${money(discount)}`) : nothing}
      ${
        deliveryMode?.title && deliveryCost
          ? sum(__('Spese di spedizione'), money(deliveryCost.value ?? 0))
          : nothing
      }
      <div class="total">
        <dt>${__('Totale')} <small>${__('IVA e servizi inclusi')}</small></dt>
        <dd>${money(order.price.get('discountedValue')!)}</dd>
      </div>
    </dl>`;
};

const sum = (name: string, amount: string) => html`<div><dt>${name}</dt><dd>${amount}</dd></div>`;

/** An order of the past with all that belongs to it. Whoever opens it reads the order. */
export class OrderDetailPage extends PageView<Order> {
  declare options: OrderDetailPageOptions;
  declare model: Order;
  protected barColor = 'C0';
  private lines: OrderLinesView;
  private invoices: InvoicesView;

  constructor(options: OrderDetailPageOptions) {
    super(options);
    const { model, state } = this;
    const { hideSearch } = options;
    const code = model.get('code');
    this.lines = new OrderLinesView({ state, model });
    this.invoices = new InvoicesView({ model });
    const bar = createAreaBar(this, {
      center: `${__('Ordine')} ${code}`,
      addClass: 'order-page-bar',
      hideSearch,
    });
    this.addSubView('navigationBar', bar);
    this.addSubView('lines', this.lines);
    this.addSubView('invoices', this.invoices);
    this.listenTo(model, 'change', this.render);
    this.listenTo(model, 'error', this.onFail);
    this.debounce('book');
    this.debounce('checkIn');
    this.debounce('cancel');
    // Sent from the constructor, so it counts once for a page and not again with later renders.
    report('screenView', { screenType: 'orders', screenName: `orders/${code}` });
  }

  addClass() {
    return 'order-page order-detail-page overflow-scroll';
  }

  onRender(rendered: boolean) {
    const { model: order, options, lines, invoices } = this;
    // The retry element is looked up again on each render, since it exists only if a subview of
    // that name has been added; otherwise the template gets undefined and leaves the place empty.
    const screen = orderScreen({
      order,
      statusStyle: options.classTitle,
      retry: this.getSubView('retry')?.el,
      lines: lines.el,
      invoices: invoices.el,
      onBook: () => this.book(),
      onCheckIn: () => this.checkIn(),
      onCancel: () => this.cancel(),
    });
    this.renderTemplate(screen);
    // The template only places the two elements. Their views draw them here once, and InvoicesView
    // then follows its collection by itself.
    if (rendered) return;
    lines.render();
    invoices.render();
  }

  checkIn() {
    openCheckIn(this.model.get('code'));
  }

  book() {
    report('clickAndDriveBooking');
    openWebLink(this.model.get('bookingLink'));
  }

  cancel() {
    const { model: order, state } = this;
    const { ordersPageInstance: ordersPage } = this.options;
    // Hands on the list page that the order was chosen from, not this page, together with the same
    // state.
    openAfterSalePage('selfCancel', { order, ordersPage, state });
  }

  /** Without its lines an order tells the shopper little. */
  private onFail() {
    // If lines are already there, a failed reading leaves them on screen and offers nothing.
    if (this.model.entries.length === 0) offerRetry(this);
  }
}

function writePickupTime(order: Order) {
  const pickupDate = parseISO(order.get('pickupDate') ?? '');
  // lightFormat throws on an invalid date, and a missing pickupDate becomes '' and then just such
  // a date, so validity is tested first. '2021-03-05T09:07' gives '05/03/2021 - 09:07'.
  return isValid(pickupDate) && lightFormat(pickupDate, 'dd/MM/yyyy - HH:mm');
}
