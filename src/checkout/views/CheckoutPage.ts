/*
 * Draws the checkout as one scrolling column, or as two columns in the large layout, from the cart
 * and the order being placed. The subviews in parts own their elements; the page places those
 * elements, hides or blocks them, and draws the contact box and the buttons itself. Changes of the
 * order, the cart, its addresses or its payment methods lead to a render, and draw then works out
 * sections and buttons again from the records. The constructor builds the parts before it starts
 * listening to them. Other views hear of changes through the pubsub events declared here.
 */
import { html, nothing, render } from 'lit-html';
import type { User } from '../../account/models/User';
import type { Cart } from '../../cart/models/Cart';
import {
  __,
  ask,
  context,
  env,
  type FieldError,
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
import { completionBox, contactBox } from './contactBox';
import { createParts } from './createParts';
import { findSections } from './findSections';
import '../../cart/views/purchasePage.css';
import './CheckoutPage.css';

/**
 * Adds to the framework's AppEvents by declaration merging, which exists for the type checker
 * alone. Each tuple holds the arguments that go with the event, so 'change:delivery-method' needs
 * a boolean and the other two take none.
 */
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
    ${page.parts.summary.el} ${action(page, sections)}
  </div>
  ${page.parts.stickyCartButton.el}`;

const largeLayout = (page: CheckoutPage, sections: Sections) => html`
  <div class="scroller overflow-scroll">${allSections(page, sections)}</div>
  <div class="side overflow-scroll">${page.parts.summary.el} ${action(page, sections)}</div>`;

const allSections = (page: CheckoutPage, { completion }: Sections) => {
  // The elements of the parts go in as ready nodes, which lit-html puts in place without rendering
  // into them. The list keeps the same length and order on each draw: parts that don't apply are
  // hidden by showSections, not left out, so each part keeps its slot.
  const { parts, order } = page;
  return [
    parts.checkoutDeliveryMethods.el,
    parts.checkoutStoreSelectPayment.el,
    parts.checkoutDeliveryDate.el,
    parts.checkoutSendToHome.el,
    completion
      ? completionBox(() => page.onClickCompleteUserData())
      : contactBox({ order, isPickUp: page.isPickUp(), onEdit: () => page.onClickEditUserInfo() }),
    parts.selectTypeReceipt.el,
    parts.zelvaroCard.el,
    parts.paymentMethods.el,
    parts.checkRows.el,
  ];
};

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

  readonly url = 'checkout';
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
  readonly parts: ReturnType<typeof createParts>;

  constructor(options: CheckoutPageOptions) {
    super(options);
    const { state, model } = this;
    const { order, layout = this.isTablet ? 'large' : 'small' } = options;
    this.order = order;
    this.isLarge = layout === 'large';
    this.el.classList.toggle('large', this.isLarge);

    order.set({ purchaseConditionsText: model.get('purchaseConditionsText') });
    this.parts = createParts(state, model, order);
    for (const [name, view] of Object.entries(this.parts)) this.addSubView(name, view);
    this.addSubView('navigationBar', createPageBar(this, { center: __('Checkout') }));

    // The debouncing comes before followParts, because listenTo keeps the function it is handed at
    // that moment. A wrapper put in place of onClickCheckout afterwards would not reach the sticky
    // button's listener.
    this.debounce('onClickEditUserInfo');
    this.debounce('onClickCompleteUserData');
    this.debounce('onClickCheckout');
    this.followParts();
    this.followRecords();
    followAddressChoices(this);
    report('checkoutStep2', { ...model.toAnalytics(2, 'checkout'), screenName: 'checkout page' });
  }

  addClass() {
    return 'checkout-page purchase-page';
  }

  /** It comes in complete: the shopper has waited for the server already. */
  onPush() {
    this.draw();
    for (const view of Object.values(this.parts)) view.renderNow();
  }

  onRender() {
    this.draw();
    // The large layout doesn't place the sticky button, so there is nothing to tie to the
    // scroller. The small one has to be drawn first, since getScroller looks the element up in the
    // page.
    if (this.isLarge) return;
    // The button comes with the shopper's data.
    const { stickyCartButton } = this.parts;
    stickyCartButton.setScrollerAndTarget(this.getScroller(), '.js-button-checkout');
  }

  onActivate(isPush: boolean) {
    super.onActivate(isPush);
    if (isPush && !this.order.checkDeliveryPayment) {
      pubsub.trigger('error', this.MESSAGE_DELIVERY_PAYMENT_ERROR);
    }
  }

  onClickCheckout() {
    // Leads to the address picker when the invoice address is missing and no section shows it.
    // Once the cart's billing address has changed to a valid one, a new draw clears the flag and
    // the next click completes the checkout.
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
    const { model, order } = this;
    const { paymentMethods } = this.parts;
    const klarna = model.paymentMethods.get(env.PAYMENT_METHODS.INGENICO_KLARNA);
    // There is no tile when the cart doesn't offer this method or the list holds no subview for
    // it. As draw calls this method each time, a tile that appears later is still checked on the
    // next draw.
    const tile = klarna && paymentMethods.getSubView(klarna.id as string);
    if (!tile) return;
    const { minAmount = 0, maxAmount = Infinity } = klarna.attributes;
    const total = model.get('totalPrice')!.value;
    // Both limits are included, and an undefined one leaves that side open. With limits of 35 and
    // 1000, a total of 35 keeps the tile and 34.99 hides it.
    const isPossible = minAmount <= total && total <= maxAmount;
    tile.el.hidden = !isPossible;
    // A choice made while the sum was in range would otherwise stay in the order after its tile is
    // hidden, for instance when the total falls from 40 to 30 with a minimum of 35.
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

  private followParts() {
    const { checkoutDeliveryMethods, checkoutStoreSelectPayment } = this.parts;
    const { paymentMethods, stickyCartButton } = this.parts;
    this.listenTo(checkoutDeliveryMethods, 'delivery-change', this.onDeliveryChange);
    this.listenTo(checkoutStoreSelectPayment, 'instore-payment', () => paymentMethods.render());
    this.listenTo(paymentMethods, 'paymentMethodChange', this.paymentMethodTrack);
    this.listenTo(stickyCartButton, 'checkout', this.onClickCheckout);
  }

  private followRecords() {
    const { model: cart, order } = this;
    this.listenTo(order, 'change', this.render);
    this.listenTo(order, 'invalid', this.invalidOrder);
    this.listenTo(cart, 'change', this.render);
    this.listenTo(cart, 'change', this.updateDeliveryDate);
    this.listenTo(cart.paymentMethods, 'update reset', this.render);
    this.listenTo(cart.billingAddress, 'change', this.render);
    // Copies the attributes into a new object, so the order doesn't share the address's own and
    // gets the change through set. The contact box reads the address from the order, not from the
    // cart, and would show the old one without this.
    this.listenTo(cart.shippingAddress, 'change', ({ attributes }) =>
      order.set({ shippingAddress: { ...attributes } }),
    );
    this.listenTo(pubsub, 'cart:reload', this.onCartReload);
  }

  private draw() {
    // The order of steps matters here. The payment code is settled before the sections are worked
    // out, and updateActions sets isInvoiceMissing before the template reads it; the other way
    // round, the button would show the state of the previous draw.
    if (this.isPaidInStore()) this.order.set({ paymentModeCode: 'PagamentoCassa' });
    const sections = this.findSections();
    this.showSections(sections);
    this.updateActions(sections);
    const layout = this.isLarge ? largeLayout : smallLayout;
    render(html`<div class="content">${layout(this, sections)}</div>`, this.el);
    this.shouldHideKlarnaMethodPayment();
  }

  private findSections() {
    const { model, order } = this;
    // The bare name is the imported function, not this method, so it doesn't call itself.
    // lacksAddresses needs both addresses to be empty: one that is filled in makes it false.
    return findSections({
      isPickUp: this.isPickUp(),
      isPaidInStore: this.isPaidInStore(),
      hasDigitalReceipts: context.configuration.digitalReceipt(),
      maySpendPoints: order.maySpendLoyaltyPoints,
      lacksAddresses: model.shippingAddress.isEmpty() && model.billingAddress.isEmpty(),
    });
  }

  private showSections(sections: Sections) {
    const { parts } = this;
    parts.checkoutDeliveryDate.el.hidden = !sections.deliveryDates;
    parts.checkoutSendToHome.el.hidden = !sections.addresses;
    parts.selectTypeReceipt.el.hidden = !sections.receipt;
    parts.zelvaroCard.el.hidden = !sections.points;
    parts.checkRows.el.hidden = !sections.consents;
    // Until it is known where the order goes, there is nothing else to decide.
    parts.paymentMethods.setInert(sections.completion);
    parts.checkRows.setInert(sections.completion);
    // In the large layout the summary stands in its own column and stays usable; in the small one
    // it is blocked along with the payment methods and the check rows.
    parts.summary.setInert(sections.completion && !this.isLarge);
  }

  /** Whether the shopper can go on, and what to. */
  private updateActions({ completion, hasInvoiceAddress }: Sections) {
    const { order } = this;
    const { stickyCartButton: bar } = this.parts;
    const isMissing = this.lacksInvoiceAddress();
    // A missing invoice address has two outcomes, never both at once: with a section that shows
    // it, the button is disabled; without one, the button stays open and onClickCheckout leads to
    // the address picker.
    this.isInvoiceMissing = isMissing && hasInvoiceAddress;
    this.needsInvoiceAddress = isMissing && !hasInvoiceAddress;
    // Sent on each draw in this state, not only when it begins, so a listener has to bear repeats.
    if (!order.hasInvoice() && order.isEnableForRequestDigitalReceipt()) {
      pubsub.trigger('change:checkout-type-receipt');
    }
    bar.changeAction(this.isPaidInStore() ? 'reserve' : 'checkout');
    bar.changeStatus('enabled');
    if (completion) bar.changeStatus('disabled');
    else if (this.isInvoiceMissing) bar.changeStatus('missing-invoice');
  }

  private lacksInvoiceAddress() {
    const { order, model } = this;
    // An order that can't ask for a digital receipt is treated like one with an invoice, so it
    // needs a valid billing address too.
    const hasInvoice = order.hasInvoice() || !order.isEnableForRequestDigitalReceipt();
    return hasInvoice && !model.billingAddress.isValid();
  }

  /** On another device the shopper may have bought it all, or thrown it away. */
  private onCartReload() {
    if (this.model.isEmpty()) this.viewstack.popViewToInstance(this, { animated: true });
    else this.render();
  }

  private onDeliveryChange(isPickUpStore: boolean) {
    this.parts.checkoutStoreSelectPayment.updateStoreData();
    pubsub.trigger('change:delivery-method', isPickUpStore);
    this.render();
  }

  /** The form shows what the server knows of the shopper by then. */
  private openUserForm(
    createPage: (options: Place & { model: User; originalModel: User }) => PageView,
  ) {
    const { user: originalModel, state } = this;
    // The form gets a clone to work on, with the original beside it. The page opens first, and the
    // fetch then fills that same clone. A failed fetch is ignored, which leaves the form open with
    // the data it already had.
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
