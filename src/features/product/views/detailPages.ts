/*
 * Links each key of a detail to the page class that shows it, so that an opener needs the key and
 * the common options alone. Because the record is typed by DetailKey, a key added in details.ts
 * doesn't compile until it has a page here.
 */
import { AccessoriesPage } from './AccessoriesPage';
import { DescriptionPage } from './DescriptionPage';
import type { DetailKey } from './details';
import { EnergyEfficiencyPage } from './EnergyEfficiencyPage';
import { FeaturesPage } from './FeaturesPage';
import { FlixMediaPage } from './FlixMediaPage';
import type { ProductDetailPage, ProductDetailPageOptions } from './ProductDetailPage';
import { ReviewsPage } from './ReviewsPage';
import { SizeAndWeightPage } from './SizeAndWeightPage';
import { TechnicalSpecificationsPage } from './TechnicalSpecificationsPage';

/**
 * The pages share this constructor shape; a page such as ReviewsPage passes its own title to the
 * base class.
 */
type PageClass = new (options: ProductDetailPageOptions) => ProductDetailPage;

/** What opens for the key of a detail. */
export const detailPages: Record<DetailKey, PageClass> = {
  'info-product': FlixMediaPage,
  features: FeaturesPage,
  description: DescriptionPage,
  dimensions: SizeAndWeightPage,
  accessories: AccessoriesPage,
  specifications: TechnicalSpecificationsPage,
  review: ReviewsPage,
  'energy-efficiency': EnergyEfficiencyPage,
};
