/*
 * Turns the app's analytics events into hits, flat objects whose keys start with "&". `mapToHit`
 * looks up the mapper by the event's name and calls it with the payload and the shopper's digests.
 * Most mappers build their hit with `countEvent` and spread extra fields over it. Products and
 * promotions are written as numbered keys by the `fillParams…` functions, which change the hit
 * they get and return it, so a mapper hands them a fresh `{}` and spreads the result. Nothing is
 * sent from here, and no state is kept between calls.
 */
import type { Hit } from '#platform';
import type {
  AnalyticsEvent,
  AnalyticsEvents,
  InternalPromotion,
  OrderedProduct,
  WishedProduct,
} from '../../../shell/analytics';
import { readCampaign } from './campaigns';

/** What the phone's tracker is to send for an event. */
export interface MappedHit {
  hit: Hit;
  /** These two are no fields of the hit, but dimensions of the tracker. */
  screenType?: string;
  query?: string;
  /** By digest, who has signed up with this event. */
  uid?: string;
  /** Sent without telling the tracker the dimensions first. */
  isPlain?: boolean;
}

/** Who has signed in, by digest. Without the consent to advertising it is nobody. */
export interface Shopper {
  uid: string;
  /**
   * Of the mappers written out below, only `signin` uses this one, as the label of its event. The
   * screens and the logout take `uid`.
   */
  permittedUid: string;
}

/**
 * Ties each mapper to the payload of its own event. `event` is added as an optional field because
 * some mappers use it as the action. A mapper may return undefined, and then there is no hit.
 */
type Mapper<Name extends AnalyticsEvent> = (
  payload: AnalyticsEvents[Name] & { event?: string },
  shopper: Shopper,
) => MappedHit | undefined;

/**
 * The two kinds don't share all fields, so `fillParamsWithArrayOfProducts` has to ask with `in`
 * before it reads some of them.
 */
type Product = Partial<OrderedProduct> | WishedProduct;

/**
 * The events that the tracker knows. Products on their way into the cart and to an order are missing:
 * the measurement sender tells of them.
 */
