/*
 * Opens addresses on one real page with the routes of the app and notes which tabs and screens
 * they reach, in which order and with which arguments. The prelude is empty and the features only
 * take notes, so the table of routes and its own steps are what is tested. A route counts as
 * finished when it takes the placeholder of the start away. The last test uses the route "broken"
 * that the one before it registers, so the two must keep this order.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { Backbone, type Cache, type Context, context, Page, type Step } from '#framework';
import { StaticModal } from '#shell';
import { registerRoutes } from './routes';
import './universalLinks'; // else its code comes while the first test runs

vi.mock('./prelude', () => ({ prelude: [] }));
// Vitest moves this call above the imports, so the helper has to stand inside it. It may still
// mention "calls", which is read only when a step runs.
vi.mock('./features', () => {
  const noteStep = (name: string): Step => {
    return ({ params }, next) => {
      // The name comes first, then the arguments from the address. The last of them is the query,
      // or null without one: "store/12" gives "storeDetailPage", "12", null.
      calls.push([name, ...params]);
      next();
    };
  };
  const catalogue = {
    categoryPage: noteStep('categoryPage'),
    offerPage: noteStep('offerPage'),
    productPage: noteStep('productPage'),
    searchProductsPage: noteStep('searchProductsPage'),
  };
  const stores = { storeDetailPage: noteStep('storeDetailPage') };
  return { features: { catalogue: async () => catalogue, stores: async () => stores } };
});
vi.mock('../features/stores/models/loadStores', () => ({
  fetchStoresAndWait: ((_context, next) => next()) as Step,
  fetchStoresWithCallback() {},
}));

const removeBootPlaceholder = vi.fn();
const initStack = vi.fn();
let calls: unknown[][];

const page = new Page();
registerRoutes(page);
// Before the start, which would otherwise find the empty address, and that one opens the home tab.
// At this moment neither "calls" nor the tabs exist.
window.history.replaceState(null, '', '#none');
page.start();

beforeEach(() => {
  calls = [];
  // Some routes wait before their screen opens. While the clock is fake, vi.waitFor moves it on by
  // itself with each try.
  vi.useFakeTimers();
  // Forgets the calls of the test before, or the wait for the end of a route would be over at
  // once.
  window.removeBootPlaceholder = removeBootPlaceholder.mockReset();
  // The index of the web site is there.
  context.cache = { get: () => true } as object as Cache;
  context.collections = { categories: [{}] } as object as Context['collections'];
  // This initStack belongs to the view stack. The step of the same name in routes.ts is the real
  // one and ends up calling it.
  const root = { size: () => 4, exists: () => false, baseSize: 3, initStack };
  context.viewstack = root as object as Context['viewstack'];
  context.loadingScreen = { show() {}, hide() {} } as Context['loadingScreen'];
  let activeTab = '';
  context.tabs = {
    clearChildViews() {},
    getActiveTabName: () => activeTab,
    navigate(name: string, options: { changeStatus?: boolean | string } = {}) {
      activeTab = name;
      // Leaves out a status that isn't given: "home" is noted as "tab", "home", but a true or a
      // "list" stays as the third entry.
      calls.push(['tab', name, options.changeStatus].filter(Boolean));
    },
  } as unknown as Context['tabs'];
});

afterAll(() => {
  vi.useRealTimers();
  // The history is shared by all of Backbone, and stop() keeps its handlers, so they are removed
  // by hand.
  Backbone.history.stop();
  Backbone.history.handlers = [];
});

// Each row holds an address and then the calls in their order. The wishlist shows two tabs because
// its step navigates on to "user/wishlist". "promo/A1" ends with two nulls, one for the title that
// is left out and one for the query, while "Met%C3%A0" arrives decoded.
test.each<[address: string, ...calls: unknown[][]]>([
  ['store/12', ['tab', 'store', 'list'], ['storeDetailPage', '12', null]],
  ['search/recent', ['tab', 'search', true]],
  ['products/1', ['productPage', '1', null]],
  ['promo/A1', ['tab', 'home'], ['offerPage', 'A1', null, null]],
  ['deeplink/promo/A1/Met%C3%A0', ['tab', 'home'], ['offerPage', 'A1', 'Metà', null]],
  ['deeplink/wishlist', ['tab', 'home'], ['tab', 'user', true]],
  ['online/cart', ['tab', 'cart', true]],
  ['online/search/tv?q=tv', ['tab', 'search'], ['searchProductsPage', 'tv', 'q=tv']],
  ['online/product/1', ['productPage', '1', null]],
  ['dynamiclink/online/categories/C1', ['tab', 'search'], ['categoryPage', 'C1', null]],
])('%s', async (address, ...expected) => {
  page.openUrl(address);
  await vi.waitFor(() => expect(removeBootPlaceholder).toHaveBeenCalled());
  expect(calls).toEqual(expected);
});

test('a screen waits until its tab has come in', async () => {
  page.openUrl('spotlight/product/1');
  // One millisecond before half a second only the tab has come. A shorter delay in the route would
  // let the product in and fail here.
  await vi.advanceTimersByTimeAsync(499);
  expect(calls).toEqual([['tab', 'search']]);
  await vi.waitFor(() => expect(calls).toHaveLength(2));
});

test('a link in a dialog opens a page of the CMS over it, and any other screen without it', async () => {
  // Unlike the placeholder's mock, this one isn't reset before each test, and the addresses above
  // have already called it.
  initStack.mockClear();
  const showModal = vi.spyOn(StaticModal, 'showModal').mockReturnValue();
  page.openUrl('online/pages/resoritiro');
  await vi.waitFor(() => expect(showModal.mock.calls).toEqual([[{ key: 'resoritiro' }]]));
  expect(initStack).not.toHaveBeenCalled();

  page.openUrl('online/product/1');
  // No waiting is needed: on this route initStack is the first step, before any code has to load.
  expect(initStack).toHaveBeenCalledOnce();
});

test('a route that fails at the start leaves the shopper on the home tab', () => {
  // Fails before a tab is active, so the page's error handler has to choose one.
  page.url('broken', (_context, next) => next(new Error('The look-up failed')));
  page.openUrl('broken');
  expect(calls).toEqual([['tab', 'home']]);
  expect(removeBootPlaceholder).toHaveBeenCalled();
});

test('a start that fails before the tabs stand is told, and keeps the link for the next try', () => {
  const reportFailedStart = vi.fn();
  Object.assign(window, { reportFailedStart });
  // Gives the link whatever key is asked for.
  context.cache = { get: () => 'product/1' } as object as Cache;
  // Missing tabs are how the error handler tells that the start hasn't got far enough to show the
  // home tab.
  Reflect.deleteProperty(context, 'tabs');
  page.openUrl('broken');
  expect(reportFailedStart).toHaveBeenCalledOnce();
  expect(location.hash).toBe('#product/1');
});
