/*
 * Lets the shopper choose between a digital receipt and an invoice, and asks for a fiscal code
 * where the order's products need one. A choice is written to the PlaceOrder and to
 * checkoutChoices; the section renders again on the order's change events and reads its state from
 * there, holding none of its own. The form for the fiscal code is made when first needed and then
 * kept. It passes its result on through context, checkoutChoices and the order's
 * fiscalCodeProblem.
 */
import { html, nothing } from 'lit-html';
import { __, AppView, type BaseViewOptions, context, FormView, pubsub } from '#framework';
import { isTaxCode, report } from '#shell';
import type { CartAddress } from '../../cart/models/CartAddress';
import { FiscalCodeInputView } from '../../profile';
import { openAddressPicker } from '../controllers/addressPicker';
import { checkoutChoices } from '../models/checkoutChoices';
import { describeGoods, isSameAddress } from '../models/describeCart';
import type { PlaceOrder } from '../models/PlaceOrder';
import { invoiceLines } from './addressLines';
import './CheckoutSelectTypeReceiptView.css';

interface CheckoutSelectTypeReceiptViewOptions extends BaseViewOptions<CartAddress> {
  order: PlaceOrder;
  /** That of the invoice. */
  model: CartAddress;
  /** Why the products in the cart need a fiscal code. */
  fgasTooltipText?: string;
}

interface ReceiptTypes {
  order: PlaceOrder;
  /** That of the invoice. */
  address: CartAddress;
  /** For certain appliances, unless there is an invoice. */
  fiscalCode?: HTMLElement;
  onReceipt(): void;
  onInvoice(): void;
  onChooseAddress(): void;
}

/**
 * The fiscal code is hidden if there is no form, or if the shopper could have a receipt but chose
 * the invoice. Where receipts aren't possible it stays visible beside the invoice.
 */
const receiptTypes = (screen: ReceiptTypes) => {
  const { order, fiscalCode, onReceipt, onInvoice } = screen;
  const canHaveReceipt = order.isEnableForRequestDigitalReceipt();
  // Without receipts the invoice shows as chosen, even if order.hasInvoice() is still false.
  const hasInvoice = order.hasInvoice() || !canHaveReceipt;
  return html`
    <h2>${__('Dettaglio spesa')}</h2>
    ${canHaveReceipt ? html`<p class="note">${__("Lo scontrino digitale è valido per l'esercizio del diritto di recesso e garanzia, ma non ai fini fiscali.")}</p>` : nothing}
    <div class="choices" role="radiogroup" aria-label=${__('Dettaglio spesa')}>
      <button
        role="radio"
        aria-checked=${!hasInvoice}
        ?disabled=${!canHaveReceipt}
        @click=${onReceipt}
      >${__('Scontrino digitale')}</button>
      <button role="radio" aria-checked=${hasInvoice} @click=${onInvoice}>
        ${__('Richiedi fattura')}
      </button>
    </div>
    <div ?hidden=${!fiscalCode || (canHaveReceipt && hasInvoice)}>${fiscalCode}</div>
    ${hasInvoice ? invoiceAddress(screen) : nothing}`;
};

const invoiceAddress = ({ address, onChooseAddress }: ReceiptTypes) => {
  // An address that isn't valid is replaced by a plain button. Both buttons open the same picker.
  if (!address.isValid()) {
    return html`
      <button class="other-action" @click=${onChooseAddress}>${__('Seleziona un indirizzo')}</button>`;
  }
  return html`
    <button class="detail" @click=${onChooseAddress}>
      <i class="icon-document"></i>
      <span>
        <small>${__('Indirizzo di fatturazione')}</small><br>
        ${invoiceLines(address.attributes)}
      </span>
      <i class="icon-arrow-right"></i>
    </button>`;
};

/** The fiscal code by itself. The shopper hears what is wrong with it on leaving the field. */
class FiscalCodeForm extends FormView {
  private input: FiscalCodeInputView;

  constructor(
    private order: PlaceOrder,
    fgasTooltipText?: string,
  ) {
    super();
    // Starts with context.fiscalCodeValue, which the section's constructor has filled before it
    // can make this form.
    this.input = new FiscalCodeInputView({
      type: 'code',
      field: 'fiscalCode',
      value: context.fiscalCodeValue,
      label: __('Codice Fiscale*'),
      invalid: true,
      fgasTooltipText,
    });
    this.addSubView('fiscalCode', this.input);
    this.listenTo(this.input, 'blur', this.check);
  }

  onRender(rendered: boolean) {
    // Appends the input once; later renders leave it, and what was typed, in place.
    if (!rendered) this.el.append(this.input.render().el);
  }

