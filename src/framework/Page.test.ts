/*
 * Checks the router: the boot chain, the steps of a route, the reading of addresses, the browser
 * history and errors. Steps write their names into a log, so the order of the log is the order of
 * the run. Each test gets a new Page, but all of them register on the one Backbone.history and
 * share one context, so routes must be removed after every test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type BrowserPage, recordPlatform } from '#platform';
import { Backbone } from './backbone';
import { context, type Next, type Step } from './context';
import { Page } from './Page';

let page: Page;
let log: string[];

beforeEach(() => {
  // Clears the address without adding a history entry or firing a change event.
  window.history.replaceState(null, '', '#');
  page = new Page();
  log = [];
});

afterEach(() => {
  Backbone.history.stop();
  // Stopping the history keeps its handlers, so routes of this test would still match in the next.
  Backbone.history.handlers = [];
  vi.restoreAllMocks();
});

/** A step that notes its name and goes on. */
function note(name: string): Step {
  return (_context, next) => {
    log.push(name);
    next();
  };
}

/** A step that waits until the test lets it go on. */
function createWait() {
  const waiting: Next[] = [];
  const step: Step = (_context, next) => void waiting.push(next);
  // Lets the longest waiting step go on first; with an argument it fails that step instead.
  return { step, release: (error?: unknown) => waiting.shift()!(error) };
}

/** The browser tells Backbone of a changed address a little later. */
const letAddressSettle = () => new Promise(resolve => setTimeout(resolve, 50));

test('the boot chain runs in order, and the route of the address only after it', () => {
  const wait = createWait();
  page.use(note('first')).use(wait.step).use(note('last')).url('', note('home'));
  // Three attempts to open the first page come before the chain has ended, yet "home" is logged
  // once.
  page.start();
  page.navigate('', { trigger: true });
  page.openUrl('/');
  expect(log).toEqual(['first']);

  wait.release();
  expect(log).toEqual(['first', 'last', 'home']);
});

test('a failed boot chain reports its error and starts no route', () => {
  const onError = vi.fn();
  page.on('error', onError);
  page.use((_context, next) => next('offline')).use(note('last'));
  page.url('', note('home')).start();
  page.navigate('', { trigger: true });
  expect(onError.mock.calls).toEqual([['offline', context]]);
  expect(log).toEqual([]);
});

// A "*" registration adds to the routes that follow it, so "late" shows up in neither of these
// two. With concatMiddleware false a route leaves out "shell" as well.
test('a route runs the common steps known when it was registered, then its own', () => {
  page.url('*', note('shell'));
  page.url('cart', [note('clear'), note('tab')], note('cart'));
  page.url({ url: 'product/:code', name: 'products', concatMiddleware: false }, note('product'));
  page.url('*', note('late'));
  page.start();

  page.navigate('cart', { trigger: true });
  expect(log.splice(0)).toEqual(['shell', 'clear', 'tab', 'cart']);
  expect(page.currentRoute).toBe('');

  page.navigate('product/1', { trigger: true });
  expect(log).toEqual(['product']);
  expect(page.currentRoute).toBe('products');
});

// The last param is the raw query string, or null. Path values are decoded, and a stray "%" as in
// "sconto-50%" is kept rather than failing. Query values stay encoded: "a=%20" gives "%20". Of a
// repeated key the last value wins, "b=x=y" splits at its first "=", and a bare "c" becomes an
// empty string.
test.each([
  ['online/chi-siamo', 'online/*path', ['chi-siamo', null], {}],
  ['#online/search/tv', 'online/search/:query', ['tv', null], {}],
  ['promo/A%2F1/Met%C3%A0%20prezzo', 'promo/:code/:title', ['A/1', 'Metà prezzo', null], {}],
  ['online/sconto-50%?a=%20', 'online/*path', ['sconto-50%', 'a=%20'], { a: '%20' }],
  [
    'online/search/50%25?a=1&b=x=y&c&a=-50%&d=%20',
    'online/search/:query',
    ['50%', 'a=1&b=x=y&c&a=-50%&d=%20'],
    { a: '-50%', b: 'x=y', c: '', d: '%20' },
  ],
])('%s runs %s with its arguments', (address, route, params, queryParams) => {
  const found: unknown[] = [];
  for (const url of ['online/*path', 'online/search/:query', 'promo/:code/:title']) {
    page.url(url, context => found.push(url, context.params, context.queryParams));
  }
  page.start();
  page.navigate(address, { trigger: true });
  expect(found).toEqual([route, params, queryParams]);
});

