import { __, type PageView, pubsub, type State } from '#framework';
import { report } from '#shell';
import type { Order } from '../models/Order';
import { OrderCancelPage } from '../views/OrderCancelPage';
import { OrderReturnPage } from '../views/OrderReturnPage';
import { openOrderPage } from './openOrderPage';

/** What the shopper can ask for after the purchase, by the name under which the server knows it. */
export type AfterSaleAction = 'selfCancel' | 'selfReturnable';

const pages = { selfCancel: OrderCancelPage, selfReturnable: OrderReturnPage };
const events = { selfCancel: 'AnnullaOrdine', selfReturnable: 'Restituisci' } as const;

const failure =
  "Si è verificato un errore nell'apertura della pagina. Ti preghiamo di riprovare più tardi.";

/** Lets the shopper cancel an order, or return what it holds. Either ends by leaving `ordersPage`. */
export function openAfterSalePage(
  action: AfterSaleAction,
  { order, ordersPage, state }: { order: Order; ordersPage: PageView; state?: State },
) {
  const Page = pages[action];
  const options = { model: order, orderPageInstance: ordersPage };
  openOrderPage(order, place => new Page({ ...place, ...options }), {
    state,
    [action]: true,
  }).catch(() => pubsub.trigger('error', __(failure)));
  report(events[action]);
}
