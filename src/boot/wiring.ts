import { type Context, context, type Model, type Next, pubsub } from '#framework';
import { platform } from '#platform';
import {
  hideInfoBanner,
  MessageLogoutAppleModalView,
  onceStarted,
  onSessionEnd,
  report,
  showInfoBanner,
  whenStill,
} from '#shell';
import type { User } from '../features/account/models/User';
import {
  leaveCart,
  loadCart,
  onAfterCartReload,
  takeCartAlong,
} from '../features/cart/models/loadCart';
import { openPayments } from '../features/checkout/models/openPayments';
import {
  applePayAvailable,
  cleanUserDefaults,
  initStack,
  saveUserDefaults,
} from './controllers/components';
import { HEAD_START, loadFeature } from './loadFeature';

/** Only an iPhone has a search that looks into the app. */
const loadSpotlight = async () =>
  platform.searchIndex && import('../features/catalogue/models/loadSpotlight').catch(() => {});

declare module '../framework/pubsub' {
  interface AppEvents {
    /** By a social network, or without a type by password. */
    login: [userId?: string, type?: string];
    logout: [user?: User];
    /** A tap on the strip with clock and battery. */
    'status:tap': [];
    /** What the search of the device should find has changed. */
    'spotlight:change': [domain: string, item: Model];
  }
}

/** Who reacts to what, in this order and before any screen. */
export function wireEvents({ auth }: Context, next: Next) {
  auth.on('login', (_error, _token, userId, type) => pubsub.trigger('login', userId, type));
  auth.on('logout', user => pubsub.trigger('logout', user));
  auth.on('ended', onSessionEnd);
  auth.on('expired', () => onceStarted(MessageLogoutAppleModalView.open));
  document.addEventListener('resume', () => pubsub.trigger('resume'));
  document.addEventListener('pause', () => pubsub.trigger('pause'));
  platform.statusBar?.onTap(() => pubsub.trigger('status:tap'));

  pubsub.on('login', takeCartAlong);
  pubsub.on('login', (_userId, type) => report('signin', { type }));
  pubsub.on('login', () => saveUserDefaults(context));

  pubsub.on('logout', beginAnew);
  pubsub.on('logout', leaveCart);
  pubsub.on('logout', user => user?.unregisterForPushNotifications());
  pubsub.on('logout', () => cleanUserDefaults(context));
  pubsub.on('logout', async () => (await loadSpotlight())?.modify('stores')); // their favourite one
  pubsub.on('logout', () => report('logout', { event: 'logout' }));

  pubsub.on('resume', () => loadCart(context, () => {}, true));
  pubsub.on('resume', () => applePayAvailable(context, () => {}));
  pubsub.on('resume', async () => (await loadSpotlight())?.update(context));
  pubsub.on('spotlight:change', async (kind, item) => (await loadSpotlight())?.modify(kind, item));
  pubsub.on('user:fetch resume', checkPayments);
  pubsub.on('cart:reload', onAfterCartReload);
  pubsub.on('form-address-input:infoClicked', showInfoBanner);
  pubsub.on('form-address-input:hideInfoBanner', hideInfoBanner);
  next();
}

/** Few have an order of which nobody knows yet whether it is paid. */
async function checkPayments() {
  if (openPayments.list(context.auth.userId).length === 0) return;
  await whenStill(HEAD_START); // the first screen comes first
  const checkout = await loadFeature('checkout').catch(() => {}); // or when the app comes back
  checkout?.checkPayments();
}

/**
 * Leaves nothing of the shopper on the screen, behind "back", or in what all screens share. Whoever the
 * server has refused at once is still signing in: their dialog must say so.
 */
function beginAnew(user?: User) {
  const { auth, cache, collections, tabs } = context;
  if (auth.isSigningIn) return;
  collections.comparedProducts.reset();
  collections.recentSearchesCollection.reset();
  if (user?.isZelvaroUser()) {
    delete collections.homeBanners; // it may be the draft of the next home page
    cache.remove('fetch:home');
  }
  if (!tabs) return;
  initStack(context, () => {}); // on a tablet pages stand in dialogs
  tabs.restart();
}
