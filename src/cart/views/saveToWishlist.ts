import type { BaseProduct } from '../../catalogue/models/BaseProduct';
import { call, context, pubsub } from '../../framework';
import { addToWishlist, openSignIn, whileBusy } from '../../shell';

/**
 * Makes sure that a product is on the wish list before it leaves the cart. Asks for the sign-in
 * first, and never calls back when the shopper declines it, or when something fails.
 */
export function saveToWishlist(product: BaseProduct, onSaved: () => void) {
  const announce = () => {
    pubsub.trigger('notify', product, { view: 'NotificationAddToWishlistView' });
    onSaved();
  };
  openSignIn(async (isSignedIn, wasAlreadySignedIn) => {
    if (!isSignedIn) return;
    // The shopper's own cart takes in the lines of this one, and gives them other numbers.
    if (!wasAlreadySignedIn) await whileBusy(call(done => context.cart!.reload(done)));
    if (context.user?.wishList.get(product.id)) return announce();
    addToWishlist(product, error => {
      if (error) pubsub.trigger('error', error as Error);
      else announce();
    });
  });
}
