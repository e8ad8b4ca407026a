import type { Context, Next } from '#framework';
import { fetchCategories } from '../models/loadCategories';
import { openProductPage } from './openProduct';
import { openCanvasPage, openProductsPage, openSearchProductsPage } from './openProductList';

/** Opens the product that the route names. */
export function productPage({ params }: Context, next: Next) {
  openProductPage(params[0]!);
  next();
}

/** Lists the products of the category that the route names. */
export function productsPage(context: Context, next: Next) {
  const [code] = context.params;
  fetchCategories(context, () => openProductsPage(code!));
  next();
}

/** Lists what a search of the web site finds or, when the route has none, its own words. */
export function searchProductsPage({ algolia, params }: Context, next: Next) {
  const [words, address] = params;
  const search = algolia.getFiltersFromQueryString(address ?? '');
  const isEmpty = !search.query && !search.filters && search.numericFilters.length === 0;
  openSearchProductsPage(isEmpty ? words! : search);
  next();
}

/** Lists the products of the promotion that the route names. */
export function offerPage({ params }: Context, next: Next) {
  const [code, title] = params;
  openCanvasPage(code!, title ?? undefined);
  next();
}
