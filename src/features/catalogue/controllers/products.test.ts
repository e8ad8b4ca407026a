/*
 * Runs the route steps and page openers against a real view stack, while the product search and
 * the network are replaced. A table drives the list routes from their parameters through a step to
 * the search sent, the page on the stack and the colour of the navigation bar. The later tests
 * open single products and answer their held requests by hand. All tests share one context, which
 * is refilled before each of them.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Cache, type Context, context, Network, pubsub, State, ViewStack } from '#framework';
import { loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { Algolia } from '../models/Algolia';
import { Categories } from '../models/Category';
import { SearchProducts } from '../models/SearchProducts';
import type { ProductsPage } from '../views/ProductsPage';
import { openProductPage } from './openProduct';
import { openProductsPage } from './openProductList';
import { offerPage, productsPage, searchProductsPage } from './products';

const requests = holdRequests();
/**
 * Succeeds at once and without data, so a list page opens with an empty collection and the test
 * can read the search from the recorded call.
 */
const fetch = vi.spyOn(SearchProducts.prototype, 'fetch').mockImplementation(options => {
  options!.success!(undefined, undefined, undefined);
  return undefined as never;
});
const loadingScreen = { show: vi.fn(), hide: vi.fn() };
let viewstack: ViewStack;

beforeEach(() => {
  loadConfiguration();
  // Emptied in place, because the constant must go on naming the array that the fixture handed
  // over.
  requests.length = 0;
  // Forgets the recorded calls only; the replacement of fetch stays.
  vi.clearAllMocks();
  viewstack = new ViewStack();
  const state = new State({ viewstack });
  Object.assign(context, {
    algolia: new Algolia({ appId: 'app', apiKey: 'key' }),
    cache: new Cache(),
    categoriesIndex: new Map(),
    categoriesIndexByUrl: new Map(),
    loadingScreen,
    settings: { get: () => '' },
    tabs: { getActiveState: () => state },
  } as object as Context);
  const category = (id: string, name: string, subcategories: object[] = []) => ({
    id,
    name,
    pk: id,
    subcategories,
  });
  // C81 lies under C5 on purpose: its depth, counted from 0, gives the filter "categories.lvl2",
  // while the expected colour C8 comes from the code itself and not from the tree.
  const tree = category('C', 'Catalogo', [
    category('C5', 'Console', [category('C81', 'Visori VR')]),
  ]);
  const categories = new Categories([tree as never], { parse: true });
  Object.assign(context, { collections: { categories } });
});

// The address only names the test; the parameters are given as the step receives them, with null
// for no query. "q=TV" wins over the word "x" in the path, but "utm_source=mail" holds no search,
// so the word "TV" is used.
test.each([
  [
    'productlist/C81',
    productsPage,
    ['C81', null],
    { fixedFilters: { 'categories.lvl2': ['C81'] } },
    ['Visori VR', 'C8'],
  ],
  ['algolia/TV', searchProductsPage, ['TV', null], { query: 'TV' }, ['tv', 'C0']],
  [
    'algolia/x?q=TV&dFR[manufacturerName][0]=LG',
    searchProductsPage,
    ['x', 'q=TV&dFR[manufacturerName][0]=LG'],
    { query: 'TV', filters: { manufacturerName: ['LG'] } },
    ['tv', 'C0'],
  ],
  [
    'algolia/TV?utm_source=mail',
    searchProductsPage,
    ['TV', 'utm_source=mail'],
    { query: 'TV' },
    ['tv', 'C0'],
  ],
  [
    'promotions/estate/Offerte%20estive',
    offerPage,
    ['estate', 'Offerte estive', null],
    { fixedFilters: { 'canvas.code': ['estate'] } },
    ['Offerte estive', 'C0'],
  ],
])('%s lists products', (_address, step, params, search, titleAndColor) => {
  const next = vi.fn();
  const onColor = vi.fn();
  // Must listen before the step runs, since the colour is announced while the page opens.
  context.tabs.getActiveState()!.on('navigationbar:color', onColor);
  step({ ...context, params }, next);

  // Nothing is awaited, so this also proves that the page is there as soon as the step returns.
  const page = viewstack.getView() as ProductsPage;
  expect(fetch.mock.calls[0]![0]!.data).toMatchObject(search);
  expect([page.options.title, onColor.mock.lastCall![0]]).toEqual(titleAndColor);
  expect(next).toHaveBeenCalledOnce();
});

test('a category that is not in the tree opens nothing', () => {
  openProductsPage('C99');
  expect(viewstack.size()).toBe(0);
  expect(loadingScreen.show).not.toHaveBeenCalled();
});

test('a product whose turn another one has taken opens nothing', async () => {
  context.network = new Network(context);
  const opening = openProductPage('7');
  // The first request must be out before the second product is asked for, or there would be no
  // turn to take.
  await vi.waitFor(() => expect(requests).toHaveLength(1));
  const newest = openProductPage('8');
  // Ends although nobody has answered for product 7: the second call alone settles the first.
  await opening;
  expect(viewstack.size()).toBe(0);
  requests.at(-1)!.answer({}, 500);
  await newest; // until then it covers the app
});

test('the shopper is told of a product that is no longer sold, and of no other failure', async () => {
  const onError = vi.fn();
  pubsub.on('error', onError);
  // Both answers have status 404, so only the message can decide whether the shopper is told.
  for (const message of ['Server busy', "Product with code '7' not found!"]) {
    const opening = openProductPage('7');
    await vi.waitFor(() => expect(requests).toHaveLength(1));
    requests.shift()!.answer({ errors: [{ message }] }, 404);
    await opening;
  }
  expect(onError.mock.calls).toEqual([['Ci dispiace, il prodotto non è più disponibile.']]);
  // Each show needs its hide, after a failure too, or the app would stay covered.
  expect(loadingScreen.hide).toHaveBeenCalledTimes(loadingScreen.show.mock.calls.length);
  pubsub.off();
});
