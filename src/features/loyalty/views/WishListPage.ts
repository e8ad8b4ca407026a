/*
 * Puts together the wish list page: the bar, the list, one sheet for each kind of change to an
 * entry, and one to delete several. The list hands the sheets on to its rows, which open them.
 * Selection mode follows the delete sheet: when that opens the title gives way and the button
 * offers to cancel, and when it hides all is set back. The set of marked codes is shared by the
 * page, the rows and the delete sheet.
 */
import { html, type TemplateResult } from 'lit-html';
import { __, BaseView, context, type PageViewOptions, pubsub } from '#framework';
import { createPageBar, PageViewWithAriaHiddenHandler, report } from '#shell';
import type { WishList } from '../models/WishList';
import type { BottomSheetView } from './BottomSheetView';
import { DeleteItemsBottomSheet } from './DeleteItemsBottomSheet';
import { StickersBottomSheetView } from './StickersBottomSheetView';
import { TextAreaBottomSheet } from './TextAreaBottomSheet';
import { WishListView } from './WishListView';
import '../../../shell/views/emptyScreen.css';
import './WishListPage.css';

interface WishListPageOptions extends PageViewOptions {
  collection: WishList;
}

const introduction = () => html`
  <h1>I <i class="icon-wishlist-fill" role="img" aria-label="love"></i> these stuffs</h1>
  <p>${__('Inserisci sticker, note e commenti per non dimenticare quanto ti piacciono!')}</p>`;

const emptyList = () => html`
  <i class="icon-wishlist"></i>
  <h2>${__('La tua lista dei desideri è vuota')}</h2>
  <p>${__('Tocca il cuore di un prodotto per salvarlo qui.')}</p>`;

/** What the shopper would like to have, with the sheets that change one entry or delete several. */
export class WishListPage extends PageViewWithAriaHiddenHandler {
  declare collection: WishList;
  protected barColor = 'C0';

  private title = document.createElement('span');
  private selectButton = document.createElement('button');
  /** The codes of the marked products. */
  private selectedCodes = new Set<string>();
  private list: WishListView;
  private deleteSheet: DeleteItemsBottomSheet;
  /** For the stickers, the label and the note of an entry. */
  private entrySheets: BottomSheetView[];

  constructor(options: WishListPageOptions) {
    super(options);
    // The list and the delete sheet receive this very Set. It has to be changed in place, as with
    // clear(); a new Set here would leave them with the old marks.
    const { collection, selectedCodes } = this;
    this.title.textContent = __('Lista dei desideri');
    const bar = createPageBar(this, { center: this.title, right: this.selectButton });
    this.addSubView('navigationBar', bar);
    this.listenTo(bar, 'rightClick', this.switchSelectionMode);

    const stickerBottomSheetRef = new StickersBottomSheetView({
      collection: collection.parent.stickers,
    });
    const labelBottomSheetRef = new TextAreaBottomSheet({
      title: __('Aggiungi Label'),
      customClass: 'label-bottom-sheet',
      placeholder: __('Inserisci un commento'),
      maxLength: 15,
    });
    const noteBottomSheetRef = new TextAreaBottomSheet({
      title: __('Aggiungi Note'),
      customClass: 'note-bottom-sheet',
      placeholder: __('Inserisci una nota'),
      maxLength: 400,
    });
    this.deleteSheet = new DeleteItemsBottomSheet({
      title: __('Elimina prodotti'),
      customClass: 'delete-items-bottom-sheet',
      collection,
      selectedCodes,
    });
    this.entrySheets = [stickerBottomSheetRef, labelBottomSheetRef, noteBottomSheetRef];
    this.addSubView('stickerBottomSheet', stickerBottomSheetRef);
    this.addSubView('labelBottomSheet', labelBottomSheetRef);
    this.addSubView('noteBottomSheet', noteBottomSheetRef);
    this.addSubView('deleteItemsBottomSheet', this.deleteSheet);

    // Made after the sheets, because each row listens to them from its constructor on.
    this.list = new WishListView({
      collection,
      headerView: new TextView('wish-list-introduction', introduction()),
      emptyView: new TextView('wish-list-empty empty-screen', emptyList()),
      stickerBottomSheetRef,
      labelBottomSheetRef,
      noteBottomSheetRef,
      selectedCodes,
    });
    this.addSubView('wishListView', this.list);

    // Scrolling closes the sheets of a single entry but not the delete sheet, so the shopper can
    // move through the list while marking.
    this.listenTo(this.list, 'scroll:start', this.hideBottomSheets);
    this.listenTo(collection, 'update reset', this.handleSelectButtonVisibility);
    this.listenTo(pubsub, 'wishlist:refreshAfterCancel', this.updateListView);
    // The event comes for other sheets too, hence the comparison. Listening here rather than in
    // switchSelectionMode covers each opening of the delete sheet, also when it returns after a
    // deletion that failed.
    this.listenTo(pubsub, 'bottomSheet:isOpen', sheet => {
      if (sheet === this.deleteSheet) this.setSelectionMode(true);
    });
    this.listenTo(this.deleteSheet, 'hideDeleteBottomSheet', this.onHideDeleteItemsBottomSheet);
    // The bar's button has no text until this call, and the next one hides it if the list starts
    // out empty.
    this.setSelectionMode(false);
    this.handleSelectButtonVisibility();
    report('screenView', { screenType: 'wishlist', screenName: 'wishlist' });
  }

  addClass() {
    return 'wish-list-page';
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    const views = [this.list, ...this.entrySheets, this.deleteSheet];
    // The elements are added once; later changes are drawn by the views themselves. The sheets
    // follow the list in the document.
    this.el.append(...views.map(view => view.render().el));
  }

  /** Each time it begins with nothing marked. */
  switchSelectionMode() {
    // Cancelling leaves the codes in the Set. They are cleared on the next start, so hiding the
    // sheet alone loses no marks, which a failed deletion still needs.
    if (this.deleteSheet.isVisible) {
      this.deleteSheet.hide();
      return;
    }
    this.selectedCodes.clear();
    // The rows read the Set while they render, so they must be drawn again to lose their check
    // marks.
    this.list.refresh();
    this.deleteSheet.show();
  }

  onHideDeleteItemsBottomSheet() {
    this.setSelectionMode(false);
  }

  updateListView() {
    // This also forgets which entries were reported, so those that remain are reported once more.
    this.list.startAnew();
  }

  handleSelectButtonVisibility() {
    this.selectButton.hidden = this.collection.isEmpty();
  }

  /** Whoever writes may scroll. */
  hideBottomSheets() {
    // With the keyboard up, a scroll must not close the sheet and take away the text being typed.
    // Where there is no keyboard object, the sheets do close.
    if (context.keyboard?.active) return;
    for (const sheet of this.entrySheets) sheet.hide();
  }

  /** For the back key. */
  closeTop() {
    // Closes at most one sheet per call. True means that one was open and the key has done its
    // work; false means there was nothing to close here.
    const openSheet = [...this.entrySheets, this.deleteSheet].find(sheet => sheet.isVisible);
    openSheet?.hide();
    return Boolean(openSheet);
  }

  private setSelectionMode(isSelecting: boolean) {
    this.el.classList.toggle('selecting', isSelecting);
    this.title.hidden = isSelecting;
    this.selectButton.textContent = isSelecting ? __('Annulla selezione') : __('Seleziona');
  }
}

/** What stands above the wishes, or in their place. */
class TextView extends BaseView {
  constructor(addClass: string, text: TemplateResult) {
    super({ addClass });
    // The text doesn't change, so it is drawn once, on construction.
    this.renderTemplate(text);
  }
}
