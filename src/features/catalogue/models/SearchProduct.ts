import { type AnalyticsOptions, BaseProduct, type BaseProductAttributes } from './BaseProduct';

export interface SearchProductAttributes extends BaseProductAttributes {
  objectID?: string;
  /** The number of its barcode. */
  ean?: string;
  currency?: string;
  currencyIso?: string;
  originalPrice?: number;
  /** What the shopper pays, when that is less. */
  discountedPrice?: number;
  discountPercentage?: number;
  crossedOutPriceDiscountPercentage?: number;
  /** Ready texts, such as "Prezzo precedente 499,00". */
  priorPrice?: string;
  crossedOutPrice?: string;
  suggestedPrice?: string;
  priorPriceDiscountPercentageProvider?: string;
  suggestedDiscountPercentage?: string;
  /** Whether the maker has paid for its place. */
  sponsored?: boolean;
}

/** A product as the hosted search describes it. */
export class SearchProduct extends BaseProduct<SearchProductAttributes> {
  parse(hit: SearchProductAttributes & { productUrl_it?: string }) {
    this.initPrice(hit, 'algolia');
    const { productUrl_it: url = hit.url, ...attributes } = hit;
    return super.parse({ ...attributes, url });
  }

  /** The record that a `Product` is made from. Agreed name. */
  toProduct() {
    return this.toJSON();
  }

  toAnalytics(options?: AnalyticsOptions) {
    const [category] = this.get('categoryNames_it') ?? [];
    return {
      ...super.toAnalytics(options),
      firstLevelCategory: category?.lvl1,
      secondLevelCategory: category?.lvl2,
      productAdsId: this.get('productAdsId'),
    };
  }
}
