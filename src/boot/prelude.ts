import { type Context, context, type Next, type Step } from '#framework';
import { MessageUpgradeModalView, ServerErrorModalView, whenStill } from '#shell';
import {
  beginLoadingUser,
  fetchOrdersMiddleware,
  waitForUser,
} from '../features/account/models/loadUser';
import { loadCart } from '../features/cart/models/loadCart';
import { fetchAllHybrisAlgoliaFilterFacets } from '../features/catalogue';
import { loadCategories } from '../features/catalogue/models/loadCategories';
import { loadPrivacyLabel } from '../features/profile/models/loadPrivacyLabels';
import {
  initStack,
  loadConfigurations,
  loadProfileEnumValues,
  measureStep,
  obtainFirstUserPosition,
  resetScroll,
  routeDelay,
} from './controllers/components';
import { changeTempPassword, createStaticViews, tab } from './controllers/pages';
import { LateHomePage } from './LateHomePage';
import { isRoute, keepParkedLink } from './links';
import { HEAD_START, loadFeature } from './loadFeature';
import { passSlides } from './onboarding';

/** Runs before nearly every route: builds the shell once, and lets later routes pass through. */
export const prelude: Step[] = [
  passSlides,
  measureStep('page load'),
  prepareHome,
  ...measured('static views', createStaticViews),
  ...measured('tab', tab),
  beginLoadingUser,
  ...measured('anonymous login', requireAnonymousToken),
  ...measured('load configurations', loadConfigurations),
  ...measured("first user's position", obtainFirstUserPosition),
  ...measured('homepage banner', fetchHomeBanners),
  ...measured('user fetch', waitForUser),
  ...measured('user orders', fetchOrdersMiddleware),
  ...measured(
    'global top sellers fetch',
    behindRoute(async () => {
      const { fetchGlobalTopSellers } = await import('../features/catalogue/models/loadTopSellers');
      return fetchGlobalTopSellers;
    }, leadsHome),
  ),
  ...measured(
    'extra discount fetch',
    behindRoute(async () => {
      const search = await import('../features/catalogue/models/loadFromAlgolia');
      return search.fetchExtraDiscountedProducts;
    }, leadsHome),
  ),
  ...measured(
    'categories fetch',
    behindRoute(async () => loadCategories),
  ),
  ...measured('privacy labels fetch', loadPrivacyLabel),
  ...measured(
    'cart fetch',
    behindRoute(async () => loadCart),
  ),
  ...measured(
    'districts fetch',
    behindRoute(async () => {
      const { loadDistricts } = await import('../features/stores/models/loadDistricts');
      return loadDistricts;
    }),
  ),
  ...measured('profile fetch', loadProfileEnumValues),
  ...measured(
    'store fetch',
    behindRoute(async () => (await import('../features/stores/models/loadStores')).loadStores),
  ),
  ...measured('init stack', initStack),
  ...measured(
    'spotlight',
    behindRoute(
      async () => (await import('../features/catalogue/models/loadSpotlight')).initialize,
    ),
  ),
  openParkedLink,
  measureStep('page load'),
  changeTempPassword,
  measureStep('all Hybris-Algolia filter facets fetch start'),
  behindRoute(async () => fetchAllHybrisAlgoliaFilterFacets),
  waitForOldScreen,
  measureStep('all Hybris-Algolia filter facets fetch end'),
  resetScroll,
];

function measured(title: string, step: Step) {
  return [measureStep(title), step, measureStep(title)];
}

/** Runs a step that no route waits for: a screen that needs sooner what it loads asks for it. */
function behindRoute(load: () => Promise<Step>, isUrgent = () => false): Step {
  return async (context, next) => {
    const start = isUrgent() ? undefined : whenStill(HEAD_START);
    next();
    await start;
    const step = await load().catch(() => {}); // or later, when a screen needs it
    step?.(context, () => {});
  };
}

/** Most starts lead to the home page: its code and its banners come beside the first requests. */
function prepareHome(_context: Context, next: Next) {
  if (leadsHome()) loadFeature('home').catch(() => {}); // the tab tries again
  next();
}

async function fetchHomeBanners(context: Context, next: Next) {
  const load = async () => (await loadFeature('home')).fetchHomeBannersMiddleware;
  if (!leadsHome()) return behindRoute(load)(context, next);
  // The route can't do without the code, but what follows here would hold the request back.
  const fetchBanners = await load().catch(() => {});
  if (fetchBanners) fetchBanners(context, next);
  else next();
}

function leadsHome() {
  return /^(#(home)?)?$/.test(location.hash) && !context.cache.get('forceRedirect');
}

/** At the start there is none. */
function waitForOldScreen(context: Context, next: Next) {
  if (context.tabs.getActiveTabName()) routeDelay(context, next);
  else next();
}

/** Without a token there is no shop: the shopper is told what to do, and the route ends here. */
function requireAnonymousToken({ auth, cache }: Context, next: Next) {
  auth.anonymousLogin(error => {
    if (!error) return next();
    keepParkedLink(cache);
    window.removeBootPlaceholder();
    if (error.status === 426) MessageUpgradeModalView.open();
    else ServerErrorModalView.requestServerErrorModalView();
  });
}

/** Opens the link that started the app, instead of the route that led here. */
function openParkedLink({ cache, page, states, tabs }: Context, next: Next) {
  const link = cache.get<string>('forceRedirect');
  cache.set('forceRedirect', null);
  cache.set('initialized', true); // from now on links open at once
  if (!link || !isRoute(page, link)) return next();

  if (!tabs.getActiveTabName()) {
    const state = states.home!;
    state.get('viewstack')!.pushView(new LateHomePage({ state }));
    tabs.navigate('home');
  }
  setTimeout(() => page.navigate(link, { trigger: true }));
}
