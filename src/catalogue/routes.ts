/*
 * Gathers the catalogue's page classes, loaders, checks and openers in one object, so that routing
 * code can reach them without knowing the modules behind them. Most entries are passed on as they
 * are. The two written as arrow functions read the shared context only when called, so this object
 * can be built before the category index and the search client exist.
 */
import { context } from '../framework';
import { categoryPage, openCategoryPage } from './controllers/categories';
import {
  checkUrlIsAlgoliaQuery,
  fetchCanvasCodesAndWait,
  fetchManufacturerNamesAndWait,
  isCanvasCode,
  isCanvasPath,
  listManufacturerNames,
} from './controllers/loadFromAlgolia';
import {
  offerPage,
  openCanvasPage,
  openCavasUrlPage,
  openProductPage,
  openProductsPage,
  openSearchProductsPage,
  productPage,
  productsPage,
  searchProductsPage,
} from './controllers/products';
import type { SearchRequest } from './models/SearchProducts';

/** What the addresses of the app and of the web site need of the catalogue, by the names there. */
export const catalogueRoutes = {
  categoryPage,
  offerPage,
  productPage,
  productsPage,
  searchProductsPage,

  fetchCanvasCodesAndWait,
  fetchManufacturerNamesAndWait,
  // The path must be spelled as Category.parse builds it, from slugs with a leading slash:
  // "/reti-e-connettivita" for a first-level category. The root is not in the index, so it gives
  // undefined like an unknown path.
  findCategory: (path: string) => context.categoriesIndexByUrl.get(path),
  listManufacturerNames,
  isCanvasPath,
  isCanvasCode,
  checkUrlIsAlgoliaQuery,
  getFiltersFromQueryString: (address: string): SearchRequest =>
    context.algolia.getFiltersFromQueryString(address),

  openCategoryPage,
  openProductsPage,
  openSearchProductsPage,
  openCanvasPage,
  openCavasUrlPage,
  openProductPage,
};
