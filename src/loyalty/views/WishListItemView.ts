/*
 * Draws one wish list entry as a row and carries out what the shopper does with it. The templates
 * only read the row and call its methods; the selection and the three sheets belong to the
 * parent's options, so they are shared beyond this row. Opening a sheet hands it this row's entry,
 * and the row draws itself again when a sheet's entry changes or a sheet closes. A removal is
 * confirmed first, whether it starts from the bin button or from the cart button's `cart:add`, and
 * then `removeEntry` deals with the server.
 */
import { html, nothing } from 'lit-html';
import { ButtonCartView, createPicture, showPicture } from '../../buttons';
import { openProductPage } from '../../catalogue';
import { Product } from '../../catalogue/models/Product';
import {
  __,
  ask,
  ImageView,
  ListItemView,
  type ListItemViewOptions,
  pubsub,
} from '../../framework';
import { askFirst, NO_PICTURE, report } from '../../shell';
import type { WishListItem } from '../models/WishList';
import type { EntrySheetView } from './EntrySheetView';
import type { WishListView } from './WishListView';
import './WishListItemView.css';

/**
 * The picture, stickers and cart button are elements that the row keeps, so each drawing places
 * the same ones again and makes only what is around them from the model.
 */
const wishedProduct = (row: WishListItemView) => {
  const { productName, productPrice, bestBuy, title, comment } = row.model.attributes;
  return html`
    <article>
      <div class="pictures">
        <button class="picture" aria-label=${productName!} @click=${() => row.onClickImage()}>
          ${row.image.el}
        </button>
        ${row.stickers}
        ${title ? html`<p class="label">${title}</p>` : nothing}
      </div>
      ${actions(row)}
      <div class="texts">
        ${bestBuy ? html`<p class="best-buy">${__('Più apprezzato')} <i class="icon-star"></i></p>` : nothing}
        <h2>${productName}</h2>
        ${comment ? html`<p class="note">${comment}</p>` : nothing}
        <p class="price">${productPrice}</p>
      </div>
      ${row.buttonCartView.el}
    </article>`;
};

const actions = (row: WishListItemView) => {
  const { stickerBottomSheetRef, labelBottomSheetRef, noteBottomSheetRef } = row.parent.options;
  const { productName } = row.model.attributes;
  return html`
    <div class="actions">
      <button class="tool-button" aria-label=${__('Elimina dalla lista dei desideri')} @click=${() => row.removeFromList()}>
        <i class="icon-trash"></i>
      </button>
      ${opener(row, stickerBottomSheetRef, 'icon-sticker', () => row.showStickersMenu())}
      ${opener(row, labelBottomSheetRef, 'icon-tag', () => row.showLabelMenu())}
      ${opener(row, noteBottomSheetRef, 'icon-note', () => row.showNoteMenu())}
    </div>
    <button
      class="tool-button selection"
      role="checkbox"
      aria-checked=${row.isSelected()}
      aria-label=${`${__('Seleziona')} ${productName}`}
      @click=${() => row.onClickSelectItem()}
    ><span><i class="icon-check"></i></span></button>`;
};

/**
 * `aria-expanded` is true only while the sheet's current entry is this very model object, so a
 * sheet opened for another entry doesn't count as open here.
 */
const opener = (
  { model }: WishListItemView,
  sheet: EntrySheetView,
  icon: string,
  onTap: () => void,
) => html`
  <button class="tool-button" aria-label=${sheet.el.ariaLabel!} aria-expanded=${sheet.currentModel === model} @click=${onTap}>
    <i class=${icon}></i>
  </button>`;

/** An entry of the wish list, with all that can be done to it. */
export class WishListItemView extends ListItemView<WishListItem> {
  declare model: WishListItem;
  declare parent: WishListView;

  image = new ImageView({ placeholder: NO_PICTURE, size: 'contain' });
  stickers = [1, 2, 3].map(slot => createPicture(`sticker sticker-${slot}`));
  buttonCartView: ButtonCartView;
  /** Only a row that is wholly in view has its buttons in full colour. */
  private sight = new IntersectionObserver(
    entries => this.el.classList.toggle('in-view', entries.at(-1)!.intersectionRatio > 0.99),
    { rootMargin: '-30px 0px', threshold: [0.99, 1] },
  );

