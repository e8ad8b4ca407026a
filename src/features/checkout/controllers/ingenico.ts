import { context } from '#framework';
import { coverApp, report } from '#shell';
import type { InvoiceType } from '../../../shell/analytics';
import type { Cart } from '../../cart/models/Cart';
import { AdServer } from '../../catalogue/models/AdServer';
import { getShippingType, isSameAddress } from '../models/describeCart';
import { payOrder, placeOrder, seeThrough, UserCancelError } from '../models/openOrder';
import type { PlaceOrder } from '../models/PlaceOrder';
import type { PurchasedService } from '../models/PlaceOrderRecord';
import { getReturnUrl, openHostedCheckoutWebsite } from './openHostedCheckoutWebsite';
import { showOrder } from './showOrder';

export { openHostedCheckoutWebsite, UserCancelError };

// Agreed names:
export const PAYMENT_TYPE_CREDIT_CARD = 'IngenicoCard';
export const PAYMENT_TYPE_PAYPAL = 'IngenicoPaypal';
export const PAYMENT_TYPE_PAYPAL_EXPRESS = 'IngenicoPaypalExpress';
export const PAYMENT_TYPE_APPLE_PAY = 'IngenicoApplePay';
export const PAYMENT_TYPE_KLARNA = 'IngenicoKlarna';

interface HostedCheckoutOptions {
  /** The shopper's own, unless given. */
  cart?: Cart;
  order?: PlaceOrder;
  /** A saved card, for an order that names none. */
  creditCardToken?: string;
  /** Covers the app meanwhile. */
  loadingScreen?: boolean;
  /** Without it whoever has asked for the payment authorises it, in the same `seeThrough`. */
  authorize?: boolean;
  /** Gets the shopper's next cart. What was ordered leaves the screen in any case. */
  retrieveOrCreateRemoveCart?: boolean;
}

interface PaymentOptions extends HostedCheckoutOptions {
  showThankYouPage?: boolean;
  /** Reports the steps of the checkout; the first one not where it was reported before. */
  track?: boolean;
  ignoreStep1?: boolean;
  analyticsServicesProducts?: PurchasedService[];
  spentLoyaltyPoints?: number;
}

type PaymentCallback = (error?: unknown, order?: PlaceOrder) => void;

const hostedPayments = [
  PAYMENT_TYPE_CREDIT_CARD,
  PAYMENT_TYPE_PAYPAL,
  PAYMENT_TYPE_PAYPAL_EXPRESS,
  PAYMENT_TYPE_KLARNA,
];

/**
 * Places an order and has it paid on the provider's page. Fails with a `UserCancelError` when the
 * shopper gives up: they have the cart back then, as after any other failure.
 */
export function payAtProvider(options: PaymentOptions) {
  const { cart, order, code } = check(options);
  if (!hostedPayments.includes(code)) throw new Error('Invalid payment method');
  const { analyticsServicesProducts = [], track = true, ignoreStep1 = false } = options;
  order.set({ analyticsServicesProducts });
  if (track) reportSteps(cart, code, ignoreStep1);

  const run = async () => {
    const { showThankYouPage = true, spentLoyaltyPoints = 0 } = options;
    // The next cart takes the addresses and the delivery away.
    const shippingType = getShippingType(cart);
    const invoiceType = showThankYouPage && getTypeOfInvoiceForGA4F(order);
    await payOnly(options);
    if (!invoiceType) return;
    const showReceipt = showOrder(order, () => {
      const ads = new AdServer();
      const { orderCode } = order.attributes;
      if (ads.isConsentGranted() && orderCode) ads.sendOrderInfo({}, { orderCode });
      report('purchase', {
        ecommerce: { ...order.toAnalytics(), shippingType, invoiceType },
        data: { spentLoyaltyPoints: String(spentLoyaltyPoints) },
      });
    });
    await coverApp(showReceipt);
  };
  return run();
}

/** Agreed name for `payAtProvider`. It calls back. */
export function pay(options: PaymentOptions, callback: PaymentCallback) {
  tell(payAtProvider(options), options.order, callback);
}

/** The payment alone. Agreed name. */
export function payWithHostedCheckout(
  first: HostedCheckoutOptions | PaymentCallback,
  second: PaymentCallback = () => {},
) {
  const [options, callback] = typeof first === 'function' ? [{}, first] : [first, second];
  tell(payOnly(options), options.order, callback);
}

function payOnly(options: HostedCheckoutOptions) {
  const payment = runHostedCheckout(check(options).order, options);
  return options.loadingScreen === false ? payment : coverApp(payment);
}

/** Whether there is an invoice, and whether it goes where the parcel goes. */
export function getTypeOfInvoiceForGA4F(order: PlaceOrder): InvoiceType {
  if (!order.hasInvoice()) return 'invoice3';
  return isSameAddress(order.shippingAddress!, order.billingAddress!) ? 'invoice1' : 'invoice2';
}

function check({ cart = context.cart, order }: HostedCheckoutOptions) {
  if (!cart) throw new Error('Cannot proceed with checkout without a cart!');
  if (!order) throw new Error('Cannot proceed with checkout without an order!');
  const code = order.get('paymentModeCode');
  if (!code) throw new Error('Cannot proceed with checkout without a valid cart.paymentModeCode!');
  return { cart, order, code };
}

function reportSteps(cart: Cart, code: string, ignoreStep1: boolean) {
  if (!ignoreStep1) report('checkoutStep1', cart.toAnalytics(1, 'cart'));
  report('checkoutStep2', cart.toAnalytics(2, 'checkout'));
  report('checkoutStep2', cart.toAnalytics(2, 'checkout/delivery', false, 3));
  report('checkoutStep3', cart.toAnalytics(3, code));
}

async function runHostedCheckout(order: PlaceOrder, options: HostedCheckoutOptions) {
  const { authorize = true, retrieveOrCreateRemoveCart: getsNextCart = true } = options;
  const creditCardToken = order.get('creditCardToken') || options.creditCardToken || null;
  try {
    const steps = async () => {
      await placeOrder(order, { returnUrl: getReturnUrl(), creditCardToken });
      if (order.isConfirmed()) return;
      const { hostedCheckoutId, RETURNMAC } = await askForPayment(order);
      await order.send('verify', { hostedCheckoutId, RETURNMAC });
      if (authorize) await payOrder(order, 'authorize');
    };
    await seeThrough(order, steps, { getsNextCart });
  } catch (failure) {
    throw isCancelled(failure) ? new UserCancelError() : failure;
  }
}

function askForPayment(order: PlaceOrder) {
  return new Promise<{ hostedCheckoutId?: string; RETURNMAC?: string }>((resolve, reject) => {
    openHostedCheckoutWebsite(order, (error, hostedCheckoutId, RETURNMAC) => {
      if (error) reject(error);
      else resolve({ hostedCheckoutId, RETURNMAC });
    });
  });
}

/** The server may call it so as well. */
function isCancelled(failure: unknown) {
  const { responseJSON } = (failure ?? {}) as Partial<JQuery.jqXHR>;
  return responseJSON?.errors?.[0]?.type === 'CANCEL';
}

function tell(payment: Promise<unknown>, order: PlaceOrder | undefined, callback: PaymentCallback) {
  payment.then(
    () => callback(null, order),
    failure => callback(failure, order),
  );
}
