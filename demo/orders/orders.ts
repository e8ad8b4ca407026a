import { subHours } from 'date-fns';
import config from '../../config/config.json' with { type: 'json' };
import type { CartRecord } from '../../src/cart/models/CartRecord';
import type { AddressType } from '../../src/profile/models/Address';
import { getCartAddress } from '../cart/addresses.ts';
import { createCartRecord } from '../cart/cartRecord.ts';
import { type Cart, deleteCart, findCart, keepCart, moveContents } from '../cart/carts.ts';
import { toCents } from '../cart/cents.ts';
import { listPieces } from '../cart/contents.ts';
import type { Coupon } from '../cart/coupons.ts';
import { inStore } from '../cart/deliveryModes.ts';
import { balances } from '../loyalty/points.ts';
import type { AddressRecord } from '../profile/addresses.ts';
import { ShopperMap } from '../ShopperMap.ts';
import { createFirstOrders } from './firstOrders.ts';
import { type Money, noMoney } from './money.ts';
import type { Parcel } from './parcels.ts';

export interface Order {
  code: string;
  created: Date;
  /** What it was made of, and goes back to when nobody pays. */
  cart: Cart;
  /** The cart as the shopper saw it last. */
  record: CartRecord;
  addresses: Record<AddressType, AddressRecord>;
  paymentModeCode: string;
  /** Has an invoice in place of a receipt. */
  hasInvoice: boolean;
  /** The shopper has done their part of the payment. */
  isApproved?: boolean;
  /** The payment was authorised, whatever has become of the money since. */
  isPaid: boolean;
  money: Money;
  /** One for each piece. */
  parcels: Parcel[];
}

type Payment = Pick<Order, 'paymentModeCode' | 'hasInvoice'>;

/** Those of each shopper, by code. */
const orders = new ShopperMap(
  username => new Map(createFirstOrders(username).map(order => [order.code, order])),
);

let codes = 2_000_000;

/** Turns a cart into an order, which has its points from now on. */
export function createOrder(shopper: string, cart: Cart, payment: Payment) {
  codes += 1;
  const order = describeOrder(String(codes), shopper, cart, payment);
  orders.get(shopper).set(order.code, order);
  balances.set(shopper, balances.get(shopper) - cart.points);
  deleteCart(shopper, cart);
  return order;
}

export function describeOrder(code: string, shopper: string, cart: Cart, payment: Payment): Order {
  const road = cart.deliveryMode === inStore ? 'store' : 'home';
  const products = listPieces(cart).flatMap(({ product, quantity }) =>
    Array.from({ length: quantity }, () => product),
  );
  return {
    ...payment,
    code,
    created: new Date(),
    cart,
    record: createCartRecord(cart),
    addresses: {
      shipping: getCartAddress(shopper, cart, 'shipping'),
      billing: getCartAddress(shopper, cart, 'billing'),
    },
    isPaid: false,
    money: { ...noMoney },
    parcels: products.map((product, index) => ({ sequence: index + 1, product, road, delay: 0 })),
  };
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

/** Whether the shopper has had it taken off an order that stands. */
export function hasUsedCoupon(shopper: string, coupon: Coupon) {
  return [...orders.get(shopper).values()].some(({ cart }) => cart.coupons.includes(coupon));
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

/** In cents. */
export function getTotal({ record }: Order) {
  return toCents(record.totalPrice.value);
}

/** The shopper's money is set aside for it, until the shop takes it. */
export function payOrder(order: Order) {
  if (order.isPaid) return;
  order.isPaid = true;
  order.money.held = getTotal(order);
}

/** Whether the shop prepares it: it is paid, or will be at the desk of the store. */
export function isConfirmed(order: Order) {
  return order.isPaid || isPaidAtTheDesk(order);
}

export function isPaidAtTheDesk({ paymentModeCode }: Order) {
  return paymentModeCode === config.PAYMENT_METHODS.IN_STORE;
}

/**
 * In hours. All that happens to an order is told by its age, so a younger one can be made older.
 * Nothing happens to one that isn't paid.
 */
export function getAge(order: Order) {
  return isConfirmed(order) ? (Date.now() - order.created.getTime()) / 3_600_000 : 0;
}

export function getDateAt({ created }: Order, age: number) {
  return new Date(created.getTime() + age * 3_600_000);
}

/** Gives the shopper back what was in the cart: into this one, if there is a newer. */
export function revertOrder(shopper: string, order: Order, cartName: string) {
  const { cart } = order;
  orders.get(shopper).delete(order.code);
  balances.set(shopper, balances.get(shopper) + cart.points);
  const newer = findCart(shopper, cartName);
  if (newer) moveContents(cart, newer);
  else keepCart(shopper, cart);
}
