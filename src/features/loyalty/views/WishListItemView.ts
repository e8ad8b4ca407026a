/*
 * Draws a row of the wish list and carries out what the shopper does there: open the product, mark
 * it, change its stickers, label or note, or remove it. The sheets and the set of marked codes
 * belong to the page and come in through the options of the parent list, so rows share them.
 * Opening a sheet hands it this row's entry, and its events make the rows draw again. Each render
 * also tells the list that the entry was shown.
 */
import { html, nothing } from 'lit-html';
import { ButtonCartView, createPicture, showPicture } from '#buttons';
import { __, ask, ImageView, ListItemView, type ListItemViewOptions, pubsub } from '#framework';
import { askFirst, inBackground, NO_PICTURE, report } from '#shell';
import { openProductPage } from '../../catalogue';
import { Product } from '../../catalogue/models/Product';
import type { WishListItem } from '../models/WishList';
import type { EntrySheetView } from './EntrySheetView';
import type { WishListView } from './WishListView';
import './WishListItemView.css';

interface WishedProduct {
  entry: WishListItem;
  image: HTMLElement;
  stickers: HTMLElement[];
  cartButton: HTMLElement;
  /** They open the sheets that change the entry. */
  openers: SheetOpener[];
  isSelected: boolean;
  onOpen(): void;
  onRemove(): void;
  onSelect(): void;
}

interface SheetOpener {
  name: string;
  icon: string;
  isOpen: boolean;
  onTap(): void;
}

const wishedProduct = (row: WishedProduct) => {
  const { productName, productPrice, bestBuy, title, comment } = row.entry.attributes;
  return html`
    <article>
      <div class="pictures">
        <button class="picture" aria-label=${productName!} @click=${row.onOpen}>
          ${row.image}
        </button>
        ${row.stickers}
        ${title ? html`<p class="label">${title}</p>` : nothing}
      </div>
      ${actions(row)}
      <div class="texts">
        ${bestBuy ? html`<p class="best-buy">${__('Più apprezzato')} <i class="icon-star"></i></p>` : nothing}
        <h2>${productName}</h2>
        ${comment ? html`<p class="note">${comment}</p>` : nothing}
        <p class="price">${productPrice || __('Prezzo non disponibile')}</p>
      </div>
      ${row.cartButton}
    </article>`;
};

/**
 * The label of the checkbox contains the product name, as in "Seleziona Forno", so that the same
 * control can be told apart from row to row.
 */
const actions = ({ entry, openers, isSelected, onRemove, onSelect }: WishedProduct) => html`
  <div class="actions">
    <button class="tool-button" aria-label=${__('Elimina dalla lista dei desideri')} @click=${onRemove}>
      <i class="icon-trash"></i>
    </button>
    ${openers.map(opener)}
  </div>
  <button
    class="tool-button selection"
    role="checkbox"
    aria-checked=${isSelected}
    aria-label=${`${__('Seleziona')} ${entry.get('productName')}`}
    @click=${onSelect}
  ><span><i class="icon-check"></i></span></button>`;

const opener = ({ name, icon, isOpen, onTap }: SheetOpener) => html`
  <button class="tool-button" aria-label=${name} aria-expanded=${isOpen} @click=${onTap}>
    <i class=${icon}></i>
  </button>`;

/** An entry of the wish list, with all that can be done to it. */
export class WishListItemView extends ListItemView<WishListItem> {
  declare model: WishListItem;
  declare parent: WishListView;

  private image = new ImageView({ placeholder: NO_PICTURE, size: 'contain' });
  /**
   * The three elements are made once per row and reused in each render. Only their pictures
   * change, in the order sticker1 to sticker3.
   */
  private stickers = [1, 2, 3].map(slot => createPicture(`sticker sticker-${slot}`));
  private buttonCartView: ButtonCartView;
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
    // Putting the product into the cart leads to the same question as the trash button, so the
    // entry stays in the list unless the shopper agrees.
    this.listenTo(this.buttonCartView, 'cart:add', this.removeFromList);

