/*
 * Checks a collection that shows a saved or packaged list first and the server's answer after it.
 * A map plays the file storage, and requests for the packaged file and for the server are both
 * held in one queue. A test seeds the map, fetches, answers the requests in the order in which
 * they leave, and compares a log of events. Each entry of the log carries the ids held at that
 * moment, so it shows both the order and the content.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { recordPlatform } from '#platform';
import { holdRequests } from '../requestsFixture';
import { LocalCacheCollection, type LocalCacheOptions } from './LocalCacheCollection';

interface StoreList {
  stores: { id: string; isRead?: boolean }[];
}

class Stores extends LocalCacheCollection {
  constructor(options: LocalCacheOptions = { defaultAssetsPath: 'assets/data/stores.json' }) {
    super([], options);
  }

  url() {
    return '/stores';
  }

  /** Changes the answer, as many a parse does. */
  parse({ stores }: StoreList) {
    // `splice` empties the answer itself, so a file written from the answer after parsing would
    // hold no stores; the first test expects them in it.
    return stores.splice(0);
  }
}

const requests = holdRequests();
const saved = new Map<string, string>();
const files = {
  // A missing name reads as undefined, which stands for a file that doesn't exist.
  read: async (name: string) => saved.get(name),
  write: async (name: string, text: string) => void saved.set(name, text),
};
const { CACHE_DISABLED, CACHE_READ_ONLY, CACHE_UPDATE } = LocalCacheCollection;

const listOf = (...ids: string[]): StoreList => ({ stores: ids.map(id => ({ id })) });
/**
 * The date is long past, yet with a `ttl` of null such a file still counts; a test makes it expire
 * by giving a `ttl`.
 */
const fileOf = (models: StoreList, options: object = {}) => ({
  options: { created: '2017-04-28T09:16:50.306Z', ttl: null, defaultAssetsPath: null, ...options },
  models,
});
const save = (file: object) => saved.set('stores.json', JSON.stringify(file));

/** The next request, once it has left. */
async function nextRequest(url: string) {
  // Files are read asynchronously, so the request may not have left yet when `fetch` returns.
  await vi.waitFor(() => expect(requests).not.toEqual([]));
  const request = requests.shift()!;
  expect(request.url).toBe(url);
  return request;
}

/** Fetches a new collection and notes what it tells: "success" and "error" are the handlers. */
function fetchStores(options: object = {}, stores = new Stores()) {
  const heard: string[] = [];
  // The ids are read when the event comes, not at the end; an empty list leaves just the name and
  // a space.
  const hear = (name: string) => () => heard.push(`${name} ${stores.pluck('id')}`);
  stores.on('reset', hear('reset')).on('sync', hear('sync'));
  // The given options come last, so a test can turn `reset` off or replace a handler.
  stores.fetch({ reset: true, success: hear('success'), error: hear('error'), ...options });
  return heard;
}

beforeEach(() => {
  requests.length = 0;
  saved.clear();
  // Set before each test, because one of them runs on a platform without files.
  recordPlatform({ files });
});
afterEach(() => void vi.useRealTimers());

test('shows the packaged list at first, and the last answer of the server from then on', async () => {
  const heard = fetchStores();
  (await nextRequest('assets/data/stores.json')).answer(fileOf(listOf('packaged')));
  const request = await nextRequest('/stores');
  // The packaged list already calls the success handler; the server's answer is then told by
  // events alone.
  expect(heard).toEqual(['sync packaged', 'success packaged']);
  request.answer(listOf('fresh'));
  expect(heard.slice(2)).toEqual(['reset fresh', 'sync fresh']);

  // The answer is saved as the server sent it, under a new date, and takes the place of the
  // packaged list in later fetches.
  expect(JSON.parse(saved.get('stores.json')!)).toEqual({
    options: {
      created: expect.stringMatching(/^\d{4}-\d\d-\d\dT.*Z$/),
      ttl: null,
      defaultAssetsPath: 'assets/data/stores.json',
    },
    models: listOf('fresh'),
  });

  const heardLater = fetchStores();
  (await nextRequest('/stores')).answer('', 500);
  // No request for the packaged file comes before this one, as the saved list is there. The failed
  // answer leaves that list in place and reaches the error handler after success was told.
  expect(heardLater).toEqual(['sync fresh', 'success fresh', 'error fresh']);
});

