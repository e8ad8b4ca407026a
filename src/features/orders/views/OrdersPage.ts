/*
 * Puts the list of orders under an area bar and decides when that list is read. The list view does
 * the reading: the page calls its refresh() after it has been pushed, from the callback that it
 * hands to keepFresh, and when it is uncovered again with the reading unfinished.
 */
import { __, PageView, type PageViewOptions, requestNextAnimationFrame } from '#framework';
import { createAreaBar, keepFresh, report } from '#shell';
import type { Orders } from '../models/Orders';
import { OrdersListView } from './OrdersListView';
import './OrdersPage.css';

interface OrdersPageOptions extends Omit<PageViewOptions, 'collection'> {
  collection: Orders;
}

/** What the shopper has ordered. It reads the orders whenever it opens. */
export class OrdersPage extends PageView {
  protected barColor = 'C0';
  private list: OrdersListView;

  constructor(options: OrdersPageOptions) {
    super(options);
    const { collection } = options;
    const emptyText = __('Il riepilogo dei tuoi ordini è vuoto');
    this.list = new OrdersListView({ state: this.state, collection, emptyText, ordersPage: this });
    this.addSubView('navigationBar', createAreaBar(this, { center: __('Ordini') }));
    this.addSubView('ordersList', this.list);
    keepFresh(this, () => this.list.refresh());
    report('screenView', { screenType: 'orders', screenName: 'orders' });
  }

  addClass() {
    return 'orders-page overflow-scroll';
  }

  onPush() {
    requestNextAnimationFrame(() => this.list.refresh()); // the page moves first
  }

  /** Whoever opened an order has called off the reading of all. */
  onActivate(isPush: boolean) {
    super.onActivate(isPush);
    // A push has its own refresh in onPush. On the way back, a list that counts as read stays as
    // it is.
    if (!isPush && !this.list.isRead) this.list.refresh();
  }

  onRender() {
    this.el.append(this.list.render().el);
  }
}
