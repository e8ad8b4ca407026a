import { toMoney } from '../catalogue/assortment/money.ts';
import type { Product } from '../catalogue/assortment/product.ts';
import type { Cart } from './carts.ts';

/** Amounts are added up in cents: 0.1 + 0.2 is more than 0.3. */
export function toCents(euros: number) {
  return Math.round(euros * 100);
}

export function writeCents(cents: number) {
  return toMoney(cents / 100);
}

export function getUnitPrice({ price }: Product) {
  return toCents(price);
}

export function describeSums({ lines }: Cart) {
  const products = lines.reduce(
    (sum, { product, quantity }) => sum + getUnitPrice(product) * quantity,
    0,
  );
  return {
    subTotal: writeCents(products),
    productSubTotal: writeCents(products),
    totalPriceForCart: writeCents(products),
    totalPrice: writeCents(products),
  };
}
