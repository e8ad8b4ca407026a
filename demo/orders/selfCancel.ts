/*
 * Cancels an order or some of its parcels, all or nothing. Reasons are checked first, then parcels
 * already cancelled are dropped, and the rest must all be cancellable before the first one is
 * touched. Only then are they marked, refunded and, if nothing of the order is left, its coupons
 * taken off.
 */
import { Hono } from 'hono';
import { takeOffCoupon } from '../cart/coupons.ts';
import { fail } from '../errors.ts';
import { say } from '../messages.ts';
import { cancelReasons, isCancellable } from './afterSale.ts';
import { getAge } from './order.ts';
import { findOrder, refund } from './orders.ts';
import type { Parcel } from './parcels.ts';

/** Either the whole order, or some of its parcels. */
interface Request {
  orderCode?: string;
  orderCancelReason?: string;
  consignments?: { number: number; cancelReason?: string }[];
}

export const selfCancel = new Hono().post('/selfcancel', async context => {
  const { orderCode, orderCancelReason, consignments }: Request = await context.req.json();
  const { shopper } = context.var;
  const order = findOrder(shopper, orderCode);
  if (!order) return fail(context, 404, 'UnknownIdentifierError', "L'ordine non esiste");

  // One reason for each parcel named, or a single one for the whole order.
  const reasons = consignments?.map(({ cancelReason }) => cancelReason) ?? [orderCancelReason];
  if (reasons.some(reason => !cancelReasons.some(({ key }) => key === reason))) {
    return fail(context, 400, 'ValidationError', 'Scegli il motivo della richiesta');
  }
  const wanted = consignments
    ? consignments.map(({ number }) => order.parcels.find(({ sequence }) => sequence === number))
    : order.parcels;
  // Whoever didn't hear the answer to the first request asks again.
  const parcels = wanted.filter(parcel => parcel?.cancelledAt === undefined);
  // A number that matches no parcel is still in the list as undefined, so it is refused here with
  // the same message.
  const isPossible = (parcel?: Parcel): parcel is Parcel =>
    parcel !== undefined && isCancellable(order, parcel);
  if (!parcels.every(isPossible)) {
    const message = 'Il magazzino sta già preparando i prodotti: non è più possibile annullarli.';
    return context.json(say(message, 'ERROR'));
  }
  // The age of the order, in hours: listSteps shows nothing later than this.
  for (const parcel of parcels) parcel.cancelledAt = getAge(order);
  refund(shopper, order, parcels);
  // Looks at the whole order, so parcels cancelled by earlier requests count too. It has to come
  // after the marking above.
  if (order.parcels.every(({ cancelledAt }) => cancelledAt !== undefined)) {
    for (const coupon of order.cart.coupons) takeOffCoupon(order.cart, coupon);
  }
  return context.json(say('La richiesta di annullamento è stata presa in carico.'));
});
