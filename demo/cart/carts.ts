import config from '../../config/config.json' with { type: 'json' };
import type { StoreRecord } from '../../src/features/stores/models/Store';
import { accounts, firstCartCode } from '../account/accounts.ts';
import type { Bundle } from '../catalogue/assortment/bundles.ts';
import { findProduct } from '../catalogue/assortment/catalogue.ts';
import type { Product } from '../catalogue/assortment/product.ts';
import type { AddressRecord } from '../profile/addresses.ts';
import { ShopperMap } from '../ShopperMap.ts';
import { addProduct, settle } from './changes.ts';
import { type Coupon, presents } from './coupons.ts';
import { canBeCollected, standard } from './deliveryModes.ts';
import type { Service } from './services.ts';

/** What a shopper has chosen. Prices and sums are worked out anew for each answer. */
export interface Cart {
  /** Names it among the carts of its shopper. */
  code: string;
  /** Names it for whoever hasn't signed in. */
  guid: string;
  /** There is one for each product. */
  lines: Line[];
  coupons: Coupon[];
  deliveryMode: string;
  /** Where it will be collected. */
  store?: StoreRecord;
  /** Where it is sent, and its invoice, by the last part of their addresses on the server. */
  addresses: Record<string, AddressRecord>;
  /** Points of the loyalty card that pay a part. */
  points: number;
}

/** Whatever has a number of its own in the cart. */
export type Entry = Line | TakenService | Choice;

export interface Line {
  product: Product;
  quantity: number;
  services: TakenService[];
  /** What was chosen of the bundles that the product is in. */
  choices: Choice[];
}

export interface TakenService {
  service: Service;
  quantity: number;
}

export interface Choice {
  bundle: Bundle;
  quantity: number;
}

const anonymous = config.API_USER_ANONYMOUS;

/** Those of each shopper, by code; those of all who haven't signed in, by guid. */
const carts = new ShopperMap(
  username =>
    new Map(username === 'giulia@example.com' ? [[firstCartCode, createFirstCart(username)]] : []),
);

/** Which cart has taken in one that somebody had before the sign-in. Both by their names. */
const merged = new Map<string, string>();

let codes = Number(firstCartCode);

export function createCart(shopper: string) {
  codes += 1;
  const cart = createEmptyCart(shopper, String(codes));
  keepCart(shopper, cart);
  return cart;
}

export function keepCart(shopper: string, cart: Cart) {
  carts.get(shopper).set(getName(shopper, cart), cart);
}

function createEmptyCart(shopper: string, code: string): Cart {
  return {
    code,
    guid: crypto.randomUUID(),
    lines: [],
    coupons: [...presents.get(shopper)],
    deliveryMode: standard,
    addresses: {},
    points: 0,
  };
}

function createFirstCart(shopper: string) {
  const cart = createEmptyCart(shopper, firstCartCode);
  for (const code of ['NUB210154', 'LUD530133']) addProduct(cart, findProduct(code)!, 1);
  return cart;
}

export function findCart(shopper: string, name: string) {
  return carts.get(shopper).get(name);
}

export function deleteCart(shopper: string, cart: Cart) {
  carts.get(shopper).delete(getName(shopper, cart));
}

/**
 * Moves what somebody had before the sign-in into their own cart, which it answers. Asked again, it
 * finds everything done. Without a guid there is nothing to move.
 */
export function mergeCart(shopper: string, guid: string) {
  const old = findCart(anonymous, guid);
  if (guid && !old && !merged.has(guid)) return undefined;
  const own =
    findCart(shopper, merged.get(guid) ?? '') ?? findOwnCart(shopper) ?? createCart(shopper);
  if (!old) return own;

  moveContents(old, own);
  deleteCart(anonymous, old);
  merged.set(guid, own.code);
  return own;
}

export function moveContents(from: Cart, to: Cart) {
  for (const { product, quantity, services, choices } of from.lines) {
    addProduct(to, product, quantity, services);
    for (const choice of choices) addProduct(to, choice.bundle.companion, choice.quantity);
  }
  to.coupons = [...new Set([...to.coupons, ...from.coupons])];
  to.points += from.points;
}

/** Whatever was chosen for the other cart stays, and so do services, which no store performs. */
export function moveDelivery(from: Cart, to: Cart) {
  const { deliveryMode, store } = from;
  to.addresses = { ...from.addresses, ...to.addresses };
  const hasServices = to.lines.some(({ services }) => services.length > 0);
  const isPossible = !store || (canBeCollected(to, store) && !hasServices);
  if (to.deliveryMode !== standard || !isPossible) return;
  Object.assign(to, { deliveryMode, store });
  settle(to);
}

/** The one that the app remembers: purchases in one step have carts of their own. */
function findOwnCart(shopper: string) {
  const { cartCode = '' } = JSON.parse(accounts.get(shopper)?.preferences ?? '{}');
  return findCart(shopper, cartCode);
}

function getName(shopper: string, { code, guid }: Cart) {
  return shopper === anonymous ? guid : code;
}
