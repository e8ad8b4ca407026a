import { context, env } from '#framework';
import { screens } from '#shell';
import type { Cart } from '../../cart/models/Cart';
import type { ServerCart } from '../../cart/models/ServerCart';
import { orderMemory } from './orderMemory';

/**
 * Ends what an earlier run of the app has left open, or an earlier attempt. Before that nobody knows
 * what is in the cart: so it fails when the server doesn't answer.
 */
export async function endLeftOrders(cart: ServerCart) {
  if (context.order?.stage) return; // that one is on its way
  for (const user of new Set([env.API_USER_ANONYMOUS, cart.getUserId()])) {
    const left = orderMemory.get(user);
    if (!left) continue;
    const [{ PlaceOrder }, { settle }] = await Promise.all([
      import('./PlaceOrder'),
      import('./openOrder'),
    ]);
    // Whoever has signed in since: the order was made of that shopper's cart.
    const parent = { getUserId: () => user, getCode: () => left.cart } as Cart;
    const order = new PlaceOrder({ orderCode: left.orderCode }, { parent });
    order.stage = left.stage;
    const stands = await settle(order);
    orderMemory.remove(user);
    if (stands) screens.showOrder?.(order);
  }
}
