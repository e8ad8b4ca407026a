import { AppCollection, AppModel, type Backbone, context, pubsub } from '#framework';
import type { WishedProduct } from '../../../shell/analytics';
import { type OwnedOptions, requireUser } from '../../account/models/requireUser';
import type { User } from '../../account/models/User';
import { getPictureAddress } from '../../catalogue/models/Images';
import { changeWishList, type ResultCallback } from './changeWishList';

export interface WishListEntry {
  productCode: string;
  productName?: string;
  productBrand?: string;
  /** The name of its top category. */
  productMacroCategory?: string;
  /** The path of its picture. */
  productImageUrl?: string;
  /** Ready texts, such as "1.299,00 €". */
  productPrice?: string;
  originalPrice?: string;
  discountPercentage?: string;
  isDiscounted?: boolean;
  /** Others love it too. */
  bestBuy?: boolean;

  // What the shopper has added to it, or empty texts: a label, a note and three stickers.
  title?: string;
  comment?: string;
  codeSticker1?: string;
  codeSticker2?: string;
  codeSticker3?: string;
  /** The paths of their pictures. */
  sticker1?: string;
  sticker2?: string;
  sticker3?: string;
}

/** A product on the wish list. */
export class WishListItem extends AppModel<WishListEntry> {
  /** The list that it is about to join. */
  private parent?: WishList;

  preinitialize(_attributes?: object, { parent }: { parent?: WishList } = {}) {
    this.idAttribute = 'productCode';
    this.parent = parent;
  }

  getList() {
    return (this.collection as object as WishList | undefined) ?? this.parent!;
  }

  url() {
    return this.getList().url();
  }

  params() {
    return { fields: 'FULL' };
  }

  sync(method: string, item: this, options: object) {
    const url = `${this.url()}/${method === 'delete' ? 'remove' : 'add'}`;
    return super.sync('create', item, { url, attrs: { code: this.id }, ...options });
  }

  /** Leaves its list at once, and comes back when the server doesn't let it go. */
  destroy(options: Backbone.ModelDestroyOptions = {}) {
    const list = this.getList();
    const at = list.indexOf(this);
    const code = this.get('productCode');
    list.leaving.add(code);
    return super.destroy({
      ...options,
      success: (...answer) => {
        list.leaving.delete(code);
        options.success?.(...answer);
      },
      error: (...answer) => {
        list.leaving.delete(code);
        list.add(this, { at });
        list.refresh(); // the server may have done it all the same
        options.error?.(...answer);
      },
    });
  }

  /** The answer to a change may hold the whole list. */
  parse(answer: WishListEntry & { entries?: WishListEntry[] }) {
    if (!answer?.entries?.length) return answer;
    return answer.entries.find(({ productCode }) => productCode === this.id) ?? {};
  }

  updateLabel(
    _attributes: object,
    query: { productCode: string; title: string },
    callback?: ResultCallback,
  ) {
    const failure = "Si è verificato un errore durante l'update della label. Riprova.";
    changeWishList(this, 'add/title', query, failure, callback);
  }

  updateNote(
    _attributes: object,
    query: { productCode: string; comment: string },
    callback?: ResultCallback,
  ) {
    const failure = "Si è verificato un errore durante l'update della nota. Riprova.";
    changeWishList(this, 'add/comment', query, failure, callback);
  }

  /** Takes the codes of up to three stickers, with "|" between them. */
  updateStickers(
    _attributes: object,
    query: { productCode: string; codes: string },
    callback?: ResultCallback,
  ) {
    const failure = "Si è verificato un errore durante l'update degli stickers. Riprova.";
    changeWishList(this, 'stickers/add', query, failure, callback);
  }

  getProductImage() {
    return this.getFullImageUrl('productImageUrl');
  }

  getFullImageUrl(field: 'productImageUrl' | 'sticker1' | 'sticker2' | 'sticker3') {
    return getPictureAddress(this.get(field));
  }

  toAnalytics(): WishedProduct {
    const item = this.attributes;
    return {
      id: this.get('productCode'),
      name: item.productName ?? '',
      price: readAmount(item.productPrice),
      originalPrice: readAmount(item.originalPrice),
      category: item.productMacroCategory,
      categoryCode: null,
      inStock: null,
      promo: null,
      brand: item.productBrand,
      imageUrl: this.getProductImage(),
    };
  }
}

/** Not "wishlist" alone: that would call off the products on their way into the list. */
export const readChannel = 'wishlist:read';

/** What the shopper would like to have, the latest first. */
export class WishList extends AppCollection<WishListItem> {
  declare parent: User;
  /** The codes of those that the server may still have, until it has answered. */
  readonly leaving = new Set<string>();

  preinitialize(_records?: object[], { parent }: OwnedOptions = {}) {
    this.parent = requireUser(parent, 'WhishList');
    this.model = WishListItem;
  }

  url() {
    return this.parent.getResourceUrl('wishlist');
  }

  params() {
    return { fields: 'FULL' };
  }

  /** Reads it anew, and tells the hearts. Whoever has left meanwhile has none. */
  refresh() {
    if (context.user !== this.parent) return;
    const success = () => pubsub.trigger('wishlist:refreshAfterCancel');
    this.fetch({ network: readChannel, success });
  }

  /** An answer without a list leaves this one as it is. */
  parse(answer: { entries?: WishListEntry[] } | null) {
    if (!answer?.entries) return this.models;
    const isWished = ({ productCode }: WishListEntry) =>
      !this.leaving.has(productCode) || this.has(productCode);
    return answer.entries.filter(isWished).reverse();
  }
}

/** "1.299,00 €" gives "1299.00". */
function readAmount(price?: string) {
  if (!price) return 0;
  return price.replace('€', '').replaceAll('.', '').replace(',', '.').trim();
}
