import { TextField, type TextFieldOptions } from './TextField';

const CARD_LENGTH = 16;

/** The number of a payment card, in groups of four digits. Agreed names. */
export class CreditCardField extends TextField {
  constructor(options: TextFieldOptions) {
    super({ ...options, autocomplete: 'off' });
    this.addEvents({ 'keydown [data-field]': 'keyDown' });
  }

  protected kitClass() {
    return `${super.kitClass()} ui-input-credit-card`;
  }

  /** Lets through what a card number is written with. */
  keyDown(event: KeyboardEvent) {
    const isComplete = this.input.value.replaceAll(' ', '').length >= CARD_LENGTH;
    const isUseful = /^(\d|\.|Delete|End|Home|Arrow.+)$/.test(event.key);
    // Nobody must be caught in the field, and a number may be pasted.
    const isShortcut = event.ctrlKey || event.metaKey;
    const isFree = isShortcut || ['Backspace', 'Tab', 'Enter'].includes(event.key);
    if (!isFree && (isComplete || !isUseful)) event.preventDefault();
  }

  protected format(text: string) {
    return text.replaceAll(' ', '').replace(/\d{4}/g, '$& ').trim();
  }
}
