import { html, nothing } from 'lit-html';
import { platform } from '#platform';
import { createElement, FieldView, type FieldViewOptions } from './FieldView';
import './TextField.css';

export interface TextFieldOptions extends FieldViewOptions {
  field: string;
  /** That of an input: "email", "tel", "date" ... or "code" for letters and digits in one piece. */
  type?: string;
  /** A text area in place of an input. */
  multiline?: boolean;
  placeholder?: string;
  value?: string;
  /** Also shows how many characters are left. */
  maxLength?: number;
  /** Gives another text for the character count, from the length so far. */
  formatCharacterCount?(length: number): string;
  /** Keeps the look of a filled field while it is empty. */
  filled?: boolean;
  /** Selects the text when the field takes the focus. */
  selectAll?: boolean;
  /** False hides the bar that iOS puts above the keyboard. */
  accessoryBar?: boolean;
  autocorrect?: boolean;
  spellcheck?: boolean;
  autocomplete?: string;
  autocapitalize?: string;
  /** "numeric" also asks for a keyboard with nothing but digits. */
  inputmode?: string;
  pattern?: string;
  step?: number | string;
  min?: number | string;
  max?: number | string;
  tabindex?: number;
}

/** With them people print and copy numbers and codes. Some phones add marks that nobody sees. */
const gaps = /[\s\p{Cf}]/gu;

/**
 * A text with its label. Triggers "focus" and "blur" with the field, and "change" with the event and
 * the field whenever the text changes.
 */
export class TextField extends FieldView {
  declare options: TextFieldOptions;

  readonly input: HTMLInputElement | HTMLTextAreaElement;
  private focusTimer = 0;

  constructor(options: TextFieldOptions) {
    super(options);
    this.input = createInput(this.options);
    this.input.value = this.options.value ?? '';
    this.addEvents({
      touchstart: 'onTouchStart',
      'focusin [data-field]': 'onFocus',
      'focusout [data-field]': 'onBlur',
      'input [data-field]': 'onChange',
      'change [data-field]': 'onChange',
      'fill [data-field]': 'refresh',
    });
  }

  protected kitClass() {
    return 'ui-input ui-input-text';
  }

  onRender(rendered: boolean) {
    const { disabled = false, filled = false } = this.options;
    this.input.disabled = disabled;
    this.el.classList.toggle('filled', filled || this.input.value !== '');
    super.onRender(rendered);
    if (!rendered) this.onChange();
  }

  protected template() {
    const { label, fieldId, maxLength, formatCharacterCount } = this.options;
    const length = this.textFieldLength();
    return html`
      ${label ? html`<label for=${fieldId}>${label}</label>` : nothing}
      ${this.input}
      ${
        maxLength
          ? html`<span class="ui-input-character-count">
              ${formatCharacterCount?.(length) ?? maxLength - length}
            </span>`
          : nothing
      }`;
  }

  onTouchStart() {
    platform.keyboard?.showAccessoryBar?.(this.options.accessoryBar ?? true);
  }

  onFocus() {
    if (this.options.selectAll) this.input.select();
    this.el.classList.add('active');
    this.trigger('focus', this);
  }

  onBlur() {
    this.el.classList.remove('active');
    this.trigger('blur', this);
  }

  onChange(event = new Event('input')) {
    this.refresh();
    this.trigger('change', event, this);
  }

  /** Focuses the input after `delay` milliseconds, unless the shopper writes in another one by then. */
  focus(delay = 0) {
    const before = document.activeElement;
    clearTimeout(this.focusTimer);
    this.focusTimer = window.setTimeout(() => {
      const focused = document.activeElement;
      const isElsewhere = focused !== before && focused?.matches('input, select, textarea');
      if (!isElsewhere) this.input.focus();
    }, delay);
    return this;
  }

  blur() {
    this.input.blur();
  }

  enable(isEnabled: boolean) {
    this.setEnabled(isEnabled);
  }

  /** Agreed name. */
  disabled(isDisabled: boolean) {
    this.setEnabled(!isDisabled);
  }

  /** The length of the text as a server counts it: a line break is two characters. */
  textFieldLength() {
    return this.input.value.replace(/\n/g, '\r\n').length;
  }

  /** Agreed name. */
  setLabel(label: string) {
    this.options.label = label;
    this.refresh();
  }

  setValue(value: string, { silent = false } = {}) {
    this.input.value = value;
    if (silent) this.refresh();
    else this.onChange();
    return this;
  }

  getValue() {
    return this.input.value;
  }

  clear() {
    this.setValue('', { silent: true });
  }

  onDestroy() {
    super.onDestroy();
    clearTimeout(this.focusTimer);
  }

  /** The caret stays where it was in the text. */
  protected refresh() {
    const { input } = this;
    const text = this.format(input.value);
    if (text !== input.value) {
      const caret = this.format(input.value.slice(0, input.selectionStart!)).length;
      input.value = text;
      if (document.activeElement === input) input.setSelectionRange(caret, caret);
    }
    super.refresh();
  }

  /** A text as the field takes it, however it was typed, pasted or filled in. */
  protected format(text: string) {
    const { maxLength } = this.options;
    if (isCode(this.options)) return text.replace(gaps, '').slice(0, maxLength);
    // Some keyboards of Android write on past the limit.
    return this.isAndroid ? text.slice(0, maxLength) : text;
  }
}

function isCode({ type }: TextFieldOptions) {
  return type === 'tel' || type === 'code';
}

function createInput(options: TextFieldOptions) {
  const { multiline, inputmode, type } = options;
  return createElement(multiline ? 'textarea' : 'input', {
    type: multiline || type === 'code' ? undefined : type,
    id: options.fieldId,
    'data-field': options.field,
    placeholder: options.placeholder,
    maxlength: isCode(options) ? undefined : options.maxLength, // gaps don't count
    autocorrect: options.autocorrect ? undefined : 'off',
    spellcheck: options.spellcheck?.toString(),
    autocomplete: options.autocomplete,
    autocapitalize: options.autocapitalize,
    inputmode,
    pattern: inputmode === 'numeric' ? '[0-9]*' : options.pattern,
    step: options.step,
    min: options.min,
    max: options.max,
    tabindex: options.tabindex,
  });
}
