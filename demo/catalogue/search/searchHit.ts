/*
 * Turns a product into the flat record that a search gives back, and from which facets and numeric
 * filters are read. The base record comes first, then fields for search and price, and last the
 * features and the product's own record, which win over earlier fields of the same name.
 */
import type { SearchProductAttributes } from '../../../src/features/catalogue/models/SearchProduct';
import { createBaseRecord, getWebPath } from '../assortment/baseRecord.ts';
import { formatDiscount, formatMoney, getDiscount } from '../assortment/money.ts';
import type { Product } from '../assortment/product.ts';

export type SearchHit = ReturnType<typeof createSearchHit>;

/** A product as the hosted search knows it. Its features are fields of it, such as "ram". */
export function createSearchHit(product: Product) {
  const { code, price, stock, kind, group, department } = product;
  const base = createBaseRecord(product);
  // A field may be undefined, such as facetAvailability when the stock is neither inStock nor
  // lowStock. The index skips such fields when it gathers facets, so the product is not counted
  // there.
  return {
    ...base,
    objectID: code,
    ean: product.ean,
    title_it: product.title,
    productUrl_it: getWebPath(product),
    categories: [{ lvl0: 'C', lvl1: department.code, lvl2: group.code, lvl3: kind.code }],
    mainCategory_it: kind.name,
    brands: [{ lvl0: 'Brands', lvl1: product.brand }],
    newProduct: Number(product.isNew),
    reviewRatings: 2 * product.rating, // of 10
    primaryPromotionTitle: base.promotionTitle,
    ...describePrice(product),

    facetPrice: price,
    facetAvailability: ['inStock', 'lowStock'].includes(stock) ? 'Disponibili' : undefined,
    facetPromotion: base.promotionTitle && 'In promozione',
    ...Object.fromEntries(product.features.map(({ name, text }) => [name, text])),
    ...(product.record as object),
  } satisfies Partial<SearchProductAttributes> & Record<string, unknown>;
}

/**
 * Spreading undefined adds nothing, so the texts for a price appear only if the product has that
 * price. With a price of 80 and a suggested price of 100, originalPrice is 100 and discountedPrice
 * is 80. Without a suggested price they are 80 and 0.
 */
function describePrice({ price, suggestedPrice, priorPrice, isCrossedOut }: Product) {
  const originalPrice = suggestedPrice ?? price;
  return {
    currency: '€',
    currencyIso: 'EUR',
    originalPrice,
    discountedPrice: suggestedPrice ? price : 0,
    discountPercentage: getDiscount(price, originalPrice),
    ...(suggestedPrice && {
      suggestedPrice: `Prezzo di listino ${formatMoney(suggestedPrice).replace('€ ', '')}`,
      suggestedDiscountPercentage: formatDiscount(price, suggestedPrice),
    }),
    ...(priorPrice && {
      priorPrice: `Prezzo precedente ${formatMoney(priorPrice).replace('€ ', '')}`,
      priorPriceDiscountPercentageProvider: formatDiscount(price, priorPrice),
    }),
    ...(isCrossedOut && {
      crossedOutPrice: formatMoney(originalPrice),
      crossedOutPriceDiscountPercentage: getDiscount(price, originalPrice),
    }),
  };
}
