import { addToWishlist } from '#buttons';
import { context, pubsub } from '#framework';
import { openSignIn } from '#shell';
import type { BaseProduct } from '../../catalogue/models/BaseProduct';

/**
 * Makes sure that a product is on the wish list before it leaves the cart. Asks for the sign-in
 * first, and never calls back when the shopper declines it, or when something fails.
 */
export function saveToWishlist(product: BaseProduct, onSaved: () => void) {
  const announce = () => {
    pubsub.trigger('notify', product, { view: 'NotificationAddToWishlistView' });
    onSaved();
  };
  openSignIn(isSignedIn => {
    if (!isSignedIn) return;
    if (context.user?.wishList.get(product.id)) return announce();
    addToWishlist(product, error => {
      if (error) pubsub.trigger('error', error as Error);
      else announce();
    });
  });
}
