import type { Context, Next, Page, Step } from '#framework';
import { platform } from '#platform';
import { openSignIn, type TabName } from '#shell';
import type { SignInOptions } from '../shell/screens';
import {
  initStack,
  measureStep,
  removeBootPlaceholder,
  routeDelay,
} from './controllers/components';
import { clearTab, navigateTab } from './controllers/pages';
import { keepParkedLink } from './links';
import { loadAllFeatures, loadStep, openScreen } from './loadFeature';
import { prelude } from './prelude';

/** The address, the name and the steps. Of two routes that match an address the later one runs. */
type Route = [address: string, name: string, ...steps: (Step | Step[])[]];

const categoryPage = openScreen('catalogue', 'categoryPage');
const offerPage = openScreen('catalogue', 'offerPage');
const productPage = openScreen('catalogue', 'productPage');
const productsPage = openScreen('catalogue', 'productsPage');
const searchProductsPage = openScreen('catalogue', 'searchProductsPage');
const openLastPromoMiddleware = openScreen('home', 'openLastPromoMiddleware');
const openStaticPage = loadStep(
  async () => (await import('./controllers/openStaticPage')).openStaticPage,
);
const storeDetailPage = openScreen('stores', 'storeDetailPage');

// The games ask for the sign-in first: the placeholder of the start would cover it.
const openPlayPromoscanner = [
  removeBootPlaceholder,
  openScreen('engagement', 'openPlayPromoscanner'),
];
const openPromoscannerPage = [
  removeBootPlaceholder,
  openScreen('engagement', 'openPromoscannerPage'),
];
const openShakePage = [removeBootPlaceholder, openScreen('engagement', 'openShakePage')];

// The screen follows its tab after a moment, so that one sees it coming in.
const home = [...openTab('home'), routeDelay];
const search = [...openTab('search'), routeDelay];
const store = [...openTab('store', 'list'), routeDelay];

/** Behind the prelude: the shell stands, and every dialog is closed. */
const routes: Route[] = [
  ['', 'home', measureStep('home page'), openTab('home'), measureStep('home page')],
  ['home', 'home', openTab('home')],
  ['store', 'store', openTab('store')],
  ['store/:id', 'store', store, storeDetailPage],
  ['search', 'search', openTab('search')],
  ['search/:status', 'search', openTab('search', true)],
  ['cart', 'cart', openTab('cart', true)],
  ['user', 'user', openTab('user')],
  ['user/:status', 'user', openTab('user', true)],

  ['gamification/promoscanner', '', openPlayPromoscanner],
  ['gamification/shake', '', openShakePage],

  // From the search of the device.
  ['spotlight/categories/:code', 'category', search, categoryPage],
  ['spotlight/products/:code', 'products', search, productsPage],
  ['spotlight/product/:code', 'products', search, productPage],
  ['spotlight/store/:id', 'store', store, storeDetailPage],

  // From links that begin with "zelvaro://".
  ['deeplink/product/:code', '', openTab('home'), productPage],
  ['deeplink/products/:code', '', openTab('home'), productsPage],
  ['deeplink/productlist/:code', '', openTab('home'), productsPage],
  ['deeplink/category/:code', '', openTab('search'), categoryPage],
  ['deeplink/categories/:code', '', openTab('search'), categoryPage],
  ['deeplink/promo/:code(/:title)', '', openTab('home'), offerPage],
  ['deeplink/last-promo', '', openTab('home'), openLastPromoMiddleware],
  ['deeplink/gamification/promoscanner', '', openTab('home'), openPlayPromoscanner],
  ['deeplink/gamification/promoscannerpage', '', openTab('home'), openPromoscannerPage],
  ['deeplink/gamification/shake', '', openTab('home'), openShakePage],
  ['deeplink/wishlist', '', openTab('home'), openWishlist],
  ['deeplink/login', '', openTab('home'), showSignIn()],
  ['deeplink/register', '', openTab('home'), showSignIn({ registration: true })],
  ['deeplink/native-settings', '', openTab('home'), openNativeSettings],

  // From the web site. "dynamiclink/" marks the link that started the app.
  ['online', 'universallink', openTab('home')],
  ['app/online/*path', 'universallink', openSitePage(false)],
  ['online/*path', 'universallink', openSitePage(true)],
  ['app/online/search/:query', 'universallink', routeDelay, searchProductsPage],
  ['online/search/:query', 'universallink', search, searchProductsPage],
  ['dynamiclink/online', 'universallink', openTab('home')],
  ['dynamiclink/app/online/*path', 'universallink', openSitePage(false)],
  ['dynamiclink/online/*path', 'universallink', openSitePage(true)],
  ['dynamiclink/app/online/search/:query', 'universallink', search, searchProductsPage],
  ['dynamiclink/online/search/:query', 'universallink', search, searchProductsPage],
];

