export * from './controllers/algolia';
export {
  categoryPage,
  fetchCategories,
  load as loadCategories,
  openCategoryPage,
} from './controllers/categories';
export * from './controllers/products';
export { AdServer } from './models/AdServer';
export { Algolia } from './models/Algolia';
export type { AnalyticsOptions, Money, ProductAnalytics } from './models/BaseProduct';
export { Bundle, Bundles } from './models/Bundles';
export { Categories, Category } from './models/Category';
export { type Facet, Facets } from './models/Facets';
export { type FacetValue, FacetValues } from './models/FacetValues';
export type { FilterMap, PriceRange } from './models/filters';
export { HybrisAlgoliaFilterFacets } from './models/HybrisAlgoliaFilterFacets';
export { type Image, Images } from './models/Images';
export { Product, Products } from './models/Product';
export type { Feature, ProductAttributes } from './models/ProductAttributes';
export { SearchProduct } from './models/SearchProduct';
export { SearchProducts, type SearchRequest, type Sort } from './models/SearchProducts';
export { toPlainText } from './models/toPlainText';
export { catalogueRoutes } from './routes';
export { ProductsListItemView } from './views/ProductsListItemView';
export { ProductsPage } from './views/ProductsPage';
export { SearchPage } from './views/SearchPage';
