import {
  __,
  ask,
  context,
  PageView,
  type PageViewOptions,
  pubsub,
  type State,
} from '../../framework';
import type { ProductPage } from '../../product';
import { loadCode, openPage, report, whileBusy } from '../../shell';
import type { Failure } from '../../shell/views/notifications/messages';
import { AdServer } from '../models/AdServer';
import type { Product } from '../models/Product';
import type { SearchProduct } from '../models/SearchProduct';

export interface ProductPageOptions extends PageViewOptions<Product> {
  model: Product;
  /** Beside the menu of a tab on a tablet there is less room. */
  masterDetails?: boolean;
  /** By the device, unless given. */
  layout?: 'small' | 'large';
  /** Shows the energy label as soon as the product is loaded. */
  openEnergyEfficiencyPage?: boolean;
  /** The kind of list that the product was found in, for the statistics of the cart. */
  itemListNameToCart: string;
}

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

/** Shows a product of a list at once, and one that only has a code as soon as it is loaded. */
export async function openProductPage(
  product: SearchProduct | Product | string,
  options: OpenProductOptions = {},
) {
  // No list waits for what only a product's own screen asks.
  const code = await loadCode(loadProductCode);
  if (!code) return;
  const { Product, ProductPage } = code;
  const showProduct = (model: Product) => pushProduct(ProductPage, model, options);
  if (typeof product === 'string') {
    const model = new Product({ code: product });
    if (await whileBusy(fetchProduct(model), 100)) showProduct(model);
  } else {
    const record = product.toJSON() as object;
    const model = new Product(record, { parse: true, price: product.price });
    showProduct(model);
    whileBusy(fetchProduct(model), 100);
  }
}

async function loadProductCode() {
  const [{ Product }, { ProductPage }] = await Promise.all([
    import('../models/Product'),
    import('../../product'),
  ]);
  return { Product, ProductPage };
}

function pushProduct(Page: typeof ProductPage, model: Product, options: OpenProductOptions) {
  const {
    state = context.tabs.getActiveState()!,
    analyticsScreenName = 'productList',
    analyticsList = 'productList',
    openEnergyEfficiencyPage = false,
    currentProductIndex,
    isSearch = false,
  } = options;
  const masterDetails = state.get('masterDetails');
  const itemListNameToCart = getCurrentListName();
  openPage(
    place =>
      new Page({
        ...place,
        model,
        masterDetails,
        layout: masterDetails ? 'small' : undefined,
        openEnergyEfficiencyPage,
        itemListNameToCart,
      }),
    { state },
  );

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

/** Reads the whole record, and answers whether it came. */
async function fetchProduct(product: Product) {
  try {
    await ask(options => product.fetch({ ...options, network: 'product' }));
  } catch (failure) {
    const { responseJSON } = failure as Failure;
    if (responseJSON?.errors?.[0]?.message?.includes('not found!')) {
      pubsub.trigger('error', __('Ci dispiace, il prodotto non è più disponibile.'));
    }
    return false;
  }
  await new Promise<void>(resolve => product.retriveFlixmediaProductId(() => resolve()));
  return true;
}

/** What the shopper looks at: "home", "category", "productsSearch" ... */
function getCurrentListName() {
  const page = context.tabs.getActiveState()?.get('viewstack')?.getView();
  return page instanceof PageView ? page.listName : '';
}
