import type { CheckoutProduct, OrderedProduct } from '../../../shell/analytics';
import { Product } from '../../catalogue/models/Product';
import { days, difference, number, text } from './values';

type Item = Record<string, unknown>;

export const EURO = { currency: 'EUR' };

/** A product as lists, pages and cart tell of it. */
export function describeProduct(product: Partial<OrderedProduct> = {}): Item {
  return {
    item_id: product.id,
    item_brand: product.brand,
    item_name: product.name,
    item_category: product.category,
    price: number(product.price),
    ...describeOffer(product),
    giorni_scadenza_promo: countDays(product.promotionEndDate),
    estimate_max_pre_address: days(product.leadTimeMax) || '',
    estimate_max_post_address: '',
  };
}

/** A product on its way to an order. */
export function describeOrderedProduct(product: Partial<OrderedProduct>): Item {
  return {
    ...describeProduct(product),
    ...EURO,
    discount: difference(product.originalPrice, product.price),
    coupon: product.promo,
    quantity: number(product.quantity),
  };
}

/** A product as the server's own record tells of it, in the cart. */
function describeRecord(record: CheckoutProduct): Item {
  return {
    item_id: record.code,
    item_brand: record.manufacturer,
    item_name: record.name,
    item_category: record.mainCategory_it,
    quantity: number(record.quantity),
  };
}

/** A line of the cart with its prices, while the shopper chooses how it is delivered. */
export function describePricedRecord(record: CheckoutProduct): Item {
  const { originalPrice, price } = readPrices(record);
  return {
    ...describeRecord(record),
    ...EURO,
    price: number(price?.originalValue),
    discount: difference(originalPrice?.value, price?.originalValue),
    coupon: readFields(record).promo,
    item_stock: record.stock?.stockLevelStatus ?? '',
    full_price: number(originalPrice?.value),
  };
}

/** A line of an order that will be collected. */
export function describeCollectedRecord(record: CheckoutProduct): Item {
  const { price } = readPrices(record);
  const { originalPrice, priorPrice, promo, promotionTitle } = readFields(record);
  return {
    ...describeRecord(record),
    price: price ? price.discountedValue || price.originalValue : number(record.originalValue),
    discount: difference(price?.originalValue, price?.discountedValue),
    full_price_listino: originalPrice || '',
    full_price_precedente: priorPrice || '',
    extra_sconto: promo || promotionTitle || '',
    ...estimateDelivery(record),
    item_stock: record.stock?.stockLevelStatus ?? record.stockLevelStatus ?? '',
  };
}

/** A line of an order that is delivered. */
export function describeDeliveredRecord(record: CheckoutProduct): Item {
  const { price } = readPrices(record);
  return {
    ...describeRecord(record),
    price: price?.discountedValue || price?.originalValue,
    discount: discountOf(record),
    ...describeOffer(analyse(record)),
    ...estimateDelivery(record),
  };
}

/** A line of an order once all is chosen. */
export function describeConfirmedRecord(record: CheckoutProduct): Item {
  const { originalPrice, price } = readPrices(record);
  return {
    ...describeRecord(record),
    ...EURO,
    item_name: record.title || record.name,
    price: record.originalValue || number(price?.discountedValue) || number(price?.originalValue),
    discount: difference(originalPrice?.value, price?.originalValue),
    coupon: text(readFields(record).promo),
    ...describeOffer(analyse(record)),
    giorni_scadenza_promo: countDays(record.promotionEndDate),
    ...estimateDelivery(record),
  };
}

/** Difference of the full price and what is paid; a record's prices may be records themselves. */
export function discountOf(record: CheckoutProduct) {
  const { originalPrice, price } = readPrices(record);
  return difference(originalPrice?.value, price?.discountedValue || price?.originalValue);
}

function describeOffer(product: Partial<OrderedProduct>): Item {
  return {
    full_price_listino: product.originalPrice || '',
    full_price_precedente: product.priorPrice || '',
    extra_sconto: product.promo || product.promotionTitle || '',
    item_stock: product.stockLevelStatus ?? '',
  };
}

function estimateDelivery({ leadTimeMax, updatedLeadTimeMax }: CheckoutProduct): Item {
  return {
    estimate_max_pre_address: days(leadTimeMax) ?? '',
    estimate_max_post_address: days(updatedLeadTimeMax) ?? '',
  };
}

/** The service takes 0 days for nothing, unless they are a text. */
function countDays(date?: string) {
  const left = days(date);
  return left === 0 ? '0' : (left ?? '');
}

function analyse(record: CheckoutProduct) {
  return new Product(record as object, { parse: true }).toAnalytics();
}

interface RecordPrices {
  price?: { originalValue?: number; discountedValue?: number };
  originalPrice?: { value?: number };
}

/** The server's record has more than the product keeps of it. */
function readPrices(record: CheckoutProduct) {
  return record as RecordPrices;
}

function readFields(record: CheckoutProduct) {
  return record as Partial<
    Record<'originalPrice' | 'priorPrice' | 'promo' | 'promotionTitle', unknown>
  >;
}
