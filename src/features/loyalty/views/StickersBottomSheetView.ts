/*
 * Lets the shopper mark up to three stickers and hands them to the entry through the apply method
 * of the base sheet. The marks are a set of codes, filled by the "change:activeStickers" event and
 * changed by taps; each change draws the sheet again. What is counted and saved is not that set
 * itself but the stickers of the catalogue that are in it. When the catalogue is empty the sheet
 * offers to load it again.
 */
import { html } from 'lit-html';
import { __, type BaseViewOptions } from '#framework';
import { whileBusy } from '#shell';
import type { Sticker, Stickers } from '../models/Stickers';
import { EntrySheetView } from './EntrySheetView';
import './StickersBottomSheetView.css';

interface StickersBottomSheetViewOptions extends BaseViewOptions {
  collection: Stickers;
}

interface StickerChoice {
  stickers: Sticker[];
  /** Of those that are marked. */
  activeCodes: Set<string>;
  onTap(code: string): void;
}

/**
 * The marks are looked up by code here and by id in listActive, so the two must hold the same
 * value for a sticker.
 */
const stickerChoice = ({ stickers, activeCodes, onTap }: StickerChoice) => html`
  <div class="stickers">
    ${stickers.map(sticker => {
      const code = sticker.get('code');
      return html`
        <button
          role="checkbox"
          aria-checked=${activeCodes.has(code)}
          aria-label=${code}
          @click=${() => onTap(code)}
        ><img src=${sticker.get('fullUrl')!} alt=""></button>`;
    })}
  </div>`;

const noStickers = (onRetry: () => void) => html`
  <div class="retry">
    <p>${__('Non siamo riusciti a caricare gli sticker.')}</p>
    <button @click=${onRetry}>${__('Riprova')}</button>
  </div>`;

/** So many have a place on an entry. */
const MAX_STICKERS = 3;

/** Chooses the stickers of an entry. Hears "change:activeStickers" with the codes to begin with. */
export class StickersBottomSheetView extends EntrySheetView {
  declare collection: Stickers;
  private activeCodes = new Set<string>();

  constructor(options: StickersBottomSheetViewOptions) {
    super(options);
    this.el.ariaLabel = __('Aggiungi Sticker');
    this.on('change:activeStickers', this.changeActiveStickers);
    // The sheet may be open before the catalogue has arrived; this replaces the retry by the
    // pictures.
    this.listenTo(this.collection, 'firstFetchStickers', this.render);
  }

  addClass() {
    return 'stickers-bottom-sheet';
  }

  /** Nobody takes away what they can't see. */
  onRender() {
    // With no catalogue, saving would send an empty choice and wipe the stickers of the entry, so
    // draw is told whether there is something to choose from.
    const hasStickers = !this.collection.isEmpty();
    const retry = () => whileBusy(this.collection.load());
    const content = hasStickers ? this.renderImages() : noStickers(retry);
    this.draw(__('Aggiungi Sticker'), content, hasStickers);
  }

  renderImages() {
    return stickerChoice({
      stickers: this.collection.models,
      activeCodes: this.activeCodes,
      onTap: code => this.onClickStickerImage(code),
    });
  }

  /** The codes of those that are marked, in the order of the catalogue. */
  getActiveStickers() {
    return this.listActive().map(({ id }) => id as string);
  }

  changeActiveStickers(codes: string[]) {
    // The codes are copied into a new set, so later taps leave the caller's array alone and a code
    // given twice counts once.
    this.activeCodes = new Set(codes);
    this.render();
  }

  onClickStickerImage(code: string) {
    // Taking a mark away is possible at any time, while a new one needs a free place: with three
    // marked, a tap on a fourth changes nothing. Only stickers found in the catalogue are counted,
    // so an unknown code takes up no place.
    if (this.activeCodes.has(code)) this.activeCodes.delete(code);
    else if (this.listActive().length < MAX_STICKERS) this.activeCodes.add(code);
    this.render();
  }

  onClickApplyButton() {
    this.save(this.listActive());
  }

  onClickClearAllButton() {
    this.save([]);
  }

  private listActive() {
    // Filtering the catalogue gives its order and not that of the taps, and drops codes it does
    // not contain.
    return this.collection.filter(({ id }) => this.activeCodes.has(id as string));
  }

  private save(stickers: Sticker[]) {
    // Noted before anything is applied, so that restore can bring back the marks as they were.
    const marked = this.getActiveStickers();
    // Two stickers give their ids with a bar between them; an empty choice gives an empty text.
    const codes = stickers.map(({ id }) => id).join('|');
    // With fewer than three stickers the rest are undefined and their fields become empty texts.
    // Two stickers thus clear the third place, and clearing the choice empties all three.
    const [first, second, third] = stickers.map(({ attributes }) => attributes);
    this.apply({
      changes: {
        codeSticker1: first?.code ?? '',
        codeSticker2: second?.code ?? '',
        codeSticker3: third?.code ?? '',
        sticker1: first?.url ?? '',
        sticker2: second?.url ?? '',
        sticker3: third?.url ?? '',
      },
      send: (entry, done) =>
        entry.updateStickers({}, { productCode: entry.get('productCode'), codes }, done),
      restore: () => this.changeActiveStickers(marked),
    });
  }
}
