import { context } from '../../framework';
import type { ServerCart } from '../models/ServerCart';

declare module '../../framework/pubsub' {
  interface AppEvents {
    /** The server has answered with a cart: the shopper's, or one for a single purchase. */
    'cart:reload': [cart: ServerCart];
  }
}

/** Gives the shopper's cart. Its code comes when somebody needs it for the first time. */
export async function openCart() {
  const [{ Cart }, { createAutomaticCoupons }] = await Promise.all([
    import('../models/Cart'),
    import('../models/AutomaticCoupons'),
  ]);
  context.automaticCoupons ??= createAutomaticCoupons();
  context.cart ??= new Cart();
  return context.cart;
}
