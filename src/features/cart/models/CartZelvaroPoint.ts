import { AppModel } from '#framework';
import type { CartOptions } from './CartCollection';
import type { ServerCart } from './ServerCart';

/** The points of the loyalty card that are spent on a cart. */
export class CartZelvaroPoint extends AppModel<{ points: number }> {
  declare parent: ServerCart;

  preinitialize(_attributes?: object, { parent }: CartOptions = {}) {
    this.parent = parent!;
  }

  defaults() {
    return { points: 0 };
  }

  url() {
    return this.parent.getResourceUrl('checkout/setloyaltypoints');
  }
}
