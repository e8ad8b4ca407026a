import { Hono } from 'hono';
import { fail } from '../errors.ts';
import { findStore, hasFeature } from './chain/stores.ts';

/** The orders whose shoppers have told at which store they wait. */
const arrivals = new Set<string>();

/** Shoppers who wait in their cars for what they have ordered. */
export const clickAndDrive = new Hono()
  .post('/orders/:code/verify', async context => {
    const { qrcode = '' }: { qrcode?: string } = await context.req.json();
    const store = findStore(qrcode.trim().toUpperCase());
    if (!store) {
      return fail(context, 400, 'UnknownStoreError', 'Nessun negozio ha questo codice.');
    }
    if (!hasFeature(store, 'ClickAndDrive')) {
      const message = `Nel negozio ${store.nameForWeb} il ritiro in auto non è disponibile.`;
      return fail(context, 400, 'ClickAndDriveError', message);
    }
    arrivals.add(context.req.param('code'));
    return context.json({});
  })
  .post('/orders/:code/request', context => {
    if (!arrivals.has(context.req.param('code'))) {
      return fail(context, 400, 'ClickAndDriveError', 'Inserisci prima il codice del negozio.');
    }
    return context.json({});
  });
