/*
 * Feeds the search index of the phone with categories, flyer offers and the favourite store. A
 * start step sets up the index and schedules the first update; the update gathers categories and
 * offers, hands them over in one go and marks the cache to limit how often this happens. The store
 * takes a separate path that ignores this mark, clearing its domain before adding anything. Where
 * the platform has no search index, all of this does nothing.
 */
import { __, type Context, call, env, type Model, type Next } from '#framework';
import { platform, type SearchItem } from '#platform';
import { getStaticAddress } from '#shell';
import { fetchOffersCanvasCode } from '../../home/models/loadHomeBanners';
import type { Store } from '../../stores/models/Store';
import type { Category } from './Category';
import { fetchCategories } from './loadCategories';
import { fetchProductsFromCanvasCode } from './loadFromAlgolia';
import type { SearchProduct } from './SearchProduct';

/**
 * In minutes, as the lifetimes below are: 30 days make 43,200.
 */
const oneDay = 24 * 60;

/** Lets the search of an iPhone find what the shop has, once its start is through. */
export function initialize(context: Context, next: Next) {
  const { cache } = context;
  if (platform.searchIndex && !cache.get('spotlightInitialized')) {
    // Set before the timer starts, so that another pass through this step neither sets up the
    // index again nor schedules a second update.
    cache.set('spotlightInitialized', true);
    platform.searchIndex.init();
    setTimeout(() => update(context), 10_000);
  }
  // Called with or without an index, as the steps that follow depend on it.
  next();
}

/** Tells it the categories and the offers of the flyer anew, unless that was done not long ago. */
export async function update(context: Context) {
  const { cache, categoriesIndex } = context;
  if (!platform.searchIndex || cache.get('spotlight')) return;
  let items: SearchItem[];
  try {
    // Rejects when the tree can't be had, which ends the update without a mark.
    await call(done => fetchCategories(context, done));
    // Keeps the upper levels: "C1" and "C12" pass, "C1201" doesn't.
    const categories = [...categoriesIndex.values()].filter(({ id }) => String(id).length <= 3);
    const offers = await fetchOffers();
    items = [...categories.map(describeCategory), ...offers.map(describeOffer)];
  } catch {
    return; // when the app comes back, it tries again
  }
  // A refusal becomes false instead of an exception, so that it too leaves a mark, only a shorter
  // one.
  const isAccepted = await platform.searchIndex.add(items).then(
    () => true,
    () => false,
  );
  cache.set('spotlight', true, isAccepted ? { hours: 4 } : { minutes: 30 });
}

/** Follows a change of the favourite store: the search knows that one alone, or none. */
export async function modify(kind: string, item?: Model) {
  if (!platform.searchIndex || !kind) return;
  try {
    // Clearing comes first, so a former favourite disappears even when no store takes its place.
    await platform.searchIndex.clear([getDomain(kind)]);
    const store = item as Store | undefined;
    if (kind === 'stores' && store?.isFavourite()) {
      await platform.searchIndex.add([describeStore(store)]);
    }
  } catch {
    // The phone keeps what it knew.
  }
}

/** Without a flyer there are none. */
async function fetchOffers() {
  // A failure here counts as "no flyer" and still lets the categories through. A failure to read
  // the products below rejects instead, and update then hands over nothing.
  const code = await call<string | null>(fetchOffersCanvasCode).catch(() => {});
  if (!code) return [];
  const products = await call<{ models: SearchProduct[] }>(done =>
    fetchProductsFromCanvasCode(code, { pageSize: 500 }, done),
  );
  return products!.models;
}

/**
 * The length of the id decides the kind of link: "C1" gives spotlight/categories/C1, "C12" gives
 * spotlight/products/C12.
 */
function describeCategory(category: Category): SearchItem {
  const id = category.get('id');
  const name = category.get('name');
  const isFirstLevel = id.length <= 2;
  const invitation = isFirstLevel
    ? __('Scopri le proposte per')
    : __('Scopri tutti i prodotti della categoria');
  return {
    domain: getDomain('categories'),
    identifier: `spotlight/${isFirstLevel ? 'categories' : 'products'}/${id}`,
    title: name,
    description: `${invitation} ${name}`,
    picture: category.get('picture') ?? getPlaceholder(),
    keywords: ['zelvaro'],
    lifetime: 30 * oneDay,
  };
}

/**
 * Missing category or promotion words add no keyword, because flatMap drops the empty list that
 * stands in for them.
 */
function describeOffer(product: SearchProduct): SearchItem {
  const { mainCategory_it, primaryPromotionTitle } = product.attributes;
  return {
    domain: getDomain('offers'),
    identifier: `spotlight/product/${product.id}`,
    title: product.get('title'),
    description: product.writePrice(),
    picture: product.getProductImage() ?? getPlaceholder(),
    keywords: [
      'zelvaro',
      'offerte',
      'offerta',
      'promozione',
      ...[mainCategory_it, primaryPromotionTitle].flatMap(word => word || []),
    ],
    lifetime: 7 * oneDay,
  };
}

/**
 * A store without an address gets an empty description, and one without images gets no picture
 * rather than the placeholder.
 */
function describeStore(store: Store): SearchItem {
  return {
    domain: getDomain('stores'),
    identifier: `spotlight/store/${store.id}`,
    title: store.get('nameForWeb'),
    description: store.get('address')?.formattedAddress ?? '',
    picture: store.images.getStoresImages(0)[0]?.get('url'),
    keywords: ['zelvaro', 'negozio', 'store', 'elettronica'],
    lifetime: 7 * oneDay,
  };
}

/**
 * Entries of one kind share a domain, so modify can clear the stores and leave categories and
 * offers alone.
 */
function getDomain(kind: string) {
  return `${env.APP_DOMAIN}.${kind}`;
}

function getPlaceholder() {
  return getStaticAddress(env.SPOTLIGHT_PLACEHOLDER);
}
