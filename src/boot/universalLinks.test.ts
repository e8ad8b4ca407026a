/*
 * Hands paths of the web site to universallinkMiddleware and compares what opens, and in which
 * order, with what is expected. The stubs that open something write their name and arguments into
 * the shared list calls, so one array shows both the rule that was chosen and the order of its
 * steps. They answer within the call, which lets a case be checked as soon as the middleware
 * returns. beforeEach starts a new list and refills the global context from which the rules read.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Context, context, env, Model, pubsub } from '#framework';
import { recordPlatform } from '#platform';
import { screens } from '../shell/screens';
import { universallinkMiddleware } from './universalLinks';

// A shop with one of everything.
vi.mock('../features/catalogue', () => ({
  openCanvasPage: note('openCanvasPage'),
  openCategoryPage: note('openCategoryPage'),
  openCavasUrlPage: note('openCavasUrlPage'),
  // Drops the second argument, the analytics source that openProduct passes, so that the rows need
  // to name only the code.
  openProductPage: (code: string) => note('product')(code),
  openProductsPage: note('openProductsPage'),
  openSearchProductsPage: note('openSearchProductsPage'),
}));
vi.mock('../features/catalogue/models/loadFromAlgolia', () => ({
  // Just one path has a search of its own. For the others the page is undefined, which makes
  // openSearch fall back to the query of the link.
  checkUrlIsAlgoliaQuery: (path: string, done: (error: object | null, page?: object) => void) =>
    path === '/lavatrici-slim'
      ? done(null, { queryAlgolia: 'q=slim', title: 'Lavatrici slim' })
      : done({ status: 404 }),
  fetchCanvasCodesAndWait: () => {},
  fetchManufacturerNamesAndWait: () => {},
  isCanvasCode: (code: string) => code === 'volantino12',
  isCanvasPath: (path: string) => path === '/sconti-estivi',
  listManufacturerNames: () => ['LG', 'De Longhi'],
}));
vi.mock('../features/home/models/loadFlyer', () => ({
  fetchOffersCanvasCode: (done: (error: null, code: string) => void) => done(null, 'volantino7'),
}));
vi.mock('../features/stores', () => ({
  openStoreDetailPage: ({ attributes }: Model) => note('store')(attributes.url),
}));
vi.mock('./loadFeature', async importOriginal => ({
  ...(await importOriginal<object>()),
  // Calls show at once instead of loading the feature. The constant orders is read only then,
  // since it does not exist yet when this hoisted factory runs.
  showScreen: (_feature: 'orders', show: (code: typeof orders) => void) => show(orders),
}));

/** What happened, in order: each entry is a name and its arguments. */
let calls: unknown[][];

/**
 * Looks up calls when the stub runs, not when it is made, so the list that beforeEach assigns is
 * the one that fills. Being a function declaration, it is there for the hoisted mock factories
 * too.
 */
function note(name: string) {
  return (...args: unknown[]) => void calls.push([name, ...args]);
}

const pickUpFailure = new Error("L'ordine è già stato ritirato.");
const orders = {
  fetchOrderAndOpenClickAndDriveModal(code: string, done: (error: Error) => void) {
    note('order')(code);
    done(pickUpFailure);
  },
};

beforeEach(() => {
  calls = [];
  // The path "/online" shows whether getWebPage appends to the path of the site or replaces it.
  env.WEB_SITE_URL = 'https://www.zelvaro.example/online';
  Object.assign(context, {
    algolia: {
      getFiltersFromQueryString: (text: string) => ({
        query: new URLSearchParams(text).get('q') ?? undefined,
      }),
    },
    collections: {
      stores: { getByURL: (url: string) => (url === 'roma-est' ? new Model({ url }) : undefined) },
    },
    page: {
      isLatest: () => true,
      navigate: (address: string) => calls.push(['route', address]),
      openUrl: note('window'),
    },
    tabs: {
      clearChildViews: () => {},
      // The status is recorded only when there is one, so a row can tell ['tab', 'search'] from
      // ['tab', 'search', 'list'].
      navigate: (name: string, { changeStatus }: { changeStatus?: string }) =>
        calls.push(changeStatus ? ['tab', name, changeStatus] : ['tab', name]),
    },
  } as unknown as Context);
  const open = (address: string) => void calls.push(['browser', address]);
  recordPlatform({ inAppBrowser: { open: open as never } });
  screens.requestSignIn = () => {
    calls.push(['sign-in']);
    return undefined;
  };

  const category = (id: string, lvl: string) => new Model({ id, lvl }) as never;
  // The keys are in lower case, so the row "TV" finds its category only because the rule lowers
  // the path first.
  context.categoriesIndexByUrl = new Map([
    ['/tv', category('C1', 'lvl1')],
    ['/tv/oled', category('C101', 'lvl2')],
  ]);
});

