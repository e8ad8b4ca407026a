import { html, nothing } from 'lit-html';
import { platform } from '#platform';
import { __ } from '../../translate';
import { BaseView, type BaseViewOptions } from '../BaseView';
import { createElement } from './FieldView';
import './SearchFilterView.css';

export interface SearchFilterViewOptions extends BaseViewOptions {
  /** The text to begin with. */
  filter?: string;
  placeholder?: string;
  /** Text of the button that leaves the search. Without a text there is no button. */
  cancelText?: string;
  /** False keeps the active look when the input loses the focus. */
  hideCancelOnBlur?: boolean;
  /** Offers to scan a code. */
  barcode?: boolean;
  /** What a tap on the barcode does. By default the phone's scanner reads one code. */
  barcodeCallback?(): void;
  /** The code that is reported where there is no scanner. */
  sampleBarcode?: string;
  searchClass?: string;
  clearClass?: string;
  barcodeClass?: string;
}

/**
 * A search box. Triggers "digit" (text) while a person types; "filter" (text) for Enter and when the
 * text is set or cleared; "active" (text), "blur" (box) and "cancel" (text); "barcode" (code).
 */
export class SearchFilterView extends BaseView {
  static readonly STATUS_NORMAL = 'normal';
  static readonly STATUS_BARCODE = 'barcode';

  declare options: SearchFilterViewOptions;

  readonly input: HTMLInputElement;

  constructor(options: SearchFilterViewOptions = {}) {
    super(options);
    this.setDefaultOptions({
      filter: '',
      placeholder: __('Search...'),
      cancelText: __('Cancel'),
      hideCancelOnBlur: true,
      sampleBarcode: 'barcode',
      searchClass: 'icon-search',
      clearClass: 'icon-delete',
      barcodeClass: 'icon-barcode',
    });
    const { filter, placeholder, barcode } = this.options;
    this.el.classList.toggle('barcode', !!barcode);
    this.status = SearchFilterView.STATUS_NORMAL;
    this.input = createElement('input', {
      type: 'search',
      value: filter,
      placeholder,
      'aria-label': placeholder || __('Cerca'),
      'data-field': 'filter',
      autocorrect: 'off',
      autocomplete: 'off',
      autocapitalize: 'none',
    });
    this.addEvents({
      touchstart: 'onTouchStart',
      'mousedown button': 'keepFocus',
      'input input': 'onInput',
      'focusin input': 'onFocus',
      'focusout input': 'onBlur',
      submit: 'onSubmit',
      'click .clear': 'onClearClick',
      'click .cancel': 'onCancelClick',
      'click .barcode': 'onBarcodeSearch',
    });
    this.debounce('onClearClick');
    this.debounce('onCancelClick');
    this.debounce('onBarcodeSearch');
  }

  protected kitClass() {
    return 'ui-search-filter';
  }

  onRender() {
    const { barcode, barcodeClass, searchClass, clearClass, cancelText } = this.options;
    const box = html`
      <form role="search">
        ${
          barcode
            ? html`<button type="button" class="barcode" aria-label=${__('Scansiona un codice')}>
                <i class=${barcodeClass}></i>
              </button>`
            : nothing
        }
        <div class="input">
          <i class=${searchClass}></i>
          ${this.input}
          <button
            type="button"
            class="clear"
            aria-label=${__('Cancella il testo')}
            ?hidden=${this.getValue() === ''}
          ><i class=${clearClass}></i></button>
        </div>
        ${cancelText ? html`<button type="button" class="cancel">${cancelText}</button>` : nothing}
      </form>`;
    this.renderTemplate(box);
  }

  getValue() {
    return this.input.value;
  }

  setFilter(text: string) {
    this.input.value = text;
    this._updateClear();
    this.trigger('filter', text);
  }

  /** Empties the box for another text. */
  clear() {
    this.input.value = '';
    // The search begins anew, also for whoever has not left the input.
    if (this.hasFocus()) this.onFocus();
    else this.input.focus();
    this._updateClear();
    setTimeout(() => this.trigger('filter', ''), 100);
  }

  /** Leaves the search; the text stays. */
  cancel() {
    requestAnimationFrame(() => {
      this.blur();
      this.el.classList.remove('ui-search-active');
      this.trigger('cancel', this.getValue());
    });
  }

  /** Focuses the input after `delay` milliseconds. */
  setFocus(delay = 0) {
    return setTimeout(() => this.input.focus(), delay);
  }

  blur() {
    this.input.blur();
  }

  hasFocus() {
    return document.activeElement === this.input;
  }

  /** Shows the button that empties the box while there is a text: in the next frame, or now. */
  _updateClear(now = false) {
    if (!this.rendered) return;
    if (now) this.onRender();
    else this.render();
  }

  onInput() {
    this._updateClear();
    this.trigger('digit', this.getValue());
  }

  /** Enter, or the search key of a soft keyboard. */
  onSubmit(event: Event) {
    event.preventDefault();
    event.stopPropagation();
    this.blur();
    this.trigger('filter', this.getValue());
  }

  onFocus() {
    requestAnimationFrame(() => {
      this.el.classList.add('ui-search-active');
      this.trigger('active', this.getValue());
    });
  }

  onBlur() {
    requestAnimationFrame(() => {
      if (this.options.hideCancelOnBlur) this.el.classList.remove('ui-search-active');
      this.trigger('blur', this);
    });
  }

  onTouchStart() {
    platform.keyboard?.showAccessoryBar?.(false);
  }

  onClearClick() {
    this.clear();
  }

  onCancelClick(event: Event) {
    event.stopPropagation();
    this.cancel();
  }

  onBarcodeSearch(event: Event) {
    event.stopPropagation();
    if (this.options.barcodeCallback) this.options.barcodeCallback();
    else this.scanBarcode();
  }

  /** Without this the input would lose the focus, and the button vanish before it is tapped. */
  keepFocus(event: Event) {
    event.preventDefault();
  }

  private async scanBarcode() {
    if (this.status === SearchFilterView.STATUS_BARCODE) return;
    this.status = SearchFilterView.STATUS_BARCODE;
    const { barcodeScanner } = platform;
    const code = barcodeScanner ? await barcodeScanner.scan() : this.options.sampleBarcode;
    this.status = SearchFilterView.STATUS_NORMAL;
    if (code) this.trigger('barcode', code);
  }
}
