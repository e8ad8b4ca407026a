import { type Context, Hono } from 'hono';
import config from '../../config/config.json' with { type: 'json' };
import type { PlaceOrderAttributes } from '../../src/features/checkout/models/PlaceOrderRecord';
import { accounts } from '../account/accounts.ts';
import { fail } from '../errors.ts';
import { payOrder } from '../orders/order.ts';
import { findOrder, findOrderOfGuest, giveOrder } from '../orders/orders.ts';
import { findPayment, type PaymentState } from './payments/payments.ts';
import { saveCard } from './savedCards.ts';

const { INGENICO_PAYPAL, INGENICO_PAYPAL_EXPRESS } = config.PAYMENT_METHODS;

interface PaymentForm {
  paymentId?: string;
  hostedCheckoutId?: string;
  returnMac?: string;
  /** What the shopper has confirmed of an express purchase. */
  paypalExpressInfo?: PlaceOrderAttributes;
}

const refused = ['PaymentError', 'Il pagamento è stato rifiutato'] as const;

/** How a payment ended on the provider's page, if not well. */
const refusals: Partial<Record<PaymentState, readonly [type: string, message: string]>> = {
  cancelled: ['CANCEL', 'Il pagamento è stato annullato'],
  refused,
  expired: ['PaymentError', 'Il tempo per pagare è finito'],
};

/** What the shop asks the payment provider about an order, once the shopper is back. */
export const ingenico = new Hono()
  .post('/verify', async context => {
    const { payment } = await findOrderedPayment(context);
    if (payment?.state !== 'approved') return refuse(context, payment?.state);
    const { code: paymentId, order, payer: shippingAddress } = payment;
    order.isApproved = true;
    const isPaypal = [INGENICO_PAYPAL, INGENICO_PAYPAL_EXPRESS].includes(order.paymentModeCode);
    if (!isPaypal) return context.json({});
    const emailExists = Boolean(accounts.get(shippingAddress?.email ?? ''));
    return context.json({ paypalVerifyResponse: { shippingAddress, emailExists }, paymentId });
  })
  .post('/authorize', async context => {
    const { payment, order, form } = await findOrderedPayment(context);
    if (payment?.isRevoked) payment.state = 'refused';
    if (payment?.state !== 'approved') return refuse(context, payment?.state);
    const { card, payer, savesCard } = payment;
    if (payer) {
      const { shippingAddress, billingAddress } = form.paypalExpressInfo ?? {};
      if (shippingAddress?.countryIso !== 'it') {
        return fail(context, 400, 'AddressError', 'La spedizione è possibile solo in Italia');
      }
      order!.addresses = { shipping: shippingAddress, billing: billingAddress ?? shippingAddress };
      order!.hasInvoice ||= Boolean(billingAddress);
      order!.taxCode = shippingAddress.taxCode ?? undefined;
    }
    giveOrder(context.var.shopper, order!);
    payOrder(order!);
    if (card && savesCard) saveCard(context.var.shopper, card);
    return context.json({});
  })
  // Ends a payment that the shopper has approved and doesn't want any more.
  .post('/void', async context => {
    const { payment, order } = await findOrderedPayment(context);
    if (order?.isPaid) return fail(context, 400, 'OrderError', "L'ordine è già pagato");
    if (payment) payment.state = 'cancelled';
    return context.json({});
  });

/**
 * The payment that a request names, if it is one for this order. Whoever has come back from its page
 * may have signed in since the order was made.
 */
async function findOrderedPayment(context: Context) {
  const form: PaymentForm = await context.req.json();
  const payment = findPayment(form.hostedCheckoutId);
  const isKnown = payment && (payment.mac === form.returnMac || payment.code === form.paymentId);
  const code = context.req.param('code');
  const order =
    findOrder(context.var.shopper, code) ?? (isKnown ? findOrderOfGuest(code) : undefined);
  const isPaidSo = order && isKnown && payment.order === order;
  return { form, order, payment: isPaidSo ? payment : undefined };
}

function refuse(context: Context, state: PaymentState = 'refused') {
  const [type, message] = refusals[state] ?? refused;
  return fail(context, 400, type, message);
}
