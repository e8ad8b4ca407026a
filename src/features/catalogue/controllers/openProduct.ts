import { context, PageView, type PageViewOptions, type State } from '#framework';
import { loadCode, openPage, RetryPage, report } from '#shell';
import type { ProductClick } from '../../../shell/analytics';
import { AdServer } from '../models/AdServer';
import type { BaseProduct } from '../models/BaseProduct';
import { loadProduct } from '../models/loadProduct';
import type { Product } from '../models/Product';

export interface ProductPageOptions extends PageViewOptions<Product> {
  model: Product;
  /** Whether the model has its whole record. Otherwise the page reads it. */
  isLoaded?: boolean;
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
  /** The recommendation that has led to it. */
  recommendation?: ProductClick['actionField'];
}

/** No list waits for it. Once it is there, no tap does either: even then `import()` takes a frame. */
let productCode: Awaited<ReturnType<typeof loadProductCode>> | undefined;

/** Shows a product of a list at once, and one that only has a code as soon as it is loaded. */
export async function openProductPage(
  product: BaseProduct | string,
  options: OpenProductOptions = {},
) {
  productCode ??= await loadCode(loadProductCode);
  if (!productCode) return;
  const { Product } = productCode;
  if (typeof product !== 'string') {
    pushProduct(Product.from(product), options);
    return;
  }
  const model = new Product({ code: product });
  const outcome = await loadProduct(model);
  if (outcome === 'loaded') pushProduct(model, { ...options, isLoaded: true });
  if (outcome === 'failed') offerRetry(() => openProductPage(product, options), options);
}

function offerRetry(retry: () => void, { state }: OpenProductOptions) {
  openPage(place => new RetryPage({ ...place, retry }), { state });
}

async function loadProductCode() {
  const [{ Product }, { ProductPage }] = await Promise.all([
    import('../models/Product'),
    import('../../product'),
  ]);
  return { Product, ProductPage };
}

function pushProduct(model: Product, options: OpenProductOptions & { isLoaded?: boolean }) {
  const {
    isLoaded,
    state = context.tabs.getActiveState()!,
    analyticsScreenName = 'productList',
    analyticsList = 'productList',
    openEnergyEfficiencyPage = false,
    currentProductIndex,
    isSearch = false,
    recommendation: actionField = {},
  } = options;
  const masterDetails = state.get('masterDetails');
  const itemListNameToCart = getCurrentListName();
  openPage(
    place =>
      new productCode!.ProductPage({
        ...place,
        model,
        isLoaded,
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
  report('productClick', { ecommerce: { click: { actionField, products: [item], isSearch } } });
}

/** What the shopper looks at: "home", "category", "productsSearch" ... */
function getCurrentListName() {
  const page = context.tabs.getActiveState()?.get('viewstack')?.getView();
  return page instanceof PageView ? page.listName : '';
}
