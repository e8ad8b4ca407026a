import { html, nothing } from 'lit-html';
import { guardTaps } from '../utils/guardTaps';
import { createElement, FieldView, type FieldViewOptions } from './FieldView';
import './CheckboxField.css';

export interface CheckboxFieldOptions extends FieldViewOptions {
  field: string;
  /** The input's name, where it has to have one. */
  fieldName?: string;
  type?: 'checkbox' | 'radio';
  /** Text of a link inside the label. */
  link?: string;
  /** What the form gets for a checked and for an unchecked box. */
  trueValue?: string;
  falseValue?: string;
  checked?: boolean;
}

/**
 * A check box with its label. Triggers "change" with the value and the field, and "click:link".
 */
export class CheckboxField extends FieldView {
  declare options: CheckboxFieldOptions;

  readonly input: HTMLInputElement;
  /** One of the two texts, once it was changed. */
  private value: string | boolean;
  private reportLinkClick = guardTaps(() => this.trigger('click:link'));

  constructor(options: CheckboxFieldOptions) {
    super({ type: 'checkbox', trueValue: 'true', falseValue: 'false', ...options });
    const { type, field, fieldId, fieldName, trueValue, falseValue, checked } = this.options;
    this.value = Boolean(checked);
    this.input = createElement('input', {
      type,
      id: fieldId,
      name: fieldName,
      'data-field': field,
      'data-true-value': trueValue,
      'data-false-value': falseValue,
    });
    this.addEvents({ 'change [data-field]': 'toggle', 'click .link': 'onLinkClick' });
  }

  protected kitClass() {
    return 'ui-input ui-input-checkbox';
  }

  onRender(rendered: boolean) {
    const { disabled = false, trueValue } = this.options;
    this.input.disabled = disabled;
    super.onRender(rendered);
    if (!rendered && this.value === true) this.setValue(trueValue!);
  }

  protected template() {
    const { fieldId, label, link } = this.options;
    return html`
      <label class="check">${this.input}</label>
      <label class="checkbox-label" for=${fieldId}>
        ${label} ${link ? html`<a class="link" href="#">${link}</a>` : nothing}
      </label>`;
  }

  /** Takes over what the box itself shows. */
  toggle() {
    const { trueValue, falseValue } = this.options;
    this.setValue(this.input.checked ? trueValue! : falseValue!);
  }

  setValue(value: string, { silent = false } = {}) {
    this.value = value;
    this.input.checked = value === this.options.trueValue;
    this.el.classList.toggle('active', this.input.checked);
    if (!silent) this.trigger('change', value, this);
  }

  /** Compare it with `trueValue`: an unchecked box has false at first, and a text later. */
  getValue() {
    return this.value;
  }

  /** The box stays as it is. */
  onLinkClick(event: Event) {
    event.preventDefault();
    event.stopPropagation();
    this.reportLinkClick();
  }
}
