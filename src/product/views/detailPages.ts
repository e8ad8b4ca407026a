/*
 * Maps the keys of details to page classes, so that a caller can pick one by key and construct it.
 * The map is partial: a key without an entry gives undefined, which a caller has to check before
 * using new.
 */
import { AccessoriesPage } from './AccessoriesPage';
import { DescriptionPage } from './DescriptionPage';
import type { DetailKey } from './details';
import { EnergyEfficiencyPage } from './EnergyEfficiencyPage';
import { FeaturesPage } from './FeaturesPage';
import { FlixMediaPage } from './FlixMediaPage';
import type { ProductDetailPage, ProductDetailPageOptions } from './ProductDetailPage';
import { SizeAndWeightPage } from './SizeAndWeightPage';
import { TechnicalSpecificationsPage } from './TechnicalSpecificationsPage';

/**
 * The table holds classes, not instances, so loading it builds no page.
 */
type PageClass = new (options: ProductDetailPageOptions) => ProductDetailPage;

/** What opens for the key of a detail. */
export const detailPages: Partial<Record<DetailKey, PageClass>> = {
  'info-product': FlixMediaPage,
  features: FeaturesPage,
  description: DescriptionPage,
  dimensions: SizeAndWeightPage,
  accessories: AccessoriesPage,
  specifications: TechnicalSpecificationsPage,
  'energy-efficiency': EnergyEfficiencyPage,
};