const events: { [Name in AnalyticsEvent]?: Mapper<Name> } = {
  // The screen's name and the user go into the hit, while type and query travel beside it. The
  // `in` check is needed because not every screen payload has a query.
  screenView: ({ screenName, screenType, ...screen }, { uid }) => ({
    hit: { '&t': 'appview', '&cd': screenName, '&uid': uid },
    screenType,
    query: 'query' in screen ? screen.query : undefined,
  }),
  openUrl: readCampaign,
  // An empty message gets the fallback too, as `||` is used and not `??`. "&exf" 0 marks the
  // exception as not fatal.
  error: ({ message }) => ({
    hit: { '&t': 'exception', '&exd': message || 'Unknown exception', '&exf': 0 },
  }),

  // A type of "google" gives the action "login - google", and without a type it is just "login".
  // The digest goes out as the label.
  signin: ({ type }, { permittedUid }) =>
    countEvent('Login', type ? `login - ${type}` : 'login', permittedUid, {
      '&cd': '/login',
      '&ev': 0,
    }),
  logout: (_payload, { uid }) => countEvent('Login', 'logout', uid, { '&cd': '/logout', '&ev': 0 }),
  // With type "google" the category is "checkout1" and the label "Google Plus". Any other type
  // counts under "account", with the label undefined.
  signup: ({ data: { type } }) =>
    countEvent(
      type === 'google' ? 'checkout1' : 'account',
      'account: registrazione confermata',
      type === 'google' ? 'Google Plus' : undefined,
    ),
  'signup-disabled': ({ uid }) => ({
    ...countEvent('Registrazione completata', 'Registrazione completata', '', { '&ev': 0 }),
    uid,
  }),

  search: ({ data }) => countEvent('search', data.action, data.label),
  'search-disabled': ({ tipoRicerca, categoria, query }) =>
    countEvent('Utilizzo strumento di ricerca', tipoRicerca, join(categoria, query), {
      '&ev': 0,
    }),
  'order by-disabled': ({ categoriaFiltro }) =>
    countEvent('Utilizzo filtro Ordina per', categoriaFiltro, '', { '&ev': 0 }),
  'menu-disabled': ({ categoria, percorso }) =>
    countEvent('Menu di navigazione', categoria, percorso, { '&ev': 0 }),

  // The screen's name is taken from the first product and stands for the whole list. An empty list
  // gives "&cd" as an empty string and adds no product keys.
  productImpression: ({ ecommerce: { impressions } }) => ({
    hit: {
      '&t': 'event',
      '&cd': impressions[0]?.screenName ?? '',
      ...fillParamsWithArrayOfImpressions({}, impressions),
    },
  }),
  // Only the first clicked product counts. Without one, action, label and "&pal" are undefined,
  // and the empty array adds no product fields.
  productClick({ ecommerce }) {
    const [product] = ecommerce.click.products;
    return countEvent('product_click', product?.list, product?.id, {
      '&ev': 0,
      '&pa': 'click',
      '&pal': product?.list,
      ...fillParamsWithArrayOfProducts({}, product ? [product] : []),
    });
  },
  availabilityCheck: ({ category, name }) => ({
    ...countEvent('prodotto', 'Click controlla disponibilità', [category, name].join('_')),
    isPlain: true,
  }),
  // The counts are packed into the label: 3 and 2 give "PD3-ND2".
  availabilityList: ({ type, aviable, notAviable }) => ({
    ...countEvent(
      'prodotto',
      type === 'nearest' ? 'prodotto_vicino_a_te' : 'prodotto_provincia',
      `PD${aviable}-ND${notAviable}`,
    ),
    isPlain: true,
  }),
  notifyAvailability: ({ actionField, products: [product] }) =>
    countEvent('Notifica disponibilità', join('Add', product?.category), product?.id, {
      '&cd': actionField.screenName,
    }),

  addToWishlist: product => countWish('Add', product),
  removeFromWishlist: product => countWish('Remove', product),
  removeFromCart: () => countEvent('Ecommerce', 'removeFromCart'),
  addGuaranteeToCart: ({ data }) =>
    countEvent('garanzia', 'cart-addGuaranteeToCart', `${data.serviceCode} - ${data.productCode}`),

  AnnullaOrdine: () => countEvent('Ecommerce', 'AnnullaOrdine'),
  Restituisci: () => countEvent('Ecommerce', 'Restituisci'),
  SceltaReso: ({ event }) => countEvent('Ecommerce', event),
  SceltaSostituzione: ({ event }) => countEvent('Ecommerce', event),
  ConfermaAnnulla: ({ event, data }) => countEvent('Ecommerce', event, data.id),
  ConfermaReso: ({ event, data }) => countEvent('Ecommerce', event, data.id),
  ConfermaSostituzione: ({ event, data }) => countEvent('Ecommerce', event, data.id),
  clickAndDriveBooking: () => countEvent('Clicca e Ritira', 'Button Click', 'Order History'),
  'click-and-drive': () => ({
    ...countEvent('Pickovia', 'Button Car Click', 'Order History', { '&cd': 'Pickovia' }),
  }),

  bannerClick: ({ action, label }) => countEvent('banner', action, label),
  'timeline-swipe': ({ event, data }) => countEvent('Home', event, join(data.index, data.id)),
  'timeline-tap': ({ event, data }) => countEvent('Home', event, join(data.index, data.id)),
  'slider-swipe': ({ data }) => countEvent('Home', 'slider-swipe', join(data.index, data.id)),
  'slider-tap': ({ data }) => countEvent('Home', 'slider-tap', join(data.index, data.id)),
  'nvt-swipe': ({ event, data }) => countEvent('Home', event, join(data.index, data.id)),
  'nvt-tap': ({ event, data }) => countEvent('Home', event, data.link),
  'esplora-swipe': ({ data }) =>
    countEvent('Home', 'esplora-swipe', join(data.index, data.category, data.id)),
  'esplora-tap': ({ data }) =>
    countEvent('Home', 'esplora-tap', join(data.index, data.category, data.id)),
  'wall-tap_eye': ({ data }) => countEvent('Home', 'wall-tap_eye', data.code),
  'tab-volantino': () => countEvent('Home', 'tab-volantino'),
  'tab-myzelvaro': () => countEvent('Home', 'tab-myzelvaro'),
  'mostra-tutte-volantino': () => countEvent('Home', 'mostra-tutte-volantino'),
  'prodotto-volantino': ({ event, data }) => countEvent('Home', event, data.id),

  // List and name of the first promotion make the label, but all promotions go into the numbered
  // fields. With none, the label is just the separator.
  promoImpression({ ecommerce: { promotions } }) {
    const [first] = promotions;
    return countEvent(
      'Promozioni Interne',
      'Visualizzazione di promotions',
      [first?.list, first?.name].join(' | '),
      { '&ev': 0, ...fillParamsWithArrayOfPromoImpressions({}, promotions) },
    );
  },
  promoClick({ ecommerce }) {
    // A slice rather than the single element keeps this an array, so a click without promotions
    // passes an empty one on and adds no "&promo1…" keys.
    const promotions = ecommerce.click.promotions.slice(0, 1);
    const { name, creative, position } = promotions[0] ?? {};
    return countEvent(
      'Promozioni Interne',
      'Click su promozione interna',
      [name, creative, position].join(' | '),
      { '&ev': 0, '&promoa': 'click', ...fillParamsWithArrayOfPromoImpressions({}, promotions) },
    );
  },
};

