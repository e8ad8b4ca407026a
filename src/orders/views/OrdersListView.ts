/*
 * Shows orders as a list with one subview per order. refresh() asks for a new reading, but the
 * rows are made in onSync, when the collection tells that it was read. refresh() itself only looks
 * whether the reading failed, and may then show a retry that calls it again.
 */
import { html, nothing, render } from 'lit-html';
import { fetchOrders } from '../../account/controllers/loadUser';
import { __, AppView, type BaseViewOptions, call, type PageView, RetryView } from '../../framework';
import { whileBusy } from '../../shell';
import type { Order } from '../models/Order';
import type { Orders } from '../models/Orders';
import { OrdersListItemView } from './OrdersListItemView';
import '../../shell/views/emptyScreen.css';

interface OrdersListViewOptions extends Omit<BaseViewOptions, 'collection'> {
  collection: Orders;
  /** Shown when nothing was ordered. */
  emptyText: string;
  /** The page of the list, which an accepted request leaves. */
  ordersPage: PageView;
}

/** The newest orders come first. */
export class OrdersListView extends AppView {
  declare options: OrdersListViewOptions;
  declare collection: Orders;
  /** Missing until the server has told what there is. */
  private rows?: OrdersListItemView[];

  constructor(options: OrdersListViewOptions) {
    super(options);
    this.listenTo(this.collection, 'sync', this.onSync);
  }

  addClass() {
    return 'orders-list';
  }

  onRender() {
    // Missing rows draw neither items nor the empty text, which waits for a reading that really
    // gave no orders.
    const list = html`
      <ul>${this.rows?.map(row => html`<li>${row.el}</li>`)}</ul>
      ${
        this.rows?.length === 0
          ? html`
              <div class="empty-screen">
                <i class="icon-package"></i>
                <p>${this.options.emptyText}</p>
              </div>`
          : nothing
      }
      ${this.getSubView('retry')?.el}`;
    render(list, this.el);
  }

  /** Reads the orders though that was done a moment ago. */
  async refresh() {
    const isRead = await whileBusy(
      call(done => fetchOrders({ cache: false }, done)).then(() => true),
    );
    this.removeSubView('retry');
    // After a failure the rows of an earlier reading stay on show, even if there were none: an
    // empty array counts as read here.
    if (!isRead && !this.rows) this.offerRetry();
    this.render();
  }

  /** Each order tells of its own readings too. */
  private onSync(source: object) {
    // Without this, the reading of a single order would rebuild the whole list.
    if (source !== this.collection) return;
    // The names come from the old rows, as the collection may no longer hold their orders.
    for (const { model } of this.rows ?? []) this.removeSubView(nameRow(model));
    this.rows = this.collection.map(model => {
      const { state } = this;
      const row = new OrdersListItemView({
        state,
        model,
        ordersPage: this.options.ordersPage,
      });
      this.addSubView(nameRow(model), row.render());
      return row;
    });
    this.render();
  }

  private offerRetry() {
    const retry = new RetryView({
      text: __('Non siamo riusciti a leggere i tuoi ordini.'),
      retry: () => this.refresh(),
    });
    this.addSubView('retry', retry.render());
  }
}

const nameRow = (order: Order) => `order-${order.get('code')}`;
