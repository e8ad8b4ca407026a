/*
 * Creates, reads and deletes carts, and finds the cart for whatever is addressed below one. The
 * middleware stores it in the context, from which later handlers take it.
 */
import { Hono, type MiddlewareHandler } from 'hono';
import { fail } from '../errors.ts';
import { balances } from '../loyalty/points.ts';
import { createCartRecord } from './cartRecord.ts';
import { type Cart, createCart, deleteCart, findCart, mergeCart } from './carts.ts';

/**
 * Adds the cart to the types of Hono's context, so that handlers can read it without a cast.
 */
declare module 'hono' {
  interface ContextVariableMap {
    /** The cart that a request names. */
    cart: Cart;
  }
}

/** Finds the cart of an address. */
export const requireCart: MiddlewareHandler = async (context, next) => {
  const { shopper } = context.var;
  const cart = findCart(shopper, context.req.param('cart')!);
  if (!cart) return fail(context, 404, 'CartError', 'Carrello non trovato');
  // The shopper may have spent them elsewhere by now, or unlinked the card.
  cart.points = Math.min(cart.points, balances.get(shopper));
  // Must happen before the next handler runs, as that one relies on the cart being there.
  context.set('cart', cart);
  await next();
};

export const lifecycle = new Hono()
  .post('/', context => {
    const { shopper } = context.var;
    const guid = context.req.query('oldAnonymousCart');
    // Without a guid a new cart is made. A guid already merged answers the shopper's own cart
    // again, and an unknown one gives 404.
    const cart = guid === undefined ? createCart(shopper) : mergeCart(shopper, guid);
    if (!cart) return fail(context, 404, 'CartError', 'Carrello non trovato');
    return context.json(createCartRecord(cart), 201);
  })
  .use('/:cart/*', requireCart)
  .get('/:cart', context => context.json(createCartRecord(context.var.cart)))
  .delete('/:cart', context => {
    deleteCart(context.var.shopper, context.var.cart);
    return context.json({});
  });
