import { Hono } from 'hono';
import config from '../../config/config.json' with { type: 'json' };
import { getPicturePath } from './assortment/baseRecord.ts';
import { findProduct, listProducts } from './assortment/catalogue.ts';
import type { Product } from './assortment/product.ts';
import { createProductRecord } from './assortment/productRecord.ts';
import { searchProducts } from './search/searchIndex.ts';

/** Sells the first place of the product lists. It keeps no account of what it hears. */
export const adServer = new Hono()
  .get('/requestAds', context => {
    const { searchTerm, categoryCode = '' } = context.req.query();
    // The first of the second page: the shopper meets it again there.
    const [product] = searchTerm
      ? searchSecondPage(searchTerm)
      : listProducts(categoryCode).slice(20);
    return context.json({
      products: product ? [createAd(product)] : [],
      adsInfo: 'Questo prodotto è in evidenza perché il produttore ha pagato per la sua posizione.',
    });
  })
  .get('/productImpression', context => context.json({}))
  .get('/productClick', context => context.json({}))
  .post('/sendOrderInfo', context => context.json({}));

function createAd(product: Product) {
  return {
    ...createProductRecord(product),
    picture: { url: getPicturePath(product, 'miniatura') }, // only lists show it
    productAdsId: `ad-${product.code}`,
  };
}

function searchSecondPage(query: string) {
  const indexName = config.ALGOLIA_RELEVANCE_INDEX;
  return searchProducts({ indexName, query, params: { page: 1 } }).hits.map(
    ({ code }) => findProduct(code)!,
  );
}
