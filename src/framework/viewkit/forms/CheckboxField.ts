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
  private reportLinkClick = guardTaps(() => this.trigger('click:link'));

  constructor(options: CheckboxFieldOptions) {
    super({ type: 'checkbox', trueValue: 'true', falseValue: 'false', ...options });
    const { type, field, fieldId, fieldName, trueValue, falseValue } = this.options;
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
    const { disabled = false, checked, trueValue } = this.options;
    this.input.disabled = disabled;
    super.onRender(rendered);
    if (!rendered && checked) this.setValue(trueValue!);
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
    this.setValue(this.getValue());
  }

  setValue(value: string, { silent = false } = {}) {
    this.input.checked = value === this.options.trueValue;
    this.el.classList.toggle('active', this.input.checked);
    if (!silent) this.trigger('change', value, this);
  }

  getValue() {
    return this.input.checked ? this.options.trueValue! : this.options.falseValue!;
  }

  /** The box stays as it is. */
  onLinkClick(event: Event) {
    event.preventDefault();
    event.stopPropagation();
    this.reportLinkClick();
  }
}
