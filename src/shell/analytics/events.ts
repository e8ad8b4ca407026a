/** All that the trackers may hear of: the name of each event, and what is told with it. */
export interface AnalyticsEvents {
  // Screens and menus
  screenView: ScreenView;
  select_content: ContentSelection;
  openUrl: { url: string; screenName?: string; screenType?: string };
  onboarding_page: { pageNumber: number };
  cookieBanner: { action: 'view-cookie-banner' };

  // Search and products
  search: { data: { label: string; action: string } };
  viewSearchResults: { searchTerm: string };
  productImpression: { ecommerce: { impressions: ProductAnalytics[] }; isSearch?: boolean };
  productClick: { ecommerce: { click: ProductClick } };
  productView: { ecommerce: { detail: ProductDetail } };
  ArProductView: { ecommerce: { detail: ProductDetail } };
  availabilityCheck: ProductAnalytics;
  availabilityList: StoresWithProduct;
  notifyAvailability: { actionField: { screenName: string }; products: ProductAnalytics[] };

  // Wish list
  firstFetchWishList: { productsNumber: number };
  wishlitProducts: { wishlit: { products: WishedProduct[] } };
  addToWishlist: WishedProduct;
  removeFromWishlist: WishedProduct;

  // Cart
  addToCart: CartAddition;
  removeFromCart: CartRemoval;
  addGuaranteeToCart: { data: CartService };
  removeGuaranteeToCart: { data: CartService };

  // Checkout
  checkoutStep1: CheckoutProgress;
  checkoutStep2: CheckoutProgress;
  checkoutStep3: CheckoutProgress;
  select_delivery_method: { data: CheckoutData };
  click_on_pick_up_shipping: { data: CollectionData };
  select_store_in_checkout: { data: CollectionData };
  select_address_in_checkout: { data: CheckoutData };
  select_billing_address_in_checkout: { data: CheckoutData & { invoiceType: InvoiceType } };
  zelvaroClubCheckout: { spentLoyaltyPoints: number };
  press_continue_in_checkout: { data: CheckoutData & CheckoutChoices };
  checkout_error: CheckoutError;
  purchase: { ecommerce: Purchase; data?: { store?: StoreRecord; spentLoyaltyPoints?: string } };

  // Orders, and their collection in a store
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
  signup: { data: { type: 'std' | 'google' }; method: 'Zelvaro' | Capitalize<SocialNetwork> };
  signUpConfirmation: { data: { type: 'std' }; method: 'Zelvaro' };
  login: { method: 'email' | SocialNetwork };
  /** Follows every sign-in. The type is missing when it was by password. */
  signin: { type?: string };
  firstFetchUser: { customerId: string; firstName: string | null; lastName: string | null };
  logout: { event: 'logout' };
  requestChangePassword: PasswordRequest<'change_password_page', 'request_change_password'>;
  requestResetPassword: PasswordRequest<'forgotten_password_page', 'request_reset_password'>;
  zelvaroClubRegistration: { data: { type: 'std' }; section: 'my_zelvaro' };

  // Home page: where there is an `event`, it ends in the title of the banner
  viewPromotionBanner: PromotionBanner;
  promotionBannerClick: PromotionBanner;
  bannerClick: { action: 'subhero-click' | 'sliderhero-click'; label: string };
  'slider-swipe': { data: Slide };
  'timeline-swipe': { event: `timeline-swipe-${string}`; data: Slide };
  'timeline-tap': { event: `timeline-tap-${string}`; data: Slide };
  'nvt-swipe': { event: `nvt-swipe-${string}`; data: Slide };
  'nvt-tap': { event: `nvt-tap-${string}`; data: Slide & { link: string } };
  'esplora-swipe': { data: Partial<Slide> & { category: string } };
  'esplora-tap': { data: Partial<Slide> & { category: string } };
  'wall-tap_eye': { data: { code: string } };
  'tab-volantino': Nothing;
  'tab-myzelvaro': Nothing;
  'mostra-tutte-volantino': Nothing;
  'prodotto-volantino': { data: { id: string } };

  // Known to the trackers, but reported by no screen
  error: { message: string };
  firstFetchCart: { productEntryNumber: number };
  checkout_repetition_validations: Nothing;
  promoImpression: { ecommerce: { promotions: InternalPromotion[] } };
  promoClick: { ecommerce: { click: { promotions: InternalPromotion[] } } };
  'slider-tap': { data: Slide };
  'signup-disabled': { uid: string };
  'search-disabled': { tipoRicerca: string; categoria: string; query: string };
  'order by-disabled': { categoriaFiltro: string };
  'menu-disabled': { categoria: string; percorso: string };
}

/** The name of the event says it all. */
export type Nothing = Record<string, never>;

