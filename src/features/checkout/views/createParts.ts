import { context, type State } from '#framework';
import { CartSummaryView, StickyCartButtonView } from '../../cart';
import type { Cart } from '../../cart/models/Cart';
import type { PlaceOrder } from '../models/PlaceOrder';
import { CheckoutCheckRowsView } from './CheckoutCheckRowsView';
import { CheckoutDeliveryDateView } from './CheckoutDeliveryDateView';
import { CheckoutDeliveryMethodsView } from './CheckoutDeliveryMethodsView';
import { CheckoutPaymentMethodsView } from './CheckoutPaymentMethodsView';
import { CheckoutSelectTypeReceiptView } from './CheckoutSelectTypeReceiptView';
import { CheckoutSendToHomeView } from './CheckoutSendToHomeView';
import { CheckoutStoreSelectPaymentView } from './CheckoutStoreSelectPaymentView';
import { CheckoutZelvaroCardView } from './CheckoutZelvaroCardView';

/** What the checkout's page consists of, by the names under which it keeps its views. */
export const createParts = (state: State, cart: Cart, order: PlaceOrder) => ({
  checkoutSendToHome: new CheckoutSendToHomeView({ state, model: order }),
  checkoutDeliveryMethods: new CheckoutDeliveryMethodsView({ state, model: cart, order }),
  selectTypeReceipt: new CheckoutSelectTypeReceiptView({
    state,
    order,
    model: cart.billingAddress,
    fgasTooltipText: cart.get('fgasTooltipText'),
  }),
  checkoutStoreSelectPayment: new CheckoutStoreSelectPaymentView({ state, model: order, cart }),
  summary: new CartSummaryView({
    state,
    collection: cart.entries,
    model: cart,
    type: 'checkout',
  }),
  checkRows: new CheckoutCheckRowsView({ state, model: order }),
  paymentMethods: new CheckoutPaymentMethodsView({
    state,
    model: order,
    collection: cart.paymentMethods,
  }),
  checkoutDeliveryDate: new CheckoutDeliveryDateView({ state, collection: cart.entries }),
  zelvaroCard: new CheckoutZelvaroCardView({
    state,
    model: context.user!.zelvaroCard,
    cart,
    order,
  }),
  stickyCartButton: new StickyCartButtonView({
    state,
    model: cart,
    status: 'hidden',
    field: 'total',
  }),
});
