/*
 * Settles wallet payments in two steps that have to come in this order. Verifying compares the
 * amount and the payment data with the shopper's order and, if they are good, files the order
 * under a new reference. Authorising pays the order if that reference leads to it and the amount
 * still fits.
 */
import { Hono } from 'hono';
import type { PlaceOrder } from '../../src/features/checkout/models/PlaceOrder';
import { fail } from '../errors.ts';
import { getTotal, type Order, payOrder } from '../orders/order.ts';
import { findOrder } from '../orders/orders.ts';

type GatewayRequest = NonNullable<ReturnType<PlaceOrder['prepareDataForVerifyByAdyen']>>;

/** The orders whose payment the gateway has found good, by its reference. */
const verified = new Map<string, Order>();

/** Payments by the phone's wallet. The payment gateway declines one whose data say "declined". */
export const wallet = new Hono()
  .post('/verify/applepay', async context => {
    const { value }: { value: string } = await context.req.json();
    // The request is JSON within JSON, so `value` is parsed a second time; the answer is wrapped
    // in the same way.
    const { amount, reference, additionalData }: GatewayRequest = JSON.parse(value);
    const order = findOrder(context.var.shopper, reference);
    const isGood =
      order &&
      Number(amount.value) === getTotal(order) &&
      Object.values(additionalData).every(data => data && !data.includes('declined'));
    // A refused payment gets a reference as well, but one that isn't filed, so the second step
    // turns it down.
    const pspReference = crypto.randomUUID();
    if (isGood) {
      verified.set(pspReference, order);
      order.isApproved = true;
    }
    const resultCode = isGood ? 'Authorised' : 'Refused';
    return context.json({
      value: JSON.stringify({ pspReference, resultCode, authCode: '031642' }),
    });
  })
  .post('/authorize/applepay', async context => {
    const { orderCode, pspReference, paymentAmount }: Record<string, string> =
      await context.req.json();
    const order = findOrder(context.var.shopper, orderCode);
    // The test for `order` matters: an unknown order and an unknown reference are both undefined,
    // and would otherwise count as equal.
    const isGood = order && verified.get(pspReference!) === order;
    if (!isGood || Number(paymentAmount) !== getTotal(order)) {
      return fail(context, 400, 'PaymentError', 'Il pagamento è stato rifiutato');
    }
    payOrder(order);
    return context.json({});
  });
