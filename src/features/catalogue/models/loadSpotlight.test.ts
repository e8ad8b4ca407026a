/*
 * Runs the phone's search index against a recorded platform and checks which entries it is handed,
 * and when. Flyer code and products come from mocked callbacks, while the category tree is a real
 * collection built in the setup. The calls to the platform gather in one shared array, which the
 * tests empty between steps so that each expectation sees only what is new.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Cache, type Context, context } from '#framework';
import { recordPlatform, type SearchItem } from '#platform';
import { loadConfiguration } from '#shell';
import { fetchOffersCanvasCode } from '../../home/models/loadHomeBanners';
import { Store } from '../../stores/models/Store';
import { Categories } from './Category';
import { fetchProductsFromCanvasCode } from './loadFromAlgolia';
import { initialize, modify, update } from './loadSpotlight';
import { SearchProduct } from './SearchProduct';

// Vitest hoists these mocks above the imports, so the code under test gets the stubs as well.
vi.mock('../../home/models/loadHomeBanners', () => ({ fetchOffersCanvasCode: vi.fn() }));
vi.mock('./loadFromAlgolia', () => ({ fetchProductsFromCanvasCode: vi.fn() }));

/**
 * Makes a mocked function call its last argument, the callback, at once with the given result: an
 * error first, then the value.
 */
const answer = (mock: unknown, ...result: unknown[]) =>
  vi.mocked(mock as (...args: unknown[]) => void).mockImplementation((...args) => {
    (args.at(-1) as (...result: unknown[]) => void)(...result);
  });

const category = (id: string, subcategories: object[] = []) => ({
  id,
  name: `Categoria ${id}`,
  pk: id,
  subcategories,
});

let calls: unknown[][];
let isFull: boolean;

/** What was handed to the phone since the last call. */
const readItems = () => {
  // A recorded call is its name followed by its arguments, so the second entry of an "add" is the
  // list of items.
  const items = calls.filter(([name]) => name === 'searchIndex.add').flatMap(([, added]) => added);
  // Emptied on reading, so a second read without a new update gives an empty list.
  calls.length = 0;
  return (items as SearchItem[]).map(({ identifier, title, description }) =>
    [identifier, title, description].join(' | '),
  );
};

beforeEach(() => {
  loadConfiguration();
  isFull = false;
  calls = recordPlatform({
    searchIndex: {
      init() {},
      clear: async () => {},
      add: async () => {
        // Even a refused call is recorded, which lets the test of a full index count what was
        // offered.
        if (isFull) throw new Error('The index is full');
      },
    },
  });
  // The maps have to be there before the tree is built below, as building it is what fills the
  // index that update reads.
  Object.assign(context, {
    cache: new Cache(),
    categoriesIndex: new Map(),
    categoriesIndexByUrl: new Map(),
  } as Partial<Context>);
  // The ids grow by level: C1 and C12 have at most three characters and are handed over, C1201 has
  // five and is left out.
  const tree = category('C', [category('C1', [category('C12', [category('C1201')])])]);
  const categories = new Categories([tree as never], { parse: true });
  Object.assign(context, { collections: { categories } });
  const products = [
    { code: 'A', title: 'TV', originalPrice: 1299, discountedPrice: 999 },
    { code: 'B', title: 'Radio', originalPrice: 49.9 },
  ].map(hit => new SearchProduct(hit as object, { parse: true }));
  // By default there is a flyer with two products; a test that needs a failure overrides one of
  // these answers.
  answer(fetchOffersCanvasCode, null, 'volantino7');
  answer(fetchProductsFromCanvasCode, null, { models: products });
});

test('the phone finds the categories and the offers of the flyer, and is told every four hours', async () => {
  await update(context);
  expect(readItems()).toEqual([
    'spotlight/categories/C1 | Categoria C1 | Scopri le proposte per Categoria C1',
    'spotlight/products/C12 | Categoria C12 | Scopri tutti i prodotti della categoria Categoria C12',
    'spotlight/product/A | TV | € 999,00',
    'spotlight/product/B | Radio | € 49,90',
  ]);
  // The mark of the first update still holds, so nothing is handed over.
  await update(context);
  expect(readItems()).toEqual([]);
});

test('without a flyer there are the categories; without its products it is tried again', async () => {
  answer(fetchProductsFromCanvasCode, new Error('No connection'));
  await update(context);
  // Categories alone are not handed over here: the failed products stop the whole update and leave
  // no mark, so the next call tries afresh.
  expect(readItems()).toEqual([]);
  answer(fetchOffersCanvasCode, new Error('No connection'));
  await update(context);
  expect(readItems()).toHaveLength(2);
});

test('a phone that refuses is asked again after half an hour', async () => {
  isFull = true;
  const start = Date.now();
  await update(context);
  calls.length = 0;
  // Without fake timers this moves only the clock of Date. 31 minutes outlast the half hour after
  // a refusal, but would not outlast the four hours after a success.
  vi.setSystemTime(start + 31 * 60_000);
  await update(context);
  expect(readItems()).toHaveLength(4);
  vi.useRealTimers();
});

test('begins once in a run, ten seconds later', () => {
  // With fake timers the update stays pending and can be counted, and it never runs.
  vi.useFakeTimers();
  for (let route = 0; route < 2; route++) initialize(context, () => {});
  expect(calls).toEqual([['searchIndex.init']]);
  expect(vi.getTimerCount()).toBe(1);
  vi.useRealTimers();
});

test('knows the favourite store alone', async () => {
  const store = new Store({ code: 'MI01', nameForWeb: 'Milano', favourite: true } as object);
  await modify('stores', store);
  expect(calls[0]).toEqual(['searchIndex.clear', ['example.zelvaro.app.stores']]);
  // The store has no address, so its description is empty and the line ends after the separator.
  expect(readItems()).toEqual(['spotlight/store/MI01 | Milano | ']);
  store.set('favourite', false);
  // A store that is no favourite and no store at all both clear the domain and add nothing.
  for (const change of [store, undefined]) {
    await modify('stores', change);
    // Taking the calls out leaves the array empty for the next round.
    expect(calls.splice(0)).toEqual([['searchIndex.clear', ['example.zelvaro.app.stores']]]);
  }
});
