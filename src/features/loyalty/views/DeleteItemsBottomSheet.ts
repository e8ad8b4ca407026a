/*
 * Offers to take all products or just the marked ones off the wish list. Both buttons collect
 * product codes first and hand them to one method, which closes the sheet, sends the deletion and
 * acts on the result. The marks belong to the page: their set is read at the tap.
 */
import { __, type BaseViewOptions, pubsub } from '#framework';
import type { ResultCallback } from '../models/changeWishList';
import { DeleteWishlistItem } from '../models/DeleteWishlistItem';
import type { WishList } from '../models/WishList';
import { BottomSheetView, bottomSheet } from './BottomSheetView';

interface DeleteItemsBottomSheetOptions extends BaseViewOptions {
  title?: string;
  customClass?: string;
  collection: WishList;
  /** The codes of the products that are marked on the page. */
  selectedCodes: Set<string>;
}

/** Takes several products off the wish list. Triggers "hideDeleteBottomSheet" when it has closed. */
export class DeleteItemsBottomSheet extends BottomSheetView {
  declare options: DeleteItemsBottomSheetOptions;
  declare collection: WishList;

  constructor(options: DeleteItemsBottomSheetOptions) {
    super(options);
    const { title = '', customClass } = options;
    this.el.ariaLabel = title;
    if (customClass) this.el.classList.add(customClass);
    this.debounce('onClickDeleteSelectedButton');
    this.debounce('onClickDeleteAllButton');
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    const sheet = bottomSheet({
      title: this.options.title,
      hasGrabBar: true,
      buttons: [
        [__('Elimina tutti'), () => this.onClickDeleteAllButton()],
        [__('Elimina selezionati'), () => this.onClickDeleteSelectedButton()],
      ],
      onClose: () => this.onClickCloseButton(),
    });
    this.renderTemplate(sheet);
  }

  /** In the order of the list. */
  getSelectedItemCodes() {
    // Goes through the list and not through the set, so a marked code that is no longer listed
    // drops out: with A, B, C listed and C, X, A marked, it gives A, C.
    const codes = this.collection.map(entry => entry.get('productCode'));
    return codes.filter(code => this.options.selectedCodes.has(code));
  }

  onClickDeleteSelectedButton() {
    const codes = this.getSelectedItemCodes();
    if (codes.length === 0) {
      pubsub.trigger('error', __('Seleziona i prodotti da eliminare.'));
      // Leaves before anything is hidden, so the sheet stays open for another try.
      return;
    }
    const productCodes = codes.join('|');
    this.delete(codes, (deletion, done) => deletion.multipleRemove({}, { productCodes }, done));
  }

  onClickDeleteAllButton() {
    // These codes aren't sent; they tell which entries to remove once the server has agreed.
    const codes = this.collection.pluck('productCode');
    this.delete(codes, (deletion, done) => deletion.removeAll({}, {}, done));
  }

  protected onHide() {
    this.trigger('hideDeleteBottomSheet');
  }

  /** Closes at once, and comes back when the server refuses. */
  private delete(
    codes: string[],
    send: (deletion: DeleteWishlistItem, done: ResultCallback) => void,
  ) {
    const { collection } = this;
    // Triggers "hideDeleteBottomSheet" before there is an answer. The codes are already collected,
    // so the page may clear its marks on that event.
    this.hide();
    send(new DeleteWishlistItem({}, { parent: collection }), result => {
      if (result?.status === 'ERROR' && !this.destroyed) this.show();
      // With any message from the server the entries stay untouched here; only a success without a
      // result goes on.
      if (result) return;
      // Compares ids with product codes, so an entry's id has to be its product code.
      collection.remove(collection.filter(({ id }) => codes.includes(id as string)));
      pubsub.trigger('wishlist:refreshAfterCancel');
    });
  }
}
