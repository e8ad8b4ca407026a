import config from '../../config/config.json' with { type: 'json' };
import { accounts } from '../account/accounts.ts';
import type { Product } from '../catalogue/assortment/product.ts';
import { ShopperMap } from '../ShopperMap.ts';

/** What a shopper has chosen. Prices and sums are worked out for each answer. */
export interface Cart {
  /** Names it among the carts of its shopper. */
  code: string;
  /** Names it for whoever hasn't signed in. */
  guid: string;
  lines: Line[];
}

/** There is one for each product. */
export interface Line {
  product: Product;
  quantity: number;
}

/** Those of each shopper, by code; those of all who haven't signed in, by guid. */
const carts = new ShopperMap(() => new Map<string, Cart>());

/** Which cart has taken in one that somebody had before the sign-in. Both by their names. */
const merged = new Map<string, string>();

let codes = 10_000_000;

export function createCart(shopper: string): Cart {
  codes += 1;
  const cart = { code: String(codes), guid: crypto.randomUUID(), lines: [] };
  carts.get(shopper).set(getName(shopper, cart), cart);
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
  const old = findCart(config.API_USER_ANONYMOUS, guid);
  const target = findCart(shopper, merged.get(guid) ?? '') ?? findOwnCart(shopper);
  if (!old) return !guid || merged.has(guid) ? (target ?? createCart(shopper)) : undefined;

  const own = target ?? createCart(shopper);
  for (const { product, quantity } of old.lines) addProduct(own, product, quantity);
  deleteCart(config.API_USER_ANONYMOUS, old);
  merged.set(guid, own.code);
  return own;
}

export function addProduct({ lines }: Cart, product: Product, quantity: number) {
  const line = lines.find(other => other.product === product);
  if (line) line.quantity += quantity;
  else lines.push({ product, quantity });
}

/** The one that the app remembers: purchases in one step have carts of their own. */
function findOwnCart(shopper: string) {
  const { cartCode = '' } = JSON.parse(accounts.get(shopper)?.preferences ?? '{}');
  return findCart(shopper, cartCode);
}

function getName(shopper: string, { code, guid }: Cart) {
  return shopper === config.API_USER_ANONYMOUS ? guid : code;
}
