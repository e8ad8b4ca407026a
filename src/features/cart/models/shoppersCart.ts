import { call, calledOff, context } from '#framework';
import { createOwnKey } from '../../account/models/createOwnKey';
import { getUser } from '../../account/models/getUser';
import type { CartFinder, FillableCart } from './FillableCart';
import { type Choices, joinThings, listChoices } from './losses';

/** Where the device keeps the cart of a shopper who isn't signed in. */
const guidKey = 'cart:guid';

/** What they have chosen for it. */
const choicesKey = 'cart:choices';

/** The same for two carts that become one, until that is seen to: the session may end first. */
const getMergedKey = (cart: FillableCart) => createOwnKey('cart:choices', cart.getUserId());

/** For who is signed in the account remembers the cart. Another device may begin the next one. */
export const shoppersCart: CartFinder = {
  async find(cart) {
    const { configuration } = context;
    if (cart.isLogged() && configuration.get('removeOldAnonymousCartFlag')) {
      configuration.set('removeOldAnonymousCartFlag', false);
      forgetGuestCart(); // it has become an order
    }
    await findOwn(cart);
    if (!cart.isLogged()) return;
    // Whoever has just signed in may still have another one, from before.
    const guid = getGuestCart();
    if (guid) await merge(cart, guid);
    const choices = getMergedChoices(cart);
    if (choices) await cart.keepChoices(choices);
    context.settings.remove(getMergedKey(cart));
    if (guid) forgetGuestCart();
  },

  async join(cart, delivery) {
    if (cart.isTheirs()) return; // a purchase has seen to it
    if (delivery) context.settings.set(choicesKey, { ...getGuestChoices(), delivery });
    if (cart.isRead() && cart.isEmpty()) {
      forgetGuestCart();
      cart.clear();
    }
    await shoppersCart.find(cart);
  },

  async remember(cart, cartCode) {
    if (!cart.isLogged()) {
      context.settings.remove(choicesKey);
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
    const choices = listChoices(cart);
    // Who has come back to the standard way has chosen that.
    if (getGuestChoices().delivery) choices.delivery = cart.describeDelivery();
    context.settings.set(choicesKey, choices);
  },
};

/** The cart that was begun on this device without an account, until it has joined that of one. */
export function getGuestCart() {
  return context.settings.get<string>(guidKey);
}

function getGuestChoices() {
  return context.settings.get<Choices>(choicesKey, { things: {} });
}

function getMergedChoices(cart: FillableCart) {
  return context.settings.get<Choices>(getMergedKey(cart));
}

function forgetGuestCart() {
  context.settings.remove(guidKey);
  context.settings.remove(choicesKey);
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
 * asked: so the other cart is remembered until the end.
 */
async function merge(cart: FillableCart, oldAnonymousCart: string) {
  const { code } = cart.attributes;
  // An earlier attempt may have joined them, though nobody has heard of it.
  const own = await cart.go(async () => getMergedChoices(cart) ?? listChoices(cart));
  const guest = getGuestChoices();
  const keep = (choices: Choices) => context.settings.set(getMergedKey(cart), choices);
  keep({
    things: joinThings(own.things, guest.things),
    delivery: guest.delivery ?? own.delivery,
  });
  try {
    await cart.begin({ oldAnonymousCart });
  } catch (failure) {
    if (!isRefused(failure)) throw failure;
    return keep(own); // the other one is gone
  }
  await cart.read();
  if (cart.get('code') !== code) await shoppersCart.remember(cart, cart.getCode());
}

/** The server has no such cart, or not for this shopper. */
function isRefused(failure: unknown) {
  return [400, 403, 404].includes((failure as JQuery.jqXHR).status);
}
