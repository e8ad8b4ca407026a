import { AppModel, device, env, Price } from '#framework';
import { getParentCategoryId, type NotificationOptions, toPlainText } from '#shell';
import type { ProductAnalytics } from '../../../shell/analytics';
import { getPictureAddress } from './Images';

export type StockStatus = 'inStock' | 'lowStock' | 'noStock' | 'outOfStock';

export interface Money {
  currencyIso: string;
  formattedValue: string;
  priceType: string;
  value: number;
}

export interface CategoryRecord {
  code: string;
  name: string;
}

/** A path in the category tree, by codes or by names: "C", "C3", "C31", "C3109". */
export interface CategoryLevels {
  lvl0?: string;
  lvl1?: string;
  lvl2?: string;
  lvl3?: string;
}

export interface PictureRecord {
  url?: string;
}

export interface BaseProductAttributes {
  code: string;
  /** Plain text. */
  title: string;
  /** The path on the web site. */
  url: string;

  /** The path of the main picture. */
  imageUrl?: string;
  picture?: PictureRecord;
  thumb?: PictureRecord;
  primaryPromotionThumbnail?: string;
  energyIcon?: string;

  stockLevelStatus?: StockStatus;
  stock?: { stockLevelStatus?: StockStatus; stockLevel?: number };
  preOrder?: boolean;
  /** When the pre-order ends. */
  preOrderUntil?: string;

  originalPrice?: Money | number | string;
  priorPrice?: Money | string;
  crossedOutPrice?: Money | string;
  chipLabel?: string;

  newProduct?: boolean | number;
  hasPromotion?: boolean | number;
  promotionTitle?: string;
  primaryPromotion?: string;
  primaryPromotionTitle?: string;
  /** From 0 to 10. */
  reviewRatings?: number;

  mainCategory?: CategoryRecord;
  mainCategory_it?: string;
  categories?: (CategoryRecord | CategoryLevels)[];
  categoryNames_it?: CategoryLevels[];
  manufacturer?: string;
  manufacturerName?: string;
  brandNames?: CategoryLevels[];

  /** The models for the augmented reality of iOS and Android. */
  arkit?: string;
  arcore?: string;

  /** The list in which the trackers see it. */
  itemListName?: string;
  /** The number of a sponsored product at the ad server. */
  productAdsId?: string;
}

export interface AnalyticsOptions {
  /** Tells the place in the list. */
  position?: boolean;
  /** The place in the list, counted from 0, for a product that is no longer in it. */
  currentProductIndex?: number;
  list?: string;
  screenName?: string;
}

/** Why nobody can buy a product that has none. */
export const NO_PRICE = 'Questo prodotto non ha ancora un prezzo: per ora non si può acquistare.';

/** What every screen asks of a product, whether the search or the commerce server knows it. */
export class BaseProduct<
  Attributes extends BaseProductAttributes = BaseProductAttributes,
