import config from '../../config/config.json' with { type: 'json' };
import type { CartRecord } from '../../src/features/cart/models/CartRecord';
import type { AddressType } from '../../src/features/profile/models/Address';
import { getCartAddress } from '../cart/addresses.ts';
import { createCartRecord } from '../cart/cartRecord.ts';
import type { Cart } from '../cart/carts.ts';
import { toCents } from '../cart/cents.ts';
import { inStore } from '../cart/deliveryModes.ts';
import { priceCart } from '../cart/sums.ts';
import type { AddressRecord } from '../profile/addresses.ts';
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
  /** Stands on the receipt if the shopper had to tell it, as for certain appliances. */
  taxCode?: string;
  /** The shopper has done their part of the payment. */
  isApproved?: boolean;
  /** The payment was authorised, whatever has become of the money since. */
  isPaid: boolean;
  money: Money;
  /** One for each piece. */
  parcels: Parcel[];
}

export type Payment = Pick<Order, 'paymentModeCode' | 'hasInvoice' | 'taxCode'>;

export function describeOrder(code: string, shopper: string, cart: Cart, payment: Payment): Order {
  const road = cart.deliveryMode === inStore ? 'store' : 'home';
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
    parcels: priceCart(cart).map(({ product, services, sums }, index) => ({
      sequence: index + 1,
      product,
      services,
      sums,
      road,
      delay: 0,
    })),
  };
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
