/*
 * Checks the static helpers of the Zelvaro class in a real browser, from pure text functions to
 * flows through the sign-in and a dialog. The tests write straight into the shared env, context
 * and screens, so a common setup loads the configuration again and gives each test an empty cache.
 * Phone functions are replaced by a recorder whose list of calls is compared at the end.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Cache, type Context, context, env, pubsub, ViewStack } from '#framework';
import { recordPlatform } from '#platform';
import { loadConfiguration, screens } from '#shell';
import { Product } from '../features/catalogue/models/Product';
import { Zelvaro } from './Zelvaro';

beforeEach(() => {
  vi.restoreAllMocks();
  // One test below runs on a fake clock; the others wait for real time.
  vi.useRealTimers();
  loadConfiguration();
  context.cache = new Cache();
});

test('the code of a category tells its place in the tree', () => {
  expect(['C1', 'C12', 'C1201', 'CBOSE'].map(Zelvaro.getLvlFromCategoryCode)).toEqual([
    'lvl1',
    'lvl2',
    'lvl3',
    'lvl3',
  ]);
  // The parent is the top level, not the next one up: "C1201" gives "C1" and not "C12". An empty
  // code and a number both give null.
  expect(['C1201', '', 12].map(Zelvaro.getParentCategoryId)).toEqual(['C1', null, null]);
});

test('a picture always comes from the same static host', () => {
  env.STATIC_URLS = [
    'https://static1.example',
    'https://static2.example',
    'https://static3.example',
  ];
  // A host drawn at random from three would almost surely differ somewhere in 50 calls.
  const hosts = Array.from({ length: 50 }, () => Zelvaro.getStaticUrl('/tv.png'));
  expect(new Set(hosts).size).toBe(1);
  expect(env.STATIC_URLS).toContain(hosts[0]);

  env.STATIC_IMAGES = false;
  expect(Zelvaro.getStaticUrl('/tv.png')).toBe(env.API_URL);
});

test('the map of an area shows the store above its centre', () => {
  env.STATIC_IMAGES = false;
  env.API_URL = 'https://api.zelvaro.example';
  const { searchParams } = new URL(Zelvaro.getStaticMapUrl(45.1, 9.2));
  // The centre lies 0.06 degrees south of the store, 45.04 against 45.1, so the marker appears in
  // the upper part of the map.
  expect(searchParams.get('center')).toBe('45.04,9.2');
  expect(searchParams.get('markers')).toBe(
    'icon:https://api.zelvaro.example/online/_ui/mobile/images/app_gmaps_marker.png|45.1,9.2',
  );
});

test('names become addresses of the web site', () => {
  // The backslash, the apostrophe and the space end up as two hyphens, and the plus sign as "p".
  expect(Zelvaro.slugifyLikeDesktop("Citta\\' Fiera Media+")).toBe('Citta--Fiera-Mediap');
  expect(Zelvaro.slugifyLikeDesktop('')).toBeNull();
  expect(Zelvaro.unslugifyFromDesktop('roma-est')).toBe('roma est');
});

test('an Android phone stays upright when another screen gives the orientation back', () => {
  vi.useFakeTimers();
  const calls = recordPlatform({ orientation: { lock() {}, unlock() {} } });
  const callback = vi.fn();
  context.cache.set('lockOrientation', 'portrait');
  Zelvaro.unlockOrientation(callback);
  context.cache.remove('lockOrientation');
  Zelvaro.lockCurrentOrientation(callback);
  vi.advanceTimersByTime(100);
  // Two operations, but a single call to the phone: a lock to the cached orientation and no
  // unlock. Both callbacks run all the same.
  expect(calls).toEqual([['orientation.lock', 'portrait']]);
  expect(callback).toHaveBeenCalledTimes(2);
});

test('the wish list asks for the sign-in first', async () => {
  const product = new Product({ code: '17', title: 'TV' });
  const loadingScreen = { show: vi.fn(), hide: vi.fn() };
  const toggleProductToWishlist = vi.fn((_product, answer) => answer(null, 'add'));
  const user = { toggleProductToWishlist };
  Object.assign(context, { collections: {}, loadingScreen, user });
  const onAnalytics = vi.fn();
  pubsub.on('analytics', onAnalytics);
  const callback = vi.fn();

  // With the slot for the sign-in empty, the request ends quietly and the callback stays
  // untouched.
  Zelvaro.addToWishlist(product, callback); // nobody has filled in the sign-in yet
  expect(callback).not.toHaveBeenCalled();

  screens.requestSignIn = (_options, answer) => {
    answer(true, false);
    return undefined;
  };
  Zelvaro.addToWishlist(product, callback);
  expect(onAnalytics.mock.calls).toEqual([
    [expect.objectContaining({ event: 'wishlist', id: '17', name: 'TV' }), 'addToWishlist'],
  ]);

  // A first argument other than null is an error: it reaches the callback, but no second analytics
  // event follows.
  toggleProductToWishlist.mockImplementation((_product, answer) => answer('full'));
  Zelvaro.addToWishlist(product, callback);
  expect(callback.mock.calls).toEqual([
    [null, 'add'],
    ['full', undefined],
  ]);
  expect(onAnalytics).toHaveBeenCalledOnce();
  await vi.waitFor(() => expect(loadingScreen.hide).toHaveBeenCalled());
});

test.each([
  ['Annulla', 0],
  ['Esci', 1],
])('the button "%s" signs out %i times', async (name, times) => {
  const logout = vi.fn();
  const viewstack = new ViewStack();
  // The stack must be in the document, as the click below goes to a visible button.
  document.body.replaceChildren(viewstack.el);
  Object.assign(context, { auth: { logout } as object as Context['auth'], viewstack });
  const callback = vi.fn();
  Zelvaro.logout(context, callback);
  await page.getByRole('button', { name }).click();
  // The dialog has to go with either answer; only "Esci" may sign out and run the callback.
  await vi.waitFor(() => expect(viewstack.size()).toBe(0));
  expect(logout).toHaveBeenCalledTimes(times);
  expect(callback).toHaveBeenCalledTimes(times);
});
