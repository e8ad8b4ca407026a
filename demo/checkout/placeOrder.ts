/*
 * Turns a shopper's cart into an order, and an unpaid order back into a cart. The routes run in
 * the order of their declaration: reverting and the check for a repeated order stand before
 * `requireCart`, because the cart may be gone by then, and the second `/placeorder` handler runs
 * when the first passes the request on. It reads the form, looks for an obstacle and creates the
 * order. For modes paid on the provider's page it also creates a payment, and sends its address
 * back with the order code.
 */
import { type Context, Hono } from 'hono';
import type { SavedCardRecord } from '../../src/features/cart/models/CartPaymentMethods';
import { getCartAddress } from '../cart/addresses.ts';
import { type Cart, findCart } from '../cart/carts.ts';
import { hasInstallation } from '../cart/contents.ts';
import { canBeCollected, inStore } from '../cart/deliveryModes.ts';
import { requireCart } from '../cart/lifecycle.ts';
import { fail } from '../errors.ts';
import { createOrder, findOrder, findOrderOfCart, revertOrder } from '../orders/orders.ts';
import { listPaymentModes } from './paymentModes.ts';
import { getPageAddress } from './payments/index.ts';
import { createPayment, hostedModes } from './payments/payments.ts';
import { cards, isExpired } from './savedCards.ts';

/**
 * The fields are optional because the body is taken as it comes: the defaults and `findObstacle`
 * deal with what is missing.
 */
interface OrderForm {
  condition?: boolean;
  acceptFGAS?: boolean;
  invoice?: boolean;
  taxCode?: string;
  paymentModeCode?: string;
  /** Where the payment provider's page leads back to. */
  returnUrl?: string;
  /** A saved card. */
  creditCardToken?: string;
}

/** Makes an order of a cart, and a cart of an order that nobody has paid. */
export const placeOrder = new Hono()
  .post('/revertcart', context => {
    const { shopper } = context.var;
    const cartName = context.req.param('cart')!;
    const orderCode = context.req.query('orderCode');
    // An empty code is an error, whereas an absent one stands for the order made of this cart.
    // Unchecked, the empty text would be falsy and take that second path.
    if (orderCode === '') return refuse(context, "L'ordine non esiste");
    const order = orderCode ? findOrder(shopper, orderCode) : findOrderOfCart(shopper, cartName);
    // Whoever didn't hear the answer to the first request asks again.
    if (!order) return context.json({});
    if (order.isPaid) return refuse(context, "L'ordine è già pagato");
    revertOrder(shopper, order, cartName);
    return context.json({});
  })
  .post('/placeorder', async (context, next) => {
    const { shopper } = context.var;
    const name = context.req.param('cart')!;
    // A cart that exists under this name wins over an earlier order. The request counts as a
    // repetition only when the cart is gone and an order came of it.
    const isOrdered = !findCart(shopper, name) && findOrderOfCart(shopper, name);
    return isOrdered ? refuse(context, 'Hai già ordinato questo carrello') : next();
  })
  .use(requireCart)
  .post('/register', context => context.json({}))
  .post('/placeorder', async context => {
    const { cart, shopper } = context.var;
    const form: OrderForm = await context.req.json();
    const card = cards.get(shopper).find(({ code }) => code === form.creditCardToken);
    const obstacle = findObstacle(cart, form, card);
    // Comes before `createOrder`, so that a refused form leaves neither an order nor a payment
    // behind.
    if (obstacle) return refuse(context, obstacle);
    const { invoice = false, paymentModeCode = '', returnUrl = '' } = form;
    // `??` lets an empty tax code from the form stand; the billing address is consulted when the
    // field is absent.
    const taxCode = form.taxCode ?? findFiscalCode(shopper, cart);
    const order = createOrder(shopper, cart, { paymentModeCode, hasInvoice: invoice, taxCode });
    // The other modes end here, without `paymentData`, so the app has no page to open.
    if (!hostedModes.includes(paymentModeCode)) return context.json({ orderCode: order.code });
    const payment = createPayment(order, returnUrl, card);
    const postUrl = getPageAddress(payment, context.req.url);
    return context.json({ orderCode: order.code, paymentData: { postUrl, parameters: [] } });
  });

function refuse(context: Context, message: string) {
  return fail(context, 400, 'PlaceOrderError', message);
}

/** Whoever pays for certain appliances by the wallet tells it with the address of the invoice. */
function findFiscalCode(shopper: string, cart: Cart) {
  if (!isInstalled(cart)) return undefined;
  const { taxCode, vatCode } = getCartAddress(shopper, cart, 'billing');
  // `||` rather than `??`, so that an empty tax code gives way to the VAT code, and two empty ones
  // to undefined.
  return taxCode || vatCode || undefined;
}

/** Whoever collects an appliance sees to that themselves. */
function isInstalled(cart: Cart) {
  return cart.deliveryMode !== inStore && hasInstallation(cart);
}

/** Why a cart can't be ordered like this. */
function findObstacle(cart: Cart, form: OrderForm, card?: SavedCardRecord) {
  // The first check that fails gives the message, so their order decides what a shopper with
  // several problems reads first.
  const { condition, acceptFGAS, paymentModeCode = '', returnUrl = '', creditCardToken } = form;
  if (cart.lines.length === 0) return 'Il carrello è vuoto';
  if (!condition) return 'Accetta le condizioni generali di vendita';
  if (isInstalled(cart) && !acceptFGAS) return "Accetta le condizioni per l'installazione";
  if (cart.deliveryMode === inStore && cart.store && !canBeCollected(cart, cart.store)) {
    return "Il negozio scelto non ha tutti i prodotti del carrello. Scegline un altro, o fatti consegnare l'ordine a casa.";
  }
  if (!listPaymentModes(cart).some(({ code }) => code === paymentModeCode)) {
    return 'Il metodo di pagamento non è disponibile per questo carrello';
  }
  // The payment keeps this address for the end, so one that can't be parsed is stopped while there
  // is no order yet. The empty default fails here as well.
  if (hostedModes.includes(paymentModeCode) && !URL.canParse(returnUrl)) {
    return "Manca l'indirizzo a cui tornare dopo il pagamento";
  }
  // Must precede the last line, where a missing card means that nothing is wrong.
  if (creditCardToken && !card) return 'La carta non è più salvata';
  return card && isExpired(card) ? 'La carta è scaduta' : undefined;
}
