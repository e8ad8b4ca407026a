import type { ProductAnalytics } from '../../catalogue/models/BaseProduct';
import { pubsub } from '../../framework';
import type {
  CartAddition,
  CartRemoval,
  CartService,
  CheckoutData,
  CheckoutError,
  CheckoutProgress,
  ContentSelection,
  InternalPromotion,
  Nothing,
  ProductDetail,
  PromotionBanner,
  Purchase,
  Recommendation,
  ReturnedOrder,
  ScreenView,
  ShippingType,
  StoreRecord,
  WishedProduct,
} from './payloads';

export type * from './payloads';

/** All that the trackers may hear of: the name of each event, and what is told with it. */
export interface AnalyticsEvents {
  // Screens and menus
  screenView: ScreenView;
  select_content: ContentSelection;
  onboarding_page: { pageNumber: number };
  openUrl: { url: string; screenName?: string; screenType?: string };
  cookieBanner: { action: 'view-cookie-banner' };

  // Search and products
  search: { data: { label: string; action: string } };
  viewSearchResults: { searchTerm: string };
  productImpression: { ecommerce: { impressions: ProductAnalytics[] }; isSearch?: boolean };
  productClick: {
    ecommerce: {
      click: {
        actionField: Partial<Recommendation>;
        products: ProductAnalytics[];
        isSearch?: boolean;
      };
    };
  };
  productView: { ecommerce: { detail: ProductDetail } };
  ArProductView: { ecommerce: { detail: ProductDetail } };
  availabilityCheck: ProductAnalytics;
  /** How many stores have the product, and how many don't. */
  availabilityList: {
    aviable: number;
    notAviable: number;
    type: 'nearest' | 'district';
    product?: ProductAnalytics;
  };
  notifyAvailability: { actionField: { screenName: string }; products: ProductAnalytics[] };

  // Wish list
  addToWishlist: WishedProduct;
  removeFromWishlist: WishedProduct;
  wishlitProducts: { wishlit: { products: WishedProduct[] } };
  firstFetchWishList: { productsNumber: number };

  // Cart
  addToCart: CartAddition;
  removeFromCart: CartRemoval;
  addGuaranteeToCart: { data: CartService };
  removeGuaranteeToCart: { data: CartService };
  firstFetchCart: { productEntryNumber: number };

  // Checkout, in its order
  checkoutStep1: CheckoutProgress;
  checkoutStep2: CheckoutProgress;
  select_delivery_method: { data: CheckoutData };
  click_on_pick_up_shipping: { data: CheckoutData & { store?: StoreRecord } };
  select_store_in_checkout: { data: CheckoutData & { store?: StoreRecord } };
  select_address_in_checkout: { data: CheckoutData };
  select_billing_address_in_checkout: {
    data: CheckoutData & { invoiceType: 'invoice1' | 'invoice2' };
  };
  checkoutStep3: CheckoutProgress;
  zelvaroClubCheckout: { spentLoyaltyPoints: number };
  press_continue_in_checkout: {
    data: CheckoutData & {
      shippingAmount?: number;
      paymentType: 'Card' | 'Paypal' | 'Klarna' | 'Paypal Express' | '';
      spentLoyaltyPoints: string;
      invoiceType: 'invoice1' | 'invoice2' | 'invoice3';
      shippingType: ShippingType;
    };
  };
  checkout_error: CheckoutError;
  checkout_repetition_validations: Nothing;
  purchase: { ecommerce: Purchase; data?: { store?: StoreRecord; spentLoyaltyPoints?: string } };

  // Orders and collection in a store
  AnnullaOrdine: Nothing;
  Restituisci: Nothing;
  ConfermaAnnulla: ReturnedOrder;
  SceltaReso: { event: `scelta-reso - ${string}` };
  SceltaSostituzione: { event: `scelta-sostituzione - ${string}` };
  ConfermaReso: { event: `conferma-reso - ${string}`; data: { id: string } };
  ConfermaSostituzione: { event: `conferma-sostituzione - ${string}`; data: { id: string } };
  clickAndDriveBooking: Nothing;
  'click-and-drive': Nothing;

