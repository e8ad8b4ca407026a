import { html } from 'lit-html';
import { __, TextField } from '#framework';
import { showInfoBanner } from '#shell';
import { fieldButton, placeFieldButton } from './fieldButton';
import './FormAddressInputView.css';

/**
 * What is known of the text: the address service knows it, doesn't know it, refuses the address for
 * it, or doubts the number of the house. The province of San Marino is in no list.
 */
type AddressMark = 'normalized' | 'unknown' | 'blocker-error' | 'ui-form-warning' | 'san-marino';

const marks: AddressMark[] = [
  'normalized',
  'unknown',
  'blocker-error',
  'ui-form-warning',
  'san-marino',
];

/** A field of an address. Buttons explain a text that the address service doesn't know or doubts. */
export class FormAddressInputView extends TextField {
  addClass() {
    return 'address-field';
  }

  get mark() {
    return marks.find(mark => this.el.classList.contains(mark));
  }

  /** Shows one mark, or none. */
  setMark(mark?: AddressMark) {
    for (const name of marks) this.el.classList.toggle(name, name === mark);
    // The service gives it, and its own name is sent.
    this.input.readOnly = mark === 'san-marino';
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    if (!rendered) placeFieldButton(this);
  }

  protected template() {
    return html`
      ${super.template()}
      ${fieldButton('info-button', '?', __('Che cosa non va?'), () => this.explain())}
      ${fieldButton('warning-button', '!', __('Civico errato'), () => this.askAboutNumber())}`;
  }

  private explain() {
    showInfoBanner({
      text: __('Controlla di aver scritto correttamente'),
      type: 'info',
      source: this.el,
    });
  }

  private askAboutNumber() {
    showInfoBanner({
      text: `${__('Civico errato')}<br><u class="js-ignore-click">${__('Ignora')}</u>`,
      type: 'other',
      source: this.el,
    });
  }
}
