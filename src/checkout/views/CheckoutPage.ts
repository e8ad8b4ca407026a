import { html, nothing, render } from 'lit-html';
import type { User } from '../../account/models/User';
import { CartSummaryView, StickyCartButtonView } from '../../cart';
import type { Cart } from '../../cart/models/Cart';
import {
  __,
  ask,
  type BaseView,
  context,
  env,
  type FieldError,
  guardTaps,
  money,
  PageView,
  type PageViewOptions,
  pubsub,
  type State,
} from '../../framework';
import { FullUserDataPage, PersonalInfoPage } from '../../profile';
import { coverApp, createPageBar, type Place, report } from '../../shell';
import { changeAddress, openAddressPicker } from '../controllers/addressPicker';
import { completeCheckout, followAddressChoices } from '../controllers/completeCheckout';
import { openDetailPage } from '../controllers/openDetailPage';
import type { PlaceOrder } from '../models/PlaceOrder';
import { CheckoutCheckRowsView } from './CheckoutCheckRowsView';
import { CheckoutDeliveryDateView } from './CheckoutDeliveryDateView';
import { CheckoutDeliveryMethodsView } from './CheckoutDeliveryMethodsView';
import { CheckoutPaymentMethodsView } from './CheckoutPaymentMethodsView';
import { CheckoutSelectTypeReceiptView } from './CheckoutSelectTypeReceiptView';
import { CheckoutSendToHomeView } from './CheckoutSendToHomeView';
import { CheckoutStoreSelectPaymentView } from './CheckoutStoreSelectPaymentView';
import { CheckoutZelvaroCardView } from './CheckoutZelvaroCardView';
import { completionBox, contactBox } from './contactBox';
import { findSections } from './findSections';
import './CheckoutPage.css';

declare module '../../framework/pubsub' {
  interface AppEvents {
    /** The order comes in another way: whether it can be paid in the store. */
    'change:delivery-method': [isPickUpStore: boolean];
    /** The cart has changed, and maybe the days of its delivery. */
    'change:delivery-address': [];
    /** The order gets a digital receipt. */
    'change:checkout-type-receipt': [];
  }
}

interface CheckoutPageOptions extends PageViewOptions<Cart> {
  model: Cart;
  order: PlaceOrder;
  /** "large" has two columns: on a tablet, unless given. */
  layout?: string;
}

type Sections = ReturnType<typeof findSections>;

const smallLayout = (page: CheckoutPage, sections: Sections) => html`
  <div class="scroller overflow-scroll">
    ${allSections(page, sections)} ${action(page, sections)}
    <hr>
    ${page.summary.el} ${action(page, sections)}
  </div>
  ${page.stickyButton.el}`;

const largeLayout = (page: CheckoutPage, sections: Sections) => html`
  <div class="scroller overflow-scroll">${allSections(page, sections)}</div>
  <div class="side overflow-scroll">${page.summary.el} ${action(page, sections)}</div>`;

const allSections = (page: CheckoutPage, { completion }: Sections) => html`
  ${page.deliveryMethods.el} ${page.storePayment.el} ${page.deliveryDates.el} ${page.addresses.el}
  ${
    completion
      ? completionBox(() => page.onClickCompleteUserData())
      : contactBox({
          order: page.order,
          isPickUp: page.isPickUp(),
          onEdit: () => page.onClickEditUserInfo(),
        })
  }
  ${page.receipt.el} ${page.points.el} ${page.paymentMethods.el} ${page.consents.el}`;

/** The sum and the way on, which is closed while the address of the invoice isn't right. */
const action = (page: CheckoutPage, { completion }: Sections) =>
  completion
    ? nothing
    : html`
        <div class="action">
          <p class="total">${__('Totale')} <b>${money(page.model.get('totalPrice')!.value)}</b></p>
          ${page.isPaidInStore() ? html`<small>${__('Paghi in negozio, quando ritiri i prodotti.')}</small>` : nothing}
          <button
            class="main-action js-button-checkout"
            ?disabled=${page.isInvoiceMissing}
            @click=${page.onClickCheckout}
          >${page.isPaidInStore() ? __('Conferma la prenotazione') : __('Continua')}</button>
          ${page.isInvoiceMissing ? html`<p class="missing">${__("Completa l'indirizzo di fatturazione")}</p>` : nothing}
        </div>`;

