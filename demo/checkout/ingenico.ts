import { type Context, Hono } from 'hono';
import config from '../../config/config.json' with { type: 'json' };
import { fail } from '../errors.ts';
import { findOrder, payOrder } from '../orders/orders.ts';
import { findPayment, type PaymentState } from './payments/payments.ts';
import { saveCard } from './savedCards.ts';

const { INGENICO_PAYPAL, INGENICO_PAYPAL_EXPRESS } = config.PAYMENT_METHODS;

const refused = ['PaymentError', 'Il pagamento è stato rifiutato: non hai speso nulla'] as const;

/** How a payment ended on the provider's page, if not well. */
const refusals: Partial<Record<PaymentState, readonly [type: string, message: string]>> = {
  cancelled: ['CANCEL', 'Il pagamento è stato annullato'],
  refused,
  expired: ['PaymentError', 'Il tempo per pagare è finito: non hai speso nulla'],
};

/** What the shop asks the payment provider about an order, once the shopper is back. */
export const ingenico = new Hono()
  .post('/verify', async context => {
    const { payment } = await findOrderedPayment(context);
    if (payment?.state !== 'approved') return refuse(context, payment?.state);
    const isPaypal = [INGENICO_PAYPAL, INGENICO_PAYPAL_EXPRESS].includes(
      payment.order.paymentModeCode,
    );
    return context.json(
      isPaypal ? { paypalVerifyResponse: { emailExists: true }, paymentId: payment.code } : {},
    );
  })
  .post('/authorize', async context => {
    const { payment, order } = await findOrderedPayment(context);
    if (payment?.isRevoked) payment.state = 'refused';
    if (payment?.state !== 'approved') return refuse(context, payment?.state);
    payOrder(order!);
    const { card, savesCard } = payment;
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

/** The payment that a request names, if it is one for this order. */
async function findOrderedPayment(context: Context) {
  const { paymentId, hostedCheckoutId, returnMac }: Record<string, string> =
    await context.req.json();
  const order = findOrder(context.var.shopper, context.req.param('code'));
  const payment = findPayment(hostedCheckoutId);
  const isKnown = payment && (payment.mac === returnMac || payment.code === paymentId);
  return { order, payment: order && isKnown && payment.order === order ? payment : undefined };
}

function refuse(context: Context, state: PaymentState = 'refused') {
  const [type, message] = refusals[state] ?? refused;
  return fail(context, 400, type, message);
}
