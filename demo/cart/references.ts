/*
 * Suggests up to six companions for each product code in the query, found through the kind of that
 * product.
 */
import { Hono } from 'hono';
import { findProduct, listProducts } from '../catalogue/assortment/catalogue.ts';
import { createShortRecord } from '../catalogue/assortment/productRecord.ts';
import { listPieces } from './contents.ts';

/** What goes well with the products of a cart, unless it lies there already. */
export const references = new Hono().get('/references', context => {
  const taken = listPieces(context.var.cart).map(({ product }) => product);
  // Without any codes in the query this stays undefined, and the JSON answer has no referenceList.
  const referenceList = context.req.queries('codes')?.map(code => {
    const companions = listProducts(findProduct(code)?.kind.goesWith ?? '');
    // Products already taken are left out before the cut, so they use up none of the six places.
    return {
      code,
      references: companions
        .filter(product => !taken.includes(product))
        .slice(0, 6)
        .map(createShortRecord),
    };
  });
  return context.json({ referenceList });
});
