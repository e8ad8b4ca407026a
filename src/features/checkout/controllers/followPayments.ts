import { context } from '#framework';
import { report } from '#shell';
import { isSignedIn } from '../../account/models/isSignedIn';
import type { Cart } from '../../cart/models/Cart';
import { openPayments } from '../models/openPayments';
import { PlaceOrder } from '../models/PlaceOrder';
import { type OrderNews, tellNews } from './orderNotices';

/** In ms. The bank has answered by then: an order that isn't paid after it stays so. */
const PAYMENT_TIME = 60 * 60_000;
const SHORTEST_PAUSE = 30_000;

let timer = 0;

/** Asks later how the open payments have ended: after as long as the shopper has waited already. */
export function followPayments() {
  clearTimeout(timer);
  const ages = openPayments.list(context.auth.userId).map(([, since]) => Date.now() - since);
  if (ages.length === 0) return;
  const waited = Math.min(PAYMENT_TIME, ...ages);
  timer = window.setTimeout(checkPayments, Math.max(SHORTEST_PAUSE, waited));
}

/** Asks at once, and tells the shopper what is certain by now. */
export async function checkPayments() {
  const { userId } = context.auth;
  const canAsk = isSignedIn() && !document.hidden;
  const ended = canAsk ? await listEnded(userId!) : [];
  // Whoever has left meanwhile learns it when they are back, and whoever is paying after that.
  const isReading = context.auth.userId === userId && !context.order;
  if (ended.length > 0 && isReading) tellNews(...ended.map(close));
  followPayments();
}

/** The orders that are paid, and those that won't be. */
async function listEnded(user: string) {
  const parent = { getUserId: () => user } as Cart;
  const ended: PlaceOrder[] = [];
  for (const [orderCode, since] of openPayments.list(user)) {
    // Only one receipt is read at a time, and that of a new order is awaited by its shopper.
    if (context.network.exists('order:orderConfirmation')) break;
    const order = new PlaceOrder({ orderCode }, { parent });
    const isAnswered = await order.readReceipt();
    const isLate = Date.now() - since > PAYMENT_TIME;
    if (order.get('successfulAuthorization') || (isAnswered && isLate)) ended.push(order);
  }
  return ended;
}

function close(order: PlaceOrder): OrderNews {
  const { orderCode, successfulAuthorization } = order.attributes;
  openPayments.remove(order.parent.getUserId(), orderCode!);
  if (!successfulAuthorization) return ['unpaid', orderCode!];
  report('purchase', { ecommerce: order.toAnalytics() });
  return ['paid', orderCode!];
}
