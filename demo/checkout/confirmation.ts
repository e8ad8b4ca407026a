/*
 * Builds the thank-you page for one order of the shopper. The handler finds the order by shopper
 * and code, and the helpers below turn it into a title, a sentence on availability and the order's
 * data. Nothing is stored or changed, so the page can be asked for again.
 */
import { Hono } from 'hono';
import { accounts } from '../account/accounts.ts';
import type { Cart } from '../cart/carts.ts';
import { hasPreOrders, inStore } from '../cart/deliveryModes.ts';
import { fail } from '../errors.ts';
import { isConfirmed, type Order } from '../orders/order.ts';
import { findOrder } from '../orders/orders.ts';
import type { AddressRecord } from '../profile/addresses.ts';

/** What the shopper reads when the order is made. */
export const confirmation = new Hono().get('/:code/orderConfirmation', context => {
  const { shopper } = context.var;
  const order = findOrder(shopper, context.req.param('code'));
  if (!order) return fail(context, 404, 'UnknownIdentifierError', "L'ordine non esiste");
  return context.json({
    ...describeOutcome(order),
    paymentModeCode: order.paymentModeCode,
    thankYouPageAvailability: describeAvailability(order.cart),
    thankYouPageText: `Trovi lo stato della consegna fra i tuoi <b>ordini</b>. Valgono le
      <a href="#" class="js-general-condition-ty">condizioni generali di vendita</a>.`,
    orderData: describeOrder(shopper, order),
  });
});

function describeAvailability(cart: Cart) {
  // Pre-orders are tested before the delivery mode, so a cart with one gets this sentence even
  // when it is picked up in a store.
  if (hasPreOrders(cart)) return "L'ordine parte quando è uscito anche il prodotto in preordine.";
  return cart.deliveryMode === inStore
    ? 'Il negozio prepara i tuoi prodotti.'
    : 'I tuoi prodotti sono disponibili.';
}

function describeOutcome(order: Order) {
  // Title and flag come from a single check, so they can't contradict each other.
  return isConfirmed(order)
    ? { thankYouPageSubject: 'Il tuo ordine è confermato', successfulAuthorization: true }
    : { thankYouPageSubject: 'Il pagamento non è completo', successfulAuthorization: false };
}

function describeOrder(shopper: string, order: Order) {
  const { code, created, record, cart, addresses, hasInvoice } = order;
  // Without an account both names are empty, and trim below reduces the lone space between them to
  // an empty string.
  const { firstName = '', lastName = '' } = accounts.get(shopper)?.profile ?? {};
  // The stored record is spread first, so a key written after it wins over the same key in the
  // record. A store's address takes the place of the shipping address if the cart has one.
  return {
    ...record,
    code,
    created,
    deliveryStore: cart.store && { ...cart.store, description: cart.store.nameForWeb },
    orderDiscounts: record.totalDiscounts,
    onlyPreorderEntries: cart.lines.length === 1 && hasPreOrders(cart),
    digitalReceipt: !hasInvoice,
    user: { uid: shopper, name: `${firstName} ${lastName}`.trim() },
    deliveryAddress: cart.store?.address ?? describeAddress(addresses.shipping),
    paymentAddress: describeAddress(addresses.billing),
  };
}

function describeAddress(address: AddressRecord) {
  return { ...address, line1: address.streetName, line2: address.streetNumber };
}
