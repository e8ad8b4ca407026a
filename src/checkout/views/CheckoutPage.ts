import { html, render } from 'lit-html';
import type { User } from '../../account/models/User';
import { CartSummaryView, StickyCartButtonView } from '../../cart';
import type { Cart } from '../../cart/models/Cart';
import {
  __,
  context,
  guardTaps,
  money,
  PageView,
  type PageViewOptions,
  pubsub,
} from '../../framework';
import { createPageBar, later, report } from '../../shell';
import type { PlaceOrder } from '../models/PlaceOrder';
import { contactBox } from './contactBox';
import './CheckoutPage.css';

interface CheckoutPageOptions extends PageViewOptions<Cart> {
  model: Cart;
  order: PlaceOrder;
  /** The order will be collected in a store, and can be paid there. */
  isPickUpStore?: boolean;
  /** "large" has two columns: on a tablet, unless given. */
  layout?: string;
}

const completeCheckout: (page: CheckoutPage) => Promise<void> = later(
  'checkout',
  'completeCheckout',
);

const missingData =
  "Prima di procedere con l'acquisto devi completare alcuni campi. Assicurati di averlo fatto.";

const smallLayout = (page: CheckoutPage) => html`
  <div class="scroller overflow-scroll">
    ${sections(page)} ${action(page)}
    <hr>
    ${page.summary.el} ${action(page)}
  </div>
  ${page.stickyButton.el}`;

const largeLayout = (page: CheckoutPage) => html`
  <div class="scroller overflow-scroll">${sections(page)}</div>
  <div class="side overflow-scroll">${page.summary.el} ${action(page)}</div>`;

const sections = (page: CheckoutPage) => html`
  ${contactBox({ order: page.order, isPickUp: page.isPickUp(), onEdit: () => {} })}`;

const action = (page: CheckoutPage) => html`
  <div class="action">
    <p>${__('Totale')} <b>${money(page.model.get('totalPrice').value)}</b></p>
    <button class="main-action js-button-checkout" @click=${page.onClickCheckout}>
      ${page.isPaidInStore() ? __('Conferma la prenotazione') : __('Continua')}
    </button>
  </div>`;

/** All that an order still needs, from the delivery to the payment. */
export class CheckoutPage extends PageView<Cart> {
  declare options: CheckoutPageOptions;
  declare model: Cart;

  protected barColor = 'C0';
  readonly MESSAGE_DELIVERY_PAYMENT_ERROR = __(missingData);
  user: User;
  order: PlaceOrder;
  isPickUpStore: boolean;
  private isLarge: boolean;
  summary: CartSummaryView;
  stickyButton: StickyCartButtonView;

  constructor(options: CheckoutPageOptions) {
    super(options);
    const { state, model } = this;
    const { order, isPickUpStore, layout = this.isTablet ? 'large' : 'small' } = options;
    this.isLarge = layout === 'large';
    this.el.classList.toggle('large', this.isLarge);
    this.user = context.user!;
    this.order = order;
    this.isPickUpStore = Boolean(isPickUpStore);

    this.summary = new CartSummaryView({
      state,
      collection: model.entries,
      model,
      type: 'checkout',
    });
    this.stickyButton = new StickyCartButtonView({
      state,
      model,
      status: 'hidden',
      field: 'total',
      action: this.isPickUpStore ? 'reserve' : 'checkout',
    });
    this.addSubView('navigationBar', createPageBar(this, { center: __('Checkout') }));
    this.addSubView('summary', this.summary);
    this.addSubView('stickyCartButton', this.stickyButton);

    this.onClickCheckout = guardTaps(this.onClickCheckout.bind(this));
    this.listenTo(this.stickyButton, 'checkout', this.onClickCheckout);
    this.listenTo(this.order, 'change', this.render);
    this.listenTo(model, 'change', this.render);
    report('checkoutStep2', { ...model.toAnalytics(2, 'checkout'), screenName: 'checkout page' });
  }

  addClass() {
    return 'checkout-page';
  }

  onRender(rendered: boolean) {
    render(this.isLarge ? largeLayout(this) : smallLayout(this), this.el);
    if (rendered) return;
    this.summary.render();
    if (!this.isLarge) this.showStickyButton();
  }

  onActivate(isPush: boolean) {
    super.onActivate(isPush);
    if (isPush && !this.order.checkDeliveryPayment) {
      pubsub.trigger('error', this.MESSAGE_DELIVERY_PAYMENT_ERROR);
    }
  }

  onClickCheckout() {
    completeCheckout(this);
  }

  isPickUp() {
    return this.model.isDeliveryModePickUpStoreSync();
  }

  isPaidInStore() {
    return this.isPickUpStore && this.order.get('inStorePay');
  }

  private showStickyButton() {
    this.stickyButton.render();
    setTimeout(() => {
      const scroller = this.el.querySelector<HTMLElement>('.scroller') ?? undefined;
      this.stickyButton.setScrollerAndTarget(scroller, '.js-button-checkout');
    }, 100);
  }
}
