import { Algolia, catalogueRoutes, loadCategories, SearchPage } from '../catalogue';
import { type AjaxError, type Context, env, type Model, type Next } from '../framework';
import { later } from './later';

type Callback<Answer> = (error?: Partial<AjaxError> | null, answer?: Answer) => void;

/**
 * What the addresses of the app and of the web site open. Until a feature is there, its addresses
 * lead to their tab; then its lines join:
 *
 *     storeDetailPage: stores.storeDetailPage,
 */
export const destinations = {
  ...catalogueRoutes,
  startCatalogue,
  SearchPage,

  // Steps that open a screen for the arguments of their route.
  openLastPromoMiddleware: later('newest flyer'),
  storeDetailPage: later('store page'),
  openARListPage: later('products in augmented reality'),
  openPlayPromoscanner: later('promo-code scan'),
  openPromoscannerPage: later('promo-code page'),
  openShakePage: later('shake game'),
  openNativeSettings: later('system settings of the app'),

  // Steps that load what the web site's addresses are compared with.
  fetchStoresAndWait: later('stores'),

  // What lies behind an address of the web site.
  findStore: later<(slug: string) => Model | undefined>('stores'),
  fetchOffersCanvasCode: later<(done: Callback<string>) => void>('newest flyer'),

  // Screens that such an address opens.
  openStoreDetailPage: later<(store: Model) => void>('store page'),
  fetchOrderAndOpenClickAndDriveModal:
    later<(orderCode: string, done: Callback<never>) => void>('pick-up by car'),
};

/** What the rest of the catalogue stands on. */
function startCatalogue(context: Context, next: Next) {
  context.algolia ??= new Algolia({
    appId: env.ALGOLIA_APPLICATION_ID,
    apiKey: env.ALGOLIA_API_KEY,
  });
  loadCategories(context, next);
}
