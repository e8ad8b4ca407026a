/*
 * Shows one parcel with its product and prices, and beside them either a choice with reasons or
 * the obstacle that rules it out. The option actionType decides between cancelling and returning,
 * and with it the flag that is read, the wording and whether a label can be offered. The view
 * builds a ConsignmentLine from the model and its child views, and plain template functions turn
 * that into markup. A change of the model draws the line again, while the child views stay the
 * same objects.
 */
import { html, nothing } from 'lit-html';
import { __, AppView, type BaseViewOptions, ImageView, money, pubsub } from '#framework';
import { openWithInAppBrowser } from '#platform';
import { getStaticUrl, NO_PICTURE, readUrl } from '#shell';
import type { ProductRecord } from '../../catalogue/models/BannerProducts';
import { Product } from '../../catalogue/models/Product';
import type { CancelReason, ReturnReason } from '../models/Order';
import type { OrderConsignmentEntry } from '../models/OrderConsignmentEntries';
import { ReasonedChoiceView } from './ReasonedChoiceView';
import './OrderConsignmentEntryView.css';

interface Reasons {
  selfCancelReasons?: CancelReason[];
  selfReturnReasons?: ReturnReason[];
}

export interface OrderConsignmentEntryViewOptions
  extends BaseViewOptions<OrderConsignmentEntry>,
    Reasons {
  model: OrderConsignmentEntry;
  /** What the shopper has come for. */
  actionType: 'selfCancel' | 'selfReturnable';
}

/** The right to think again needs no fault. */
export const WITHDRAWAL = 'RETHINKING';

interface ConsignmentLine {
  parcel: OrderConsignmentEntry;
  product: Product;
  image: HTMLElement;
  isCancelling: boolean;
  /** Nothing where an obstacle stands in its place. */
  choice?: HTMLElement;
  /**
   * Just a yes or no: the address itself is worked out again when the button is clicked.
   */
  hasLabel: boolean;
  onPrintLabel(): void;
  onExplainObstacle(): void;
}

const consignmentLine = (line: ConsignmentLine) => {
  const { title, returnMessage } = line.product.attributes;
  return html`
    ${line.image}
    <div class="product">
      <h2>${title}</h2>
      ${prices(line)}
    </div>
    <div class="request">
      ${line.choice ?? obstacle(line)}
      ${
        line.hasLabel
          ? html`
              <button class="label" @click=${line.onPrintLabel}>
                <i class="icon-printer"></i> ${__("Scarica e stampa l'etichetta di reso")}
              </button>`
          : nothing
      }
      ${
        returnMessage
          ? html`<p class="return-message"><i class="icon-chat"></i> ${returnMessage}</p>`
          : nothing
      }
    </div>`;
};

/**
 * Reads the parcel's first entry only. A base price of 10 and a quantity of 2 give a total of 20,
 * unless adjustedTotalPrice has a value; even a 0 there wins, as ?? passes over only null and
 * undefined. Without entries the quantity and the prices taken from the entry are 0.
 */
const prices = ({ parcel, product }: ConsignmentLine) => {
  const { quantity = 0, orderEntry } = parcel.get('entries')?.[0] ?? {};
  const { isDiscounted, discountPercentuage, originalPrice } = product.attributes;
  const { basePrice, adjustedExtraCost, adjustedSconto, adjustedTotalPrice } = orderEntry ?? {};
  const price = basePrice?.value ?? 0;
  return html`
    <dl>
      <div><dt>${__('Quantità')}</dt><dd>${quantity}</dd></div>
      <div>
        <dt>
          ${__('Prezzo unit.')}
          ${isDiscounted ? html`<span class="discount">${discountPercentuage}%</span>` : nothing}
        </dt>
        <dd>
          ${isDiscounted ? html`<s>${money(originalPrice?.value ?? 0)}</s>` : nothing}
          ${money(price)}
        </dd>
      </div>
      ${part(__('Servizi e consegna'), adjustedExtraCost?.value)}
      ${part(__('Sconti'), adjustedSconto?.value, '-')}
      <div class="total">
        <dt>${__('Prezzo tot.')}</dt>
        <dd>${money(adjustedTotalPrice?.value ?? price * quantity)}</dd>
      </div>
    </dl>`;
};

/** What belongs to the product's total besides its own price. */
const part = (name: string, amount = 0, sign = '') =>
  amount > 0 ? html`<div><dt>${name}</dt><dd>${sign}${money(amount)}</dd></div>` : nothing;

/** Why there is nothing to choose. */
const obstacle = ({ parcel, isCancelling, onExplainObstacle }: ConsignmentLine) => {
  const { status, selfReturnStatus } = parcel.attributes;
  // For a return the order's own text is shown if it has one. The two cancellation states below
  // matter only when cancelling.
  if (!isCancelling) {
    return html`<p class="obstacle">${selfReturnStatus ?? __('Prodotto non restituibile')}</p>`;
  }
  if (status === 'CANCELLED') return html`<p class="obstacle">${__('Annullato')}</p>`;
  if (status === 'REQUESTFORCANCELLATION') {
    return html`<p class="obstacle">${__('Richiesta annullamento presa in carico')}</p>`;
  }
  // In other states the reason is not plain from the words, so this obstacle is a button that
  // explains itself.
  return html`
    <button class="obstacle" @click=${onExplainObstacle}>
      ${__('Prodotto non annullabile')} <i class="icon-question"></i>
    </button>`;
};

