/*
 * Draws the consents of an order as check boxes, with the texts to agree to and the messages about
 * what is missing. A tap on a row arrives in onClickRow, which either opens a page or flips the
 * consent in the model, and the view renders again. When the model turns out invalid, onInvalid
 * stores the messages by field; one stays until its row is tapped or the next failed check
 * replaces them all.
 */
import { html, nothing } from 'lit-html';
import { __, AppView, type BaseViewOptions, type FieldError, guardTaps } from '#framework';
import { openPage, StaticPage, serverMarkup } from '#shell';
import { installationCommitment } from '../models/installationCommitment';
import type { PlaceOrder } from '../models/PlaceOrder';

import './CheckoutCheckRowsView.css';

type Consent = 'condition' | 'acceptFGAS';

interface Consents {
  order: PlaceOrder;
  /** The retailer's markup. */
  conditions: string;
  /** What the order lacks, by its consent. */
  errors: Map<string, string>;
  onTap(consent: Consent, event: Event): void;
}

/**
 * The second row depends on the cart's containsFGASProduct. Messages pass through a Set, so two
 * fields with the same text give one paragraph, which stays until both errors are gone.
 */
const consents = (screen: Consents) => html`
  ${checkRow(screen, 'condition', serverMarkup(screen.conditions))}
  ${screen.order.parent.get('containsFGASProduct') ? checkRow(screen, 'acceptFGAS', installation()) : nothing}
  ${[...new Set(screen.errors.values())].map(message => html`<p role="alert">${message}</p>`)}`;

const checkRow = ({ order, errors, onTap }: Consents, field: Consent, text: unknown) => {
  // Links the check box to its text for screen readers. The cid tells orders apart, the field
  // tells the rows apart.
  const id = `${order.cid}-${field}`;
  return html`
    <div
      class="check-row ${errors.has(field) ? 'error' : ''}"
      data-field=${field}
      @click=${(event: Event) => onTap(field, event)}
    >
      <button role="checkbox" aria-checked=${order.get(field)} aria-labelledby=${id}>
        <i class="icon-check"></i>
      </button>
      <div id=${id}>${text}</div>
    </div>`;
};

const installation = () => html`
  ${__(installationCommitment)} <button class="link js-fgas-info">${__("Leggi l'informativa")}</button>`;

/** What the shopper agrees to with the order. */
export class CheckoutCheckRowsView extends AppView<PlaceOrder> {
  /**
   * Declares the type alone: a real field could be initialised after super and wipe the model,
   * which the next field reads.
   */
  declare model: PlaceOrder;

  /** The retailer's own text, as it was when the checkout was opened. */
  private conditions = this.model.get('purchaseConditionsText') ?? '';
  private errors = new Map<string, string>();
  private openTerms = guardTaps(() =>
    this.openInformation('condizionigeneralivendita', __('Condizioni generali di vendita')),
  );

  constructor(options: BaseViewOptions<PlaceOrder>) {
    super(options);
    const changes = 'change:inStorePay change:condition change:acceptFGAS';
    this.listenTo(this.model, changes, this.render);
    this.listenTo(this.model, 'invalid', this.onInvalid);
  }

  addClass() {
    return 'checkout-section checkout-check-rows';
  }

  onRender() {
    const { model: order, conditions, errors } = this;
    const onTap = (consent: Consent, event: Event) => this.onClickRow(consent, event);
    this.renderTemplate(consents({ order, conditions, errors, onTap }));
  }

  /** A link in a text opens its page, and all the rest of the row is one large check box. */
  onClickRow(field: Consent, event: Event) {
    // Keeps a link within the retailer's markup from leading away from the app.
    event.preventDefault();
    const target = event.target as HTMLElement;
    if (target.closest('.js-info')) this.openTerms();
    else if (target.closest('.js-fgas-info')) this.onClickFGasInformation();
    else this.toggle(field);
  }

  onClickFGasInformation() {
    this.openInformation('informative-fgas', __("Dichiarazione di impegno dell'acquirente"));
  }

  onInvalid(_order: PlaceOrder, errors: FieldError[]) {
    // If a field has several errors, the last message wins. Fields without a row here are kept
    // too, and their messages show below the rows.
    this.errors = new Map(errors.map(({ field, message }) => [field, message]));
    this.errors.delete('paymentModeCode'); // said where one pays
    this.render();
  }

  private toggle(field: Consent) {
    // Comes before set, which fires its change event at once: that rendering would still show the
    // old message.
    this.errors.delete(field);
    this.model.set(field, !this.model.get(field));
    this.render();
  }

  private openInformation(key: string, title: string) {
    openPage(place => new StaticPage({ ...place, key, title }), { state: this.state });
  }
}
