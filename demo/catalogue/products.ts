/*
 * Answers requests about one product, named by its code in the path, and keeps no state between
 * them. The first two routes look the product up in the catalogue and build their answer from it.
 * The third checks the address in the body and confirms it.
 */
import { Hono } from 'hono';
import { fail } from '../errors.ts';
import { createBundleRecords } from './assortment/bundles.ts';
import { findProduct } from './assortment/catalogue.ts';
import { createProductRecord } from './assortment/productRecord.ts';
import { hasPresentation } from './presentations.ts';

export const products = new Hono()
  .get('/:code', context => {
    const code = context.req.param('code');
    const product = findProduct(code);
    // The app knows the case by the last two words.
    if (!product) return fail(context, 404, 'UnknownIdentifierError', `Product ${code} not found!`);
    return context.json({ ...createProductRecord(product), bundles: createBundleRecords(product) });
  })
  .get('/:code/flixmedia', context => {
    // An unknown code gives an empty object here, as does a product without a presentation, and no
    // 404.
    const product = findProduct(context.req.param('code'));
    // The number under which the service for rich content knows it.
    return context.json(product && hasPresentation(product) ? { productId: product.ean } : {});
  })
  .post('/:code/stockNotification/add', async context => {
    const { email = '' }: { email?: string } = await context.req.json();
    // A missing address has become an empty string, which fails this test too, so it gets the same
    // 400.
    if (!/^\S+@\S+\.\S+$/.test(email)) {
      return fail(context, 400, 'ValidationError', 'Inserisci un indirizzo e-mail valido');
    }
    return context.json({ message: `Scriveremo a ${email} appena il prodotto torna disponibile.` });
  });
