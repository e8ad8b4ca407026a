import { Hono } from 'hono';
import { requireCart } from '../cart/lifecycle.ts';
import { fail } from '../errors.ts';
import { createOrder, findOrder, findOrderOfCart, revertOrder } from '../orders/orders.ts';
import { listPaymentModes } from './paymentModes.ts';

interface OrderForm {
  condition?: boolean;
  invoice?: boolean;
  paymentModeCode?: string;
}

/** Makes an order of a cart, and a cart of an order that nobody has paid. */
export const placeOrder = new Hono()
  .post('/revertcart', context => {
    const { shopper } = context.var;
    const cartName = context.req.param('cart')!;
    const orderCode = context.req.query('orderCode');
    const order = orderCode ? findOrder(shopper, orderCode) : findOrderOfCart(shopper, cartName);
    // Whoever didn't hear the answer to the first request asks again.
    if (!order) return context.json({});
    if (order.isPaid) return fail(context, 400, 'OrderError', "L'ordine è già pagato");
    revertOrder(shopper, order, cartName);
    return context.json({});
  })
  .use(requireCart)
  .post('/register', context => context.json({}))
  .post('/placeorder', async context => {
    const { cart, shopper } = context.var;
    const {
      condition,
      invoice = false,
      paymentModeCode = '',
    }: OrderForm = await context.req.json();
    const refuse = (message: string) => fail(context, 400, 'PlaceOrderError', message);
    if (cart.lines.length === 0) return refuse('Il carrello è vuoto');
    if (!condition) return refuse('Accetta le condizioni generali di vendita');
    if (!listPaymentModes(cart).some(({ code }) => code === paymentModeCode)) {
      return refuse('Il metodo di pagamento non è disponibile per questo carrello');
    }
    const { code } = createOrder(shopper, cart, { paymentModeCode, hasInvoice: invoice });
    return context.json({ orderCode: code });
  });
