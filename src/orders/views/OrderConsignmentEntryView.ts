/*
 * Shows one parcel of an order with its product, its prices and the request that can be made for
 * it. `actionType` decides between cancelling and returning: it selects the model flag that allows
 * a choice, the label of the choice and the explanation shown when there is none. The view owns
 * the picture and the choice as subviews and places their elements in its template. A change of
 * the model draws it again, and a tick in the choice goes up as an event with the parcel's number.
 */
import { html, nothing } from 'lit-html';
import type { ProductRecord } from '../../catalogue/models/BannerProducts';
import { Product } from '../../catalogue/models/Product';
import { __, AppView, type BaseViewOptions, ImageView, money, pubsub } from '../../framework';
import { openWithInAppBrowser } from '../../platform';
import { getStaticUrl, NO_PICTURE, readUrl } from '../../shell';
import type { CancelReason, ReturnReason } from '../models/Order';
import type { OrderConsignmentEntry } from '../models/OrderConsignmentEntries';
import { ReasonedChoiceView } from './ReasonedChoiceView';
import './OrderConsignmentEntryView.css';

/**
 * Either list may be missing, and `setReasons` then takes it as empty.
 */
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

const consignmentLine = (view: OrderConsignmentEntryView) => {
  const { title, returnMessage } = view.product.attributes;
  return html`
    ${view.image.el}
    <div class="product">
      <h2>${title}</h2>
      ${prices(view)}
    </div>
    <div class="request">
      ${view.canBeChosen() ? view.choice.el : obstacle(view)}
      ${
        view.getLabelAddress()
          ? html`
              <button class="label" @click=${view.onPrintLabel}>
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
 * Only the first entry of the parcel is read, and missing numbers count as 0. The total is the
 * adjusted one when there is one, otherwise price times quantity: 3 pieces at 10 give 30, but an
 * adjusted total of 25 shows 25.
 */
const prices = ({ model, product }: OrderConsignmentEntryView) => {
  const { quantity = 0, orderEntry } = model.get('entries')?.[0] ?? {};
  const { isDiscounted, discountPercentuage, originalPrice } = product.attributes;
  const price = orderEntry?.basePrice?.value ?? 0;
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
      <div class="total">
        <dt>${__('Prezzo tot.')}</dt>
        <dd>${money(orderEntry?.adjustedTotalPrice?.value ?? price * quantity)}</dd>
      </div>
    </dl>`;
};

/** Why there is nothing to choose. */
const obstacle = ({ model, options, onCancelDisabledInfoClick }: OrderConsignmentEntryView) => {
  const { status, selfReturnStatus } = model.attributes;
  // A return shows the status text as the model has it; the default stands in only for null or
  // undefined.
  if (options.actionType !== 'selfCancel') {
    return html`<p class="obstacle">${selfReturnStatus ?? __('Prodotto non restituibile')}</p>`;
  }
  if (status === 'CANCELLED') return html`<p class="obstacle">${__('Annullato')}</p>`;
  if (status === 'REQUESTFORCANCELLATION') {
    return html`<p class="obstacle">${__('Richiesta annullamento presa in carico')}</p>`;
  }
  // Any other status gets a button instead of plain text, since a tap on it explains why.
  return html`
    <button class="obstacle" @click=${onCancelDisabledInfoClick}>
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
  image: ImageView;
  choice: ReasonedChoiceView;

  constructor(options: OrderConsignmentEntryViewOptions) {
    super(options);
    const isCancelling = options.actionType === 'selfCancel';
    // The product comes from the parcel's first entry alone. It is read once here, so a later
    // change of the model redraws the prices but keeps this product and its picture.
    const record = this.model.get('entries')?.[0]?.orderEntry?.product;
    this.product = new Product(record as ProductRecord);
    this.image = new ImageView({
      src: this.product.getProductImage(),
      placeholder: NO_PICTURE,
    });
    this.choice = new ReasonedChoiceView({
      label: isCancelling ? __('Annulla prodotto') : __('Restituisci prodotto'),
      canUntick: isCancelling,
    });
    this.addSubView('image', this.image);
    this.addSubView('choice', this.choice);
    // Fills `choice`, so it has to come after that is created.
    this.setReasons(options);
    this.listenTo(this.model, 'change', this.render);
    this.listenTo(this.choice, 'tick', this.onRadioCheck);
  }

  addClass() {
    return 'order-consignment-entry';
  }

  onRender(rendered: boolean) {
    this.renderTemplate(consignmentLine(this));
    // From the second drawing on, the subviews keep their own content and only the template is
    // renewed.
    if (rendered) return;
    this.image.renderNow();
    this.choice.renderNow();
  }

  /** Takes over the reasons that another reading of the order has brought. */
  setReasons({ selfCancelReasons = [], selfReturnReasons = [] }: Reasons) {
    // Cancel reasons come as key and value, return reasons as code and description; both end as
    // value and label. Without `selfWithdrawalable`, of the codes A and `RETHINKING` only A stays.
    const canWithdraw = this.model.get('selfWithdrawalable');
    this.choice.setReasons([
      ...selfCancelReasons.map(({ key, value }) => ({ value: key, label: value })),
      ...selfReturnReasons
        .filter(({ code }) => canWithdraw || code !== WITHDRAWAL)
        .map(({ code, description }) => ({ value: code, label: description })),
    ]);
  }

  canBeChosen() {
    return Boolean(
      this.model.get(
        this.options.actionType === 'selfCancel' ? 'selfCancellable' : 'selfReturnable',
      ),
    );
  }

  /**
   * The event carries only the parcel's number, so a listener has to find the parcel by it.
   */
  onRadioCheck() {
    this.trigger('checkForCancelOrReturn', { sequence: this.model.get('sequence') });
  }

  /** The label lies beside the shop's pictures: a path that leads elsewhere is none. */
  getLabelAddress() {
    const path = this.model.get('selfReturnLabelUrl');
    if (!path || this.options.actionType === 'selfCancel') return undefined;
    const host = getStaticUrl();
    const address = readUrl(path, host);
    // A relative path such as `labels/7.pdf` takes the host's origin and passes; a full address of
    // another origin gives undefined. If neither address can be read, both origins are undefined
    // and so equal, but `address?.href` is then undefined too.
    return address?.origin === readUrl(host)?.origin ? address?.href : undefined;
  }

  onPrintLabel() {
    // Worked out again at the tap, so the origin check holds for the very address that is opened.
    const address = this.getLabelAddress();
    if (address) openWithInAppBrowser(address, '_system');
  }

  /**
   * Reads nothing from `this`, so `obstacle` can hand it to the template detached from the view.
   */
  onCancelDisabledInfoClick() {
    const text = __(
      'Gentile Cliente, il prodotto è in fase di preparazione e non è più possibile annullarlo. Nel caso in cui non volessi più ricevere la merce ordinata ti preghiamo di respingere l’ordine alla consegna, fermo restando il tuo diritto di recesso.',
    );
    pubsub.trigger('notify', text, { type: 'info' });
  }
}
