import { Hono } from 'hono';
import { requireCart } from '../cart/lifecycle.ts';
import { fail } from '../errors.ts';
import { createOrder, findOrder, revertOrder } from '../orders/orders.ts';
import { listPaymentModes } from './paymentModes.ts';

interface OrderForm {
  condition?: boolean;
  paymentModeCode?: string;
}

/** Makes an order of a cart, and a cart of an order that nobody has paid. */
export const placeOrder = new Hono()
  .post('/revertcart', context => {
    const { shopper } = context.var;
    const order = findOrder(shopper, context.req.query('orderCode'));
    if (!order || order.isPaid)
      return fail(context, 404, 'OrderError', "L'ordine non è più aperto");
    revertOrder(shopper, order);
    return context.json({});
  })
  .use(requireCart)
  .post('/register', context => context.json({}))
  .post('/placeorder', async context => {
    const { cart, shopper } = context.var;
    const { condition, paymentModeCode = '' }: OrderForm = await context.req.json();
    const refuse = (message: string) => fail(context, 400, 'PlaceOrderError', message);
    if (cart.lines.length === 0) return refuse('Il carrello è vuoto');
    if (!condition) return refuse('Accetta le condizioni generali di vendita');
    if (!listPaymentModes(cart).some(({ code }) => code === paymentModeCode)) {
      return refuse('Il metodo di pagamento non è disponibile per questo carrello');
    }
    const { code } = createOrder(shopper, cart, paymentModeCode);
    return context.json({ orderCode: code });
  });
