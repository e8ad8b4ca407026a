import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Cache, type Context, context, pubsub, Settings, ViewStack, WithEvents } from '#framework';
import { recordPlatform } from '#platform';
import { loadConfiguration } from '#shell';
import { User } from '../features/account/models/User';
import type { Cart } from '../features/cart/models/Cart';
import { SearchProduct } from '../features/catalogue/models/SearchProduct';
import { getHomeBanners } from '../features/home/models/loadHomeBanners';
import { createModels } from './models';
import { wireEvents } from './wiring';

// Registered once for the whole run, as in the app.
let touchStatusBar = () => {};
/** What the app shares with its part that an iPhone runs beside it. */
const shared: Record<string, unknown> = {};
// Has to come before wireEvents, which looks for the status bar while it runs and registers no
// listener if there is none.
recordPlatform({
  userDefaults: {
    async set(_group, key, value) {
      shared[key] = value;
    },
    async remove(_group, key) {
      delete shared[key];
    },
  },
  statusBar: {
    // Keeps the listener that wireEvents hands over, so that a test can tap the bar by calling it.
    onTap(listener) {
      touchStatusBar = listener;
    },
  },
});
const loadingScreen = { isVisible: () => false, show: vi.fn(), hide: vi.fn() };
const auth = new WithEvents();
const viewstack = new ViewStack();
/** What happens to the cart. */
const cartCalls: string[] = [];
/**
 * Gives a promise, as callers may wait for the cart, and notes the name as soon as it is called.
 */
const listenAs = (name: string) => async () => void cartCalls.push(name);
const cart = {
  isEmpty: () => false,
  clear: listenAs('clear') as unknown,
  open: listenAs('read'),
  joinAccount: listenAs('merge'),
} as Partial<Cart>;
const cache = new Cache();
const settings = new Settings();
Object.assign(context, {
  auth,
  cache,
  cart,
  loadingScreen,
  settings,
  viewstack,
} as unknown as Context);
createModels(context, () => {});
wireEvents(context, () => {});

const user = new User({
  uid: 'giulia@example.com',
  email: 'giulia@example.com',
  customerId: '7',
});
test('what the device and the sign-in tell reaches the whole app', async () => {
  const heard: unknown[][] = [];
  for (const name of ['login', 'logout', 'resume', 'pause', 'status:tap'] as const) {
    pubsub.on(name, (...args: unknown[]) => heard.push([name, ...args]));
  }
  // The error and the token are for auth's own listeners. The app hears of the sign-in even though
  // the user could not be loaded, and gets only the id and the type.
  auth.trigger('login', new Error('The user could not be loaded'), 'token', 'giulia', 'google');
  auth.trigger('logout', user);
  document.dispatchEvent(new Event('pause'));
  document.dispatchEvent(new Event('resume'));
  touchStatusBar();
  // Checked without waiting: the events are passed on within the trigger itself.
  expect(heard).toEqual([
    ['login', 'giulia', 'google'],
    ['logout', user],
    ['pause'],
    ['resume'],
    ['status:tap'],
  ]);
  expect(loadingScreen.show).toHaveBeenCalled();
  // The work on the cart goes on after the triggers have returned, so its calls are waited for,
  // and their order counts.
  await vi.waitFor(() => expect(cartCalls).toEqual(['clear', 'read', 'read', 'merge']));
  await vi.waitFor(() => expect(loadingScreen.hide).toHaveBeenCalled());
});

test('what was searched for and compared goes with the shopper, unless the sign-in has only begun', () => {
  const { comparedProducts, recentSearchesCollection } = context.collections;
  comparedProducts.add(new SearchProduct({ code: 'A', categories: [] }));
  recentSearchesCollection.remember('regalo');
  // Object.assign returns auth itself, so the flag is set before the event goes out. beginAnew
  // reads it first and leaves everything alone while it is true.
  const leave = (isSigningIn: boolean) => {
    Object.assign(auth, { isSigningIn }).trigger('logout');
    return [comparedProducts.length, recentSearchesCollection.length, localStorage.recentSearches];
  };
  // The kept lists have to be checked first, since the second call empties them, in localStorage
  // too.
  expect(leave(true)).toEqual([1, 1, expect.stringContaining('regalo')]);
  expect(leave(false)).toEqual([0, 0, '[]']);
});

test('staff take along the draft of the next home page', () => {
  loadConfiguration();
  const draft = getHomeBanners();
  cache.set('fetch:home', true);
  auth.trigger('logout', user);
  // A shopper's sign-out keeps the very same banners and the mark in the cache. Only a user for
  // whom isZelvaroUser holds makes beginAnew drop both, after which getHomeBanners returns another
  // object.
  expect([getHomeBanners(), cache.get('fetch:home')]).toEqual([draft, true]);
  auth.trigger('logout', new User({ uid: 'sara@zelvaro.example' }));
  expect(getHomeBanners()).not.toBe(draft);
  expect(cache.get('fetch:home')).toBeUndefined();
});

test('a sign-in with Apple that has run out asks for a new one', () => {
  auth.trigger('expired');
  expect(viewstack.getView()!.el.className).toContain('message-logout-apple');
});

test('an event shows a text over the screen, and another one takes it away', async () => {
  // The stack is not part of the document until now, and a text outside it would not count as
  // visible.
  document.body.append(viewstack.el);
  pubsub.trigger('form-address-input:infoClicked', { text: 'Ecco perché', type: 'info' });
  await expect.element(page.getByText('Ecco perché')).toBeVisible();
  pubsub.trigger('form-address-input:hideInfoBanner');
  await expect.element(page.getByText('Ecco perché')).not.toBeInTheDocument();
});

test('an iPhone shares who has signed in until the shopper leaves', async () => {
  Object.assign(auth, { authToken: 'token', refreshToken: 'renewal', userId: 'giulia' });
  // The id is called userId on auth but is shared as userID, the name that the other part reads.
  const user = { authToken: 'token', refreshToken: 'renewal', userID: 'giulia' };
  pubsub.trigger('login', 'giulia');
  await vi.waitFor(() => expect(shared).toMatchObject(user));
  pubsub.trigger('logout');
  await vi.waitFor(() => expect(Object.keys(shared)).not.toContain('userID'));
  // Signing out removes the keys of the sign-in one by one, so the other shared values are still
  // there.
  expect(shared).toMatchObject({ sessionId: '' });
});