/** All that an order still needs, from the delivery to the payment. */
export class CheckoutPage extends PageView<Cart> {
  declare options: CheckoutPageOptions;
  declare model: Cart;
  declare state: State;

  protected barColor = 'C0';
  readonly MESSAGE_DELIVERY_PAYMENT_ERROR = __(
    "Prima di procedere con l'acquisto devi completare alcuni campi. Assicurati di averlo fatto.",
  );
  readonly user: User = context.user!;
  readonly order: PlaceOrder;
  /** The way on is closed until the shopper has mended the address of the invoice. */
  isInvoiceMissing = false;
  /** No section shows it: the way on leads there first. */
  private needsInvoiceAddress = false;
  private isLarge: boolean;
  /** The first choice of a way to pay is a step, and each later one another option of it. */
  private updateStepPayment = false;

  deliveryMethods: CheckoutDeliveryMethodsView;
  storePayment: CheckoutStoreSelectPaymentView;
  deliveryDates: CheckoutDeliveryDateView;
  addresses: CheckoutSendToHomeView;
  receipt: CheckoutSelectTypeReceiptView;
  points: CheckoutZelvaroCardView;
  paymentMethods: CheckoutPaymentMethodsView;
  consents: CheckoutCheckRowsView;
  summary: CartSummaryView;
  stickyButton: StickyCartButtonView;

  constructor(options: CheckoutPageOptions) {
    super(options);
    const { state, model } = this;
    const { order, layout = this.isTablet ? 'large' : 'small' } = options;
    this.order = order;
    this.isLarge = layout === 'large';
    this.el.classList.toggle('large', this.isLarge);

    const { purchaseConditionsText, fgasTooltipText } = model.attributes;
    order.set({ purchaseConditionsText });
    const collection = model.entries;
    this.addresses = new CheckoutSendToHomeView({ state, model: order });
    this.deliveryMethods = new CheckoutDeliveryMethodsView({ state, model, order });
    this.receipt = new CheckoutSelectTypeReceiptView({
      state,
      order,
      model: model.billingAddress,
      fgasTooltipText,
    });
    this.storePayment = new CheckoutStoreSelectPaymentView({ state, model: order, cart: model });
    this.summary = new CartSummaryView({ state, collection, model, type: 'checkout' });
    this.consents = new CheckoutCheckRowsView({ state, model: order });
    this.paymentMethods = new CheckoutPaymentMethodsView({
      state,
      model: order,
      collection: model.paymentMethods,
    });
    this.points = new CheckoutZelvaroCardView({
      state,
      model: this.user.zelvaroCard,
      cart: model,
      order,
    });
    this.deliveryDates = new CheckoutDeliveryDateView({ state, collection });
    this.stickyButton = new StickyCartButtonView({
      state,
      model,
      status: 'hidden',
      field: 'total',
    });
    this.addSubView('navigationBar', createPageBar(this, { center: __('Checkout') }));
    this.addSubView('checkoutSendToHome', this.addresses);
    this.addSubView('checkoutDeliveryMethods', this.deliveryMethods);
    this.addSubView('selectTypeReceipt', this.receipt);
    this.addSubView('checkoutStoreSelectPayment', this.storePayment);
    this.addSubView('summary', this.summary);
    this.addSubView('checkRows', this.consents);
    this.addSubView('paymentMethods', this.paymentMethods);
    this.addSubView('checkoutDeliveryDate', this.deliveryDates);
    this.addSubView('zelvaroCard', this.points);
    this.addSubView('stickyCartButton', this.stickyButton);

    this.debounce('onClickEditUserInfo');
    this.debounce('onClickCompleteUserData');
    this.onClickCheckout = guardTaps(this.onClickCheckout.bind(this));
    this.listenTo(this.deliveryMethods, 'delivery-change', this.onDeliveryChange);
    this.listenTo(this.storePayment, 'instore-payment', () => this.paymentMethods.render());
    this.listenTo(this.paymentMethods, 'paymentMethodChange', this.paymentMethodTrack);
    this.listenTo(this.stickyButton, 'checkout', this.onClickCheckout);
    this.listenTo(order, 'change', this.render);
    this.listenTo(order, 'invalid', this.invalidOrder);
    this.listenTo(model, 'change', this.render);
    this.listenTo(model, 'change', this.updateDeliveryDate);
    this.listenTo(model.billingAddress, 'change', this.render);
    this.listenTo(model.paymentMethods, 'update reset', this.render);
    this.listenTo(model.shippingAddress, 'change', ({ attributes }) =>
      order.set({ shippingAddress: { ...attributes } }),
    );
    this.listenTo(pubsub, 'cart:reload', this.onCartReload);
    followAddressChoices(this);
    report('checkoutStep2', { ...model.toAnalytics(2, 'checkout'), screenName: 'checkout page' });
  }

