import { html, nothing } from 'lit-html';
import { platform } from '#platform';
import { Collection, Model } from '../../backbone';
import { createElement, FieldView, type FieldViewOptions } from './FieldView';
import './SelectField.css';

interface Option {
  value: string | number;
  label: string;
  /** For `groupBy`. */
  [property: string]: unknown;
}

/** A model, a value with its label, or a text that is both. */
export type SelectEntry = Model | Option | string | number;

export interface SelectFieldOptions extends Omit<FieldViewOptions, 'collection'> {
  field: string;
  collection: Collection | SelectEntry[];
  /** Text of a first entry without a value. */
  empty?: string;
  /** One more such entry: with a text, or with none when it is true. */
  firstOptionEmpty?: boolean | string;
  selectedValue?: string | number;
  /** Entries in a row that have the same of it stand under its name. */
  groupBy?: string | ((entry: SelectEntry) => string | undefined);
  /** How long the entries wait for the page around them, in milliseconds. */
  delayRender?: number;
  /** Whether a tap beside the select gives it the focus. */
  autoFocus?: boolean;
  /** False hides the bar that iOS puts above the list of entries. */
  accessoryBar?: boolean;
}

/**
 * A drop-down list. Triggers "change" with what `getValue` gives, or with null for an empty value,
 * and "focus" and "blur" with the field.
 */
export class SelectField extends FieldView {
  declare options: SelectFieldOptions & FieldViewOptions;

  readonly select: HTMLSelectElement;
  private fillTimer = 0;

  constructor(options: SelectFieldOptions) {
    super(options as FieldViewOptions);
    const { field, fieldId, collection, selectedValue } = this.options;
    this.select = createElement('select', { id: fieldId, 'data-field': field });
    this.setCollection(collection, selectedValue);
    this.addEvents({
      touchstart: 'onTouchStart',
      click: 'onClick',
      'focusin select': 'onFocus',
      'focusout select': 'onBlur',
      'change select': 'onChange',
      'fill select': 'onFill',
    });
  }

  protected kitClass() {
    return 'ui-select-field';
  }

  /** Shows other entries. */
  setCollection(collection: Collection | SelectEntry[], selectedValue?: string | number) {
    const previous = this.options.collection;
    if (previous instanceof Collection) this.stopListening(previous);
    if (collection instanceof Collection) this.listenTo(collection, 'reset update', this.refresh);
    Object.assign(this.options, { collection, selectedValue });
    this.refresh();
  }

  onRender(rendered: boolean) {
    const { disabled = false, delayRender } = this.options;
    this.select.disabled = disabled;
    super.onRender(rendered);
    if (rendered || !delayRender) {
      this.fill(this.getEntries());
    } else {
      this.fill([]);
      this.fillTimer = window.setTimeout(() => this.fill(this.getEntries()), delayRender);
    }
  }

  protected template() {
    const { label, fieldId } = this.options;
    return html`${label ? html`<label for=${fieldId}>${label}</label>` : nothing}${this.select}`;
  }

  onChange(event: Event) {
    this.onFill(event);
    this.trigger('change', this.getValue() || null);
  }

  /** The form fills in a value whose entry may come later. */
  onFill(event: Event) {
    const isMissing = this.select.selectedIndex < 0;
    this.setSelectedValue(isMissing ? (event as CustomEvent).detail : undefined);
  }

  onClick() {
    if (this.options.autoFocus) this.select.focus();
  }

  onTouchStart() {
    platform.keyboard?.showAccessoryBar?.(this.options.accessoryBar ?? true);
  }

  onFocus() {
    this.trigger('focus', this);
  }

  onBlur() {
    this.trigger('blur', this);
  }

  disabled(isDisabled: boolean) {
    this.setEnabled(!isDisabled);
  }

  /** What is chosen as soon as the entries are drawn again and have it. */
  setSelectedValue(value?: string | number) {
    this.options.selectedValue = value;
  }

  /** The model of the chosen entry; its value when the entries are a plain list. */
  getValue() {
    const { collection } = this.options;
    const { value } = this.select;
    return collection instanceof Collection ? collection.get(value) : value;
  }

  onDestroy() {
    super.onDestroy();
    clearTimeout(this.fillTimer);
  }

  private getEntries() {
    const { collection } = this.options;
    return collection instanceof Collection ? collection.models : collection;
  }

  private fill(entries: SelectEntry[]) {
    const { empty, firstOptionEmpty, selectedValue } = this.options;
    const value = selectedValue || this.select.value;
    const blanks = [
      empty === undefined ? nothing : html`<option class="empty" value="">${empty}</option>`,
      firstOptionEmpty
        ? html`<option value="">${firstOptionEmpty === true ? '' : firstOptionEmpty}</option>`
        : nothing,
    ];
    this.renderTemplate([blanks, this.groupEntries(entries).map(groupTemplate)], this.select);
    this.select.value = String(value);
    if (this.select.selectedIndex >= 0) this.setSelectedValue(undefined);
    else if (!selectedValue) this.select.selectedIndex = 0;
  }

  private groupEntries(entries: SelectEntry[]) {
    const groups: Group[] = [{ entries: [] }];
    for (const entry of entries) {
      const name = this.getGroup(entry);
      if (name !== groups.at(-1)!.name) groups.push({ name, entries: [] });
      groups.at(-1)!.entries.push(entry);
    }
    return groups;
  }

  private getGroup(entry: SelectEntry) {
    const { groupBy } = this.options;
    if (typeof groupBy === 'function') return groupBy(entry);
    if (!groupBy) return undefined;
    return entry instanceof Model ? entry.get(groupBy) : (entry as Option)[groupBy];
  }
}

interface Group {
  name?: string;
  entries: SelectEntry[];
}

const groupTemplate = ({ name, entries }: Group) =>
  name
    ? html`<optgroup label=${name}>${entries.map(entryTemplate)}</optgroup>`
    : entries.map(entryTemplate);

function entryTemplate(entry: SelectEntry) {
  if (entry instanceof Model) {
    const { isDisabled } = entry as { isDisabled?: boolean | (() => boolean) };
    const disabled = typeof isDisabled === 'function' ? isDisabled.call(entry) : isDisabled;
    return html`<option value=${entry.id} ?disabled=${disabled}>${String(entry)}</option>`;
  }
  const { value, label } = typeof entry === 'object' ? entry : { value: entry, label: entry };
  return html`<option value=${value}>${label}</option>`;
}
