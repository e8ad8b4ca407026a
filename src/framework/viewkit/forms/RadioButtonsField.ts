/*
 * Draws a group of radio buttons and keeps the choice in the inputs themselves: `setValue` checks
 * them and `getValue` looks for the checked one. `selectedValue` serves the template and isn't
 * updated by a choice. Values pass through the page as text, so a button with the value 1 is
 * reported as "1".
 */
import { html, nothing } from 'lit-html';
import { __ } from '../../translate';
import { FieldView, type FieldViewOptions } from './FieldView';
import './RadioButtonsField.css';

export interface RadioButtonsFieldOptions extends FieldViewOptions {
  radioButtons?: { label: string; value: string | number }[];
  /** Class of each button with its label. */
  radioButtonClass?: string;
  selectedValue?: string | number;
}

/** One choice out of a few. Triggers "change" with the value. */
export class RadioButtonsField extends FieldView {
  declare options: RadioButtonsFieldOptions;

  constructor(options: RadioButtonsFieldOptions = {}) {
    super({
      field: 'radio',
      radioButtons: [
        { label: __('Yes'), value: 1 },
        { label: __('No'), value: 0 },
      ],
      radioButtonClass: 'radio-button',
      ...options,
    });
    this.el.setAttribute('role', 'radiogroup');
    // The id belongs to the label's element, which the template draws just when there is a label.
    // It is read from `this.options`, since the argument may come without one.
    if (options.label) this.el.setAttribute('aria-labelledby', this.options.fieldId!);
    this.addEvents({ 'change [data-field]': 'onChange' });
  }

  protected kitClass() {
    return 'ui-input ui-radio-buttons';
  }

  protected template() {
    // The inputs share `fieldId` as their name, which makes the browser uncheck one when another
    // is checked. Values are compared as text, so a `selectedValue` of 0 or "0" checks the same
    // button.
    const { field, fieldId, label, disabled, radioButtons, radioButtonClass, selectedValue } =
      this.options;
    return html`
      ${label ? html`<div class="ui-radio-label" id=${fieldId}>${label}</div>` : nothing}
      <div class="ui-radio-wrapper">
        ${radioButtons!.map(
          button => html`
            <label class="ui-radio-button ${radioButtonClass}">
              <input
                type="radio"
                name=${fieldId}
                data-field=${field}
                value=${button.value}
                ?checked=${String(button.value) === String(selectedValue)}
                ?disabled=${disabled}
              >
              ${button.label}
            </label>`,
        )}
      </div>`;
  }

  onChange() {
    this.trigger('change', this.getValue());
  }

  /** Without `setRadioButton` it only tells of a button that is checked already. */
  setValue(value: string | number, { silent = false, setRadioButton = true } = {}) {
    // A value that no button has unchecks them all, and `getValue` then gives undefined.
    if (setRadioButton) {
      for (const input of this.getInputs()) input.checked = input.value === String(value);
    }
    // Listeners get what is read back from the inputs, not the argument: after `setValue(0)` that
    // is "0".
    if (!silent) this.onChange();
  }

  getValue() {
    return this.getInputs().find(input => input.checked)?.value;
  }

  private getInputs() {
    // Looked up at each call, so before the field is drawn there are no inputs and no value.
    return [...this.el.querySelectorAll<HTMLInputElement>('[data-field]')];
  }
}
