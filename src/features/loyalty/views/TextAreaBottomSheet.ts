/*
 * Lets the shopper edit one text of a wish list entry in a sheet that all rows share. The table of
 * texts ties a customClass to the attribute it changes and to the call that saves it. A row sends
 * the current text through "change:textValue" before it shows the sheet, and the two buttons pass
 * the typed text or an empty one to save.
 */
import { type BaseViewOptions, context, pubsub, TextField } from '#framework';
import type { ResultCallback } from '../models/changeWishList';
import type { WishListItem } from '../models/WishList';
import { EntrySheetView } from './EntrySheetView';

interface TextAreaBottomSheetOptions extends BaseViewOptions {
  title?: string;
  /** Also says which text of the entry it is. */
  customClass?: keyof typeof texts;
  placeholder?: string;
  maxLength?: number;
}

const texts = {
  'label-bottom-sheet': {
    attribute: 'title',
    save(entry: WishListItem, title: string, done: ResultCallback) {
      entry.updateLabel({}, { productCode: entry.get('productCode'), title }, done);
    },
  },
  'note-bottom-sheet': {
    attribute: 'comment',
    save(entry: WishListItem, comment: string, done: ResultCallback) {
      entry.updateNote({}, { productCode: entry.get('productCode'), comment }, done);
    },
  },
};

/** Edits the label or the note of an entry. Hears "change:textValue" with the text to begin with. */
export class TextAreaBottomSheet extends EntrySheetView {
  declare options: TextAreaBottomSheetOptions;
  private textField: TextField;

  constructor(options: TextAreaBottomSheetOptions) {
    super(options);
    this.setDefaultOptions({ title: '', placeholder: '', maxLength: 15 });
    const { title, customClass, placeholder, maxLength } = this.options;
    if (customClass) this.el.classList.add(customClass);
    this.el.ariaLabel = title!;
    const field = customClass ?? 'text';
    this.textField = new TextField({ field, multiline: true, placeholder, maxLength });
    this.textField.input.ariaLabel = title!;
    this.addSubView('text', this.textField);
    this.on('change:textValue', this.changeTextValue);
    this.listenTo(pubsub, 'keyboard:show', this.translateUp);
    this.listenTo(pubsub, 'keyboard:hide', this.translateDown);
  }

  onRender(rendered: boolean) {
    if (!rendered) this.draw(this.options.title!, this.textField.render().el);
  }

  getTextValue() {
    return this.textField.getValue();
  }

  changeTextValue(text: string) {
    this.textField.setValue(text);
  }

  onClickApplyButton() {
    this.save(this.getTextValue());
  }

  onClickClearAllButton() {
    this.save('');
  }

  /** Stands on the soft keyboard, which covers the tab bar below the page as well. */
  translateUp() {
    // Both keyboard events reach this sheet even while it is closed, so a hidden one must stay
    // where it is.
    if (!this.isVisible) return;
    const pageEnd = this.el.parentElement!.getBoundingClientRect().bottom;
    // The offset counts from the end of the page, not of the window. With a keyboard of 300 px, a
    // window of 800 and a page that ends at 750, it is 300 - (800 - 750) = 250 px.
    this.el.style.bottom = `${context.keyboard!.height - (innerHeight - pageEnd)}px`;
  }

  translateDown() {
    this.el.style.bottom = '';
  }

  protected onHide() {
    super.onHide();
    this.textField.blur();
  }

  private save(text: string) {
    const { customClass } = this.options;
    // Without a customClass there is no attribute to write to, so the sheet just closes.
    if (!customClass) return this.hide();
    const { attribute, save } = texts[customClass];
    // Read before the sheet closes, and kept apart from the text that is sent. After "clear all"
    // the two differ: '' is sent, but restore puts back what the shopper had typed.
    const typed = this.getTextValue();
    this.apply({
      changes: { [attribute]: text },
      send: (entry, done) => save(entry, text, done),
      restore: () => this.changeTextValue(typed),
    });
  }
}
