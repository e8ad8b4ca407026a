import { findProduct, listProducts } from './catalogue.ts';
import { toMoney } from './money.ts';
import type { Product } from './product.ts';
import { createProductRecord } from './productRecord.ts';

/** Two products at one price: what each costs alone, less a tenth. */
export interface Bundle {
  code: string;
  price: number;
  products: Product[];
}

/** A product with something that goes with it, if the shop has made a bundle of them. */
export function findBundle(code: string): Bundle | undefined {
  const product = findProduct(code.replace(/^B-/, ''));
  if (!product?.kind.goesWith || product.variant % 2 === 1) return undefined;
  const companion = listProducts(product.kind.goesWith)[product.variant % 10]!;
  const price = Math.round((product.price + companion.price) * 0.9);
  return { code, price, products: [product, companion] };
}

export function createBundleRecords(product: Product) {
  const bundle = findBundle(`B-${product.code}`);
  if (!bundle) return [];
  const { code, price, products } = bundle;
  return [{ code, price: toMoney(price), products: products.map(createProductRecord) }];
}
