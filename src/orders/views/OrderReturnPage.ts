/*
 * Puts a bar titled "Reso" on top of what the base page does. The caller's hideSearch goes on to
 * that bar, which otherwise has a search.
 */
import { __, PageView } from '../../framework';
import type { Order } from '../models/Orders';
import { createOrderBar } from './createOrderBar';
import type { AfterSalePageOptions } from './OrderCancelPage';

/** Lets the shopper return something of an order. */
export class OrderReturnPage extends PageView<Order> {
  protected barColor = 'C0';

  constructor(options: AfterSalePageOptions) {
    super(options);
    const { hideSearch } = options;
    this.addSubView('navigationBar', createOrderBar(this, { center: __('Reso'), hideSearch }));
  }
}
