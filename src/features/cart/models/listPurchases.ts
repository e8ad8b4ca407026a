import type { Money } from '../../catalogue/models/BaseProduct';
import type { ActiveServiceRecord } from './CartEntryServices';

type Amount = Pick<Money, 'currencyIso' | 'value'>;

/** A product of a cart or an order, with what the server tells of its line. */
interface PurchaseRecord {
  quantity?: number;
  product?: { code?: string; price?: Amount };
  /** Of one piece, and of all. Discounts have a row of their own wherever there is a sum. */
  basePrice?: Amount;
  totalPrice?: Amount;
  activeServices?: ActiveServiceRecord[];
  /** What was chosen from the bundles of the product. */
  accordionEntries?: PurchaseRecord[];
}

/**
 * Each product that was bought with a line, with its own price and services: the server keeps what
 * was chosen from bundles inside of the line.
 */
export function separatePurchases<Line extends PurchaseRecord>(line: Line) {
  const { accordionEntries = [], ...own } = line;
  const chosen = accordionEntries.flatMap(({ product, quantity = 0, ...entry }) => {
    if (!product) return [];
    const basePrice = { currencyIso: 'EUR', value: 0, ...product.price };
    const totalPrice = { ...basePrice, value: basePrice.value * quantity };
    return { ...entry, product, quantity, basePrice, totalPrice };
  });
  return [own, ...chosen] as Line[];
}

/** All that was bought, product by product, in whichever ways the pieces of each were chosen. */
export function listPurchases<Line extends PurchaseRecord>(lines: Line[]) {
  const purchases: Line[] = [];
  for (const line of lines.flatMap(separatePurchases)) {
    const code = line.product?.code;
    const known = purchases.findIndex(({ product }) => code && product?.code === code);
    if (known < 0) purchases.push(line);
    else purchases[known] = join(purchases[known]!, line);
  }
  return purchases;
}

function join<Line extends PurchaseRecord>(one: Line, other: Line): Line {
  const { quantity = 0, totalPrice, activeServices = [] } = other;
  return {
    ...one,
    quantity: (one.quantity ?? 0) + quantity,
    totalPrice: {
      ...one.totalPrice,
      value: (one.totalPrice?.value ?? 0) + (totalPrice?.value ?? 0),
    },
    activeServices: [...(one.activeServices ?? []), ...activeServices],
  };
}
