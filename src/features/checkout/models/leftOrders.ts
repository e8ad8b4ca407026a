import { context, env } from '#framework';
import { screens } from '#shell';
import type { Cart } from '../../cart/models/Cart';
import type { ServerCart } from '../../cart/models/ServerCart';
import { type OpenOrder, orderMemory } from './orderMemory';

let last = Promise.resolve();

/**
 * Ends what an earlier run of the app has left open, or an earlier attempt. Before that nobody knows
 * what is in the cart: so it fails when the server doesn't answer. Two carts may need it at once, and
 * the second one finds it done.
 */
export function endLeftOrders(cart: ServerCart) {
  const ending = last.then(() => end(cart));
  last = ending.catch(() => {});
  return ending;
}

async function end(cart: ServerCart) {
  if (context.order?.stage) return; // that one is on its way
  for (const user of new Set([env.API_USER_ANONYMOUS, cart.getUserId()])) {
    const left = orderMemory.get(user);
    if (!left) continue;
    const [{ PlaceOrder }, { settle }] = await Promise.all([
      import('./PlaceOrder'),
      import('./openOrder'),
    ]);
    const { stage, formerCart, orderCode } = left;
    const parent = await findParent(user, left);
    const order = Object.assign(new PlaceOrder({ orderCode }, { parent }), { stage, formerCart });
    const stands = await settle(order);
    orderMemory.remove(user);
    if (stands && formerCart) context.cart?.handOver();
    if (stands) screens.showOrder?.(order);
    else if (formerCart?.hasLeftStore) (await import('./wayHome')).tellWayHome();
  }
}

/** Only the cart of an account can be found by several devices, and has more to be put right. */
async function findParent(user: string, { cart: code, formerCart }: OpenOrder) {
  if (!formerCart || user === env.API_USER_ANONYMOUS) {
    // Whoever has signed in since: the order was made of that shopper's cart.
    return { getUserId: () => user, getCode: () => code, isLogged: () => false } as Cart;
  }
  const { openCart } = await import('../../cart/models/loadCart');
  return (await openCart()).set({ code });
}
