import { context, pubsub } from '#framework';
import { storage } from '#platform';
import { Product } from '../../catalogue/models/Product';
import { Districts } from '../../stores/models/Districts';
import type { Cart } from './Cart';
import { openCart } from './loadCart';
import { beginRun, connectShop, type Fault, planFault, sent, signIn } from './shopFixture';

/** Something that a shopper does with their cart. */
export type Step = (cart: Cart) => unknown;

/** What an account has in its cart, if it has one, and what a guest has before they sign in to it. */
export interface Carts {
  own?: Step[];
  guest?: Step[];
}

connectShop();
context.collections.districts = new Districts([{ code: 'MI', description: 'Milano' }]);

/** What the shopper has read since their carts were filled. */
export const notices: unknown[] = [];
pubsub.on('notify', (notice, { explainsSignOut } = {}) => {
  if (!explainsSignOut) notices.push(notice);
});

let shoppers = 0;
let username: string;

/** Begins with somebody new, who isn't signed in. */
export function welcomeShopper() {
  shoppers += 1;
  username = `luca+steps${shoppers}@example.com`;
  storage.clear();
  context.auth?.logout({ silent: true });
  context.configuration.set('storePickupEnabled', true);
  context.servicesOverallChecked = false;
  beginRun();
}

export async function take(...steps: Step[]) {
  const cart = await openCart();
  for (const step of steps) await step(cart);
}

export async function fillCarts({ own, guest }: Carts) {
  if (own) {
    await signIn(username);
    await take(...own);
    if (guest) context.auth.logout();
  }
  await take(...(guest ?? []));
  await finishTurn();
  notices.length = 0;
  sent.length = 0;
}

/** Notices of what has gone come after those of whoever has made the change. */
export const finishTurn = () => new Promise(resolve => setTimeout(resolve));

/** Signs the guest in: their cart joins that of the account. */
export async function join() {
  await signIn(username);
  await (await openCart()).joinAccount();
  await finishTurn();
}

/** Does so once for each request on the way, which meets a fault, until it has come to an end. */
export async function joinDespite(fault: Fault, carts: Carts, check: (place: string) => void) {
  await fillCarts(carts);
  await join();
  for (const [index, place] of [...sent].entries()) {
    welcomeShopper();
    await fillCarts(carts);
    planFault(fault, index);
    await join().catch(() => {});
    planFault();
    if (!context.auth.isLoggedIn()) await join();
    await take(cart => cart.readAgain()); // whatever the shopper does next
    await finishTurn();
    check(place);
  }
}

export const add = (code: string) => (cart: Cart) =>
  cart.add(new Product({ code, stockLevelStatus: 'inStock' }));

export const takeService =
  (code: string, quantity = 1) =>
  (cart: Cart) =>
    cart.addService(0, code, quantity);

export const collectAt = (code: string) => (cart: Cart) =>
  cart.chooseStore(cart.deliveryStores.add({ code, name: code }));
