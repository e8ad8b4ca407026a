import { __, PageView, type PageViewOptions } from '../../framework';
import type { Order } from '../models/Orders';
import { createOrderBar } from './createOrderBar';

export interface AfterSalePageOptions extends PageViewOptions<Order> {
  model: Order;
  /** The list of orders, which an accepted request leaves. */
  orderPageInstance: PageView;
  hideSearch?: boolean;
}

/** Lets the shopper cancel an order, or some of its parcels. */
export class OrderCancelPage extends PageView<Order> {
  protected barColor = 'C0';

  constructor(options: AfterSalePageOptions) {
    super(options);
    const { hideSearch } = options;
    this.addSubView(
      'navigationBar',
      createOrderBar(this, {
        center: __('Annullamento'),
        addClass: 'order-cancel-page-bar',
        hideSearch,
      }),
    );
  }
}
