/*
 * Draws one order as a row of the list: a button that opens the order, a row for each invoice and,
 * where the order can be returned, a button for that. The view hands its model and its tap
 * handlers to orderRow, which builds the markup without knowing the view. Taps end in controllers
 * that open a page or a document; the order and the return also get ordersPage.
 */
import { html, nothing } from 'lit-html';
import { __, ListItemView, type ListItemViewOptions, type PageView } from '#framework';
import { getStaticAddress, writeDate } from '#shell';
import { type AfterSaleAction, openAfterSalePage } from '../controllers/openAfterSalePage';
import { openDocument } from '../controllers/openDocument';
import { openOrderPage } from '../controllers/openOrderPage';
import type { Order } from '../models/Order';
import { invoiceRow } from './invoiceRow';
import { OrderDetailPage } from './OrderDetailPage';
import { getStatusStyle, orderStatus } from './orderStatus';
import './OrdersListItemView.css';

interface OrdersListItemViewOptions extends ListItemViewOptions<Order> {
  ordersPage: PageView;
}

interface OrderRow {
  order: Order;
  onOpen(): void;
  onOpenInvoice(index: number): void;
  onReturn(): void;
}

const orderRow = ({ order, onOpen, onOpenInvoice, onReturn }: OrderRow) => {
  const { attributes } = order;
  const { orderInvoices = [], productImages = [] } = attributes;
  return html`
    <button class="order" @click=${onOpen}>
      ${status(order)}
      <span class="facts">
        <span>${__('Ordine')} <b>${attributes.code}</b></span>
        <span>${__('Data')} <b>${writeDate(attributes.created)}</b></span>
      </span>
      ${pictures(productImages.slice(0, 3))}
      <i class="icon-arrow-right"></i>
    </button>
    ${orderInvoices.map((number, index) => invoiceRow(order, number, () => onOpenInvoice(index)))}
    ${
      attributes.selfReturnable
        ? html`<button class="return" @click=${onReturn}>${__('Restituisci')}</button>`
        : nothing
    }`;
};

const status = (order: Order) => {
  // This case goes first, so its own text replaces the server's. Once a booking is possible, the
  // server's text shows instead.
  if (order.enableForClickAndDrive() && !order.enableBooking()) {
    const text = html`${__('Disponibile con Pickovia')} <i class="icon-car"></i>`;
    return orderStatus(text, getStatusStyle(order));
  }
  const text = order.get('customerStatusDisplay');
  // An order that has waited in the store beyond its time shows no status, just like one without a
  // text.
  const isForgotten = order.isShippedToStore() && order.isPassedTimeForInStoreOrder();
  return text && !isForgotten ? orderStatus(text, getStatusStyle(order)) : nothing;
};

/**
 * The class counts the pictures that are shown: an order with four is cut to three by the caller
 * and gets count-3.
 */
const pictures = (paths: string[]) => html`
  <span class="pictures count-${paths.length}">
    ${paths.map(path => html`<img src=${getStaticAddress(path)} alt="" loading="lazy">`)}
  </span>`;

/** An order in the list. */
export class OrdersListItemView extends ListItemView<Order> {
  declare options: OrdersListItemViewOptions;
  declare model: Order;

  constructor(options: OrdersListItemViewOptions) {
    super(options);
    // The handlers are named by strings, so a renamed method has to be renamed here too.
    this.debounce('onItemClick');
    this.debounce('onSelfReturnButtonClick');
    this.debounce('onInvoicesClick');
  }

  addClass() {
    return 'orders-list-item';
  }

  onRender() {
    const row = orderRow({
      order: this.model,
      // The method is looked up at the tap and reads this.model then, so it acts on the record the
      // row holds at that moment, even after setModel.
      onOpen: () => this.onItemClick(),
      onOpenInvoice: index => this.onInvoicesClick(index),
      onReturn: () => this.onSelfReturnButtonClick(),
    });
    this.renderTemplate(row);
  }

  onItemClick() {
    const { model, state } = this;
    const options = {
      model,
      classTitle: getStatusStyle(model),
      ordersPageInstance: this.options.ordersPage,
    };
    openOrderPage(model, place => new OrderDetailPage({ ...place, ...options }), { state });
  }

  onSelfReturnButtonClick() {
    this.selfAction('selfReturnable');
  }

  onInvoicesClick(index: number) {
    const { model } = this;
    // The address is passed as a function, so it isn't asked for here but when openDocument calls
    // it.
    openDocument(() => model.openOpenPDFUrl(index), model.getFileName());
  }

  selfAction(action: AfterSaleAction) {
    const { model: order, state } = this;
    openAfterSalePage(action, { order, ordersPage: this.options.ordersPage, state });
  }
}