  /**
   * Keeps the mark on the field apart from the order's problem. An empty field is marked as
   * required, yet fiscalCodeProblem becomes undefined; with 15 characters both the mark and the
   * problem are set.
   */
  private check() {
    const { order } = this;
    const { value } = this.input.input;
    const problem = findProblem(value);
    // Removes the old mark first, or a corrected code would still look wrong.
    this.clearMark('fiscalCode');
    if (problem) this.invalidateField('fiscalCode', __(problem));
    order.fiscalCodeProblem = value ? problem : undefined; // the server takes an order without one
    // Keeps a code only once it has passed the checks. A wrong one is stored as an empty string,
    // here and in checkoutChoices.
    context.fiscalCodeValue = problem ? '' : value;
    checkoutChoices.add(order.parent, { fiscalCode: context.fiscalCodeValue });
  }
}

/**
 * Returns the Italian text for the first problem, which the caller translates, or undefined for a
 * right code. Nothing is trimmed, so a space counts towards the 16 characters, and isTaxCode sees
 * no other length.
 */
function findProblem(code: string) {
  if (!code) return 'Campo obbligatorio';
  if (code.length !== 16) return 'Lunghezza 16 caratteri';
  return isTaxCode(code) ? undefined : 'Codice fiscale errato';
}

/** Whether the shopper gets a digital receipt or an invoice, and to which address. */
export class CheckoutSelectTypeReceiptView extends AppView<CartAddress> {
  declare options: CheckoutSelectTypeReceiptViewOptions;
  declare model: CartAddress;

  /**
   * Initialised right after super returns, so the rest of the constructor can already use it.
   */
  private order = this.options.order;
  private fiscalCode?: FiscalCodeForm;

  constructor(options: CheckoutSelectTypeReceiptViewOptions) {
    super(options);
    // Brings back the code remembered for this cart, or empties the one in context if there is
    // none.
    context.fiscalCodeValue = checkoutChoices.get(this.order.parent).fiscalCode ?? '';
    this.listenTo(this.model, 'change', this.render);
    const changes = 'change:invoice change:enableEReceipt change:containsFGASProduct';
    this.listenTo(this.order, changes, this.render);
    // Takes the same path as a tap on the receipt button, so a request from elsewhere follows the
    // same rules.
    this.listenTo(pubsub, 'change:checkout-type-receipt', this.onButtonRecipt);
    // Goes by the method's name, so renaming the method means changing this string too.
    this.debounce('onClickButtonBilling');
    this.debounce('onClickButtonSelectBillingAddress');
  }

  addClass() {
    return 'checkout-section checkout-select-type-receipt';
  }

  onRender() {
    const types = receiptTypes({
      order: this.order,
      address: this.model,
      fiscalCode: this.getFiscalCode()?.el,
      onReceipt: () => this.onButtonRecipt(),
      onInvoice: () => this.onClickButtonBilling(),
      onChooseAddress: () => this.onClickButtonSelectBillingAddress(),
    });
    this.renderTemplate(types);
  }

  onButtonRecipt() {
    this.choose(false);
  }

  onClickButtonBilling() {
    // Here the invoice is the only kind there is and already shows as chosen, so a tap has nothing
    // to change.
    if (!this.order.isEnableForRequestDigitalReceipt()) return;
    this.choose(true);
    // An address without a single filled value isn't reported.
    if (Object.values(this.model.attributes).some(Boolean)) this.reportInvoice();
  }

  onClickButtonSelectBillingAddress() {
    openAddressPicker({
      type: 'billing',
      state: this.state!,
      fgasTooltipText: this.fiscalCode ? this.options.fgasTooltipText : '',
      onChoose: address => {
        this.reportInvoice();
        return this.order.parent.changeAddress('billing', address);
      },
    });
  }

  private choose(invoice: boolean) {
    const { order } = this;
    // Stops when the choice is fixed or already made, so a repeated tap writes nothing.
    if (!order.isEnableForRequestDigitalReceipt() || order.hasInvoice() === invoice) return;
    order.setInvoice(invoice);
    checkoutChoices.add(order.parent, { invoice });
  }

  /** Another device may have put the first appliance that needs it into the cart. */
  private getFiscalCode() {
    // Hides the form without dropping it: if such a product returns, the same form is used again.
    if (!this.order.get('containsFGASProduct')) return undefined;
    if (!this.fiscalCode) {
      this.fiscalCode = new FiscalCodeForm(this.order, this.options.fgasTooltipText);
      this.addSubView('fiscalCode', this.fiscalCode);
      this.fiscalCode.render();
    }
    return this.fiscalCode;
  }

  private reportInvoice() {
    const { parent: cart, shippingAddress, billingAddress } = this.order;
    report('select_billing_address_in_checkout', {
      data: {
        ...describeGoods(cart),
        invoiceType: isSameAddress(shippingAddress!, billingAddress!) ? 'invoice1' : 'invoice2',
      },
    });
  }
}
