/*
 * Answers which stores around a shopper, or in a province, have a product, and gives a 404 for an
 * unknown code. Stores without a piece stay in the list, with a false flagExpert.
 */
import { Hono } from 'hono';
import { findProduct } from '../catalogue/assortment/catalogue.ts';
import { fail } from '../errors.ts';
import { listStoresNear, listStoresOfDistrict } from './chain/stores.ts';
import { countPieces } from './stock.ts';
import { createPickupRecord } from './storeRecord.ts';

export const nearestStores = new Hono().get('/:code/neareststores', context => {
  const code = context.req.param('code');
  const product = findProduct(code);
  if (!product) return fail(context, 404, 'UnknownIdentifierError', `Product ${code} not found!`);
  const pos = listStoresFor(context.req.query()).map(store =>
    createPickupRecord(store, countPieces(store, product) > 0),
  );
  return context.json({ pos });
});

/** Those of a province, or those around the device. */
export function listStoresFor({ district, latitude, longitude }: Record<string, string>) {
  // A district wins over coordinates; an empty one counts as none, and the place of the device
  // decides.
  if (district) return listStoresOfDistrict(district);
  return listStoresNear({ latitude: Number(latitude), longitude: Number(longitude) });
}