  addClass() {
    return 'checkout-page';
  }

  onRender(rendered: boolean) {
    if (this.isPaidInStore()) this.order.set({ paymentModeCode: 'PagamentoCassa' });
    const sections = this.findSections();
    this.showSections(sections);
    this.updateActions(sections);
    render((this.isLarge ? largeLayout : smallLayout)(this, sections), this.el);
    if (!rendered) this.renderViews();
    this.shouldHideKlarnaMethodPayment();
  }

  onActivate(isPush: boolean) {
    super.onActivate(isPush);
    if (isPush && !this.order.checkDeliveryPayment) {
      pubsub.trigger('error', this.MESSAGE_DELIVERY_PAYMENT_ERROR);
    }
  }

  onClickCheckout() {
    if (this.needsInvoiceAddress) this.openBillingAddresses();
    else completeCheckout(this);
  }

  /** The order will be collected in a store, and can be paid there. */
  get isPickUpStore() {
    return this.order.isPickUpStore;
  }

  isPickUp() {
    return this.model.isDeliveryModePickUpStoreSync();
  }

  isPaidInStore() {
    return this.isPickUpStore && this.order.get('inStorePay');
  }

  paymentMethodTrack(code: string) {
    report('checkoutStep3', this.model.toAnalytics(3, code, this.updateStepPayment));
    this.updateStepPayment = true;
  }

  /** Instalments are for sums between two limits. */
  shouldHideKlarnaMethodPayment() {
    const { model, order, paymentMethods } = this;
    const klarna = model.paymentMethods.get(env.PAYMENT_METHODS.INGENICO_KLARNA);
    const tile = klarna && paymentMethods.getSubView(klarna.id as string);
    if (!tile) return;
    const { minAmount = 0, maxAmount = Infinity } = klarna.attributes;
    const total = model.get('totalPrice')!.value;
    const isPossible = minAmount <= total && total <= maxAmount;
    tile.el.hidden = !isPossible;
    if (!isPossible && order.get('paymentModeCode') === klarna.id) {
      paymentMethods.clearPaymentMethod();
    }
  }

  /** Scrolls to the shopper's data, of which something is missing. */
  showContactBox() {
    this.scrollTo('.contact');
  }

  invalidOrder(_order: PlaceOrder, [error]: FieldError[]) {
    if (error) this.scrollTo(`[data-field="${error.field}"]`);
  }

  updateDeliveryDate() {
    pubsub.trigger('change:delivery-address');
  }

  onClickEditUserInfo() {
    this.openUserForm(options => {
      const page = new PersonalInfoPage(options);
      return page.once('saved', () => this.readContact());
    });
  }

  onClickCompleteUserData() {
    const { model, order } = this;
    this.openUserForm(options => {
      const callbackAfterSave = (next: (error?: unknown) => void) =>
        model.praparePlaceOrder({ order }, error => next(error));
      return new FullUserDataPage({ ...options, callbackAfterSave });
    });
  }

