import { Hono } from 'hono';
import { fail } from '../errors.ts';
import { findOrder, isConfirmed } from '../orders/orders.ts';

/** What the shopper reads when the order is made. */
export const confirmation = new Hono().get('/:code/orderConfirmation', context => {
  const { shopper } = context.var;
  const order = findOrder(shopper, context.req.param('code'));
  if (!order) return fail(context, 404, 'UnknownIdentifierError', "L'ordine non esiste");
  const { code, created, record } = order;
  const isSettled = isConfirmed(order);
  return context.json({
    thankYouPageSubject: isSettled ? 'Grazie per il tuo ordine!' : 'Il pagamento non è completo',
    thankYouPageText: 'Trovi lo stato della consegna fra i tuoi <b>ordini</b>.',
    successfulAuthorization: isSettled,
    orderData: { ...record, code, created, user: { uid: shopper } },
  });
});
