import {
  __,
  type Context,
  context,
  type Next,
  type PageView,
  type PageViewOptions,
  pubsub,
  type State,
} from '../../framework';
import { getParentCategoryId, later, report } from '../../shell';
import type { Failure } from '../../shell/views/notifications/messages';
import { AdServer } from '../models/AdServer';
import { Product } from '../models/Product';
import type { SearchProduct } from '../models/SearchProduct';
import { SearchProducts, type SearchRequest } from '../models/SearchProducts';
import { ProductsPage, type ProductsPageOptions } from '../views/ProductsPage';
import { fetchCategories } from './loadCategories';

export interface ProductPageOptions extends PageViewOptions<Product> {
  model: Product;
  /** Beside the menu of a tab on a tablet there is less room. */
  masterDetails?: boolean;
  layout?: 'small';
  /** Shows the energy label as soon as the product is loaded. */
  openEnergyEfficiencyPage?: boolean;
  /** The kind of list that the product was found in, for the statistics of the cart. */
  itemListNameToCart: string;
}

const createProductPage = later<(options: ProductPageOptions) => PageView | undefined>(
  'product',
  'ProductPage',
);

export interface OpenProductOptions {
  state?: State;
  analyticsScreenName?: string;
  analyticsList?: string;
  openEnergyEfficiencyPage?: boolean;
  /** The place of the product in its list, from 0. */
  currentProductIndex?: number;
  /** Whether it was found by a search for words. */
  isSearch?: boolean;
}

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

/** Shows a product of a list at once, and one that only has a code as soon as it is loaded. */
export function openProductPage(
  product: SearchProduct | Product | string,
  options: OpenProductOptions = {},
) {
  if (typeof product === 'string') {
    const model = new Product({ code: product });
    fetchProduct(model, () => showProduct(model, options));
  } else {
    const record = product.toJSON() as object;
    const model = new Product(record, { parse: true, price: product.price });
    showProduct(model, options);
    fetchProduct(model);
  }
}

/** Lists the products of a category, or those of them that a search finds. */
export function openProductsPage(code: string, search: SearchRequest = {}, state?: State) {
  const category = context.categoriesIndex.get(code);
  if (!category) return;
  const title = category.get('name');
  const categoryColor = getParentCategoryId(code)!;
  const fixedFilters = { ...search.fixedFilters, [`categories.${category.get('lvl')}`]: [code] };
  openProductList({ ...search, fixedFilters }, { state, title, categoryColor });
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

/** The same for the path of its page on the web site, such as "/offerte-tv-led". */
export function openCavasUrlPage(path: string, title = readTitle(path), state?: State) {
  openProductList({ fixedFilters: { 'canvas.url': [path] } }, { state, title });
}

/** Shows the page at once. The products follow. */
export function openProductList(
  search: SearchRequest,
  { state = context.tabs.getActiveState()!, ...options }: Omit<ProductsPageOptions, 'collection'>,
) {
  const { loadingScreen } = context;
  const hideLoadingScreen = () => loadingScreen.hide();
  const collection = new SearchProducts();
  loadingScreen.show();
  collection.fetch({ data: search, success: hideLoadingScreen, error: hideLoadingScreen });

  const page = new ProductsPage({ ...options, state, collection });
  state.get('viewstack')!.pushView(page, { animated: true, animatePreviousView: false });
}

function showProduct(model: Product, options: OpenProductOptions) {
  const {
    state = context.tabs.getActiveState()!,
    analyticsScreenName = 'productList',
    analyticsList = 'productList',
    openEnergyEfficiencyPage = false,
    currentProductIndex,
    isSearch = false,
  } = options;
  const masterDetails = state.get('masterDetails');
  const page = createProductPage({
    state,
    model,
    masterDetails,
    layout: masterDetails ? 'small' : undefined,
    openEnergyEfficiencyPage,
    itemListNameToCart: nameCurrentList(),
  });
  if (page) state.get('viewstack')!.pushView(page, { animated: true });

  const productAdsId = model.get('productAdsId');
  if (productAdsId) new AdServer().sendInfoProduct(productAdsId);
  const item = model.toAnalytics({
    position: true,
    screenName: analyticsScreenName,
    list: analyticsList,
    currentProductIndex,
  });
  report('productClick', { ecommerce: { click: { actionField: {}, products: [item], isSearch } } });
}

/** Reads the whole record. A product that is no longer sold is told to the shopper. */
function fetchProduct(product: Product, onSuccess = () => {}) {
  const { loadingScreen } = context;
  loadingScreen.show(100);
  product.fetch({
    network: 'product',
    success: () =>
      product.retriveFlixmediaProductId(() => {
        loadingScreen.hide();
        onSuccess();
      }),
    error: (_product: Product, { responseJSON }: Failure) => {
      loadingScreen.hide();
      if (responseJSON?.errors?.[0]?.message?.includes('not found!')) {
        pubsub.trigger('error', __('Ci dispiace, il prodotto non è più disponibile.'));
      }
    },
  });
}

/** The kind of page that the shopper looks at: "home", "category", "productsSearch" ... */
function nameCurrentList() {
  const page = context.tabs.getActiveState()?.get('viewstack')?.getView();
  if (page instanceof ProductsPage) {
    return page.options.collection.lastQuery ? 'productsSearch' : 'productList';
  }
  return page?.el.classList.item(1)?.split('-')[0] ?? '';
}

/** "/offerte-tv-led" gives "Offerte tv-led". */
function readTitle(path: string) {
  const words = path.replace('/', '').replace('-', ' ');
  return words.charAt(0).toUpperCase() + words.slice(1);
}
