import { type Model, requireParent } from '#framework';
import { MergingCollection } from './MergingCollection';
import type { ServerCart } from './ServerCart';

export interface CartOptions {
  parent?: ServerCart;
}

/** A list that belongs to a cart, and that the server keeps below it. */
export class CartCollection<Item extends Model> extends MergingCollection<Item> {
  declare parent: ServerCart;

  preinitialize(_records?: object[], { parent }: CartOptions = {}) {
    this.parent = requireParent(parent, this);
  }

  params() {
    return { fields: 'FULL' };
  }
}