/** Without the prelude: dialogs close, and the screen opens at once on the tab at hand. */
const quickRoutes: Route[] = [
  ['categories/:code', 'category', categoryPage],
  ['productlist/:code', 'products', productsPage],
  ['product(s)/:code', 'products', productPage],
  ['promotions/:code(/:title)', 'offers', offerPage],
  ['algolia/:query', 'search', searchProductsPage],
  ['ar', '', openScreen('engagement', 'openARListPage')],
  ['promo/:code(/:title)', 'offers', home, offerPage],

  ['online/categories/:code', 'category', categoryPage],
  ['online/productlist/:code', 'products', productsPage],
  ['online/product(s)/:code', 'products', productPage],
  ['online/promotions/:code(/:title)', 'offers', offerPage],
  ['online/algolia/:query', 'search', searchProductsPage],
  ['online/promo/:code(/:title)', 'offers', home, offerPage],

  ['dynamiclink/online/categories/:code', 'category', search, categoryPage],
  ['dynamiclink/online/productlist/:code', 'products', home, productsPage],
  ['dynamiclink/online/product(s)/:code', 'products', home, productPage],
  ['dynamiclink/online/promotions/:code(/:title)', 'offers', home, offerPage],
  ['dynamiclink/online/algolia/:query', 'search', home, searchProductsPage],
  ['dynamiclink/online/promo/:code(/:title)', 'offers', home, offerPage],
];

/** Pages of the CMS: the texts of dialogs lead to them too, and the dialog stays. */
const pageRoutes: Route[] = [
  ['pages/:page', 'search', openStaticPage],
  ['online/pages/:page', 'search', openStaticPage],
  ['dynamiclink/online/pages/:page', 'search', home, openStaticPage],
];

export function registerRoutes(page: Page) {
  const end = [removeBootPlaceholder, loadAllFeatures];
  page.url('*', ...prelude);
  for (const [url, name, ...steps] of routes) page.url({ url, name }, ...steps, end);
  for (const [url, name, ...steps] of quickRoutes) {
    page.url({ url, name, concatMiddleware: false }, initStack, ...steps, end);
  }
  if (import.meta.env.MODE !== 'production') {
    const openExample = loadStep(async () => (await import('../examples/openExample')).openExample);
    page.url('example/:title', openTab('home'), openExample, end);
  }
  for (const [url, name, ...steps] of pageRoutes) {
    page.url({ url, name, concatMiddleware: false }, ...steps, end);
  }
  page.on('error', () => leaveNobodyStranded(page));
}

/** Shows the first page of a tab, in this status. True stands for the address's own argument. */
function openTab(name: TabName, changeStatus?: boolean | string) {
  return [clearTab(name), navigateTab(name, { changeStatus })];
}

function openWishlist({ page }: Context, next: Next) {
  page.navigate('user/wishlist', { trigger: true });
  next();
}

/** Where a shopper gives back what the app was refused. */
function openNativeSettings(_context: Context, next: Next) {
  platform.systemSettings?.openApp();
  next();
}

function showSignIn(options?: SignInOptions): Step {
  return (_context, next) => {
    openSignIn(options);
    next();
  };
}

/** Opens what the app has for a page of the web site. */
function openSitePage(isWeb: boolean) {
  const load = () => import('./universalLinks');
  return [
    loadStep(async () => (await load()).fetchSiteIndex),
    loadStep(async () => (await load()).universallinkMiddleware(isWeb)),
  ];
}

/** Whatever fails while the app starts must not leave it behind the placeholder, or blank. */
function leaveNobodyStranded({ context: { cache, tabs } }: Page) {
  if (!tabs) {
    keepParkedLink(cache);
    window.reportFailedStart();
    return;
  }
  if (!tabs.getActiveTabName()) tabs.navigate('home');
  window.removeBootPlaceholder();
}
