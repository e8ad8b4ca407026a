/*
 * Records on the PlaceOrder whether a collected order is paid online or at the store. The first
 * render already does so without a tap: updateStoreData calls the same handlers as the buttons.
 * Each handler sets inStorePay, webStorePay and paymentModeCode in one step and then triggers
 * "instore-payment".
 */
import { html } from 'lit-html';
import { __, AppView, type BaseViewOptions, context, env } from '#framework';
import type { Cart } from '../../cart/models/Cart';
import type { Store } from '../../stores/models/Store';
import type { PlaceOrder } from '../models/PlaceOrder';

interface CheckoutStoreSelectPaymentViewOptions extends BaseViewOptions<PlaceOrder> {
  model: PlaceOrder;
  cart: Cart;
}

interface PaymentPlaces {
  store: Store;
  isInStore: boolean;
  onPayOnline(): void;
  onPayInStore(): void;
}

/**
 * A button is pressed if its way to pay is both chosen and offered by the store, so it can happen
 * that neither is.
 */
const paymentPlaces = ({ store, isInStore, onPayOnline, onPayInStore }: PaymentPlaces) => html`
  <h2>${__('Modalità di pagamento')}</h2>
  <button
    aria-pressed=${store.isEnableWebPayment() && !isInStore}
    ?disabled=${!store.isEnableWebPayment()}
    @click=${onPayOnline}
  >${__('Paga online')}</button>
  <button
    aria-pressed=${store.isEnableStorePayment() && isInStore}
    ?disabled=${!store.isEnableStorePayment()}
    @click=${onPayInStore}
  >${__('Paga in negozio')}</button>`;

/**
 * Whether an order that is collected is paid at the store's desk. The store decides: the choice
 * itself stays hidden. Triggers "instore-payment" when it was made.
 */
export class CheckoutStoreSelectPaymentView extends AppView<PlaceOrder> {
  declare options: CheckoutStoreSelectPaymentViewOptions;
  declare model: PlaceOrder;

  constructor(options: CheckoutStoreSelectPaymentViewOptions) {
    super(options);
    this.el.hidden = true;
    this.debounce('onClickPayOnline');
    this.debounce('onClickPayInStore');
    this.listenTo(this.model, 'change', this.render);
    this.listenTo(context.configuration, 'change:storePickupEnabled', this.render);
  }

  addClass() {
    return 'checkout-store-select-payment';
  }

  onRender(rendered: boolean) {
    const places = paymentPlaces({
      store: this.options.cart.deliveryStore,
      isInStore: this.model.get('inStorePay'),
      onPayOnline: () => this.onClickPayOnline(),
      onPayInStore: () => this.onClickPayInStore(),
    });
    this.renderTemplate(places);
    // Limited to the first render, because updateStoreData changes the model and a change renders
    // again.
    if (!rendered) this.updateStoreData();
  }

  /** Keeps to the way to pay that was chosen, as far as the store knows it. */
  updateStoreData() {
    const { deliveryStore } = this.options.cart;
    // Read once, so both tests judge the same choice. If the store doesn't offer it, nothing is
    // set and no event follows.
    const isInStore = this.model.get('inStorePay');
    if (isInStore && deliveryStore.isEnableStorePayment()) this.onClickPayInStore();
    if (!isInStore && deliveryStore.isEnableWebPayment()) this.onClickPayOnline();
  }

  onClickPayOnline() {
    const { paymentModeCode: code } = this.model.attributes;
    // Keeps an online method chosen earlier. The in-store code, or none at all, becomes null, so
    // the shopper's online payment starts without a method.
    const paymentModeCode = code && code !== env.PAYMENT_METHODS.IN_STORE ? code : null;
    this.model.set({ inStorePay: false, webStorePay: true, paymentModeCode });
    this.trigger('instore-payment');
  }

  onClickPayInStore() {
    this.model.set({ inStorePay: true, webStorePay: false, paymentModeCode: 'PagamentoCassa' });
    this.trigger('instore-payment');
  }
}
