/*
 * Lets the shopper choose between paying online and paying at the store for an order that is
 * collected. The choice lives in the order as inStorePay, webStorePay and paymentModeCode, which
 * the two click methods set before they trigger 'instore-payment'. updateStoreData applies the
 * stored choice again through the same methods, on the first render and when the checkout page
 * reports another way of delivery.
 */
import { html, render } from 'lit-html';
import type { Cart } from '../../cart/models/Cart';
import { __, AppView, type BaseViewOptions, context } from '../../framework';
import type { PlaceOrder } from '../models/PlaceOrder';

interface CheckoutStoreSelectPaymentViewOptions extends BaseViewOptions<PlaceOrder> {
  model: PlaceOrder;
  cart: Cart;
}

const paymentPlaces = (view: CheckoutStoreSelectPaymentView) => {
  const { deliveryStore } = view.options.cart;
  const isInStore = view.model.get('inStorePay');
  return html`
    <h2>${__('Modalità di pagamento')}</h2>
    <button
      aria-pressed=${deliveryStore.isEnableWebPayment() && !isInStore}
      ?disabled=${!deliveryStore.isEnableWebPayment()}
      @click=${() => view.onClickPayOnline()}
    >${__('Paga online')}</button>
    <button
      aria-pressed=${deliveryStore.isEnableStorePayment() && isInStore}
      ?disabled=${!deliveryStore.isEnableStorePayment()}
      @click=${() => view.onClickPayInStore()}
    >${__('Paga in negozio')}</button>`;
};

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
    render(paymentPlaces(this), this.el);
    // Limited to the first render, because each change of the order renders again: paying online
    // clears paymentModeCode, so a repeat would wipe the method the shopper has chosen since.
    if (!rendered) this.updateStoreData();
  }

  /** Keeps to the way to pay that was chosen, as far as the store knows it. */
  updateStoreData() {
    const { deliveryStore } = this.options.cart;
    // Read once, so at most one of the two branches runs. If the store doesn't take the chosen
    // way, neither runs and the order stays as it is.
    const isInStore = this.model.get('inStorePay');
    if (isInStore && deliveryStore.isEnableStorePayment()) this.onClickPayInStore();
    if (!isInStore && deliveryStore.isEnableWebPayment()) this.onClickPayOnline();
  }

  onClickPayOnline() {
    // Cleared silently, so listeners don't see the order before the flags are set as well.
    this.model.set({ paymentModeCode: null }, { silent: true });
    this.model.set({ inStorePay: false, webStorePay: true });
    this.trigger('instore-payment');
  }

  onClickPayInStore() {
    this.model.set({ inStorePay: true, webStorePay: false, paymentModeCode: 'PagamentoCassa' });
    this.trigger('instore-payment');
  }
}
