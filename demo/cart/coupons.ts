import config from '../../config/config.json' with { type: 'json' };
import { ShopperMap } from '../ShopperMap.ts';
import type { Cart } from './carts.ts';

export interface Coupon {
  /** By which the cart knows it. */
  code: string;
  /** What a shopper types. */
  text: string;
  name: string;
  /** In percent, or in cents. */
  discount: { percent: number } | { cents: number };
  /** From this sum of the products on, in cents. */
  minimum?: number;
  /** Once for each account. */
  isForAccounts?: boolean;
  /** How many shoppers can still have it. */
  left?: number;
  isOver?: boolean;
  /** Lies in the cart without being typed. */
  isPresent?: boolean;
}

const coupons: Coupon[] = [
  {
    code: 'V101',
    text: 'BENVENUTO10',
    name: 'Il 10% su tutto il carrello',
    discount: { percent: 10 },
  },
  {
    code: 'V102',
    text: 'VENTI',
    name: '20 € da 200 € di spesa',
    discount: { cents: 2000 },
    minimum: 20000,
  },
  // The app knows it, too, and can put it on a cart by itself.
  {
    code: config.AUTOMATIC_COUPON_APPY_CODE,
    text: config.AUTOMATIC_COUPON_APPY_VALUE,
    name: '10 € sul primo acquisto in app, da 100 € di spesa',
    discount: { cents: 1000 },
    minimum: 10000,
    isForAccounts: true,
  },
  {
    code: 'V103',
    text: 'ULTIMO',
    name: '15 € per un solo cliente',
    discount: { cents: 1500 },
    left: 1,
  },
  {
    code: 'V104',
    text: 'NATALE',
    name: 'Il 25% fino a Natale scorso',
    discount: { percent: 25 },
    isOver: true,
  },
];

/** What the app shows to holders of the loyalty card as their own promotions. */
const clubCoupons: Coupon[] = [
  {
    code: 'V201',
    text: 'CLUB5',
    name: 'Il 5% di Zelvaro Club',
    discount: { percent: 5 },
    isForAccounts: true,
  },
  {
    code: 'V202',
    text: 'CLUB30',
    name: '30 € di Zelvaro Club, da 300 € di spesa',
    discount: { cents: 3000 },
    minimum: 30000,
    isForAccounts: true,
  },
];

const thanks: Coupon = {
  code: 'GRAZIE5',
  text: 'GRAZIE5',
  name: 'Un grazie da Zelvaro, da 50 € di spesa',
  discount: { cents: 500 },
  minimum: 5000,
  isPresent: true,
};

/** What lies in every new cart of a shopper. */
export const presents = new ShopperMap(username =>
  username === 'giulia@example.com' ? [thanks] : [],
);

/** From then on it can be used again. */
export function takeOffCoupon(cart: Cart, coupon: Coupon) {
  if (coupon.left !== undefined) coupon.left += 1;
  cart.coupons = cart.coupons.filter(other => other !== coupon);
}

/** By either of its texts, however it is typed. */
export function findCoupon(text: string, list = [...coupons, ...clubCoupons]) {
  const wanted = text.trim().toUpperCase();
  return list.find(({ code, text }) => code === wanted || text === wanted);
}
