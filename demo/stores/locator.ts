/*
 * Serves the stores and the districts as JSON, from lists that are complete when the module loads.
 * The exported lists hold the stores as they are, while the routes convert them: briefly for the
 * list, in another form for a single store.
 */
import { Hono } from 'hono';
import { fail } from '../errors.ts';
import { districts } from './chain/districts.ts';
import { stores } from './chain/stores.ts';
import { createListRecord, createStoreRecord } from './storeRecord.ts';

/** All stores and all provinces, as they are packaged with the app. */
export const lists = {
  stores: {
    boundEastLongitude: 0,
    boundNorthLatitude: 0,
    boundSouthLatitude: 0,
    boundWestLongitude: 0,
    sourceLatitude: 0,
    sourceLongitude: 0,
    stores,
  },
  districts: { districts },
};

export const locator = new Hono()
  .get('/stores', context =>
    context.json({ ...lists.stores, stores: stores.map(createListRecord) }),
  )
  .get('/stores/:name', context => {
    const name = context.req.param('name');
    // The name must match exactly, including its case.
    const store = stores.find(other => other.name === name);
    if (!store) return fail(context, 404, 'UnknownIdentifierError', `Store ${name} not found!`);
    return context.json(createStoreRecord(store));
  })
  .get('/districts', context => context.json(lists.districts));
