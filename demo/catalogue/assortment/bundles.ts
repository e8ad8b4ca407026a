import { findProduct, listProducts } from './catalogue.ts';
import { toMoney } from './money.ts';
import type { Product } from './product.ts';
import { createProductRecord } from './productRecord.ts';

/** Two products at one price. */
export interface Bundle {
  code: string;
  product: Product;
  companion: Product;
  price: number;
  /** The part of the first one. */
  productPrice: number;
}

/** Cartridges come free with a printer; all else costs a tenth less in a bundle. */
const gifts = ['C1402'];

/** A product with each of the things that go with it, if the shop has made bundles of them. */
export function listBundles(product: Product): Bundle[] {
  const { kind, variant, price } = product;
  if (!kind.goesWith || variant % 2 === 1) return [];
  const others = listProducts(kind.goesWith);
  const companions = [0, 15, 30].flatMap(step => others[(variant % 10) + step] ?? []);
  const isFree = gifts.includes(kind.goesWith);
  return companions.map(companion => ({
    code: `B-${product.code}-${companion.code}`,
    product,
    companion,
    price: isFree ? price : Math.round((price + companion.price) * 0.9),
    productPrice: isFree ? price : Math.round(price * 90) / 100,
  }));
}

export function findBundle(code: string) {
  const product = findProduct(code.split('-')[1] ?? '');
  return product && listBundles(product).find(bundle => bundle.code === code);
}

export function createBundleRecords(product: Product) {
  return listBundles(product).map(({ code, price, companion }) => ({
    code,
    price: toMoney(price),
    products: [product, companion].map(createProductRecord),
  }));
}