/** Another screen is on show. */
export type ScreenView =
  | PlainScreen
  | { screenType: 'searchResult'; screenName: `searchResult?q=${string}`; query: string }
  | { screenType: 'category'; screenName: string; id: string; description: string }
  | { screenType: 'productList'; screenName: string; id: string; categoryName: string }
  | { screenType: 'product'; screenName: string; id: string }
  | {
      event: 'openScreen';
      screenType: 'checkout';
      screenName: 'cart empty';
      productEntryNumber: number;
    }
  | { screenType?: undefined; screenName: `pickovia_${CollectionStep}` };

/** The screens of which nothing more is told, by type. */
interface ScreenNames {
  home: 'home';
  search: 'search';
  store: 'store';
  storepage: 'storepage/map' | 'storepage/list';
  pickInStorePage: 'pick in store';
  signinPage: 'sign in';
  signupPage: 'sign up';
  logoutPage: 'logout';
  profile:
    | 'profile'
    | 'settings'
    | 'email-support'
    | 'users/edit'
    | 'users/edit/personal-info-page'
    | 'users/edit/change-password'
    | 'users/edit/delete-account'
    | 'users/edit/privacy-settings'
    | 'users/edit/shipment-info'
    | 'users/edit/billing-info'
    | `users/edit/${string}-addresses`
    | 'info'
    | 'info/general-conditions'
    | 'info/privacy-informative'
    | 'info/privacy-policy-assistenza-clienti'
    | 'info/cookies'
    | 'info/payment'
    | 'info/withdrawal-rights';
  zelclub: 'zelclub';
  zelvaroCardPage: 'zelvaro card';
  'zelvaro card': 'request' | 'associate';
  wishlist: 'wishlist';
  orders: 'orders' | 'tracking' | `orders/${string}`;
  'ty-page': 'info/general-conditions';
}

type PlainScreen = {
  [Type in keyof ScreenNames]: { screenType: Type; screenName: ScreenNames[Type] };
}[keyof ScreenNames];

type CollectionStep =
  'landing' | 'codice_negozio' | 'seleziona_mezzo' | 'informazioni_mezzo' | 'checkin_effettuato';

/** The shopper has chosen something that is no event of its own. */
export type ContentSelection =
  | { content_type: 'footer'; item_id: 'home' | 'cerca' | 'cerca_negozio' | 'cart' | 'my_zelvaro' }
  | { content_type: 'negozi'; item_id: 'find_store' }
  | { content_type: 'main_menu'; item_id: 'main_click_menu'; select_menu: string }
  | { content_type: 'sidebar'; item_id?: ProductSection }
  /** By the code of a product. */
  | { content_type: 'barcode_scanner' | 'availability_notification' | 'zoom'; item_id: string }
  | {
      content_type: 'swipe';
      item_id: string;
      canvas_id?: string;
      content_group?: string;
      content_group2?: string;
      content_group3?: string;
      content_group4?: string;
    };

/** What the trackers hear of a product. */
export interface ProductAnalytics {
  id: string;
  name: string;
  itemListName?: string;
  price?: number;
  originalPrice?: string | number;
  priorPrice?: string | number;
  category?: string;
  brand?: string;
  stockLevelStatus?: string;
  inStock?: string;
  promo?: string;
  promotionTitle?: string;
  promotionName?: string;
  promotionEndDate?: string;
  categoryCode?: string;
  firstLevelCategory?: string;
  secondLevelCategory?: string;
  leadTimeMax?: string;
  imageUrl?: string | null;
  inStockItems?: string | number;
  /** Where it will be collected. */
  selectedStoreCode?: string;
  /** Counted from 1. */
  position?: number;
  list?: string;
  screenName?: string;
  productAdsId?: string;
}

type ProductSection =
  'caratteristiche' | 'descrizione' | 'dimensioni e peso' | 'accessori' | 'specifiche tecniche';

export interface ProductDetail {
  /** The screen of the product, as `toAnalyticsUrl` names it. */
  actionField: { list: string };
  products: ProductAnalytics[];
}

export interface ProductClick {
  /** Of a recommended product. */
  actionField: { list?: string; box?: string; template?: string };
  products: ProductAnalytics[];
  isSearch?: boolean;
}

/** How many stores have the product, and how many don't. */
export interface StoresWithProduct {
  aviable: number;
  notAviable: number;
  type: 'nearest' | 'district';
  product?: ProductAnalytics;
}

/** A product in the wish list, or on its way into it or out of it. */
export interface WishedProduct
  extends Omit<ProductAnalytics, 'price' | 'categoryCode' | 'inStock' | 'promo'> {
  /** The wish list itself keeps the price as a text, and never knows the other three. */
  price?: number | string;
  categoryCode?: string | null;
  inStock?: string | null;
  promo?: string | null;
  /** When the shopper tapped the heart, such as "2026-03-04 18:30:00". */
  date?: string;
}

/** A product in the cart or in an order. */
export interface OrderedProduct extends ProductAnalytics {
  quantity: number;
  activeServices?: OrderedService[];
  /** The last day of its delivery. */
  updatedLeadTimeMax?: string;
}

