/*
 * Turns an address of the web site into a screen of the app. universallinkMiddleware makes a
 * SiteLink of the route's arguments and walks through the rules until one finds something, which
 * it hands to that rule's open; a link that no rule knows goes to openSearch. The rules compare
 * with categories, canvas codes, manufacturers and stores held elsewhere, so fetchSiteIndex has to
 * run before a link can be matched with them. Whatever waits for an answer asks isOutdated again
 * before it opens anything, because the shopper may have followed another link meanwhile.
 */
import { context, env, pubsub, runInSeries, type Step } from '#framework';
import { openWithInAppBrowser } from '#platform';
import { openSignIn, slugifyLikeDesktop, type TabName } from '#shell';
import {
  openCanvasPage,
  openCategoryPage,
  openCavasUrlPage,
  openProductPage,
  openProductsPage,
  openSearchProductsPage,
} from '../features/catalogue';
import type { Category } from '../features/catalogue/models/Category';
import { fetchCategoriesAndWait } from '../features/catalogue/models/loadCategories';
import {
  checkUrlIsAlgoliaQuery,
  fetchCanvasCodesAndWait,
  fetchManufacturerNamesAndWait,
  isCanvasCode,
  isCanvasPath,
  listManufacturerNames,
} from '../features/catalogue/models/loadFromAlgolia';
import { fetchOffersCanvasCode } from '../features/home/models/loadFlyer';
import { openStoreDetailPage } from '../features/stores';
import { fetchStoresAndWait } from '../features/stores/models/loadStores';
import type { Store } from '../features/stores/models/Store';
import { trimSlashes } from './links';
import { showScreen } from './loadFeature';

/** A page of the retailer's web site. */
interface SiteLink {
  /** Such as "/tv-audio/tv". */
  path: string;
  /** The path without its first "/". */
  slug: string;
  /** What followed the "?", as it came. */
  query: string;
  /** Opened on the web: its screen chooses the tab. Inside the app the shopper stays on the tab. */
  isWeb: boolean;
  /** Another link has been opened since. */
  isOutdated(): boolean;
}

/**
 * What find returns is both the verdict and the value for open: anything falsy means "not mine",
 * and the next rule is asked.
 */
interface Rule {
  find(link: SiteLink): unknown;
  open(link: SiteLink, found: unknown): void;
}

/** Reads what the addresses of the web site are compared with. */
export const fetchSiteIndex: Step = (context, next) =>
  runInSeries(
    [
      fetchCategoriesAndWait,
      fetchCanvasCodesAndWait,
      fetchManufacturerNamesAndWait,
      fetchStoresAndWait,
    ],
    context,
    next,
  );

/** Opens the screen for the page of the web site that the route's arguments name. */
export function universallinkMiddleware(isWeb: boolean): Step {
  return ({ page, params }, next) => {
    const [path, query] = params;
    const slug = trimSlashes(path ?? '');
    // Asks the page anew at each call, so a callback that runs later learns whether these params
    // are still the latest.
    const isOutdated = () => !page.isLatest(params);
    if (isOutdated()) return next();
    // For "tv/oled" the path is "/tv/oled" and the slug "tv/oled"; a missing path becomes "/",
    // which the first rule takes as the home page.
    const link = { path: `/${slug}`, slug, query: query ?? '', isWeb, isOutdated };
    // The order decides: "/my-account/wishlist" and "/my-account/orders/checkin" also begin with
    // "/my-account", so their rules must stand before that general one.
    for (const { find, open } of rules) {
      const found = find(link);
      if (found) {
        open(link, found);
        // Does not wait for what open has begun: a flyer or an order may still be loading when the
        // next step runs.
        return next();
      }
    }
    // Here next is handed over, and runs only once the server has answered.
    openSearch(link, next);
  };
}

