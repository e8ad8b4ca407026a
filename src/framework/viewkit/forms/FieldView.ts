import { html, nothing, type TemplateResult } from 'lit-html';
import { BaseView, type BaseViewOptions } from '../BaseView';
import './FieldView.css';

/** Text is shown as text; mark-up comes as an element or a template. */
export type Label = string | Node | TemplateResult;

export interface FieldViewOptions extends BaseViewOptions {
  /** The name under which a form reads and fills the value. */
  field?: string;
  /** The id of the input. */
  fieldId?: string;
  label?: Label;
  disabled?: boolean;
  /** Leaves room for an error message. */
  invalid?: boolean;
}

/** What the fields of a form have in common. */
export abstract class FieldView extends BaseView {
  declare options: FieldViewOptions;

  constructor(options: FieldViewOptions) {
    super(options);
    // A covered page may hold a field of the same name, and labels need an id of their own.
    this.setDefaultOptions({ fieldId: `${options.field}-${this.cid}` });
  }

  setEnabled(isEnabled: boolean) {
    this.options.disabled = !isEnabled;
    this.refresh();
    return this;
  }

  onRender(_rendered: boolean) {
    const { disabled = false, invalid, field } = this.options;
    this.el.classList.toggle('disabled', disabled);
    const messageLine = html`
      <div class="ui-input-invalid" data-invalid-field=${field} aria-live="polite"></div>`;
    this.renderTemplate([this.template(), invalid ? messageLine : nothing]);
    this.rendered = true; // who hears of the first value may draw the field again
  }

  /** The field without its error message. */
  protected abstract template(): TemplateResult;

  /** Draws again what has been drawn before. */
  protected refresh() {
    if (this.rendered) this.render();
  }
}

/** An element with those of the attributes that have a value. */
export function createElement<Name extends keyof HTMLElementTagNameMap>(
  name: Name,
  attributes: Record<string, string | number | undefined>,
) {
  const element = document.createElement(name);
  for (const [key, value] of Object.entries(attributes)) {
    if (value !== undefined) element.setAttribute(key, String(value));
  }
  return element;
}
