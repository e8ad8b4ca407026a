import { __ } from '#framework';
import type { Cart } from '../../cart/models/Cart';
import { ApplePay, openWallet, type RequestOptions } from '../models/ApplePay';
import { checkPhone } from '../models/checkPhone';
import { UserCancelError } from '../models/openOrder';
import type { PlaceOrder } from '../models/PlaceOrder';

/** What the phone says when the shopper closes the sheet. */
const dismissed = 'Payment not completed.';

/** Has an order that was placed paid by the phone's wallet. */
export async function payWithApplePay(order: PlaceOrder) {
  if (!order.has('orderCode')) {
    throw new Error(__("Si è verificato un errore durante la creazione dell'ordine."));
  }
  await checkWallet();
  // The order knows where it goes: the sheet only asks for the money.
  const { paymentData } = await askForPayment(order.parent, {
    billingAddressRequirement: ApplePay.APPLE_PAY_ADDRESS_REQUIREMENTS_NONE,
    shippingAddressRequirement: ApplePay.APPLE_PAY_ADDRESS_REQUIREMENTS_NONE,
    enableShippingMethods: false,
  });
  try {
    await order.payByWallet(paymentData!);
  } finally {
    // Without a clear answer the order stands.
    const isRefused = order.stage === 'placed';
    const status = isRefused
      ? ApplePay.APPLE_PAY_PAYMENT_REQUEST_RESULTS_FAILURE
      : ApplePay.APPLE_PAY_PAYMENT_REQUEST_RESULTS_SUCCESS;
    await closeSheet(status);
  }
}

/** Tells by one of the codes of `ApplePay` what the phone can do. Fails when it has no wallet. */
export async function checkWallet() {
  const { code } = await checkPhone();
  if (code === ApplePay.APPLE_PAY_PAYMENTS_NOT_SUPPORTED) {
    throw new Error(__('Apple Pay non è supportato dal tuo dispositivo'));
  }
  return code;
}

/** Shows the sheet. Its shopper gives up by closing it. */
export async function askForPayment(cart: Cart, request: RequestOptions) {
  try {
    return await openWallet().askForPayment(cart, request);
  } catch (failure) {
    const message = failure instanceof Error ? failure.message : failure;
    throw message === dismissed ? new UserCancelError() : failure;
  }
}

/** Tells the shopper there how the payment has ended. */
export async function closeSheet(status: string) {
  await openWallet()
    .closeSheet(status)
    .catch(() => {});
}