    const { stickerBottomSheetRef, labelBottomSheetRef, noteBottomSheetRef } = this.parent.options;
    for (const sheet of [stickerBottomSheetRef, labelBottomSheetRef, noteBottomSheetRef]) {
      // A row listens even when the sheet is open for another entry. When the sheet moves from one
      // row to the next, the first must draw again too, or its button would keep aria-expanded at
      // true.
      this.listenTo(sheet, 'change:currentModel bottomSheet:close', this.render);
    }
    this.debounce('removeFromList');
    this.debounce('showStickersMenu');
    this.debounce('showLabelMenu');
    this.debounce('showNoteMenu');
    this.debounce('onClickImage');
    this.debounce('onClickSelectItem');
  }

  onRender(rendered: boolean) {
    const { model, image, stickers, buttonCartView } = this;
    const { stickerBottomSheetRef, labelBottomSheetRef, noteBottomSheetRef, selectedCodes } =
      this.parent.options;
    // The image, the stickers and the cart button live outside the template, so they are brought
    // up to date here before their elements are placed in it.
    image.setSource(model.getProductImage());
    showPicture(stickers[0]!, model.getFullImageUrl('sticker1'));
    showPicture(stickers[1]!, model.getFullImageUrl('sticker2'));
    showPicture(stickers[2]!, model.getFullImageUrl('sticker3'));
    // The row can hold another entry than at the last render. Comparing ids keeps the cart
    // button's product through redraws that a sheet or a mark causes, and replaces it when the
    // entry has changed.
    if (buttonCartView.model.id !== model.id) buttonCartView.setModel(this.createProduct());
    const row = wishedProduct({
      entry: model,
      image: image.el,
      stickers,
      cartButton: buttonCartView.el,
      openers: [
        this.describeOpener(stickerBottomSheetRef, 'icon-sticker', () => this.showStickersMenu()),
        this.describeOpener(labelBottomSheetRef, 'icon-tag', () => this.showLabelMenu()),
        this.describeOpener(noteBottomSheetRef, 'icon-note', () => this.showNoteMenu()),
      ],
      isSelected: selectedCodes.has(model.get('productCode')),
      // Arrow functions keep `this` and look the method up at the moment of the tap.
      onOpen: () => this.onClickImage(),
      onRemove: () => this.removeFromList(),
      onSelect: () => this.onClickSelectItem(),
    });
    this.renderTemplate(row);
    // The subviews need their first render just once, and the observer follows the row's element,
    // which stays the same in later renders.
    if (!rendered) {
      image.renderNow();
      buttonCartView.renderNow();
      this.sight.observe(this.el);
    }
    // Called on redraws as well. The list remembers the codes it has reported and ignores the
    // repeats.
    this.parent.noteImpression(model);
  }

  onClickSelectItem() {
    const { selectedCodes } = this.parent.options;
    const code = this.model.get('productCode');
    // Set.delete says whether the code was there, so one line serves as a switch. With A and B
    // marked, a tap on A leaves B; another tap finds no A to delete and adds it again.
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
    // Empty places are dropped, so a model with two codes and no third gives the sheet a list of
    // two.
    const codes = [codeSticker1, codeSticker2, codeSticker3].filter(Boolean);
    this.openSheet(this.parent.options.stickerBottomSheetRef, 'change:activeStickers', codes);
  }

  showLabelMenu() {
    // An entry without a label sends '' rather than nothing, because the shared sheet may still
    // hold the text of another entry.
    const title = this.model.get('title') ?? '';
    this.openSheet(this.parent.options.labelBottomSheetRef, 'change:textValue', title);
  }

  showNoteMenu() {
    const comment = this.model.get('comment') ?? '';
    this.openSheet(this.parent.options.noteBottomSheetRef, 'change:textValue', comment);
  }

  async removeFromList() {
    // Kept before the wait, since the row's model may be another one by the time the shopper
    // answers. The entry that was asked about is the one to remove.
    const { model } = this;
    const title = __('Sei sicuro di volere eliminare questo prodotto della tua lista desideri?');
    if (await askFirst({ title })) removeEntry(model);
  }

  onDestroy() {
    super.onDestroy();
    this.sight.disconnect();
  }

  private describeOpener(sheet: EntrySheetView, icon: string, onTap: () => void): SheetOpener {
    const { el, currentModel } = sheet;
    // The button takes its name from the sheet it opens. It counts as expanded while the sheet's
    // current entry is the very object this row shows.
    return { name: el.ariaLabel!, icon, isOpen: currentModel === this.model, onTap };
  }

  private openSheet(sheet: EntrySheetView, event: string, content: unknown) {
    // The entry comes first, then its content, then the sheet appears, so that it never opens with
    // the text or stickers of the entry before. The content is a list of codes for the sticker
    // sheet and a string for the other two.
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
function removeEntry(entry: WishListItem) {
  // Read before the entry is destroyed, so the report describes it as it stood in the list.
  const { name, category, price, id } = entry.toAnalytics();
  const removal = ask(handlers => entry.destroy(handlers));
  // The report waits for the server to agree. If the removal fails, this step is skipped and the
  // failure passes on to inBackground with the message.
  const reported = removal.then(() => report('removeFromWishlist', { name, category, price, id }));
  inBackground(reported, __('la lista dei desideri non è cambiata'));
  // Sent at once, without waiting for the answer. The page reacts by drawing its list anew.
  pubsub.trigger('wishlist:refreshAfterCancel');
}
