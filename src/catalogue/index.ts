export * from './controllers/categories';
export { explainStock } from './controllers/explainStock';
export * from './controllers/openProduct';
export * from './controllers/openProductList';
export * from './controllers/products';
export { fetchAllHybrisAlgoliaFilterFacets } from './models/HybrisAlgoliaFilterFacets';
export { PriceMessageView } from './views/PriceMessageView';
export { ProductsListItemView } from './views/ProductsListItemView';
export { ProductsPage } from './views/ProductsPage';
export { PrudSysProductToProductsView } from './views/PrudSysProductToProductsView';
export { QuickSearchView } from './views/QuickSearchView';

/** No list waits for the first page of the search tab. */
export const loadSearchPage = async () => (await import('./views/SearchPage')).SearchPage;
