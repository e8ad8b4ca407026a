import { AppModel, context, encodeSegment, env } from '#framework';
import { changeWishList, type ResultCallback } from './changeWishList';
import type { WishList } from './WishList';

/** Takes several products off the wish list at once. */
export class DeleteWishlistItem extends AppModel {
  private auth: typeof context.auth;
  private parent: WishList;

  constructor(
    attributes: object,
    { parent, auth = context.auth }: { parent?: WishList; auth?: typeof context.auth } = {},
  ) {
    super(attributes);
    if (!parent) throw new Error('Parent is required for initializing the DeleteWishlistItem');
    this.auth = auth;
    this.parent = parent;
  }

  getList() {
    return this.parent;
  }

  /** Whoever has a token that has run out gets another one before the request leaves. */
  url() {
    const user = this.auth.userId ?? env.API_USER_ANONYMOUS;
    return `${this.composeBaseURL()}/users/${encodeSegment(user)}/wishlist`;
  }

  params() {
    return { fields: 'FULL' };
  }

  /** Takes the codes of the products, with "|" between them. */
  multipleRemove(_attributes: object, query: { productCodes: string }, callback?: ResultCallback) {
    const failure = 'Si è verificato un errore durante la cancellazione multipla. Riprova.';
    changeWishList(this, 'multiple/remove', query, failure, callback);
  }

  removeAll(_attributes: object, _query: object, callback?: ResultCallback) {
    const failure = 'Si è verificato un errore durante la cancellazione degli elementi. Riprova.';
    changeWishList(this, 'remove/all', {}, failure, callback);
  }
}
