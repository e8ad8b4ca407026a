import { createProductRecord } from '../catalogue/assortment/productRecord.ts';
import type { Cart, Line } from './carts.ts';
import { describeSums, getUnitPrice, writeCents } from './sums.ts';

/** A cart as the commerce server tells it. */
export function createCartRecord(cart: Cart) {
  const { code, guid, lines } = cart;
  return {
    code,
    guid,
    entries: lines.map(createLineRecord),
    totalUnitCount: lines.reduce((sum, { quantity }) => sum + quantity, 0),
    productEntryNumber: lines.length,
    totalItems: lines.length,
    ...describeSums(cart),
  };
}

function createLineRecord({ product, quantity }: Line, entryNumber: number) {
  const price = getUnitPrice(product);
  return {
    entryNumber,
    quantity,
    product: createProductRecord(product),
    basePrice: writeCents(price),
    totalPrice: writeCents(price * quantity),
  };
}
