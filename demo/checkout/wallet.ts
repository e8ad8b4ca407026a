import { Hono } from 'hono';
import type { PlaceOrder } from '../../src/checkout/models/PlaceOrder';
import { fail } from '../errors.ts';
import { findOrder, payOrder } from '../orders/orders.ts';

type GatewayRequest = NonNullable<ReturnType<PlaceOrder['prepareDataForVerifyByAdyen']>>;

/** Payments by the phone's wallet. The payment gateway declines one whose data say "declined". */
export const wallet = new Hono()
  .post('/verify/applepay', async context => {
    const { value }: { value: string } = await context.req.json();
    const { amount, reference, additionalData }: GatewayRequest = JSON.parse(value);
    const order = findOrder(context.var.shopper, reference);
    const isRight =
      Number(amount.value) === Math.round((order?.record.totalPrice.value ?? 0) * 100);
    const isDeclined = Object.values(additionalData).some(data => data.includes('declined'));
    const resultCode = order && isRight && !isDeclined ? 'Authorised' : 'Refused';
    const answer = { pspReference: crypto.randomUUID(), resultCode, authCode: '031642' };
    return context.json({ value: JSON.stringify(answer) });
  })
  .post('/authorize/applepay', async context => {
    const { orderCode, resultCode }: Record<string, string> = await context.req.json();
    const order = findOrder(context.var.shopper, orderCode);
    if (!order || resultCode !== 'Authorised') {
      return fail(context, 400, 'PaymentError', 'Il pagamento è stato rifiutato');
    }
    payOrder(order);
    return context.json({});
  });
