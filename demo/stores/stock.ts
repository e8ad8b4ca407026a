import type { StockStatus } from '../../src/features/catalogue/models/BaseProduct';
import type { StoreRecord } from '../../src/features/stores/models/Store';
import type { Product } from '../catalogue/assortment/product.ts';
import { createRandom } from '../catalogue/assortment/random.ts';
import { hasFeature } from './chain/stores.ts';

/** Which share of the stores has a product, by what the web shop says of it. */
const shares: Record<StockStatus, number> = {
  inStock: 0.75,
  lowStock: 0.25,
  outOfStock: 0,
  noStock: 0,
};

/**
 * How many pieces of a product can be collected in a store: the same number at every start. The lists
 * of products and of carts both ask here.
 */
export function countPieces(store: StoreRecord, product: Product) {
  const { code, stock } = product;
  const isCollectable = hasFeature(store, 'StorePayment') || hasFeature(store, 'WebPayment');
  if (!isCollectable || isHomeOnly(product)) return 0;
  const random = createRandom(`${store.code} ${code}`);
  return random.chance(shares[stock]) ? 1 + Math.floor(random.draw() ** 2 * 12) : 0;
}

/** No store hands out what isn't there yet, or what two people can't carry. */
export function isHomeOnly({ preOrderUntil, kind }: Product) {
  return Boolean(preOrderUntil) || kind.size[3] > 60;
}
