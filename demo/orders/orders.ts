import { subHours } from 'date-fns';
import config from '../../config/config.json' with { type: 'json' };
import {
  type Cart,
  deleteCart,
  findCart,
  keepCart,
  moveContents,
  moveDelivery,
} from '../cart/carts.ts';
import { addSums, getAmountDue } from '../cart/sums.ts';
import { balances } from '../loyalty/points.ts';
import { ShopperMap } from '../ShopperMap.ts';
import { createFirstOrders } from './firstOrders.ts';
import { giveMoneyBack } from './money.ts';
import { describeOrder, isConfirmed, type Order, type Payment } from './order.ts';
import type { Parcel } from './parcels.ts';

/** Those of each shopper, by code. */
const orders = new ShopperMap(
  username => new Map(createFirstOrders(username).map(order => [order.code, order])),
);

let codes = 2_000_000;

/** Turns a cart into an order, which has the points that it uses from now on. */
export function createOrder(shopper: string, cart: Cart, payment: Payment) {
  codes += 1;
  const order = describeOrder(String(codes), shopper, cart, payment);
  orders.get(shopper).set(order.code, order);
  balances.set(shopper, balances.get(shopper) - addSums(order.parcels).points);
  deleteCart(shopper, cart);
  return order;
}

export function findOrder(shopper: string, code = '') {
  return orders.get(shopper).get(code);
}

export function findOrderOfGuest(code?: string) {
  return findOrder(config.API_USER_ANONYMOUS, code);
}

/** Whoever has signed in since they ordered has it among their own from now on. */
export function giveOrder(shopper: string, order: Order) {
  orders.get(config.API_USER_ANONYMOUS).delete(order.code);
  orders.get(shopper).set(order.code, order);
}

/** All but those whose shopper may still be typing the number of a card. */
export function listOrders(shopper: string) {
  const anHourAgo = subHours(new Date(), 1);
  return [...orders.get(shopper).values()].filter(
    order => isConfirmed(order) || order.isApproved || order.created < anHourAgo,
  );
}

/** Those that work once for each account, and belong to an order that stands. */
export function listUsedCoupons(shopper: string) {
  const coupons = [...orders.get(shopper).values()].flatMap(({ cart }) => cart.coupons);
  return coupons.filter(({ isForAccounts }) => isForAccounts);
}

/** Of all shoppers: a return label tells nobody whose it is. */
export function listAllOrders() {
  return [...orders.values()].flatMap(list => [...list.values()]);
}

/** The latest order that was made of a cart, by any name of the cart. */
export function findOrderOfCart(shopper: string, name: string) {
  return [...orders.get(shopper).values()].findLast(
    ({ cart }) => cart.code === name || cart.guid === name,
  );
}

/** Gives the shopper back what was in the cart: into this one, if there is a newer. */
export function revertOrder(shopper: string, order: Order, cartName: string) {
  const { cart } = order;
  orders.get(shopper).delete(order.code);
  refund(
    shopper,
    order,
    order.parcels.filter(({ cancelledAt }) => cancelledAt === undefined),
  );
  const newer = findCart(shopper, cartName);
  if (!newer) return keepCart(shopper, cart);
  moveContents(cart, newer);
  moveDelivery(cart, newer);
}

/** Gives back all that belongs to these parcels: what was paid for them, and the points. */
export function refund(shopper: string, order: Order, parcels: Parcel[]) {
  const sums = addSums(parcels);
  giveMoneyBack(order.money, getAmountDue(sums));
  balances.set(shopper, balances.get(shopper) + sums.points);
}
