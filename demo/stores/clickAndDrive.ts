/*
 * Lets a shopper announce an arrival in two steps: verify checks the code of the store against the
 * order and remembers that order, and request succeeds only for an order remembered so. Both share
 * a set in memory, which is empty again after a restart.
 */
import { Hono } from 'hono';
import { fail } from '../errors.ts';
import type { Order } from '../orders/order.ts';
import { findOrder } from '../orders/orders.ts';
import { findStore } from './chain/stores.ts';

/** The orders whose shoppers have told that they wait at the store. */
const arrivals = new Set<Order | undefined>();

/** Shoppers who wait in their cars for what they have ordered. */
export const clickAndDrive = new Hono()
  .post('/orders/:code/verify', async context => {
    const { qrcode = '' }: { qrcode?: string } = await context.req.json();
    const store = findStore(qrcode.trim().toUpperCase());
    if (!store) {
      return fail(context, 400, 'UnknownStoreError', 'Nessun negozio ha questo codice.');
    }
    const order = findOrder(context.var.shopper, context.req.param('code'));
    // Compares identity, not codes. An order that isn't found gives undefined, which is no store,
    // so undefined never enters the set.
    if (order?.cart.store !== store) {
      const message = `Il tuo ordine non è nel negozio ${store.nameForWeb}.`;
      return fail(context, 400, 'ClickAndDriveError', message);
    }
    arrivals.add(order);
    return context.json({});
  })
  .post('/orders/:code/request', context => {
    if (!arrivals.has(findOrder(context.var.shopper, context.req.param('code')))) {
      return fail(context, 400, 'ClickAndDriveError', 'Inserisci prima il codice del negozio.');
    }
    return context.json({});
  });
