import type { Context, Next, Step } from '../framework';
import { Zelvaro } from '../shell';
import {
  initStack,
  loadConfigurations,
  loadProfileEnumValues,
  measureStep,
  obtainFirstUserPosition,
  resetScroll,
  routeDelay,
} from './controllers/components';
import { createStaticViews, tab } from './controllers/pages';
import { later } from './later';
import { loadDestinations } from './lazySteps';
import { isRoute } from './links';

/** Runs before nearly every route: builds the shell once, and lets later routes pass through. */
export const prelude: Step[] = [
  later('onboarding'),
  measureStep('page load'),
  ...measured('static views', createStaticViews),
  ...measured('tab', tab),
  ...measured('anonymous login', requireAnonymousToken),
  ...measured('load configurations', loadConfigurations),
  ...measured("first user's position", obtainFirstUserPosition),
  ...measured('homepage banner', later('home banners')),
  ...measured('user fetch', later('signed-in user')),
  ...measured('user orders', later('orders')),
  ...measured('global top sellers fetch', later('top sellers')),
  ...measured('extra discount fetch', later('extra-discount products')),
  ...measured('categories fetch', startCatalogue),
  ...measured('privacy labels fetch', later('privacy labels')),
  ...measured('cart fetch', later('cart')),
  ...measured('districts fetch', later('provinces')),
  ...measured('profile fetch', loadProfileEnumValues),
  ...measured('store fetch', later('stores')),
  ...measured('init stack', initStack),
  ...measured('spotlight', later('search index of the device')),
  openParkedLink,
  measureStep('page load'),
  later('temporary password'),
  measureStep('all Hybris-Algolia filter facets fetch start'),
  later('facet names'),
  routeDelay,
  measureStep('all Hybris-Algolia filter facets fetch end'),
  resetScroll,
];

function measured(title: string, step: Step) {
  return [measureStep(title), step, measureStep(title)];
}

/** The route doesn't wait for it. */
function startCatalogue(context: Context, next: Next) {
  loadDestinations().then(destinations => destinations?.startCatalogue(context, () => {}));
  next();
}

/** Without a token there is no shop: the shopper is told what to do, and the route ends here. */
function requireAnonymousToken({ auth, cache }: Context, next: Next) {
  auth.anonymousLogin(error => {
    if (!error) return next();
    const link = cache.get<string>('forceRedirect');
    if (link) history.replaceState(null, '', `#${link}`); // a second try starts the app anew
    window.removeBootPlaceholder();
    if (error.status === 426) Zelvaro.openMessageUpgradeModalView();
    else Zelvaro.openServerErrorModalView();
  });
}

/** Opens the link that started the app, instead of the route that led here. */
function openParkedLink({ cache, page, tabs }: Context, next: Next) {
  const link = cache.get<string>('forceRedirect');
  cache.set('forceRedirect', null);
  cache.set('initialized', true); // from now on links open at once
  if (!link || !isRoute(page, link)) return next();

  if (!tabs.getActiveTabName()) tabs.navigate('home');
  setTimeout(() => page.navigate(link, { trigger: true }));
}