> extends AppModel<Attributes> {
  declare price: Price;

  preinitialize() {
    this.idAttribute = 'code';
  }

  onInit() {
    this.price ??= new Price();
  }

  parse(record: Attributes & { title_it?: string }): Attributes {
    const { title_it, ...attributes } = withoutNulls(super.parse(record));
    const hasAR = attributes.arkit || attributes.arcore;
    return {
      ...attributes,
      ...(!hasAR && env.AR_STATIC_MODELS[attributes.code]),
      title: toPlainText(title_it ?? attributes.title),
    };
  }

  toJSON() {
    return { ...this.attributes, price: this.price.toJSON() };
  }

  getProductImage() {
    const { imageUrl, picture, thumb } = this.attributes;
    return getPictureAddress(imageUrl || picture?.url || thumb?.url);
  }

  getPrimaryPromoImage() {
    return getPictureAddress(this.attributes.primaryPromotionThumbnail);
  }

  getEnergyIcon() {
    return getPictureAddress(this.attributes.energyIcon);
  }

  stock() {
    return this.get('stockLevelStatus') ?? this.get('stock')?.stockLevelStatus;
  }

  isInStock() {
    return ['inStock', 'lowStock'].includes(this.stock()!);
  }

  /** Before its record has come, it seems to have none. */
  hasPrice() {
    return this.price.getSellingPrice() > 0;
  }

  /** What has no price can only be looked at, however many there are. */
  isForSale() {
    return this.isInStock() && this.hasPrice();
  }

  isPreOrder() {
    const { preOrder, preOrderUntil } = this.attributes;
    return Boolean(preOrder) && (!preOrderUntil || isFuture(preOrderUntil));
  }

  /** Whether it can be looked at in augmented reality. */
  hasAR() {
    return Boolean(this.get(device.isAndroid() ? 'arcore' : 'arkit'));
  }

  /** The code of its deepest category, such as "C3109". */
  getCategoryId() {
    const { mainCategory, categories = [] } = this.attributes;
    if (mainCategory) return mainCategory.code;
    const [first] = categories;
    if (first && !isCategory(first)) return getDeepestLevel(first);
    const category = categories.filter(isCategory).findLast(({ code }) => code.startsWith('C'));
    return category?.code ?? null;
  }

  /** The code of its first-level category, such as "C3". */
  getMainCategoryId() {
    const { mainCategory, categories = [] } = this.attributes;
    if (mainCategory) return getParentCategoryId(mainCategory.code);
    return (categories[0] as CategoryLevels | undefined)?.lvl1 ?? null;
  }

  getCategories(): CategoryRecord[] {
    const { mainCategory, categories = [] } = this.attributes;
    if (mainCategory) return [mainCategory];
    return categories.map(category =>
      isCategory(category) ? category : { code: getDeepestLevel(category), name: '' },
    );
  }

  belongsToCategory(code: string) {
    return this.getCategories().some(category => category.code === code);
  }

  toAnalytics(options: AnalyticsOptions = {}): ProductAnalytics {
    const { attributes } = this;
    return {
      id: this.get('code'),
      name: this.get('title'),
      itemListName: attributes.itemListName,
      price: this.price.getSellingPrice(),
      originalPrice: readAmount(attributes.originalPrice),
      priorPrice: readAmount(attributes.priorPrice),
      category: attributes.mainCategory_it,
      brand: this.getBrand(),
      stockLevelStatus: attributes.stock?.stockLevelStatus ?? attributes.stockLevelStatus,
      inStock: this.stock(),
      promo: attributes.primaryPromotionTitle,
      promotionTitle: attributes.promotionTitle || attributes.primaryPromotion,
      position: this.getPosition(options),
      list: options.list,
      screenName: options.screenName,
    };
  }

  /** How the notice about it looks once it was added to the cart. */
  toNotification(): NotificationOptions {
    return { view: 'NotificationAddToCartView', externalModel: this };
  }

  private getBrand() {
    const { manufacturer, manufacturerName, brandNames = [] } = this.attributes;
    const brand = brandNames.find(({ lvl0 }) => lvl0 === 'Brands');
    return manufacturer || manufacturerName || brand?.lvl1;
  }

  private getPosition({ position, currentProductIndex }: AnalyticsOptions) {
    if (currentProductIndex) return currentProductIndex + 1;
    if (!position) return undefined;
    return (this.collection?.indexOf(this) ?? 0) + 1;
  }
}

/** Not every browser reads a time zone without a colon, such as "+0000". */
function isFuture(date: string) {
  return Date.parse(date.replace(/([+-]\d\d)(\d\d)$/, '$1:$2')) > Date.now();
}

/** Whatever the server leaves null, a list or a text, is the same to the app as a missing one. */
function withoutNulls<Fields extends object>(record?: Fields | null) {
  const fields = Object.entries(record ?? {}).map(([name, value]) => [name, value ?? undefined]);
  return Object.fromEntries(fields) as Fields;
}

function isCategory(category: CategoryRecord | CategoryLevels): category is CategoryRecord {
  return 'code' in category;
}

/** The end of a path in the category tree. */
export function getDeepestLevel({ lvl0 = '', lvl1, lvl2, lvl3 }: CategoryLevels = {}) {
  return lvl3 ?? lvl2 ?? lvl1 ?? lvl0;
}

/** Some records hold an amount, others a text such as "Prezzo precedente 499,00". */
function readAmount(price: Money | number | string | undefined) {
  if (typeof price === 'object') return price.value;
  return typeof price === 'string' ? price.replace('Prezzo precedente ', '') : price;
}
