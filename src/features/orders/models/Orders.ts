import { parseISO } from 'date-fns';
import { AppCollection, type FetchOptions, isRecord } from '#framework';
import { type OwnedOptions, requireUser } from '../../account/models/requireUser';
import type { User } from '../../account/models/User';
import { Order } from './Order';

interface OrdersFetchOptions extends Omit<FetchOptions, 'success'> {
  /** It gets the list alone. */
  success?(orders: Orders, ...none: unknown[]): void;
}

/** How many days an order stays open after it was made, by what the shopper is told of it. */
const openDays: Record<string, number> = {
  [Order.CUSTOMER_STATUS_WAITING_CONFIRMATION]: 3,
  [Order.CUSTOMER_STATUS_ORDER_CONFIRMED]: 10,
  [Order.CUSTOMER_STATUS_SHIPPED_TO_HOME]: 10,
  [Order.CUSTOMER_STATUS_READY_FOR_PICKUP]: 10,
  [Order.CUSTOMER_STATUS_PARTIALLY_SHIPPED_TO_STORE]: 10,
  [Order.CUSTOMER_STATUS_SHIPPED_TO_PICKUP_POINT]: 10,
};

/** The orders of a shopper. */
export class Orders extends AppCollection<Order> {
  declare parent: User;
  /** Kept up to date with what is still open of these. */
  declare openOrders?: Orders;
  declare sortReverse: boolean;

  preinitialize(_records?: object[], { parent }: OwnedOptions = {}) {
    this.model = Order;
    this.parent = requireUser(parent, 'Orders');
    this.openOrders = this.parent.openOrders;
    this.sortReverse = true;
  }

  url() {
    return this.parent.getResourceUrl('orders');
  }

  params() {
    return { fields: 'FULL' };
  }

  parse(answer: { orders?: object[] } | object[]) {
    return isRecord(answer) ? (answer.orders ?? []) : answer;
  }

  /** Those without a date come last. */
  comparator(order: Order) {
    const date = order.getDate();
    if (!date) return 99_999_999;
    const seconds = Math.floor(parseISO(date).getTime() / 1000);
    return this.sortReverse ? -seconds : seconds;
  }

  /** Newest first, unless there are options that don't ask for it. */
  sort(options?: { reverse?: boolean; silent?: boolean }) {
    this.sortReverse = options ? Boolean(options.reverse) : true;
    return super.sort(options);
  }

  fetch({ success, ...options }: OrdersFetchOptions = {}) {
    return super.fetch({
      ...options,
      success: () => {
        this.openOrders?.set(this.getOpen());
        this.openOrders?.sort({ reverse: false });
        this.sort();
        success?.(this);
      },
    });
  }

  /** What the shopper still waits for. */
  getOpen() {
    return this.filter(order => {
      const days = openDays[order.get('customerStatus') ?? ''];
      return days !== undefined && !order.isOlderThan(days);
    });
  }
}
