import { html } from 'lit-html';
import { __, pubsub, TextField, type TextFieldOptions } from '#framework';
import { fieldButton, placeFieldButton } from './fieldButton';

interface FiscalCodeInputViewOptions extends TextFieldOptions {
  /** Why the products in the cart can only be sold with it. */
  fgasTooltipText?: string;
}

/** The fiscal code or the VAT number, with a button that says why it is needed. */
export class FiscalCodeInputView extends TextField {
  declare options: FiscalCodeInputViewOptions;

  constructor(options: FiscalCodeInputViewOptions) {
    super(options);
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    if (!rendered) placeFieldButton(this);
  }

  protected template() {
    return html`
      ${super.template()}
      ${fieldButton('info-button', 'i', __('Perché serve?'), () => this.explain())}`;
  }

  private explain() {
    pubsub.trigger('notify', __(this.options.fgasTooltipText ?? ''), {
      autohide: true,
      showIcon: false,
      customCss: 'grey-background',
    });
  }
}
