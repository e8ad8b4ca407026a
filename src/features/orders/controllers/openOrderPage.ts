import { ask, type PageView, requestNextAnimationFrame, type State } from '#framework';
import { openPage, type Place, whileBusy } from '#shell';
import type { Order } from '../models/Order';

interface OpenOrderPageOptions {
  state?: State;
  /** Also asks why the shopper may cancel it, or return what it holds. */
  selfCancel?: boolean;
  selfReturnable?: boolean;
}

/** Opens a page about an order, which it reads anew: the page draws itself again when that is there. */
export async function openOrderPage(
  order: Order,
  createPage: (place: Place) => PageView,
  { state, ...options }: OpenOrderPageOptions,
) {
  openPage(createPage, { state });
  await new Promise(requestNextAnimationFrame); // the page moves first
  await readOrder(order, options);
}

export function readOrder(order: Order, options?: Omit<OpenOrderPageOptions, 'state'>) {
  const network = 'orders';
  return whileBusy(ask(handlers => order.fetch({ network, ...options, ...handlers })));
}
