import type { TemplateResult } from 'lit-html';
import { __, type BaseViewOptions } from '#framework';
import type { ResultCallback } from '../models/changeWishList';
import type { WishListEntry, WishListItem } from '../models/WishList';
import { BottomSheetView, bottomSheet } from './BottomSheetView';

interface Change {
  /** What the entry holds once the server has agreed. */
  changes: Partial<WishListEntry>;
  send(entry: WishListItem, done: ResultCallback): void;
  /** Shows again what the shopper had typed or marked. */
  restore(): void;
}

/**
 * Changes what the shopper has added to an entry of the wish list. Triggers "change:currentModel"
 * when it takes another entry, and "bottomSheet:close" with itself.
 */
export abstract class EntrySheetView extends BottomSheetView {
  /** While it is open. */
  currentModel?: WishListItem;

  constructor(options: BaseViewOptions) {
    super(options);
    this.debounce('onClickApplyButton');
    this.debounce('onClickClearAllButton');
  }

  /** Keeps what the shopper has typed or marked. */
  abstract onClickApplyButton(): void;

  abstract onClickClearAllButton(): void;

  setCurrentModel(entry: WishListItem) {
    this.currentModel = entry;
    this.trigger('change:currentModel');
  }

  /** Without its buttons while there is nothing to choose from. */
  protected draw(title: string, content: TemplateResult | HTMLElement, hasButtons = true) {
    const sheet = bottomSheet({
      title,
      content,
      buttons: hasButtons
        ? [
            [__('Rimuovi tutti'), () => this.onClickClearAllButton()],
            [__('Applica'), () => this.onClickApplyButton()],
          ]
        : [],
      onClose: () => this.onClickCloseButton(),
    });
    this.renderTemplate(sheet);
  }

  protected onHide() {
    this.currentModel = undefined;
    this.trigger('bottomSheet:close', this);
  }

  /** Closes at once, and comes back when the change has failed. */
  protected apply({ changes, send, restore }: Change) {
    const entry = this.currentModel;
    this.hide();
    if (!entry) return;
    send(entry, result => {
      if (!result) entry.set(changes);
      if (result?.status !== 'ERROR' || this.destroyed) return;
      this.setCurrentModel(entry);
      restore();
      this.show();
    });
  }
}
