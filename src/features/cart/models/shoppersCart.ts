import { call, calledOff, context } from '#framework';
import { getUser } from '../../account/models/getUser';
import type { CartFinder, Delivery, FillableCart } from './FillableCart';

/** Where the device keeps the cart of a shopper who isn't signed in. */
const guidKey = 'cart:guid';

/** How that cart comes, once its shopper has chosen it. */
const deliveryKey = 'cart:delivery';

/** For who is signed in the account remembers the cart. Another device may begin the next one. */
export const shoppersCart: CartFinder = {
  async find(cart) {
    await findOwn(cart);
    // Whoever has just signed in may still have another one, from before.
    const guid = cart.isLogged() && getGuestCart();
    if (guid) await merge(cart, guid);
  },

  async join(cart, delivery) {
    if (cart.isTheirs()) return; // a purchase by the wallet has seen to it
    if (delivery) context.settings.set(deliveryKey, delivery);
    const { configuration } = context;
    const isOrdered = !cart.isEmpty() && configuration.get('removeOldAnonymousCartFlag');
    if (isOrdered) configuration.set('removeOldAnonymousCartFlag', false);
    if (isOrdered || (cart.isRead() && cart.isEmpty())) {
      forgetGuestCart();
      cart.clear();
    }
    await shoppersCart.find(cart);
  },

  async remember(cart, cartCode) {
    if (!cart.isLogged()) {
      context.settings.remove(deliveryKey);
      return context.settings.set(guidKey, cartCode);
    }
    const user = await loadUser(cart);
    try {
      await cart.go(() => call(done => user.setPreference({ cartCode }, done)));
    } catch (failure) {
      user.preference.unset('cartCode'); // Only the server knows now.
      throw failure;
    }
  },

  follow(cart) {
    if (cart.isLogged()) return;
    const delivery = cart.describeDelivery();
    // Every cart begins with the standard way home: only who comes back to it has chosen it.
    const isChosen = delivery.mode !== 'ConsegnaBase' || context.settings.get(deliveryKey);
    if (isChosen) context.settings.set(deliveryKey, delivery);
  },
};

/** The cart that was begun on this device without an account, until it has joined that of one. */
export function getGuestCart() {
  return context.settings.get<string>(guidKey);
}

function forgetGuestCart() {
  context.settings.remove(guidKey);
  context.settings.remove(deliveryKey);
}

export async function recall(cart: FillableCart) {
  if (!cart.isLogged()) return getGuestCart();
  return (await loadUser(cart)).getPreference('cartCode');
}

async function recallAnew(cart: FillableCart) {
  const { preference } = await loadUser(cart);
  const network = 'user:preference:read';
  await cart.send(handlers => preference.fetch({ network, ...handlers }));
  return preference.get('cartCode');
}

function loadUser(cart: FillableCart) {
  return cart.go(async () => {
    const user = await getUser(cart.auth);
    if (!user) throw calledOff; // left meanwhile
    return user;
  });
}

async function findOwn(cart: FillableCart) {
  const id = await recall(cart);
  if (id && (await open(cart, id))) return;
  const newerId = cart.isLogged() && (await recallAnew(cart));
  if (newerId && newerId !== id && (await open(cart, newerId))) return;

  await cart.replace();
  if (!id) return cart.read();
  // Somebody may just have called off, on another device, what the last cart was ordered for.
  const isBack = cart.isLogged() && (await cart.readOther(id).catch(() => undefined));
  if (isBack && (await open(cart, id))) await reclaim(cart);
}

/**
 * While a cart is an order, another device of its shopper finds none, and begins a new one. Gives that,
 * if the account remembers it in place of this cart.
 */
export async function findNewerCart(cart: FillableCart) {
  const code = await recallAnew(cart);
  if (!code || code === cart.getCode()) return undefined;
  return cart.readOther(code).catch(failure => {
    if (!isRefused(failure)) throw failure; // else it is gone, too
  });
}

/**
 * Has the account remember a cart that was an order. An empty one that was begun in its place goes, so
 * that the other device looks for this one.
 */
export async function reclaim(cart: FillableCart) {
  const newer = await findNewerCart(cart);
  if ((await recall(cart)) === cart.getCode()) return;
  await shoppersCart.remember(cart, cart.getCode());
  if (newer?.isEmpty()) await newer.remove().catch(() => {});
}

/** Reads the cart of an id, if the server has one. After any other failure nobody knows. */
async function open(cart: FillableCart, id: string) {
  cart.set(cart.isLogged() ? { code: id } : { guid: id });
  try {
    await cart.read();
    return true;
  } catch (failure) {
    if (isRefused(failure)) return false;
    throw failure;
  }
}

/**
 * Adds what was in a cart before the sign-in. The server does that only once, however often it is
 * asked: so the other cart is remembered until the end, when this one comes as the other did.
 */
async function merge(cart: FillableCart, oldAnonymousCart: string) {
  const { code } = cart.attributes;
  try {
    await cart.begin({ oldAnonymousCart });
  } catch (failure) {
    if (!isRefused(failure)) throw failure;
    return forgetGuestCart(); // It is gone.
  }
  await cart.read();
  if (cart.get('code') !== code) await shoppersCart.remember(cart, cart.getCode());
  const delivery = context.settings.get<Delivery>(deliveryKey);
  if (delivery) await cart.keepDelivery(delivery);
  forgetGuestCart();
}

/** The server has no such cart, or not for this shopper. */
function isRefused(failure: unknown) {
  return [400, 403, 404].includes((failure as JQuery.jqXHR).status);
}