/** The hit for an event, or nothing when the tracker doesn't know it. */
export function mapToHit(name: AnalyticsEvent, payload: object, shopper: Shopper) {
  // A name known only at run time can't be matched to one payload type, so the casts to `never`
  // switch that check off. The caller must pass the payload that belongs to the name. An event
  // without an entry yields undefined.
  const map = events[name] as Mapper<never> | undefined;
  return map?.(payload as never, shopper);
}

/**
 * `rest` is spread last, so its fields win over the four set here. An action or label left out
 * still has its key, with the value undefined.
 */
function countEvent(category: string, action?: string, label?: string, rest?: Hit): MappedHit {
  return { hit: { '&t': 'event', '&ec': category, '&ea': action, '&el': label, ...rest } };
}

/**
 * The action appears twice: as "Add" in the event's action and in lower case, "add", in "&pa".
 */
function countWish(action: 'Add' | 'Remove', product: WishedProduct) {
  return countEvent('Wishlist', action, product.id, {
    '&cd': '/wishlist',
    '&pa': action.toLowerCase(),
    ...fillParamsWithArrayOfProducts({}, [product]),
  });
}

/** What is missing leaves its place empty. */
function join(...parts: unknown[]) {
  // `Array.join` turns undefined and null into empty text but keeps the separators, so 2,
  // undefined and "x" become "2 -  - x". A 0 stays visible.
  return parts.join(' - ');
}

/** Adds the products to a hit: the name of the second one is in "&pr2nm". */
export function fillParamsWithArrayOfProducts(
  hit: Hit,
  products: Product[],
  options: { originalPrice?: boolean } = {},
) {
  products.forEach((product, index) => {
    // Keys count from 1 while the index starts at 0: the first product's price lands in "&pr1pr".
    // A second call on the same hit would start at 1 again and overwrite the earlier products.
    const set = (suffix: string, value: Hit[`&`]) => (hit[`&pr${index + 1}${suffix}`] = value);
    const { position, originalPrice, selectedStoreCode } = product;
    const quantity = 'quantity' in product ? product.quantity : undefined;
    set('id', product.id);
    set('nm', product.name);
    set('ca', product.category);
    set('br', product.brand);
    set('pr', product.price);
    // Position and quantity are left out when they are 0 or missing, whereas the fields set
    // without a condition get their key even if the value is undefined.
    if (position) set('ps', position);
    if (quantity) set('qt', quantity);
    // Asks for the key, not the value, so a product that has `inStock` as false still reports it.
    if ('inStock' in product) set('cd10', product.inStock);
    if (options.originalPrice) set('cm1', originalPrice);
    if ('promo' in product) set('cd39', product.promo);
    // Set for every product: an empty or missing promo becomes "no-promo", while "cd39" above
    // carries the raw value.
    set('cd41', product.promo || 'no-promo');
    if (selectedStoreCode) set('cd44', selectedStoreCode);
    set('cd11', product.firstLevelCategory);
    set('cd12', product.secondLevelCategory);
  });
  return hit;
}

/** Adds products that were only shown, all in one list, to a hit. */
export function fillParamsWithArrayOfImpressions(hit: Hit, products: Partial<OrderedProduct>[]) {
  // The list is named once, after the first product, so products from several lists must not be
  // mixed in one call. An empty array leaves the hit as it was.
  if (products[0]) hit['&il1nm'] = products[0].list;
  products.forEach((product, index) => {
    const set = (suffix: string, value: Hit[`&`]) => (hit[`&il1pi${index + 1}${suffix}`] = value);
    set('id', product.id);
    set('nm', product.name);
    set('ca', product.category);
    set('br', product.brand);
    set('ps', product.position);
    set('pr', product.price);
    if ('inStock' in product) set('cd10', product.inStock);
    if ('promo' in product) set('cd39', product.promo);
    set('cd41', product.promo || 'no-promo');
    set('cd11', 'N/A');
    set('cd12', 'N/A');
  });
  return hit;
}

/**
 * Numbers the promotions from 1, so the name of the second is in "&promo2nm". Fields that are
 * undefined are still written as keys, and an empty array changes nothing.
 */
export function fillParamsWithArrayOfPromoImpressions(hit: Hit, promotions: InternalPromotion[]) {
  promotions.forEach(({ id, name, creative, brand, position }, index) => {
    const prefix = `&promo${index + 1}` as const;
    Object.assign(hit, {
      [`${prefix}id`]: id,
      [`${prefix}nm`]: name,
      [`${prefix}cr`]: creative,
      [`${prefix}br`]: brand,
      [`${prefix}ps`]: position,
    });
  });
  return hit;
}
