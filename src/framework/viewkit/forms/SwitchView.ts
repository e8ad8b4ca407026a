import { html, nothing } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { __ } from '../../translate';
import { createElement, FieldView, type FieldViewOptions, type Label } from './FieldView';
import './SwitchView.css';

export interface SwitchButton {
  value: string | number;
  label?: Label;
  /** Class of an icon after the label. */
  icon?: string;
  /** For those who hear of the choice. */
  [property: string]: unknown;
}

export interface SwitchViewOptions extends Omit<FieldViewOptions, 'label'> {
  buttons: SwitchButton[];
  /** The value to begin with: that of the first button, unless given. */
  selected?: string | number;
}

/**
 * Buttons in a row, one of them chosen; two without captions make a switch for "no" and "yes". A
 * hidden input carries the value for the form. Screen readers need a name for it: give it the
 * attribute "aria-label" or "aria-labelledby".
 * Triggers "select" with the value and its button.
 */
export class SwitchView extends FieldView {
  declare options: SwitchViewOptions;

  private selected?: SwitchButton;
  private input?: HTMLInputElement;

  constructor(options: SwitchViewOptions) {
    super(options);
    const { buttons, selected, field, fieldId } = this.options;
    const [first] = buttons;
    if (!first) throw new Error('Cannot initialize SwitchView without buttons');

    this.selected = this.findButton(selected || first.value);
    if (field) {
      this.input = createElement('input', { type: 'hidden', id: fieldId, 'data-field': field });
      // The form gets the first value also when no button has the one to begin with.
      this.input.value = String((this.selected ?? first).value);
    }
    this.el.classList.toggle('on-off', !buttons.some(hasCaption));
    this.el.setAttribute('role', 'radiogroup');
    this.addEvents({
      'input [data-field]': 'onInputChange',
      'change [data-field]': 'onInputChange',
    });
  }

  protected kitClass() {
    return 'ui-switch';
  }

  onRender(rendered: boolean) {
    if (this.input) this.input.disabled = !!this.options.disabled;
    super.onRender(rendered);
  }

  protected template() {
    return html`${this.options.buttons.map(button => this.buttonTemplate(button))}${this.input}`;
  }

  /** Chooses the button of that value. */
  selectButton(value: string | number, { silent = false } = {}) {
    const button = this.findButton(value);
    if (button === this.selected) return;
    this.selected = button;
    this.refresh();
    if (this.input) {
      this.input.value = String(value);
      if (!silent) {
        this.input.dispatchEvent(new Event('input', { bubbles: true }));
        this.input.dispatchEvent(new Event('change', { bubbles: true }));
      }
    }
    if (!silent) this.trigger('select', value, button);
  }

  getValue() {
    return this.selected?.value;
  }

  /** Agreed name. */
  selectedButton() {
    return this.selected;
  }

  /** The form filled the input. */
  onInputChange() {
    this.selectButton(this.input!.value);
  }

  private findButton(value: string | number) {
    return this.options.buttons.find(button => String(button.value) === String(value));
  }

  private buttonTemplate(button: SwitchButton) {
    const isSelected = button === this.selected;
    const name = __(button === this.options.buttons[0] ? 'No' : 'Sì');
    return html`
      <label class="button ${isSelected ? 'active' : ''}">
        <input
          type="radio"
          class="visually-hidden"
          name=${this.cid}
          aria-label=${hasCaption(button) ? nothing : name}
          .checked=${live(isSelected)}
          ?disabled=${this.options.disabled}
          @change=${() => this.selectButton(button.value)}
        >
        ${button.label} ${button.icon ? html`<i class=${button.icon}></i>` : nothing}
      </label>`;
  }
}

function hasCaption({ label, icon }: SwitchButton) {
  return Boolean(label || icon);
}
