/*
 * Drives the quick search through opening, searching and closing on faked time, and compares the
 * events it triggers with the state of the page below. `show` puts a page on the stack, draws the
 * search over it and waits until its field has loaded; only then does it begin to fill `events`.
 * Most tests start there and then move the clock past the timers of QuickSearchContent. With the
 * default duration of 300 ms, opening ends after 600 ms and closing after 700.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Context, context, PageView, pubsub, State, ViewStack } from '#framework';
import { type Collections, loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { Algolia } from '../models/Algolia';
import { ComparedProducts } from '../models/ComparedProducts';
import { RecentSearches } from '../models/RecentSearches';
import type { ProductsPage } from './ProductsPage';
import { QuickSearchView, type QuickSearchViewOptions } from './QuickSearchView';

/**
 * The search reports the class name of the page in sight, so this name turns up in the expected
 * analytics data.
 */
class CartPage extends PageView {}

holdRequests();
let viewstack: ViewStack;
let events: string[];

beforeEach(() => {
  vi.useFakeTimers();
  loadConfiguration();
  localStorage.clear();
  viewstack = new ViewStack();
  document.body.replaceChildren(viewstack.el);
  Object.assign(context, {
    algolia: new Algolia({ appId: 'app', apiKey: 'key' }),
    collections: {
      comparedProducts: new ComparedProducts(),
      recentSearchesCollection: new RecentSearches(),
    } as Collections,
    loadingScreen: { show() {}, hide() {} },
    settings: { get: () => '' },
  } as object as Context);
});

// The views are not destroyed here, so their keyboard listeners on the shared `pubsub` would live
// on into the next test.
afterEach(() => {
  pubsub.off();
  vi.useRealTimers();
});

async function show(options?: QuickSearchViewOptions) {
  const state = new State({ viewstack });
  viewstack.pushView(new CartPage({ state }));
  const search = new QuickSearchView({ state, ...options });
  document.body.append(search.render().el);
  // The content is loaded only after a head start of 1000 ms. The import then settles in real
  // time, and the last 100 ms let the frame pass that `loadContent` waits for.
  vi.advanceTimersByTime(1100);
  await vi.dynamicImportSettled();
  vi.advanceTimersByTime(100);
  events = [];
  search.on('all', (name, status = '') => events.push(`${name} ${status}`.trim()));
  return search;
}

const field = () => document.querySelector('input')!;
const cancel = () => document.querySelector<HTMLElement>('.cancel')!.click();

test('it opens over the bar, shows the recent searches, and closes again', async () => {
  const search = await show();
  document.querySelector<HTMLElement>('.opener')!.click();
  // Opening takes 2 * 300 = 600 ms: at 550 only its start has been told, at 650 its end as well.
  vi.advanceTimersByTime(550);
  expect([events, search.isActive()]).toEqual([['action:start-open'], true]);
  vi.advanceTimersByTime(100);
  expect(events.splice(0).slice(1)).toEqual(['change:status recent_searches', 'action:end-open']);
  expect(viewstack.getView()!.el.inert).toBe(true);

  field().value = 'tv';
  cancel();
  // Closing takes 300 / 3 + 2 * 300 = 700 ms, so its end is still due at 600 and told by 800.
  vi.advanceTimersByTime(600);
  expect(events.splice(0)).toEqual(['change:status default', 'action:start-close']);
  vi.advanceTimersByTime(200);
  expect([events, search.isActive(), field().value]).toEqual([['action:end-close'], false, '']);
  expect(viewstack.getView()!.el.inert).toBe(false);
});

test('a search is told with the page it began on, and closes the field behind the new list', async () => {
  const onAnalytics = vi.fn();
  const search = await show();
  pubsub.on('analytics', onAnalytics);
  document.querySelector<HTMLElement>('.opener')!.click();
  vi.advanceTimersByTime(700);
  field().value = 'Smart TV';
  document.querySelector('form')!.requestSubmit();

  expect((viewstack.getView() as ProductsPage).options.title).toBe('smart tv');
  const data = { label: 'smart tv', action: 'CartPage' };
  expect(onAnalytics).toHaveBeenCalledWith({ event: 'search', data }, 'search');
  // The status changes 300 ms after the search and the field is cancelled at 500. Closing adds
  // 700, which makes 1200, within the 1300 that have passed by the second check.
  vi.advanceTimersByTime(300);
  expect(search.status).toBe('default');
  vi.advanceTimersByTime(1000);
  expect(search.isActive()).toBe(false);
  const [below, list] = [0, 1].map(index => viewstack.getViewAtIndex(index) as PageView);
  // The cart page lies under the list now, so `coverPage` leaves its `inert` alone and takes back
  // only `closeTop`.
  expect([below!.el.inert, list!.el.inert]).toEqual([true, false]);
  expect(below!.closeTop).toBeUndefined(); // the back key leaves the page again
});

test('a tap that comes before the field is drawn opens it all the same', async () => {
  const search = new QuickSearchView({ state: new State({ viewstack }) });
  document.body.append(search.render().el);
  // Observers run as microtasks, so this tap falls between the field's arrival in the element and
  // the frame that `loadContent` still waits for.
  new MutationObserver(() => {
    if (search.el.querySelector('.ui-search-filter'))
      search.el.querySelector<HTMLElement>('.opener')!.click();
  }).observe(search.el, { childList: true });
  vi.advanceTimersByTime(1100);
  await vi.dynamicImportSettled();
  await vi.advanceTimersByTimeAsync(100);
  expect(search.isActive()).toBe(true);
});

test('the back key closes it, not the page below', async () => {
  const search = await show();
  const page = viewstack.getView() as PageView;
  document.querySelector<HTMLElement>('.opener')!.click();
  vi.advanceTimersByTime(700);
  expect(page.closeTop!()).toBe(true);
  vi.advanceTimersByTime(1000);
  expect([search.isActive(), page.closeTop]).toEqual([false, undefined]);
});

test('an expanded one stays open', async () => {
  const search = await show({ expanded: true, duration: 0 });
  field().focus();
  vi.advanceTimersByTime(100);
  cancel();
  vi.advanceTimersByTime(100);
  // No "action" events: an expanded search counts as active from the start, and cancelling changes
  // its status only.
  expect(events).toEqual(['change:status recent_searches', 'change:status default']);
  expect(search.isActive()).toBe(true);
});

test.each([
  ['C3', 'c3'],
  ['#4facd1', 'c1'],
])('the colour %s is that of %s', async (categoryColor, expected) => {
  expect((await show({ categoryColor })).el.classList).toContain(expected);
});
