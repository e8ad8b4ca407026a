/*
 * Warns the shopper, before PayPal opens, that goods ship only within Italy and that the address
 * chosen there is final. The static show method builds a modal around a private page; the page's
 * button triggers "complete", and the modal turns the outcome into the boolean given to the
 * callback.
 */
import { html } from 'lit-html';
import { __, guardTaps, PageView, type PageViewOptions } from '#framework';
import { createPageBar } from '#shell';
import { StepModalView } from './StepModalView';
import './PayPalExpressWarningModal.css';

const warning = (onContinue: () => void) => html`
  <h2>${__('Ricordiamo che la spedizione può esser effettuata solo su territorio italiano')}</h2>
  <p>${__('L’indirizzo che inserirai su PayPal, non potrà essere modificato su Zelvaro')}</p>
  <p>
    ${__('Il pagamento e l’ordine saranno automaticamente annullati se selezionerai un indirizzo di spedizione estero.')}
  </p>
  <button class="main-action" @click=${onContinue}>${__('Continua')}</button>`;

/** Triggers "complete" when the shopper goes on. */
class PayPalExpressWarningPage extends PageView {
  protected barColor = 'C0';

  constructor(options: PageViewOptions) {
    super(options);
    const center = __('Cassa veloce PayPal');
    this.addSubView('navigationBar', createPageBar(this, { center, layout: 'modal' }));
  }

  addClass() {
    return 'paypal-express-warning overflow-scroll';
  }

  onRender() {
    // Guarded so that quick repeated taps don't trigger "complete" more than once.
    const onContinue = guardTaps(() => this.trigger('complete'));
    this.renderTemplate(warning(onContinue));
  }
}

/** What the shopper must know before they choose an address at PayPal. */
export class PayPalExpressWarningModal extends StepModalView {
  /** Calls back once, with whether the shopper goes on. */
  static show(callback: (error: null, goesOn: boolean) => void = () => {}) {
    // The event named here must be the one the page triggers, or going on would never be noticed.
    const modal = new PayPalExpressWarningModal({
      event: 'complete',
      createPage: place => new PayPalExpressWarningPage(place),
    });
    // The first argument is always null: declining arrives as false, not as an error.
    modal.ask('complete', goesOn => callback(null, goesOn));
  }
}
