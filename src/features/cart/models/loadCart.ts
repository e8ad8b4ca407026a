import { type Context, context, type Next, pubsub } from '#framework';
import { loadCode, whileBusy } from '#shell';
import type { Cart } from './Cart';
import type { ServerCart } from './ServerCart';

declare module '../../../framework/pubsub' {
  interface AppEvents {
    /** There is a cart to follow: `context.cart`, for the rest of the run. */
    'cart:open': [cart: Cart];
    /** The server has told what is in a cart: the shopper's, or one for a single purchase. */
    'cart:reload': [cart: ServerCart];
  }
}

/**
 * Gives the shopper's cart. Its code comes when somebody needs it for the first time:
 * `const cart = await loadCode(openCart)`.
 */
export async function openCart() {
  if (context.cart) return context.cart;
  const [{ Cart }, { createAutomaticCoupons }] = await Promise.all([
    import('./Cart'),
    import('./AutomaticCoupons'),
  ]);
  if (!context.cart) {
    context.automaticCoupons = createAutomaticCoupons();
    context.cart = new Cart();
    pubsub.trigger('cart:open', context.cart);
  }
  return context.cart;
}

/** Reads the cart soon after the start, and again when somebody insists. No route waits for it. */
export async function loadCart({ cache }: Context, next: Next, force = false) {
  next();
  if (!force && cache.get('fetch:cart')) return;
  cache.set('fetch:cart', true);
  try {
    if (hasCart()) await (await openCart()).open();
  } catch {
    cache.remove('fetch:cart'); // The next route tries again.
  }
}

export { loadCart as load };

/** Keeps the app's own coupons on the shopper's cart for as long as it is worth enough. */
export function onAfterCartReload(cart: ServerCart) {
  if (cart !== context.cart) return;
  for (const coupon of context.automaticCoupons ?? []) coupon.check(context.cart);
}

/** After the sign-in: what the shopper has chosen before joins their own cart. */
export async function takeCartAlong() {
  const cart = await loadCode(openCart);
  if (!cart) return;
  const joining = cart.joinAccount();
  // Whoever has nothing, or has just paid it, waits for nothing and loses nothing.
  if (cart.isEmpty()) joining.catch(() => {});
  else whileBusy(joining);
}

/** After the sign-out: whoever comes next begins with a cart of their own. */
export function leaveCart() {
  const { cart } = context;
  if (!cart) return;
  cart.clear();
  // When that fails, the first product begins it.
  whileBusy(cart.open().catch(() => {}));
}

/** Whoever has never put anything into a cart does without its code. */
function hasCart() {
  const { cart, auth, settings } = context;
  return Boolean(cart || auth.authToken || settings.get('cart:guid'));
}