test('an address change runs the route once with trigger, and not at all without', async () => {
  page.url('search/:query', note('search')).start();
  const entries = window.history.length;

  page.navigate('search/tv led?q=più', { trigger: true });
  // The same address again still runs its route, so a repeated tap on a link isn't lost.
  page.navigate('search/tv led?q=più', { trigger: true });
  await letAddressSettle();
  expect(log.splice(0)).toEqual(['search', 'search']);
  expect(window.history.length).toBe(entries);

  page.navigate('search/caff%C3%A8%20100%25');
  // The wait gives a late change event time to arrive; only then does the empty log prove that
  // nothing ran.
  await letAddressSettle();
  expect(log).toEqual([]);
  expect(window.location.hash).toBe('#search/caff%C3%A8%20100%25');

  // Going back does run the route of the earlier address, once the browser has announced the
  // change.
  page.back();
  await vi.waitFor(() => expect(log).toEqual(['search']));
});

test('openUrl shows web pages in a window and runs app addresses without changing the address', () => {
  const browserPage = {} as BrowserPage;
  const calls = recordPlatform({ inAppBrowser: { open: () => browserPage } });
  page.url('product/:code', note('product')).start();

  // The scheme is recognised in capitals too, and the caller gets the window itself. App addresses
  // answer null whether or not a route matches, and an empty one answers the page.
  expect(page.openUrl('HTTPS://www.zelvaro.it/faq')).toBe(browserPage);
  const options = 'location=no,closebuttoncaption=Chiudi';
  expect(calls).toEqual([['inAppBrowser.open', 'HTTPS://www.zelvaro.it/faq', '_blank', options]]);
  expect(page.openUrl('/product/1')).toBeNull();
  expect(page.openUrl('unknown')).toBeNull();
  expect(page.openUrl('')).toBe(page);
  expect(log).toEqual(['product']);
  expect(window.location.hash).toBe('');
});

test('routes that wait at the same time keep their own arguments', () => {
  const wait = createWait();
  // Used twice in the route, to prove that the arguments hold for every step after the wait and
  // not just for the next one.
  const show: Step = ({ params, queryParams }, next) => {
    log.push(`${params[0]} ${queryParams.from}`);
    next();
  };
  page.url('product/:code', wait.step, show, show).start();
  page.openUrl('product/1?from=home');
  page.openUrl('product/2?from=cart');
  // By now the second address has been opened as well, yet the first run must go on with product 1
  // and "home".
  wait.release();
  wait.release();
  expect(log).toEqual(['1 home', '1 home', '2 cart', '2 cart']);
});

test('a failing or throwing step ends its route with one error event', () => {
  const onError = vi.fn();
  page.on('error', onError);
  const report = vi.spyOn(window, 'reportError').mockImplementation(() => {});
  const failure = new Error('The look-up failed');
  const fail: Step = (_context, next) => {
    next(failure);
    // A step may go on only once: this second call must neither run "last" nor trigger another
    // error.
    next();
  };
  const crash: Step = () => {
    throw failure;
  };
  page.url('failing', note('first'), fail, note('last'));
  page.url('crashing', note('second'), crash, note('last')).start();

  page.openUrl('failing');
  page.openUrl('crashing');
  // Only the thrown error is reported to the window as well; one passed to next goes to the
  // "error" event alone.
  expect(report.mock.calls).toEqual([[failure]]);
  expect(onError.mock.calls).toEqual([
    [failure, context],
    [failure, context],
  ]);
  expect(log).toEqual(['first', 'second']);
});
