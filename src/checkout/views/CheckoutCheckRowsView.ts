/*
 * Draws the consents an order needs as check rows and keeps them in step with the order. A tap
 * goes through the row's click handler, which either opens an information page or flips the
 * consent on the model; the model's change event then draws the rows again. When the model reports
 * itself invalid, its messages are kept by field, marking the rows concerned and appearing as
 * alerts below them.
 */
import { html, nothing, render } from 'lit-html';
import { __, AppView, type BaseViewOptions, type FieldError, guardTaps } from '../../framework';
import { openPage, StaticPage, serverMarkup } from '../../shell';
import { installationCommitment } from '../models/installationCommitment';
import type { PlaceOrder } from '../models/PlaceOrder';

import './CheckoutCheckRowsView.css';

type Consent = 'condition' | 'acceptFGAS';

/**
 * If both consents are missing, `PlaceOrder.validate` files one shared sentence under both fields.
 * The Set shows it once, while both rows stay marked.
 */
const checkRows = (view: CheckoutCheckRowsView) => html`
  ${checkRow(view, 'condition', serverMarkup(view.conditions))}
  ${view.model.parent.get('containsFGASProduct') ? checkRow(view, 'acceptFGAS', installation()) : nothing}
  ${[...new Set(view.errors.values())].map(message => html`<p role="alert">${message}</p>`)}`;

/**
 * The button has no handler of its own: its click, from a finger or a key, bubbles up to the row.
 */
const checkRow = (view: CheckoutCheckRowsView, field: Consent, text: unknown) => html`
  <div
    class="check-row ${view.errors.has(field) ? 'error' : ''}"
    data-field=${field}
    @click=${(event: Event) => view.onClickRow(field, event)}
  >
    <button
      role="checkbox"
      aria-checked=${view.model.get(field)}
      aria-labelledby=${`${view.cid}-${field}`}
    ><i class="icon-check"></i></button>
    <div id=${`${view.cid}-${field}`}>${text}</div>
  </div>`;

const installation = () => html`
  ${__(installationCommitment)} <button class="link js-fgas-info">${__("Leggi l'informativa")}</button>`;

/** What the shopper agrees to with the order. */
export class CheckoutCheckRowsView extends AppView<PlaceOrder> {
  /**
   * Only a type: a real field could overwrite the model set by `super`, which the initialiser of
   * `conditions` reads.
   */
  declare model: PlaceOrder;

  /** The retailer's own text, as it was when the checkout was opened. */
  readonly conditions = this.model.get('purchaseConditionsText') ?? '';
  /** What the order lacks, by its consent. */
  errors = new Map<string, string>();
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
    render(checkRows(this), this.el);
  }

  /** A link in a text opens its page, and all the rest of the row is one large check box. */
  onClickRow(field: Consent, event: Event) {
    event.preventDefault();
    const target = event.target as HTMLElement;
    // Links come first, so that reading the terms never flips the consent.
    if (target.closest('.js-info')) this.openTerms();
    else if (target.closest('.js-fgas-info')) this.onClickFGasInformation();
    else this.toggle(field);
  }

  onClickFGasInformation() {
    this.openInformation('informative-fgas', __("Dichiarazione di impegno dell'acquirente"));
  }

  onInvalid(_order: PlaceOrder, errors: FieldError[]) {
    this.errors = new Map(errors.map(({ field, message }) => [field, message]));
    this.errors.delete('paymentModeCode'); // said where one pays
    this.render();
  }

  private toggle(field: Consent) {
    // Goes before `set`, whose change event renders at once and would still draw the old error.
    this.errors.delete(field);
    this.model.set(field, !this.model.get(field));
    this.render();
  }

  private openInformation(key: string, title: string) {
    openPage(place => new StaticPage({ ...place, key, title }), { state: this.state });
  }
}