const legalPages = [
  '/modalita-di-pagamento',
  '/tuteliamo-la-tua-privacy',
  '/utilizzo-dei-cookies',
  '/reso-e-diritto-di-recesso',
  '/condizioni-di-vendita',
];

/**
 * Compared letter by letter, which is why the page about the club's questions is listed in two
 * spellings. "/login/pw/change" can stand here because the rule for "/login" takes only the exact
 * path.
 */
const informationPages = [
  '/chi-siamo',
  '/soluzioni-per-la-tua-azienda',
  '/lavora-con-noi',
  '/mappa-del-sito',
  '/modalita-spedizione-consegna',
  '/installazione',
  '/eco-contributo-raee',
  '/sicurezza-pagamenti',
  '/garanzie',
  '/modello231',
  '/risoluzione-controversie',
  '/faq',
  '/pickovia-compri-online-ritiri-in-auto',
  '/iscrizione-newsletter',
  '/registrazione-sito',
  '/assistenza-clienti',
  '/login/pw/change',
  '/zelvaro-club',
  '/FAQ-ZelvaroClub',
  '/faq-zelvaroclub',
];

/** The first one that finds something opens it. */
const rules: Rule[] = [
  when(isOneOf('/'), goTo('home')),
  when(isOneOf('/login', '/register'), () => openSignIn()),
  when(isOneOf('/cart', '/checkout/payment'), goTo('cart')),
  when(isOneOf('/negozi', '/punti-vendita'), goTo('store')),
  when(beginsWith('/my-account/click-and-drive/verify'), openPickUp),
  when(beginsWith('/my-account/orders/checkin'), openPickUp),
  when(isOneOf('/my-account/wishlist'), goTo('user/wishlist')),
  when(({ path }) => path.includes('/my-account/home-game'), openInBrowser),
  when(beginsWith('/my-account'), goTo('user')),
  when(isOneOf(...legalPages), goTo('user/informations')),
  when(isOneOf(...informationPages), openInBrowser),
  when(isOneOf('/volantino'), openFlyer),
  when(({ path }) => context.categoriesIndexByUrl.get(path.toLowerCase()), openCategory),
  when(
    ({ path }) => isCanvasPath(path),
    ({ path }) => openCavasUrlPage(path),
  ),
  when(
    ({ slug }) => isCanvasCode(slug),
    ({ slug }) => openCanvasPage(slug),
  ),
  when(findStore, openStore),
  when(findProductCode, openProduct),
  when(findManufacturer, (_link, name) => openSearchProductsPage(name)),
];

/** Lets each rule know the type of what it has found. */
function when<Found>(
  find: (link: SiteLink) => Found,
  open: (link: SiteLink, found: NonNullable<Found>) => void,
) {
  // The cast drops Found, so that rules with different finds fit into one array. Since find and
  // open come in through the same call, the compiler has already checked that they agree.
  return { find, open } as Rule;
}

function isOneOf(...paths: string[]) {
  return ({ path }: SiteLink) => paths.includes(path);
}

function beginsWith(start: string) {
  // Compares bare text, so "/my-account" itself matches as well as "/my-account/orders".
  return ({ path }: SiteLink) => path.startsWith(start);
}

function goTo(address: string) {
  // context.page is read when the rule runs. The rules are built while the module loads, when the
  // page may not be there yet.
  return () => void context.page.navigate(address, { trigger: true });
}

function openInBrowser(link: SiteLink) {
  showTab('home');
  openWithInAppBrowser(getWebPage(link), '_system');
}

/** The shopper waits in the car for an order. */
function openPickUp({ query }: SiteLink) {
  showTab('home');
  // "order=17" gives "17". Without a code the shopper simply stays on the home tab that is already
  // showing.
  const orderCode = new URLSearchParams(query).get('order');
  if (!orderCode) return;
  showScreen('orders', ({ fetchOrderAndOpenClickAndDriveModal }) =>
    fetchOrderAndOpenClickAndDriveModal(orderCode, failure => {
      if (failure) pubsub.trigger('error', failure);
    }),
  );
}