  // Account and loyalty card
  firstFetchUser: { customerId: string; firstName: string; lastName: string };
  /** Somebody is signed in now. The type is missing when it was done by password. */
  signin: { type?: string };
  login: { method: 'email' | 'facebook' | 'google' | 'apple' | 'paypal' };
  logout: { event: 'logout' };
  signup: {
    data: { type: 'std' | 'google' };
    method: 'Zelvaro' | 'Facebook' | 'Google' | 'Apple' | 'Paypal';
  };
  signUpConfirmation: { data: { type: 'std' }; method: 'Zelvaro' };
  requestChangePassword: {
    passwordPage: 'change_password_page';
    passwordRequest: 'request_change_password';
    pwdUserTypeFromMenu: boolean;
  };
  requestResetPassword: {
    passwordPage: 'forgotten_password_page';
    passwordRequest: 'request_reset_password';
    pwdUserTypeFromMenu: boolean;
  };
  zelvaroClubRegistration: { data: { type: 'std' }; section: 'my_zelvaro' };

  // Home page. An `event` ends in the title of its banner.
  viewPromotionBanner: PromotionBanner;
  promotionBannerClick: PromotionBanner;
  bannerClick: { action: 'subhero-click' | 'sliderhero-click'; label: string };
  'slider-swipe': { data: { index: number; id: string } };
  'slider-tap': { data: { index: number; id: string } };
  'timeline-swipe': { event: `timeline-swipe-${string}`; data: { index: number; id: string } };
  'timeline-tap': { event: `timeline-tap-${string}`; data: { index: number; id: string } };
  'nvt-swipe': { event: `nvt-swipe-${string}`; data: { index: number; id: string } };
  'nvt-tap': { event: `nvt-tap-${string}`; data: { index: number; id: string; link: string } };
  'esplora-swipe': { data: { index: number; category: string; id: string } };
  'esplora-tap': { data: { index: number; category: string; id: string } };
  'wall-tap_eye': { data: { code: string } };
  'tab-volantino': Nothing;
  'tab-myzelvaro': Nothing;
  'mostra-tutte-volantino': Nothing;
  'prodotto-volantino': { data: { id: string } };
  promoImpression: { ecommerce: { promotions: InternalPromotion[] } };
  promoClick: { ecommerce: { click: { promotions: InternalPromotion[] } } };

  error: { message: string };

  // Nobody reports these any more, but the trackers still know them.
  'signup-disabled': { uid: string };
  'search-disabled': { tipoRicerca: string; categoria: string; query: string };
  'order by-disabled': { categoriaFiltro: string };
  'menu-disabled': { categoria: string; percorso: string };
}

export type AnalyticsEvent = keyof AnalyticsEvents;

/** Some payloads repeat their event in a field of that name. Here it is always the same text. */
const labels: { [Name in AnalyticsEvent]?: string } = {
  screenView: 'screenView',
  search: 'search',
  productClick: 'productClick',
  addToWishlist: 'wishlist',
  removeFromWishlist: 'wishlist',
  addToCart: 'addToCart',
  removeFromCart: 'removeFromCart',
  addGuaranteeToCart: 'cart-addGuaranteeToCart',
  removeGuaranteeToCart: 'cart-removeGuaranteeToCart',
  click_on_pick_up_shipping: 'click_on_pick_up_shipping',
  select_store_in_checkout: 'select_store_in_checkout',
  select_address_in_checkout: 'select_address_in_checkout',
  purchase: 'track_ecommerce',
  'slider-swipe': 'slider-swipe',
  'esplora-swipe': 'esplora-swipe',
  'esplora-tap': 'esplora-tap',
  'wall-tap_eye': 'wall-tap_eye',
  'prodotto-volantino': 'prodotto-volantino',
};

/** The payload may only be left out where nothing has to be told. */
type Payload<Name extends AnalyticsEvent> = Nothing extends AnalyticsEvents[Name]
  ? [payload?: AnalyticsEvents[Name]]
  : [payload: AnalyticsEvents[Name]];

/**
 * Tells the trackers what the shopper does:
 *
 *     report('screenView', { screenType: 'orders', screenName: 'tracking' });
 */
export function report<Name extends AnalyticsEvent>(name: Name, ...[payload]: Payload<Name>) {
  const event = labels[name];
  const labelled = payload && event ? { event, ...payload } : { ...payload };
  pubsub.trigger('analytics', ...([labelled, name] as unknown as AnalyticsArguments));
}

/** What arrives: by its name a tracker knows what an event tells. */
type AnalyticsArguments = {
  [Name in AnalyticsEvent]: [payload: AnalyticsEvents[Name] & { event?: string }, name: Name];
}[AnalyticsEvent];

declare module '../../framework/pubsub' {
  interface AppEvents {
    analytics: AnalyticsArguments;
  }
}
