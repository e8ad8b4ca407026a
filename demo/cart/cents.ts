import { toMoney } from '../catalogue/assortment/money.ts';
import type { Product } from '../catalogue/assortment/product.ts';

/** All amounts of a cart are in cents until they are written: 0.1 + 0.2 euro is more than 0.3. */
export function toCents(euros: number) {
  return Math.round(euros * 100);
}

export function writeCents(cents: number) {
  return toMoney(cents / 100);
}

export function getPrice({ price }: Product) {
  return toCents(price);
}

/** Numbers, or what each item is worth. */
export function addUp<Item>(items: Item[], getAmount: (item: Item) => number = Number) {
  return items.reduce((sum, item) => sum + getAmount(item), 0);
}

/** In proportion to these weights: the parts make up the amount to the cent. */
export function divide(amount: number, weights: number[]) {
  let rest = amount;
  let restOfWeights = addUp(weights);
  return weights.map(weight => {
    const part = restOfWeights > 0 ? Math.round((rest * weight) / restOfWeights) : rest;
    rest -= part;
    restOfWeights -= weight;
    return part;
  });
}
