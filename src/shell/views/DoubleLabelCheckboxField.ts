import { html, nothing } from 'lit-html';
import { CheckboxField, type CheckboxFieldOptions } from '#framework';
import { toPlainText } from '../utils/toPlainText';
import './DoubleLabelCheckboxField.css';

export interface DoubleLabelCheckboxFieldOptions extends CheckboxFieldOptions {
  /** A text above the box. Of mark-up in it only the text is shown. */
  secondLabel?: string;
  /** A label in the place of that text, with a link for instance. */
  secondLabelLink?: HTMLLabelElement;
  customClass?: string;
}

/** A check box below a text of its own, such as the consent that it stands for. */
export class DoubleLabelCheckboxField extends CheckboxField {
  declare options: DoubleLabelCheckboxFieldOptions;

  constructor(options: DoubleLabelCheckboxFieldOptions) {
    super(options);
    if (options.customClass) this.el.className += ` ${options.customClass}`;
    const { secondLabelLink, fieldId } = this.options;
    secondLabelLink?.classList.add('second-label', 'js-second-label');
    secondLabelLink?.setAttribute('for', fieldId!);
  }

  /** Agreed name. */
  setSecondLabelText(text: string) {
    if (!text) return;
    this.options.secondLabel = text;
    this.refresh();
  }

  protected template() {
    const { fieldId, secondLabel, secondLabelLink } = this.options;
    const textLabel = secondLabel
      ? html`<label class="second-label js-second-label" for=${fieldId}>${toPlainText(secondLabel)}</label>`
      : nothing;
    return html`${secondLabelLink ?? textLabel}${super.template()}`;
  }
}