afterEach(() => {
  vi.restoreAllMocks();
  pubsub.off();
});

const site = 'https://www.zelvaro.example/online';

// After the two arguments of the route come the expected calls, in order. "rapido" holds "pid" as
// well: in "/ferro-rapido-pid123" the last digit, at 19, leads back to the "pid" at 14 and the
// code "123"; in "/pid123-rapido" the last digit, at 6, leads back to the one at 1 and gives
// "123-rapido". The row "lavatrici-slim" shows that the server's search wins over the link's own
// q=x.
test.each<[path: string | null, query: string | null, ...expected: unknown[][]]>([
  [null, null, ['route', 'home']],
  ['login/', null, ['sign-in']],
  ['checkout/payment', null, ['route', 'cart']],
  ['negozi', null, ['route', 'store']],
  ['my-account/wishlist', null, ['route', 'user/wishlist']],
  [
    'my-account/home-game/7',
    'a=1',
    ['tab', 'home'],
    ['browser', `${site}/my-account/home-game/7?a=1`],
  ],
  ['my-account/orders', null, ['route', 'user']],
  ['condizioni-di-vendita', null, ['route', 'user/informations']],
  ['faq', null, ['tab', 'home'], ['browser', `${site}/faq`]],
  ['volantino', null, ['tab', 'search', 'list'], ['openCanvasPage', 'volantino7']],
  ['TV', null, ['tab', 'search'], ['openCategoryPage', 'C1']],
  ['tv/oled', 'q=55', ['tab', 'search'], ['openProductsPage', 'C101', { query: '55' }]],
  ['sconti-estivi', null, ['openCavasUrlPage', '/sconti-estivi']],
  ['volantino12', null, ['openCanvasPage', 'volantino12']],
  ['negozi/roma-est', null, ['tab', 'store', 'list'], ['store', 'roma-est']],
  ['ferro-rapido-pid123', null, ['tab', 'home'], ['product', '123']],
  ['pid123-rapido', null, ['tab', 'home'], ['product', '123-rapido']],
  ['de-longhi', null, ['openSearchProductsPage', 'De Longhi']],
  ['lavatrici-slim', 'q=x', ['openSearchProductsPage', { query: 'slim', title: 'Lavatrici slim' }]],
  ['promo', 'q=tv', ['openSearchProductsPage', { query: 'tv', title: undefined }]],
  ['consegna-rapida?', 'a=1', ['window', `${site}/consegna-rapida%3F?a=1`]],
])('the page "%s" of the web site, with the query %s', (path, query, ...expected) => {
  const next = vi.fn();
  universallinkMiddleware(true)({ ...context, params: [path, query] }, next);
  expect(calls).toEqual(expected);
  expect(next).toHaveBeenCalledExactlyOnceWith();
});

test('a long row of "pid" is no product, and known as such at once', () => {
  const start = performance.now();
  // These 7,500 characters hold no digit, so findProductCode gives up. The time limit catches a
  // pattern that would start anew at each "pid" and read on to the end.
  const path = 'pid'.repeat(2500);
  universallinkMiddleware(true)({ ...context, params: [path, null] }, () => {});
  expect(calls).toEqual([['window', `${site}/${path}`]]);
  expect(performance.now() - start).toBeLessThan(100);
});

test('the late answer to an older link opens nothing', () => {
  // The first answer lets the link past the check at the start of the middleware; the later ones
  // make it outdated by the time openSearch asks again. Even then next has to run, once.
  const isLatest = vi.spyOn(context.page, 'isLatest').mockReturnValueOnce(true);
  isLatest.mockReturnValue(false);
  const next = vi.fn();
  universallinkMiddleware(true)({ ...context, params: ['lavatrici-slim', null] }, next);
  expect(calls).toEqual([]);
  expect(next).toHaveBeenCalledOnce();
});

test('a link inside the app leaves the shopper on the tab', () => {
  universallinkMiddleware(false)({ ...context, params: ['tv', null] }, () => {});
  expect(calls).toEqual([['openCategoryPage', 'C1']]);
});

test('an order that is no longer there is reported to the shopper who came for it', () => {
  pubsub.on('error', note('error'));
  // The stubbed order fails each time, so the error must come out on pubsub after the tab and the
  // order were opened.
  const params = ['my-account/orders/checkin', 'order=17'];
  universallinkMiddleware(true)({ ...context, params }, () => {});
  expect(calls).toEqual([
    ['tab', 'home'],
    ['order', '17'],
    ['error', pickUpFailure],
  ]);
});
