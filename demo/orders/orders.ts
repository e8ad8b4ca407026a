import type { CartRecord } from '../../src/cart/models/CartRecord';
import { createCartRecord } from '../cart/cartRecord.ts';
import { type Cart, deleteCart, keepCart } from '../cart/carts.ts';
import { ShopperMap } from '../ShopperMap.ts';

export interface Order {
  code: string;
  created: Date;
  /** What it was made of, and goes back to when nobody pays. */
  cart: Cart;
  /** The cart as the shopper saw it last. */
  record: CartRecord;
  paymentModeCode: string;
  isPaid: boolean;
}

/** Those of each shopper, by code. */
const orders = new ShopperMap(() => new Map<string, Order>());

let codes = 2_000_000;

/** Turns a cart into an order. */
export function createOrder(shopper: string, cart: Cart, paymentModeCode: string) {
  codes += 1;
  const code = String(codes);
  const record = createCartRecord(cart);
  const order = { code, created: new Date(), cart, record, paymentModeCode, isPaid: false };
  orders.get(shopper).set(code, order);
  deleteCart(shopper, cart);
  return order;
}

export function findOrder(shopper: string, code = '') {
  return orders.get(shopper).get(code);
}

/** Gives the shopper the cart back. */
export function revertOrder(shopper: string, order: Order) {
  orders.get(shopper).delete(order.code);
  keepCart(shopper, order.cart);
}
