import type { Money } from './BaseProduct';
import type { SearchProductAttributes } from './SearchProduct';

type ReferencePrices = Pick<
  Partial<SearchProductAttributes>,
  | 'priorPrice'
  | 'priorPriceDiscountPercentageProvider'
  | 'suggestedPrice'
  | 'suggestedDiscountPercentage'
>;

/** As the commerce server knows them. */
export interface ReferencePricesRecord {
  priorPrice?: Money;
  priorPriceLabel?: string;
  priorPriceDiscountPercentage?: string;
  /** Stands in where that one is missing. */
  priorPriceDiscountPercentageProvider?: string;
  originalPrice?: Money;
  originalPriceLabel?: string;
  originalPriceDiscountPercentage?: string;
  originalPriceDiscountPercentageProvider?: string;
}

/** What a price is compared with, in the form of a hit: ready texts, "Prezzo precedente 649,00". */
export function writeReferencePrices(record: ReferencePricesRecord) {
  return {
    priorPrice: writePrice(record.priorPriceLabel, record.priorPrice),
    priorPriceDiscountPercentageProvider:
      record.priorPriceDiscountPercentage || record.priorPriceDiscountPercentageProvider,
    suggestedPrice: writePrice(record.originalPriceLabel, record.originalPrice),
    suggestedDiscountPercentage:
      record.originalPriceDiscountPercentage || record.originalPriceDiscountPercentageProvider,
  };
}

/** Those of any product: a hit has them ready, the commerce server's record has amounts. */
export function readReferencePrices(product: Partial<SearchProductAttributes>): ReferencePrices {
  const record = product as object as ReferencePricesRecord;
  const { priorPrice, priorPriceLabel, originalPrice, originalPriceLabel } = record;
  if (![priorPrice, originalPrice].some(isMoney)) return product;
  return writeReferencePrices({
    ...record,
    // Nobody could tell what an amount without a label stands for.
    priorPrice: priorPriceLabel ? priorPrice : undefined,
    originalPrice: originalPriceLabel ? originalPrice : undefined,
  });
}

/** The reference prices as pairs: what the price was, and how much less it is now. */
export function listReferencePrices(product: object) {
  const prices = readReferencePrices(product);
  return [
    [prices.priorPrice, prices.priorPriceDiscountPercentageProvider],
    [prices.suggestedPrice, prices.suggestedDiscountPercentage],
  ].filter(([text]) => text);
}

function isMoney(price: unknown): price is Money {
  return typeof price === 'object' && price !== null;
}

/**
 * "Prezzo precedente" and "€ 649,00" give "Prezzo precedente 649,00". A product that was found in a
 * list may still have the list's own form of a price that the server doesn't tell.
 */
function writePrice(label = '', price?: unknown) {
  return isMoney(price) ? label + price.formattedValue.replace(/^.*?€/, '') : '';
}
