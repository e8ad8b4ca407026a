import type { BaseProductAttributes, CategoryRecord, Money } from './BaseProduct';
import type { ImageRecord } from './Images';

/** A fact about a product, such as the size of its screen. */
export interface Feature {
  name: string;
  code?: string;
  featureValues?: { value: string }[];
  featureUnit?: { symbol?: string };
  /** Whether the comparison shows it. */
  comparable?: boolean;
  /** The value with its unit: "55 pollici". */
  toString(): string;
}

/** The product record of the commerce server. Lists, carts and orders know only a part of it. */
export interface ProductAttributes extends BaseProductAttributes {
  /** Markup. */
  description?: string;
  thumbnailUrl?: string;
  highPicture?: { url: string };
  images?: ImageRecord[];
  energyIconImages?: ImageRecord[];
  energyLabelImages?: ImageRecord[];

  isDiscounted?: boolean;
  discountPercentuage?: number | string;
  originalPrice?: Money;
  originalPriceLabel?: string;
  originalPriceDiscountPercentage?: string;
  originalPriceDiscountPercentageProvider?: string;
  priorPrice?: Money;
  priorPriceLabel?: string;
  priorPriceDiscountPercentage?: string;
  priorPriceDiscountPercentageProvider?: string;
  crossedOutPrice?: Money;
  crossedOutPriceDiscountPercentage?: number;
  /** Puts a "*" beside the crossed-out price. */
  includedOmnibus?: boolean;
  /** When a price for a limited time begins and ends. */
  priceStartDate?: string;
  priceEndDate?: string;
  priceCalculationLabel?: string;

  showPersonalisedMessageForPreOrder?: boolean;
  personalisedMessageForPreOrder?: string;
  /** The earliest and the latest day of a delivery to the home. */
  leadTimeMin?: string;
  leadTimeMax?: string;
  homeDeliveryCost: Money;
  storeDeliveryCost: Money;
  freeShipping?: boolean;

  promotionName?: string;
  promotionEndDate?: string;
  /** Such as "24/12/2026". */
  promotionEndDateDisplay?: string;
  viewEndPromo: boolean;
  potentialPromotions: { title?: string }[];
  /** Markup. */
  messageOnPDP: string[];
  freePromoHtml?: string;
  urlForFreePromoHtml?: string;
  loyaltyPoints: number;

  /** Used where `reviewRatings` is missing. */
  productReviewAvgRating?: number;
  numberOfReviews?: number;
  rate?: number;

  firstLevelCategory?: string | CategoryRecord;
  secondLevelCategory?: string | CategoryRecord;
  /** The offers that it belongs to. */
  canvas?: { code: string }[];

  topAttributes?: Feature[];
  classifications?: { name: string; features?: Feature[] }[];
  /** Addresses of documents. */
  energyLabels?: string[];
  productFiches?: string[];
  manuals?: string[];

  /** Records of the bundles that it is part of. */
  bundles?: object[];
  /** The address of the only bundle with which it is sold. */
  urlProductSellableOnlyOnBundleAPP?: string;
  /** A service that is performed in a store. */
  storeService: boolean;

  /** The three numbers by which the rich-content service knows it. */
  flixmediaCodeDistributor?: string;
  productEan?: string;
  flixMediaCode: string | null;

  klarnaEnabled?: boolean;
  paypalEnabled: boolean;
  applePayEnabled?: boolean;
  inWishList: boolean;

  /** Of a product in the cart. */
  encryptActive?: boolean;
  bundleAfterChoicePrice?: Money;
  bundleAfterChoiceLabel?: string;
  bundlePriceDiscountLabel?: string;
  bundlePriceDiscountPercentage?: string;
  /** Of a product in an order. */
  returnMessage?: string;

  /** The store that was chosen to collect it, for the trackers. */
  analyticsDimmensionStoreCodeForDeliveryStore?: string;
  /** For the message that it is back. */
  productCode?: string;
  email?: string;
}
