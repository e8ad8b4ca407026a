export * from './controllers/categories';
export { describeStock, explainStock } from './controllers/explainStock';
export * from './controllers/openProduct';
export * from './controllers/openProductList';
export * from './controllers/products';
export { fetchAllHybrisAlgoliaFilterFacets } from './models/HybrisAlgoliaFilterFacets';
export { PriceMessageView } from './views/PriceMessageView';
export { ProductsListItemView } from './views/ProductsListItemView';
export { ProductsPage } from './views/ProductsPage';
export { QuickSearchView } from './views/QuickSearchView';

// No list waits for these.
export const loadCompareBar = () => import('./views/AppCompareBarView');
/**
 * Resolves to the whole module, so the caller picks the view from it. Repeated calls share one
 * loaded module.
 */
export const loadRecommendations = () => import('./views/PrudSysProductToProductsView');
/**
 * Unwraps the class, so the caller can construct the page directly. A failed load rejects the
 * promise.
 */
export const loadSearchPage = async () => (await import('./views/SearchPage')).SearchPage;