  private renderViews() {
    for (const view of this.views.values()) {
      if (view !== this.getNavigationBar()) (view as BaseView).renderNow();
    }
    if (this.isLarge) return;
    this.stickyButton.setScrollerAndTarget(this.getScroller(), '.js-button-checkout');
  }

  private findSections() {
    const { model, order } = this;
    return findSections({
      isPickUp: this.isPickUp(),
      isPaidInStore: this.isPaidInStore(),
      hasDigitalReceipts: context.configuration.digitalReceipt(),
      maySpendPoints: order.maySpendLoyaltyPoints,
      lacksAddresses: model.shippingAddress.isEmpty() && model.billingAddress.isEmpty(),
    });
  }

  private showSections(sections: Sections) {
    this.deliveryDates.el.hidden = !sections.deliveryDates;
    this.addresses.el.hidden = !sections.addresses;
    this.receipt.el.hidden = !sections.receipt;
    this.points.el.hidden = !sections.points;
    this.consents.el.hidden = !sections.consents;
    // Until it is known where the order goes, there is nothing else to decide.
    this.paymentMethods.setInert(sections.completion);
    this.consents.setInert(sections.completion);
    this.summary.setInert(sections.completion && !this.isLarge);
  }

  /** Whether the shopper can go on, and what to. */
  private updateActions({ completion, hasInvoiceAddress }: Sections) {
    const { order, stickyButton } = this;
    const isMissing = this.lacksInvoiceAddress();
    this.isInvoiceMissing = isMissing && hasInvoiceAddress;
    this.needsInvoiceAddress = isMissing && !hasInvoiceAddress;
    if (!order.hasInvoice() && order.isEnableForRequestDigitalReceipt()) {
      pubsub.trigger('change:checkout-type-receipt');
    }
    stickyButton.changeAction(this.isPaidInStore() ? 'reserve' : 'checkout');
    stickyButton.changeStatus('enabled');
    if (completion) stickyButton.changeStatus('disabled');
    else if (this.isInvoiceMissing) stickyButton.changeStatus('missing-invoice');
  }

  private lacksInvoiceAddress() {
    const { order, model } = this;
    const hasInvoice = order.hasInvoice() || !order.isEnableForRequestDigitalReceipt();
    return hasInvoice && !model.billingAddress.isValid();
  }

  /** On another device the shopper may have bought it all, or thrown it away. */
  private onCartReload() {
    if (this.model.isEmpty()) this.viewstack.popViewToInstance(this, { animated: true });
    else this.render();
  }

  private onDeliveryChange(isPickUpStore: boolean) {
    this.storePayment.updateStoreData();
    pubsub.trigger('change:delivery-method', isPickUpStore);
    this.render();
  }

  /** The form shows what the server knows of the shopper by then. */
  private openUserForm(
    createPage: (options: Place & { model: User; originalModel: User }) => PageView,
  ) {
    const { user: originalModel, state } = this;
    const model = originalModel.clone();
    openDetailPage(state, place => createPage({ ...place, model, originalModel }));
    const options = { network: 'user', waitForAll: false };
    coverApp(ask(handlers => model.fetch({ ...options, ...handlers }))).catch(() => {});
  }

  private readContact() {
    const options = { customAction: 'obtainAddress' };
    return coverApp(ask(handlers => this.order.fetch({ ...options, ...handlers }))).catch(() => {});
  }

  private getScroller() {
    return this.el.querySelector<HTMLElement>('.scroller')!;
  }

  private scrollTo(selector: string) {
    const scroller = this.getScroller();
    const target = scroller.querySelector<HTMLElement>(selector);
    if (target) this.scrollToElement(scroller, target, true, 12);
  }

  private openBillingAddresses() {
    openAddressPicker({
      type: 'billing',
      state: this.state,
      onChoose: address => changeAddress(this.model, 'billing', address),
    });
  }
}