  constructor(options: ListItemViewOptions<WishListItem>) {
    super(options);
    const model = this.createProduct();
    this.buttonCartView = new ButtonCartView({ model, analyticsScreenName: 'wishlist' });
    this.addSubView('image', this.image);
    this.addSubView('buttonCartView', this.buttonCartView);
    this.listenTo(this.buttonCartView, 'cart:add', this.removeFromList);

    // Each row listens to all three sheets, because opening a sheet for another row must also
    // clear this row's `aria-expanded`.
    const { stickerBottomSheetRef, labelBottomSheetRef, noteBottomSheetRef } = this.parent.options;
    for (const sheet of [stickerBottomSheetRef, labelBottomSheetRef, noteBottomSheetRef]) {
      this.listenTo(sheet, 'change:currentModel bottomSheet:close', this.render);
    }
    // Debounced by name; the arrow functions in the templates look the method up on the row at
    // each tap.
    for (const handler of [
      'removeFromList',
      'showStickersMenu',
      'showLabelMenu',
      'showNoteMenu',
      'onClickImage',
      'onClickSelectItem',
    ]) {
      this.debounce(handler);
    }
  }

  onRender(rendered: boolean) {
    const { model, image, stickers, buttonCartView } = this;
    image.setSource(model.getProductImage());
    showPicture(stickers[0]!, model.getFullImageUrl('sticker1'));
    showPicture(stickers[1]!, model.getFullImageUrl('sticker2'));
    showPicture(stickers[2]!, model.getFullImageUrl('sticker3'));
    // Compared by id so that an ordinary redraw keeps the button's product; a new one is made only
    // when the two ids differ.
    if (buttonCartView.model.id !== model.id) buttonCartView.setModel(this.createProduct());
    this.renderTemplate(wishedProduct(this));
    // First drawing only: later ones reuse the subviews' elements, and the row's element needs to
    // be observed just once.
    if (!rendered) {
      image.renderNow();
      buttonCartView.renderNow();
      this.sight.observe(this.el);
    }
    this.parent.noteImpression(model);
  }

  isSelected() {
    return this.parent.options.selectedCodes.has(this.model.get('productCode'));
  }

  onClickSelectItem() {
    const { selectedCodes } = this.parent.options;
    const code = this.model.get('productCode');
    // `delete` tells whether the code was there, so one line toggles: with A and B selected, a tap
    // on A leaves B, and the next tap adds A again. The set fires no event, hence the explicit
    // render.
    if (!selectedCodes.delete(code)) selectedCodes.add(code);
    this.render();
  }

  onClickImage() {
    openProductPage(this.model.get('productCode'), {
      state: this.state,
      analyticsScreenName: 'wishlist',
      analyticsList: 'wishlist',
    });
  }

  showStickersMenu() {
    const { codeSticker1, codeSticker2, codeSticker3 } = this.model.attributes;
    // Empty slots drop out and the rest close up: codes A, none, C reach the sheet as A, C.
    const codes = [codeSticker1, codeSticker2, codeSticker3].filter(Boolean);
    this.openSheet(this.parent.options.stickerBottomSheetRef, 'change:activeStickers', codes);
  }

  showLabelMenu() {
    const title = this.model.get('title') ?? '';
    this.openSheet(this.parent.options.labelBottomSheetRef, 'change:textValue', title);
  }

  showNoteMenu() {
    const comment = this.model.get('comment') ?? '';
    this.openSheet(this.parent.options.noteBottomSheetRef, 'change:textValue', comment);
  }

  async removeFromList() {
    // Held before the question, so that the entry removed is the one the shopper was asked about,
    // even if the row has another model by the time of the answer.
    const { model } = this;
    const title = __('Sei sicuro di volere eliminare questo prodotto della tua lista desideri?');
    if (await askFirst({ title })) removeEntry(model);
  }

  onDestroy() {
    super.onDestroy();
    this.sight.disconnect();
  }

  /**
   * The sheet learns its entry first, then receives the present content through the event that the
   * caller names, and is shown last. Stickers pass a list of codes, label and note a string that
   * is empty when unset.
   */
  private openSheet(sheet: EntrySheetView, event: string, content: unknown) {
    sheet.setCurrentModel(this.model);
    sheet.trigger(event, content);
    sheet.show();
  }

  /** The cart asks for the rest of it. */
  private createProduct() {
    return new Product({ code: this.model.get('productCode') });
  }
}

/** It comes back when the server doesn't let it go. */
async function removeEntry(entry: WishListItem) {
  // Read before `destroy`, so the report describes the entry as it was in the list.
  const { name, category, price, id } = entry.toAnalytics();
  const removal = ask(handlers => entry.destroy(handlers));
  // Sent while the request is still under way, so listeners needn't wait for the server. Only a
  // success is reported; a failure becomes an `error` event.
  pubsub.trigger('wishlist:refreshAfterCancel');
  try {
    await removal;
    report('removeFromWishlist', { name, category, price, id });
  } catch (failure) {
    pubsub.trigger('error', failure as Error);
  }
}
