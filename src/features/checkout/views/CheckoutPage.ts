/*
 * Joins the parts of the checkout into one page and keeps them in step with the cart and the
 * order. Changes of these records, and events of the parts, lead to a new render, which works out
 * the sections to show and the action from the current state. The parts are created once and their
 * elements placed again in each render, so only their visibility and order are decided here. Going
 * on is handed to a controller, while forms for the shopper's data open as pages of their own and
 * refresh the cart or the order after saving.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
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
} from '#framework';
import { coverApp, createPageBar, type Place, report, whileBusy } from '#shell';
import type { User } from '../../account/models/User';
import type { Cart } from '../../cart/models/Cart';
import { FullUserDataPage, PersonalInfoPage } from '../../profile';
import { readResident } from '../../profile/models/home';
import { completeCheckout, followAddressChoices } from '../controllers/completeCheckout';
import { correctHome } from '../controllers/correctHome';
import { openDetailPage } from '../controllers/openDetailPage';
import { checkoutChoices } from '../models/checkoutChoices';
import type { PlaceOrder } from '../models/PlaceOrder';
import { completionBox, contactBox } from './contactBox';
import { createParts } from './createParts';
import { findSections } from './findSections';
import '../../cart/views/purchasePage.css';
import './CheckoutPage.css';

declare module '../../../framework/pubsub' {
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

interface Checkout {
  isLarge: boolean;
  /** From the delivery to what the shopper agrees to. */
  sections: (HTMLElement | TemplateResult)[];
  summary: HTMLElement;
  /** Missing until it is known where the order goes. */
  action?: OrderAction;
  /** Has the action's button at hand while that is out of sight. */
  stickyButton: HTMLElement;
}

/** The sum and the way on. */
interface OrderAction {
  total: number;
  isPaidInStore: boolean;
  /** The way on is closed until the shopper has mended the address of the invoice. */
  isInvoiceMissing: boolean;
  onContinue(): void;
}

const checkout = (screen: Checkout) => html`
  <div class="content">${screen.isLarge ? twoColumns(screen) : oneColumn(screen)}</div>`;

/**
 * The action is a template and can be drawn twice, whereas the summary is a single element and can
 * stand in one place only. Where the action is undefined, lit-html draws nothing for it.
 */
const oneColumn = ({ sections, summary, action, stickyButton }: Checkout) => html`
  <div class="scroller overflow-scroll">
    ${sections} ${action && orderAction(action)}
    <hr>
    ${summary} ${action && orderAction(action)}
  </div>
  ${stickyButton}`;

/**
 * The sticky button is left out here, and onRender accordingly sets no target for it in this
 * layout.
 */
const twoColumns = ({ sections, summary, action }: Checkout) => html`
  <div class="scroller overflow-scroll">${sections}</div>
  <div class="side overflow-scroll">${summary} ${action && orderAction(action)}</div>`;