function openFlyer({ isWeb, isOutdated }: SiteLink) {
  if (isWeb) showTab('search', 'list');
  // The tab is already visible while the code is on its way. An error is not told: without a code,
  // or after a newer link, the shopper stays where they are.
  fetchOffersCanvasCode((_error, code) => {
    if (code && !isOutdated()) openCanvasPage(code);
  });
}

function openCategory({ query, isWeb }: SiteLink, category: Category) {
  if (isWeb) showTab('search');
  const code = category.get('id');
  // A category of the first level has a page of its own, and the query is not used there. Deeper
  // ones list products, narrowed by the query: "/tv/oled" with "q=55" searches for 55 among them.
  if (category.get('lvl') === 'lvl1') openCategoryPage(code);
  else openProductsPage(code, context.algolia.getFiltersFromQueryString(query));
}

function findStore({ path }: SiteLink) {
  // "/negozi/roma-est" is looked up as "roma-est". A path without "/negozi" is looked up whole, so
  // "/roma-est" finds the same store.
  return context.collections.stores.getByURL(trimSlashes(path.replace('/negozi', '')));
}

function openStore(_link: SiteLink, store: Store) {
  showTab('store', 'list');
  openStoreDetailPage(store);
}

/** The code in "/tv-lg-42-pid123456". Some ordinary words hold "pid" too, but no digits. */
function findProductCode({ path }: SiteLink) {
  // The search gives the index of the last digit, and lastIndexOf goes back from there to the
  // nearest "pid". In "/tv-lg-42-pid123456" the last digit is at 18 and "pid" at 10, so the code
  // starts at 13. Without a digit the start is -1, which lastIndexOf takes as 0; the path has its
  // "/" there, so nothing is found.
  const start = path.lastIndexOf('pid', path.search(/\d\D*$/));
  return start < 0 ? undefined : path.slice(start + 3);
}

function openProduct({ isWeb }: SiteLink, code: string) {
  if (isWeb) showTab('home');
  const source = { analyticsScreenName: 'home', analyticsList: 'searchResult' };
  openProductPage(code, source);
}

function findManufacturer({ slug }: SiteLink) {
  const names = listManufacturerNames() ?? [];
  // Both sides are lowered before they are compared, and the name is returned as it is listed:
  // "de-longhi" finds "De Longhi". While no names are loaded, nothing matches.
  return names.find(name => slugifyLikeDesktop(name.toLowerCase()) === slug.toLowerCase());
}

/** Many pages of the site show the result of a search that only the server knows. */
function openSearch(link: SiteLink, done: () => void) {
  checkUrlIsAlgoliaQuery(link.path, (_error, answer) => {
    if (link.isOutdated()) return done();
    // An empty search from the server counts as none, and the link's own query is used instead.
    const search = context.algolia.getFiltersFromQueryString(answer?.queryAlgolia || link.query);
    if (search?.query || search?.filters) {
      openSearchProductsPage({ ...search, title: answer?.title });
    } else {
      // Neither words nor filters came out of it, so there is nothing to search for and the page
      // itself is opened.
      context.page.openUrl(getWebPage(link));
    }
    done();
  });
}

function getWebPage({ path, query }: SiteLink) {
  const address = new URL(env.WEB_SITE_URL);
  // Appending keeps the path of the site: "/online" and "/faq" become "/online/faq". The setter
  // also escapes a "?" within the path as "%3F", so it cannot begin the query.
  address.pathname += path;
  address.search = query;
  return address.href;
}

/** Shows the first page of a tab. */
function showTab(name: TabName, changeStatus?: string) {
  // The pages stacked on the tab go first; otherwise navigating would bring back the one last
  // opened there.
  context.tabs.clearChildViews(name);
  context.tabs.navigate(name, { changeStatus });
}
