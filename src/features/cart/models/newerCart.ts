import type { Cart } from './Cart';
import { ServerCart } from './ServerCart';
import { isRefused, recallAnew, shoppersCart } from './shoppersCart';

/**
 * While a cart is an order, another device of its shopper finds none, and may begin a new one. Gives
 * that, or whatever else the account remembers in place of this cart.
 */
export async function findNewerCart(cart: Cart) {
  const code = await recallAnew(cart);
  if (code === cart.getCode()) return undefined;
  const newer = new ServerCart({ code }, { auth: cart.auth });
  try {
    if (code) await newer.read();
  } catch (failure) {
    if (!isRefused(failure)) throw failure; // else it is gone, too
  }
  return newer;
}

/** Has the account remember a cart again. An empty one goes, so that the other device finds this too. */
export async function replaceNewerCart(newer: ServerCart, cart: Cart) {
  await shoppersCart.remember(cart, cart.getCode());
  if (newer.id && newer.isEmpty()) await newer.remove().catch(() => {});
}
