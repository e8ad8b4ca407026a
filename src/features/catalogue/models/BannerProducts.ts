/*
 * Turns the records of the commerce server into products for bundles. Parsing does more than
 * return attributes: it also sets the price, refills the images and teaches each feature to write
 * itself as text. The helpers below find those features and word them.
 */
import { AppCollection } from '#framework';
import { toPlainText, writeDate } from '#shell';
import { BaseProduct } from './BaseProduct';
import { Images } from './Images';
import type { Feature, ProductAttributes } from './ProductAttributes';

/** The record as the server sends it: some fields have another name there. */
export type ProductRecord = ProductAttributes & { title_it?: string; description_it?: string };

/**
 * One object serves both costs of every product, so it must not be changed in place.
 */
const noCost = { currencyIso: 'EUR', formattedValue: '€ 0,00', priceType: 'BUY', value: 0 };

/** A product of the commerce server, as far as a bundle needs it. */
export class BannerProduct extends BaseProduct<ProductAttributes> {
  /**
   * Only declared, because a real field could be reset to undefined after the base constructor has
   * run.
   */
  declare images: Images;

  defaults(): Partial<ProductAttributes> {
    return {
      url: '',
      inWishList: false,
      loyaltyPoints: 0,
      potentialPromotions: [],
      messageOnPDP: [],
      storeService: false,
      flixMediaCode: null,
      homeDeliveryCost: noCost,
      storeDeliveryCost: noCost,
      viewEndPromo: false,
      paypalEnabled: false,
    };
  }

  onInit() {
    super.onInit();
    this.images ??= new Images();
  }

  url() {
    return `${this.composeBaseURL()}/products/${encodeURIComponent(this.get('code'))}`;
  }

  params() {
    return { fields: 'FULL' };
  }

  parse(record: ProductRecord): ProductAttributes {
    const { description_it, ...attributes } = super.parse(record) as ProductRecord;
    // Takes the record as it was sent, not the cleaned attributes.
    this.initPrice(record);
    this.images.refill(attributes.images);
    // Changes the feature objects themselves, so a view can put a feature straight into a text.
    for (const feature of listFeatures(attributes)) feature.toString = () => describe(feature);
    return {
      ...attributes,
      description: attributes.description || description_it,
      mainCategory_it: attributes.mainCategory_it || attributes.mainCategory?.name,
      promotionTitle: toPlainText(attributes.promotionTitle),
      promotionEndDateDisplay: writeDate(attributes.promotionEndDate),
    };
  }
}

export class BannerProducts extends AppCollection<BannerProduct> {
  preinitialize() {
    // Set before the constructor handles its records; a class field would come too late for them.
    this.model = BannerProduct;
  }
}

/**
 * Null lists at the top have become undefined in the base parse, so the defaults apply. Nested
 * ones have not, hence the fallback for features.
 */
function listFeatures({ topAttributes = [], classifications = [] }: ProductAttributes) {
  return [...topAttributes, ...classifications.flatMap(({ features }) => features ?? [])];
}

/**
 * Only the first value counts: "1.5" with the unit "kg" gives "1.5 kg". Without a unit, the last
 * trim removes the space that join leaves.
 */
function describe({ featureValues, featureUnit }: Feature) {
  const first = featureValues?.[0];
  if (!first) return '';
  return [first.value, featureUnit?.symbol]
    .map(text => toPlainText(text).trim())
    .join(' ')
    .trim();
}
