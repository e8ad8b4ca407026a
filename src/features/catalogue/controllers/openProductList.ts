import { __, ask, context, type PushOptions, State } from '#framework';
import { getParentCategoryId, openPage, whileBusy } from '#shell';
import { SearchProducts, type SearchRequest } from '../models/SearchProducts';
import { ProductsPage, type ProductsPageOptions } from '../views/ProductsPage';

/** Lists the products of a category, or those of them that a search or some words find. */
export function openProductsPage(
  code: string,
  search: SearchRequest | string | State = {},
  state?: State,
) {
  if (search instanceof State) return openProductsPage(code, {}, search);
  const category = context.categoriesIndex.get(code);
  if (!category) return;
  const title = category.get('name');
  const categoryColor = getParentCategoryId(code)!;
  const request = typeof search === 'string' ? { query: search } : search;
  const fixedFilters = { ...request.fixedFilters, [`categories.${category.get('lvl')}`]: [code] };
  openProductList({ ...request, fixedFilters }, { state, title, categoryColor });
}

/** Lists what a search, or just some words, find. The title is for a search without words. */
export function openSearchProductsPage(
  search: (SearchRequest & { title?: string }) | string,
  state?: State,
) {
  const { title, ...request } = typeof search === 'string' ? { query: search } : search;
  const words = request.query || title || __('Offerte');
  openProductList(request, { state, title: words.toLowerCase() });
}

/** Lists the products of a canvas: a flyer or a promotion. */
export function openCanvasPage(code: string, title = __('Offerte'), state?: State) {
  openProductList({ fixedFilters: { 'canvas.code': [code] } }, { state, title });
}

/** Lists the products of a canvas by the path of its web page, such as "/offerte-tv-led". */
export function openCavasUrlPage(path: string, title = readTitle(path), state?: State) {
  openProductList({ fixedFilters: { 'canvas.url': [path] } }, { state, title });
}

/** Shows the page at once. The products follow. */
export function openProductList(
  search: SearchRequest,
  {
    state,
    animatePreviousView = false,
    ...options
  }: Omit<ProductsPageOptions, 'collection'> & Pick<PushOptions, 'animatePreviousView'>,
) {
  const collection = new SearchProducts();
  const searching = ask(handlers => collection.fetch({ ...handlers, data: search }));
  whileBusy(searching.catch(() => {})); // the page tells of a failure
  openPage(place => new ProductsPage({ ...place, ...options, collection }), {
    state,
    animatePreviousView,
  });
}

/** "/offerte-tv-led" gives "Offerte tv-led". */
function readTitle(path: string) {
  const words = path.replace('/', '').replace('-', ' ');
  return words.charAt(0).toUpperCase() + words.slice(1);
}