test('an answer that is no list leaves the present one, and counts as a failure', async () => {
  save(fileOf(listOf('saved')));
  const heard = fetchStores();
  (await nextRequest('/stores')).answer('null');
  expect(heard).toEqual(['sync saved', 'success saved', 'error saved']);
  // An unusable answer mustn't overwrite the file either.
  expect(saved.get('stores.json')).toContain('"saved"');
});

test('the server is left alone for the delay, and asked once for two fetches', async () => {
  save(fileOf(listOf('saved')));
  // Only the timeouts are faked. Animation frames stay real, so the loop below can wait for the
  // file while the clock of the delay stands still.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const stores = new Stores();
  for (const _fetch of [1, 2]) {
    const success = vi.fn();
    stores.fetch({ delay: 8000, success });
    while (!success.mock.calls.length) await new Promise(requestAnimationFrame);
  }
  // One millisecond short of 8000 nothing may leave; the next one lets a single request go for
  // both fetches.
  vi.advanceTimersByTime(7999);
  expect(requests.length).toBe(0);
  vi.advanceTimersByTime(1);
  expect(requests.length).toBe(1);
});

test('an expired list counts as an empty one', async () => {
  save(fileOf(listOf('saved'), { ttl: { hours: 1 } }));
  const stores = new Stores();
  // This model has to go even without `reset`: the expired file yields an empty list, not the
  // absence of an answer.
  stores.add({ id: 'old' });
  const heard = fetchStores({ reset: false }, stores);
  await nextRequest('/stores');
  expect(heard).toEqual(['sync ', 'success ']);
});

// The rows fail at different depths: text that isn't JSON, JSON that isn't a record, records
// without options or list, and a list that `parse` can't read.
test.each([
  ['cut off', '{"options":'],
  ['a number', '5'],
  ['an empty record', '{}'],
  ['without a list', '{"options": {}}'],
  ['of an older form', '{"options": {}, "models": {"shops": []}}'],
])('a file that is %s gives way to the packaged list', async (_case, text) => {
  saved.set('stores.json', text);
  const heard = fetchStores({ cache: CACHE_READ_ONLY, silent: true });
  (await nextRequest('assets/data/stores.json')).answer(fileOf(listOf('packaged')));
  // With `silent` only the handler is heard, no event.
  await vi.waitFor(() => expect(heard).toEqual(['success packaged']));
});

test('without any file the server alone answers', async () => {
  const error = vi.fn();
  const stores = new Stores({});
  stores.fetch({ cache: CACHE_READ_ONLY, error });
  await vi.waitFor(() => expect(error).toHaveBeenCalledOnce());
  // The handler gets the collection first and the failure second.
  expect(error.mock.lastCall![1].message).toBe('Error on read stores.json cache file');

  // The delay doesn't hold this request back: there was no list to show in the meantime, and
  // `nextRequest` wouldn't wait 8 seconds.
  const heard = fetchStores({ delay: 8000 }, stores);
  (await nextRequest('/stores')).answer(listOf('fresh'));
  expect(heard).toEqual(['reset fresh', 'success fresh', 'sync fresh']);
});

test.each([
  [CACHE_UPDATE, 'fresh'],
  [CACHE_DISABLED, 'saved'],
])('mode %s asks only the server, and leaves the %s list in the file', async (cache, left) => {
  save(fileOf(listOf('saved')));
  const heard = fetchStores({ cache });
  // Taken without waiting: in these modes the request leaves within `fetch` itself, with no file
  // read before it.
  requests.shift()!.answer(listOf('fresh'));
  expect(heard).toEqual(['reset fresh', 'success fresh', 'sync fresh']);
  // Both modes show the fresh list; they differ in whether the file takes it over.
  expect(saved.get('stores.json')).toContain(left);
});

test('a plain browser reads the packaged list and saves nothing', async () => {
  // Without file storage the packaged list still comes by request, and the server's answer is
  // shown but not kept.
  recordPlatform({});
  const heard = fetchStores();
  (await nextRequest('assets/data/stores.json')).answer(fileOf(listOf('packaged')));
  (await nextRequest('/stores')).answer(listOf('fresh'));
  expect(heard).toContain('success packaged');
  expect(saved.size).toBe(0);
});
