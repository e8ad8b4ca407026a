import { catalogueRoutes } from '../catalogue';
import type { AjaxError, AppModel, Context, Model } from '../framework';
import { later } from './later';

type Callback<Answer> = (error?: Partial<AjaxError> | null, answer?: Answer) => void;

/**
 * What the start of the app and its addresses need of the features. Until a feature is there, its
 * addresses lead to their tab; then its lines join:
 *
 *     productPage: products.productPage,
 */
export const features = {
  ...catalogueRoutes,

  // The shopper.
  me: later<(context: Context, userId: string, done: Callback<AppModel>) => void>('user'),
  fetchWishList: later<(user: AppModel) => void>('wish list'),
  getCurrentPosition: later<(done: (error?: { code: number } | null) => void) => void>('position'),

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