/** A warranty or the like. In lists it stands behind its product, as if it were one itself. */
export interface OrderedService {
  id: string;
  name: string;
  firstLevelCategory?: string;
  price: number;
  quantity: number;
}

export interface CartAddition {
  ecommerce: {
    add: { products: OrderedProduct[] };
    /** The kind of page from which the product was opened. */
    itemListNameToCart?: string;
  };
  /** Of a product that was not in the cart before. */
  fromAR?: boolean;
  cartCode?: string;
  /** Such as "2026-03-04 18:30:00". */
  date?: string;
}

export interface CartRemoval {
  /** With a negative quantity, or 0 when none is left. Missing when the whole cart was deleted. */
  ecommerce?: { remove: { products: OrderedProduct[] } };
}

export interface CartService {
  serviceCode: string;
  productCode: string;
  item_name: string;
  price: number;
  full_price: number;
  quantity: number;
}

/** What the cart tells at each step on the way to an order. */
export interface CheckoutProgress {
  /** An option is another choice in a step that was already reported. */
  event: 'checkout' | 'checkout_option';
  screenName?: 'cart page' | 'checkout page';
  ecommerce: {
    checkout: {
      actionField: {
        /** The number to report in place of the step's own. */
        trackStep?: number;
        step: number;
        shippingMethod: string;
        /** "STORE" when it will be collected. */
        shippingCode?: string;
        affiliation?: string;
        option?: string;
        coupon?: string;
      };
      productEntryNumber: number;
      totalPrice: number;
      shippingAmount?: number;
      products: OrderedProduct[];
    };
  };
}

/** What is told of the cart when the shopper chooses something in the checkout. */
export interface CheckoutData {
  value: number;
  products: CheckoutProduct[];
}

/** A service, or a product: the checkout adds the fields of its record. */
export interface CheckoutProduct {
  name?: string;
  /** The price of a service. */
  originalValue?: number;
  quantity: number;
  /** The last day of its delivery. */
  updatedLeadTimeMax?: string;
}

/** What the trackers hear of an order that will be collected. */
export interface CollectionData extends CheckoutData {
  store?: StoreRecord;
  /** The ways to pay that the cart offers. */
  paymentType?: object;
}

export interface StoreRecord {
  code: string;
  description?: string;
}

export interface CheckoutChoices {
  shippingAmount?: number;
  shippingType: ShippingType;
  paymentType: 'Card' | 'Paypal' | 'Klarna' | 'Paypal Express' | '';
  invoiceType: InvoiceType;
  spentLoyaltyPoints: string;
}

export type ShippingType = 'ritira_in_negozio' | 'consegna_a_domicilio';

/** An invoice to the address of the delivery, one to another address, or none at all. */
export type InvoiceType = 'invoice1' | 'invoice2' | 'invoice3';

/** The server's own record of why a checkout failed. */
export interface CheckoutError {
  event?: string;
  eventCategory?: string;
  error_validation_type?: string;
  error_detail?: string;
  error_pre_authorization?: boolean;
}

export interface Purchase {
  purchase: {
    actionField: {
      id: string;
      affiliation: string;
      revenue: number;
      tax: number;
      shipping: number;
      totalItems: number;
      totalWithoutDiscount: number;
      shippingMethod: string;
      coupon?: string;
    };
    products: OrderedProduct[];
  };
  shippingType?: ShippingType;
  invoiceType?: InvoiceType;
}

/** An order that is cancelled, or one of its products that is sent back. */
export interface ReturnedOrder {
  event?: 'conferma-annullamento';
  data: { id: string; value: number; shipping: number; tax: number; coupon?: string };
  /** Of a return: the lines of the order, and the product. */
  orderEntries?: { product: OrderRecordProduct; quantity: number }[];
  itemToReturn?: { code: string };
}

/** A product in the server's record of an order. */
interface OrderRecordProduct {
  code: string;
  name?: string;
  manufacturer?: string;
  mainCategory_it?: string;
  price?: { value: number };
  originalPrice?: { value: number };
}

export type SocialNetwork = 'facebook' | 'google' | 'apple' | 'paypal';

export interface PasswordRequest<Page, Request> {
  passwordPage: Page;
  passwordRequest: Request;
  /** Whether the shopper has asked for it, and not the server. */
  pwdUserTypeFromMenu: boolean;
}

/** A banner of the home page, or the one of its slides that was tapped. */
export interface PromotionBanner {
  creativeName: string;
  /** Its place on the page, from 1. Missing until the page has told it. */
  creativeSlot?: number;
  promotionId: string;
  promotionName: string;
}

/** Of a carousel: its place, from 0, and what it shows. */
export interface Slide {
  index: number;
  id: string;
}

export interface InternalPromotion {
  id: string;
  name: string;
  creative: string;
  brand: string;
  position: number;
  list?: string;
}
