import { html, nothing } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import {
  __,
  AppView,
  type BaseViewOptions,
  call,
  isCalledOff,
  type PageView,
  pubsub,
  RetryView,
} from '#framework';
import { coverApp } from '#shell';
import { fetchOrders } from '../../account/models/loadUser';
import type { Order } from '../models/Order';
import type { Orders } from '../models/Orders';
import { OrdersListItemView } from './OrdersListItemView';
import '../../../shell/views/emptyScreen.css';

interface OrdersListViewOptions extends Omit<BaseViewOptions, 'collection'> {
  collection: Orders;
  /** Shown when nothing was ordered. */
  emptyText: string;
  /** The page of the list, which an accepted request leaves. */
  ordersPage: PageView;
}

interface OrdersList {
  rows: HTMLElement[];
  /** Once it is certain that nothing was ordered. */
  emptyText?: string;
  /** After a reading that has failed. What is known may be old then. */
  retry?: HTMLElement;
}

const ordersList = ({ rows, emptyText, retry }: OrdersList) => html`
  ${retry}
  <ul>
    ${repeat(
      rows,
      row => row,
      row => html`<li>${row}</li>`,
    )}
  </ul>
  ${
    emptyText
      ? html`<div class="empty-screen"><i class="icon-package"></i> <p>${emptyText}</p></div>`
      : nothing
  }`;

/** How long rows that have moved take no tap, in ms: it was meant for what stood there before. */
const SETTLE_TIME = 400;

/** The newest orders come first. Those that are known show at once. */
export class OrdersListView extends AppView {
  declare options: OrdersListViewOptions;
  declare collection: Orders;
  /** The server has told this page what there is. */
  isRead = false;
  private settleTimer = 0;

  constructor(options: OrdersListViewOptions) {
    super(options);
    this.listenTo(this.collection, 'sync', this.onSync);
    this.listenTo(this.collection, 'reset', this.onReset);
  }

  addClass() {
    return 'orders-list';
  }

  onRender() {
    const isEmpty = this.collection.isEmpty();
    const list = ordersList({
      rows: this.collection.map(order => this.getRow(order).el),
      emptyText: this.isRead && isEmpty ? this.options.emptyText : undefined,
      retry: this.getSubView('retry')?.el,
    });
    this.renderTemplate(list);
  }

  onDestroy() {
    super.onDestroy();
    clearTimeout(this.settleTimer);
  }

  /** Reads the orders though that was done a moment ago. Whoever sees them already needn't wait. */
  async refresh() {
    const reading = call(done => fetchOrders({ cache: false }, done));
    try {
      await (this.collection.isEmpty() ? coverApp(reading) : reading);
    } catch (failure) {
      if (this.destroyed || isCalledOff(failure)) return;
      pubsub.trigger('error', failure as Error);
      this.offerRetry();
      this.drawInPlace();
    }
  }

  /** Each order tells of its own readings too. */
  private onSync(source: object) {
    if (source !== this.collection) return;
    this.isRead = true;
    this.removeSubView('retry');
    this.drawInPlace();
  }

  /** Something has changed an order: the rows on show are old. */
  private onReset() {
    if (!this.collection.isEmpty()) return; // they have just been read
    this.isRead = false;
    this.drawInPlace();
  }

  /** What the shopper looks at stays where it is, but for the top of the page: there new orders show. */
  private drawInPlace() {
    if (!this.rendered) return;
    const page = this.options.ordersPage.el;
    const { top: edge } = page.getBoundingClientRect();
    const rows = [...this.el.querySelectorAll('li')];
    const first = rows.find(row => row.getBoundingClientRect().bottom > edge);
    const getPlace = () => first?.getBoundingClientRect().top ?? 0;
    const [place, height] = [getPlace(), this.el.offsetHeight];
    this.renderNow();
    const shift = getPlace() - place;
    if (shift && page.scrollTop > 0) page.scrollTop += shift;
    if (first && this.el.offsetHeight !== height) this.holdTaps();
  }

  private holdTaps() {
    clearTimeout(this.settleTimer);
    this.el.classList.add('settling');
    this.settleTimer = window.setTimeout(() => this.el.classList.remove('settling'), SETTLE_TIME);
  }

  /** Each reading brings new records. */
  private getRow(model: Order) {
    const name = `order-${model.get('code')}`;
    const { state } = this;
    const { ordersPage } = this.options;
    const row =
      this.getSubView<OrdersListItemView>(name) ??
      new OrdersListItemView({ state, model, ordersPage });
    this.addSubView(name, row);
    row.setModel(model).renderNow();
    return row;
  }

  private offerRetry() {
    const text = this.collection.isEmpty()
      ? __('Non siamo riusciti a leggere i tuoi ordini.')
      : __('Non siamo riusciti ad aggiornare i tuoi ordini: il loro stato può essere cambiato.');
    const retry = new RetryView({ text, retry: () => this.refresh() });
    this.replaceSubView('retry', retry.render());
  }
}