const orderAction = ({ total, isPaidInStore, isInvoiceMissing, onContinue }: OrderAction) => html`
  <div class="action">
    <p class="total">${__('Totale')} <b>${money(total)}</b></p>
    ${isPaidInStore ? html`<small>${__('Paghi in negozio, quando ritiri i prodotti.')}</small>` : nothing}
    <button
      class="main-action js-button-checkout"
      ?disabled=${isInvoiceMissing}
      @click=${onContinue}
    >${isPaidInStore ? __('Conferma la prenotazione') : __('Continua')}</button>
    ${isInvoiceMissing ? html`<p class="missing">${__("Completa l'indirizzo di fatturazione")}</p>` : nothing}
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
  /**
   * Read once when the page is created, so a shopper must be signed in by then.
   */
  readonly user: User = context.user!;
  readonly order: PlaceOrder;
  private isLarge: boolean;
  /** The first choice of a way to pay is a step, and each later one another option of it. */
  private updateStepPayment = false;
  readonly parts: ReturnType<typeof createParts>;

  constructor(options: CheckoutPageOptions) {
    super(options);
    const { state, model } = this;
    // A given layout wins over the device, and any value other than "large" means one column.
    const { order, layout = this.isTablet ? 'large' : 'small' } = options;
    this.order = order;
    this.isLarge = layout === 'large';
    this.el.classList.toggle('large', this.isLarge);

    // A mark on the shared cart, which outlives this page: onDestroy has to take it back.
    model.isAtCheckout = true;
    // Done before followRecords listens to the order, so this change causes no render of the page.
    order.set({ purchaseConditionsText: model.get('purchaseConditionsText') });
    this.parts = createParts(state, model, order);
    for (const [name, view] of Object.entries(this.parts)) this.addSubView(name, view);
    this.addSubView('navigationBar', createPageBar(this, { center: __('Checkout') }));

    this.debounce('onClickEditUserInfo');
    this.debounce('onClickCompleteUserData');
    this.debounce('onClickCheckout');
    // followParts hands onClickCheckout over as it is at that moment, so the debounce calls have
    // to come before it.
    this.followParts();
    this.followRecords();
    followAddressChoices(this);
    report('checkoutStep2', { ...model.toAnalytics(2, 'checkout'), screenName: 'checkout page' });
  }

  addClass() {
    return 'checkout-page purchase-page';
  }

  onDestroy() {
    super.onDestroy();
    this.model.isAtCheckout = false;
  }

  /** It comes in complete: the shopper has waited for the server already. */
  onPush() {
    // Places the elements of the parts first, and then fills each of them without waiting for a
    // later render.
    this.draw();
    for (const view of Object.values(this.parts)) view.renderNow();
  }

  onRender() {
    this.draw();
    if (this.isLarge) return;
    // The button comes with the shopper's data.
    const { stickyCartButton } = this.parts;
    // The scroller exists only once draw has filled the template, so this cannot be done in the
    // constructor.
    stickyCartButton.setScrollerAndTarget(this.getScroller(), '.js-button-checkout');
  }

  onActivate(isPush: boolean) {
    super.onActivate(isPush);
    // Said on arrival only: a shopper who comes back from a page above this one is not told again.
    if (isPush && !this.order.checkDeliveryPayment) {
      pubsub.trigger('error', this.MESSAGE_DELIVERY_PAYMENT_ERROR);
    }
  }

  onClickCheckout() {
    this.closeKeyboard(); // what was typed last counts once its field is left
    completeCheckout(this);
  }

  /** Agreed name. */
  get isPickUpStore() {
    return this.order.isPickUpStore;
  }

  paymentMethodTrack(code: string) {
    // The flag is read before it is raised: the first call passes false, and each later one true.
    report('checkoutStep3', this.model.toAnalytics(3, code, this.updateStepPayment));
    this.updateStepPayment = true;
  }

  /** Instalments are for sums between two limits. */
  shouldHideKlarnaMethodPayment() {
    const { model, order } = this;
    const { paymentMethods } = this.parts;
    const klarna = model.paymentMethods.get(env.PAYMENT_METHODS.INGENICO_KLARNA);
    // Without this way to pay in the cart, or before its tile has been created, there is nothing
    // to hide.
    const tile = klarna && paymentMethods.getSubView(klarna.id as string);
    if (!tile) return;
    const { minAmount = 0, maxAmount = Infinity } = klarna.attributes;
    const total = model.get('totalPrice')!.value;
    // Both limits are included, and a missing one leaves its side open. With limits of 50 and
    // 1000, a total of 50 or 1000 keeps the tile and 49.99 hides it. The total changes with the
    // cart, so draw repeats this each time.
    const isPossible = minAmount <= total && total <= maxAmount;
    tile.el.hidden = !isPossible;
    // A way to pay that is now out of sight must not stay chosen, as the shopper could neither see
    // nor change it.
    if (!isPossible && order.get('paymentModeCode') === klarna.id) {
      paymentMethods.clearPaymentMethod();
    }
  }

  /** Scrolls to the shopper's data, of which something is missing. */
  showContactBox() {
    this.scrollTo('.contact');
  }

  /**
   * Goes to the first error only. The selector matches the field and the input box around it;
   * querySelector takes the first match in document order, and a box comes before what it
   * contains, so the label scrolls into view as well.
   */
  invalidOrder(_order: PlaceOrder, [error]: FieldError[]) {
    const field = `[data-field="${error?.field}"]`;
    if (error) this.scrollTo(`.ui-input:has(${field}), ${field}`); // with its label
  }

  /**
   * The view of the delivery dates listens to this event and not to the cart, so without it the
   * dates would not follow a change.
   */
  updateDeliveryDate() {
    pubsub.trigger('change:delivery-address');
  }

  onClickEditUserInfo() {
    const { model: cart, user } = this;
    // Taken before the form opens, since saving changes the user and correctHome needs the old
    // home to compare with the new one.
    const before = readResident(user);
    this.openUserForm(options => {
      const page = new PersonalInfoPage(options);
      return page.once('saved', async () => {
        // The cart is put right first, and only then is the order read again, so that the contact
        // shown belongs to the corrected data.
        await whileBusy(correctHome(cart, before, readResident(user)));
        this.readContact();
      });
    });
  }

  onClickCompleteUserData() {
    const { model, order } = this;
    this.openUserForm(options => {
      // The form waits for next before it goes on. Success calls it with nothing, so that the
      // answer of prepareOrder is not taken for an error; a failure passes its error along.
      const callbackAfterSave = (next: (error?: unknown) => void) =>
        model.prepareOrder(order).then(() => next(), next);
      return new FullUserDataPage({ ...options, callbackAfterSave });
    });
  }

  private followParts() {
    const { checkoutDeliveryMethods, checkoutStoreSelectPayment } = this.parts;
    const { paymentMethods, stickyCartButton } = this.parts;
    this.listenTo(checkoutDeliveryMethods, 'delivery-change', this.onDeliveryChange);
    // Wrapped in a function so that the arguments of the event do not end up as arguments of
    // render.
    this.listenTo(checkoutStoreSelectPayment, 'instore-payment', () => paymentMethods.render());
    this.listenTo(paymentMethods, 'paymentMethodChange', this.onPaymentMethodChange);
    this.listenTo(stickyCartButton, 'checkout', this.onClickCheckout);
  }

  private followRecords() {
    const { model: cart, order } = this;
    this.listenTo(order, 'change', this.render);
    this.listenTo(order, 'invalid', this.invalidOrder);
    this.listenTo(cart, 'change', this.render);
    // A second listener for the same event: the page draws itself, and the dates are told
    // separately. A change that is set silently reaches neither.
    this.listenTo(cart, 'change', this.updateDeliveryDate);
    this.listenTo(cart.paymentMethods, 'update reset', this.render);
    this.listenTo(cart.billingAddress, 'change', this.render);
    this.listenTo(cart.shippingAddress, 'change', this.render);
    this.listenTo(pubsub, 'cart:reload', this.onCartReload);
    this.listenTo(cart, 'reset', this.onCartReload);
  }

  private draw() {
    const { order, parts, isLarge } = this;
    // Setting this while drawing fires a change and asks for another render, but only if the value
    // is new. The next time it is the same, so the page does not draw without end.
    if (order.isPaidInStore()) order.set({ paymentModeCode: 'PagamentoCassa' });
    if (!order.hasInvoice() && order.isEnableForRequestDigitalReceipt()) {
      pubsub.trigger('change:checkout-type-receipt');
    }
    // The sections come first because the action depends on them: while the shopper's data are
    // incomplete there is none, and the sticky button follows from that.
    const sections = this.findSections();
    const action = this.getAction(sections);
    this.showSections(sections);
    this.updateStickyButton(action);
    const screen = checkout({
      isLarge,
      sections: this.listSections(sections),
      summary: parts.summary.el,
      action,
      stickyButton: parts.stickyCartButton.el,
    });
    this.renderTemplate(screen);
    this.shouldHideKlarnaMethodPayment();
  }

  private getAction({ completion }: Sections): OrderAction | undefined {
    if (completion) return undefined;
    const { model, order } = this;
    // The billing address counts only with an invoice: if none is wanted, an invalid one leaves
    // the way on open.
    return {
      total: model.get('totalPrice')!.value,
      isPaidInStore: order.isPaidInStore(),
      isInvoiceMissing: order.hasInvoice() && !model.billingAddress.isValid(),
      onContinue: () => this.onClickCheckout(),
    };
  }

  private listSections({ completion }: Sections) {
    const { parts, order } = this;
    const onComplete = () => this.onClickCompleteUserData();
    const onEdit = () => this.onClickEditUserInfo();
    // All parts are listed each time, the hidden ones too, since showSections only sets their
    // hidden attribute. They keep their place and what was entered in them. Only the box with the
    // shopper's data is swapped for another.
    return [
      parts.checkoutDeliveryMethods.el,
      parts.checkoutStoreSelectPayment.el,
      parts.checkoutDeliveryDate.el,
      parts.checkoutSendToHome.el,
      completion
        ? completionBox(onComplete)
        : contactBox({ order, isPickUp: this.isPickUp(), onEdit }),
      parts.selectTypeReceipt.el,
      parts.zelvaroCard.el,
      parts.paymentMethods.el,
      parts.checkRows.el,
    ];
  }

  private isPickUp() {
    return this.model.isDeliveryModePickUpStoreSync();
  }

  private findSections() {
    // Both addresses have to be empty for the data to count as lacking: one of them is enough to
    // go on.
    const { model, order } = this;
    return findSections({
      isPickUp: this.isPickUp(),
      isPaidInStore: order.isPaidInStore(),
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
    // In two columns the summary stands beside the sections and stays usable while the data are
    // incomplete; in one column it is closed off with the rest.
    parts.summary.setInert(sections.completion && !this.isLarge);
  }

  private updateStickyButton(action?: OrderAction) {
    const { stickyCartButton } = this.parts;
    stickyCartButton.changeAction(this.order.isPaidInStore() ? 'reserve' : 'checkout');
    // Each draw begins with "enabled" and narrows it afterwards, so a status from an earlier draw
    // does not outlast its cause. Without an action the button is disabled, whatever the invoice
    // lacks.
    stickyCartButton.changeStatus('enabled');
    if (!action) stickyCartButton.changeStatus('disabled');
    else if (action.isInvoiceMissing) stickyCartButton.changeStatus('missing-invoice');
  }

  /** The shopper has bought it all, or thrown it away on another device. */
  private onCartReload() {
    if (this.model.isEmpty()) this.viewstack.popViewToInstance(this, { animated: true });
    else this.render();
  }

  private onPaymentMethodChange(code: string) {
    // The choice is taken from the order, which has the new values by now; the code handed in
    // serves the tracking only.
    const { paymentModeCode, creditCardToken } = this.order.attributes;
    checkoutChoices.add(this.model, { paymentModeCode, creditCardToken });
    this.paymentMethodTrack(code);
  }

  private onDeliveryChange(isPickUpStore: boolean) {
    // This event comes after the order has been prepared and its way to pay cleared, so the parts
    // read the new store and an empty choice when they are drawn again here.
    this.parts.checkoutStoreSelectPayment.updateStoreData();
    this.parts.paymentMethods.render(); // nothing is chosen there
    pubsub.trigger('change:delivery-method', isPickUpStore);
    this.render();
  }

  /** The form shows what the server knows of the shopper by then. */
  private openUserForm(
    createPage: (options: Place & { model: User; originalModel: User }) => PageView,
  ) {
    const { user: originalModel, state } = this;
    // The form works on a copy, so what is typed and then abandoned does not reach the user shown
    // elsewhere. The original goes along for the form to use.
    const model = originalModel.clone();
    // The page opens before the request, and both share the same copy, so the answer reaches the
    // open form. If the request fails, the form stays with what was known already.
    openDetailPage(state, place => createPage({ ...place, model, originalModel }));
    const options = { network: 'user', waitForAll: false };
    coverApp(ask(handlers => model.fetch({ ...options, ...handlers }))).catch(() => {});
  }

  private readContact() {
    const options = { customAction: 'obtainAddress' };
    // A failure is swallowed here: what the shopper saved is kept, and the contact shown stays as
    // it was.
    return coverApp(ask(handlers => this.order.fetch({ ...options, ...handlers }))).catch(() => {});
  }

  private getScroller() {
    // Both layouts have exactly one such element, but only after the first render. In two columns
    // it holds the sections and not the summary, so scrollTo looks for its target among the
    // sections.
    return this.el.querySelector<HTMLElement>('.scroller')!;
  }

  private scrollTo(selector: string) {
    const scroller = this.getScroller();
    const target = scroller.querySelector<HTMLElement>(selector);
    // A target that is not in the page leaves the position as it is, for instance when an error
    // names a field that no section has.
    if (target) this.scrollToElement(scroller, target, true, 12);
  }
}