/**
 * A parcel that the shopper can choose to cancel or to send back. Triggers "checkForCancelOrReturn"
 * with its number when it is chosen.
 */
export class OrderConsignmentEntryView extends AppView<OrderConsignmentEntry> {
  declare options: OrderConsignmentEntryViewOptions;
  declare model: OrderConsignmentEntry;
  product: Product;
  private image: ImageView;
  choice: ReasonedChoiceView;

  constructor(options: OrderConsignmentEntryViewOptions) {
    super(options);
    const isCancelling = this.isCancelling();
    // The product of the first entry stands for the whole parcel, just as its prices do.
    const record = this.model.get('entries')?.[0]?.orderEntry?.product;
    this.product = new Product(record as ProductRecord);
    this.image = new ImageView({
      src: this.product.getProductImage(),
      placeholder: NO_PICTURE,
    });
    // Only a choice to cancel can be taken back by unticking; canUntick is false for a return.
    this.choice = new ReasonedChoiceView({
      label: isCancelling ? __('Annulla prodotto') : __('Restituisci prodotto'),
      canUntick: isCancelling,
    });
    this.addSubView('image', this.image);
    this.addSubView('choice', this.choice);
    // Has to come after the choice is made, since it fills that choice's list.
    this.setReasons(options);
    this.listenTo(this.model, 'change', this.render);
    this.listenTo(this.choice, 'tick', this.onRadioCheck);
  }

  addClass() {
    return 'order-consignment-entry';
  }

  onRender(rendered: boolean) {
    const { model: parcel, product, image, choice } = this;
    // Without this a parcel that turns into an obstacle would stay ticked out of sight, and
    // OrderCancelPage, which picks its lines by isTicked, would still send it.
    if (!this.canBeChosen()) choice.setTicked(false); // another reading of the order may tell so
    const line = consignmentLine({
      parcel,
      product,
      image: image.el,
      isCancelling: this.isCancelling(),
      choice: this.canBeChosen() ? choice.el : undefined,
      hasLabel: Boolean(this.getLabelAddress()),
      onPrintLabel: () => this.onPrintLabel(),
      onExplainObstacle: () => this.onCancelDisabledInfoClick(),
    });
    this.renderTemplate(line);
    // The child elements are only placed by the template. They are drawn once, on the first
    // render, and reused afterwards.
    if (rendered) return;
    image.renderNow();
    choice.renderNow();
  }

  /** Takes over the reasons that another reading of the order has brought. */
  setReasons({ selfCancelReasons = [], selfReturnReasons = [] }: Reasons) {
    const canWithdraw = this.model.get('selfWithdrawalable');
    // Brings both kinds of reason to the same value and label pairs; a list that is not given
    // counts as empty. If selfWithdrawalable is not set, 'RETHINKING' is left out and the other
    // return codes stay. Cancel reasons are not filtered.
    this.choice.setReasons([
      ...selfCancelReasons.map(({ key, value }) => ({ value: key, label: value })),
      ...selfReturnReasons
        .filter(({ code }) => canWithdraw || code !== WITHDRAWAL)
        .map(({ code, description }) => ({ value: code, label: description })),
    ]);
  }

  private isCancelling() {
    return this.options.actionType === 'selfCancel';
  }

  private canBeChosen() {
    // A missing flag counts as no, so the obstacle is shown.
    return Boolean(this.model.get(this.isCancelling() ? 'selfCancellable' : 'selfReturnable'));
  }

  onRadioCheck() {
    // The sequence is also the number that OrderCancelPage sends for a parcel.
    this.trigger('checkForCancelOrReturn', { sequence: this.model.get('sequence') });
  }

  /** The label lies beside the shop's pictures: a path that leads elsewhere is none. */
  private getLabelAddress() {
    const path = this.model.get('selfReturnLabelUrl');
    // While cancelling there is no label, whatever the path says.
    if (!path || this.isCancelling()) return undefined;
    const host = getStaticUrl();
    const address = readUrl(path, host);
    // Gives the full address only if it has the same origin as the static host. If neither can be
    // read, both origins are undefined and match, but then href is undefined too, so there is
    // still no address.
    return address?.origin === readUrl(host)?.origin ? address?.href : undefined;
  }

  onPrintLabel() {
    // Checked afresh on the click, as the model may have changed since the button was drawn.
    const address = this.getLabelAddress();
    if (address) openWithInAppBrowser(address, '_system');
  }

  onCancelDisabledInfoClick() {
    const text = __(
      'Gentile Cliente, il prodotto è in fase di preparazione e non è più possibile annullarlo. Nel caso in cui non volessi più ricevere la merce ordinata ti preghiamo di respingere l’ordine alla consegna, fermo restando il tuo diritto di recesso.',
    );
    pubsub.trigger('notify', text, { type: 'info' });
  }
}
