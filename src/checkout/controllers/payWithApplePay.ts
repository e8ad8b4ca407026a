import { __, call } from '../../framework';
import { type AgreedPayment, ApplePay, openWallet } from '../models/ApplePay';
import { UserCancelError } from '../models/openOrder';
import type { PlaceOrder } from '../models/PlaceOrder';

/** What the phone says when the shopper closes the sheet. */
const dismissed = 'Payment not completed.';

/** Has an order that was placed paid by the phone's wallet. */
export async function payWithApplePay(order: PlaceOrder) {
  if (!order.has('orderCode')) {
    throw new Error(__("Si è verificato un errore durante la creazione dell'ordine."));
  }
  const wallet = openWallet();
  const { code } = await new Promise<{ code: string }>(resolve => wallet.canMakePayments(resolve));
  if (code === ApplePay.APPLE_PAY_PAYMENTS_NOT_SUPPORTED) {
    throw new Error(__('Apple Pay non è supportato dal tuo dispositivo'));
  }

  const { payment, complete } = await askForPayment(order);
  try {
    await order.payByWallet(payment.paymentData!);
  } finally {
    // Without a clear answer the order stands.
    const isRefused = order.stage === 'placed';
    const status = isRefused
      ? ApplePay.APPLE_PAY_PAYMENT_REQUEST_RESULTS_FAILURE
      : ApplePay.APPLE_PAY_PAYMENT_REQUEST_RESULTS_SUCCESS;
    await call(done => complete(status, done)).catch(() => {});
  }
}

/** The order knows where it goes: the sheet only asks for the money. */
async function askForPayment({ parent }: PlaceOrder) {
  const request = {
    billingAddressRequirement: ApplePay.APPLE_PAY_ADDRESS_REQUIREMENTS_NONE,
    shippingAddressRequirement: ApplePay.APPLE_PAY_ADDRESS_REQUIREMENTS_NONE,
    enableShippingMethods: false,
  };
  try {
    const wallet = openWallet();
    return (await call<AgreedPayment>(done => wallet.makePaymentRequest(parent, request, done)))!;
  } catch (failure) {
    const message = failure instanceof Error ? failure.message : failure;
    throw message === dismissed ? new UserCancelError() : failure;
  }
}
