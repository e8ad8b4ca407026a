/*
 * Maps the name of each part of a product's page to a function that builds its view, and arranges
 * those names in columns for two layouts. The table comes first: its keys give the type of the
 * names, their list and, through that list, the single column of the small layout. The columns
 * hold names alone, so a view comes into being only when its function is called with the options.
 */
import type { BaseView } from '#framework';
import { BundlesView } from './BundlesView';
import { FeaturesInfo } from './FeaturesInfo';
import { ProductDeliveryView } from './ProductDeliveryView';
import { ProductFreePromoView } from './ProductFreePromoView';
import { ProductGalleryView } from './ProductGalleryView';
import { ProductInformationView } from './ProductInformationView';
import { ProductInstalmentsView } from './ProductInstalmentsView';
import { ProductMenuView } from './ProductMenuView';
import { ProductOfferView } from './ProductOfferView';
import { ProductPriceView } from './ProductPriceView';
import { ProductPromotionsView } from './ProductPromotionsView';
import { type ProductPurchaseOptions, ProductPurchaseView } from './ProductPurchaseView';
import { ProductRecommendationsView } from './ProductRecommendationsView';
import { ProductTitleView } from './ProductTitleView';
import { ProductToolsView } from './ProductToolsView';

export type Layout = 'small' | 'large';

export interface SectionOptions extends ProductPurchaseOptions {
  layout: Layout;
}

/** The parts of a product's page, from top to bottom. */
export const sections = {
  // The order of the entries counts, as the small layout follows it. A new entry joins that layout
  // by itself, but the large one only once its name is written into `columns`: `menu`, for
  // example, stands in the small one alone.
  title: options => new ProductTitleView(options),
  promotions: options => new ProductPromotionsView(options),
  gallery: options => new ProductGalleryView(options),
  price: options => new ProductPriceView(options),
  tools: options => new ProductToolsView(options),
  features: options => new FeaturesInfo(options),
  offer: options => new ProductOfferView(options),
  purchase: options => new ProductPurchaseView(options),
  instalments: options => new ProductInstalmentsView(options),
  freePromo: options => new ProductFreePromoView(options),
  delivery: options => new ProductDeliveryView(options),
  information: options => new ProductInformationView(options),
  menu: options => new ProductMenuView(options),
  bundles: options => new BundlesView(options),
  recommendations: options => new ProductRecommendationsView(options),
} satisfies Record<string, (options: SectionOptions) => BaseView>;

/**
 * These stay literal names, because `satisfies` checks the table without widening its keys to
 * `string`.
 */
export type SectionName = keyof typeof sections;

/**
 * `Object.keys` is typed as `string[]`, hence the cast. It gives such names in the order in which
 * they are written above.
 */
export const sectionNames = Object.keys(sections) as SectionName[];

/** What the list knew already stands when the page comes in. */
export const firstSections: SectionName[] = ['title', 'promotions', 'gallery', 'price'];

/** The columns in which they stand: each of a tablet's two scrolls by itself. */
export const columns: Record<Layout, SectionName[][]> = {
  small: [sectionNames.filter(name => name !== 'tools' && name !== 'features')],
  large: [
    [...firstSections, 'offer', 'freePromo', 'bundles', 'recommendations'],
    ['tools', 'features', 'purchase', 'instalments', 'delivery', 'information'],
  ],
};
