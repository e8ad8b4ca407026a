import { Hono } from 'hono';
import config from '../../config/config.json' with { type: 'json' };
import { findProduct, listProducts, products } from './assortment/catalogue.ts';
import { createProductRecord } from './assortment/productRecord.ts';

/** Recommends products: for one that the shopper looks at, or those that sell best. */
export const prudsys = new Hono().get('/recomm', context => {
  const { recommType, prudsysProductCode = '' } = context.req.query();
  const isForProduct = recommType === config.PRUDSYS_PRODUCT_TO_PRODUCTS;
  const recommended = isForProduct ? listCompanions(prudsysProductCode) : products;
  return context.json({
    box: isForProduct ? 'product' : 'home',
    template: recommType,
    productList: recommended.slice(0, 12).map(createProductRecord),
  });
});

/** A few things that go with it, then others of its kind. */
function listCompanions(code: string) {
  const product = findProduct(code);
  if (!product) return [];
  const { goesWith, code: kindCode } = product.kind;
  return [
    ...(goesWith ? listProducts(goesWith).slice(0, 3) : []),
    ...listProducts(kindCode).filter(other => other !== product),
  ];
}
