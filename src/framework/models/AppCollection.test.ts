/*
 * Checks how a collection loads page by page, starts anew and recognises its records. Requests are
 * held in a queue instead of being sent, and a test answers them by hand, which lets it choose
 * their order and status. Pages are made of consecutive ids, so the length of the list shows what
 * has arrived, and the length in turn decides the next page number.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { holdRequests } from '../requestsFixture';
import { AppCollection } from './AppCollection';
import { AppModel } from './AppModel';

const requests = holdRequests();
let products: Products;

class Products extends AppCollection {
  url() {
    return '/products';
  }
}

/**
 * `page(20, 7)` holds the ids 20 to 26. Pages mustn't share ids, or Backbone would merge the
 * records and the list would grow by less than a page.
 */
const page = (first: number, length: number) =>
  Array.from({ length }, (_, index) => ({ id: first + index }));

/** The query of the oldest request, which it answers. */
function answerNext(models: object[], status?: number) {
  // Taking the request out of the queue lets a later check for an empty queue prove that nothing
  // else was asked.
  const request = requests.shift()!;
  request.answer(models, status);
  return request.url.split('?')[1];
}

beforeEach(() => {
  products = new Products();
  // Emptied in place, because the held requests arrive in this same array.
  requests.length = 0;
});

test('pages are asked for like the list, until one is not full', async () => {
  const callback = vi.fn();
  products.fetch({ data: { query: 'tv' } });
  answerNext(page(0, 20));
  products.loadMore(callback);
  expect(products.fetching).toBe(true);
  // 20 models at 20 a page make page 1, counted from 0. The query comes from the first `fetch`,
  // not from this call.
  expect(answerNext(page(20, 20))).toBe('query=tv&currentPage=1&pageSize=20');
  expect(callback).toHaveBeenLastCalledWith(null, true, 20, 20);

  products.loadMore({ data: { query: 'radio' } }, callback);
  // The call's own data goes over the remembered query, and 40 / 20 gives page 2.
  expect(answerNext([])).toBe('query=radio&currentPage=2&pageSize=20');
  expect(callback).toHaveBeenLastCalledWith(null, false, 0, 40);

  products.loadMore(callback);
  // Nothing is left to load, so the callback comes by a timer: right after the call the count is
  // still 2.
  expect(callback).toHaveBeenCalledTimes(2);
  await vi.waitFor(() => expect(callback).toHaveBeenLastCalledWith(null, false, 0));
  expect(requests).toEqual([]);

  // A fetch of a new list lifts the stop at once, before any answer.
  products.fetch();
  expect(products.moreToLoad).toBe(true);
});

test('a further page that arrives after a newer list is left out', () => {
  const callback = vi.fn();
  products.fetch();
  answerNext(page(0, 20));
  products.loadMore(callback);
  // This gives the collection a new record of fetch data; the waiting page still holds the former
  // one and is recognised by that.
  products.fetch({ reset: true });
  // The older page is taken out first, so that `answerNext` reaches the newer list.
  const oldPage = requests.shift()!;
  answerNext(page(100, 5));
  oldPage.answer(page(20, 20));
  expect(products.pluck('id')).toEqual([100, 101, 102, 103, 104]);
  expect(callback.mock.calls).toEqual([[expect.objectContaining({ statusText: 'abort' })]]);
});

test('the first page replaces the list, and a failed page can be asked for again', () => {
  const callback = vi.fn();
  const onReset = vi.fn();
  products.on('reset', onReset);
  products.loadMore({ limit: 2 }, callback);
  expect(answerNext([], 500)).toBe('currentPage=0&pageSize=2');
  expect(callback).toHaveBeenLastCalledWith(expect.objectContaining({ status: 500 }));
  // A failure leaves `moreToLoad` and the length alone, so the same page 0 is asked for again.
  expect([products.fetching, products.moreToLoad]).toEqual([false, true]);

  products.loadMore({ limit: 2 }, callback);
  expect(answerNext(page(0, 2))).toBe('currentPage=0&pageSize=2');
  expect(callback).toHaveBeenLastCalledWith(null, true, 2, 0);
  // Only a page that arrives in an empty list resets it; the failed attempt told of no reset.
  expect(onReset).toHaveBeenCalledOnce();
});

test('fetchAll loads every page, each time anew, and stops at an error', () => {
  const callback = vi.fn();
  for (const times of [1, 2]) {
    products.fetchAll(callback);
    expect(products.length).toBe(0);
    answerNext(page(0, 20));
    // 7 is less than the page size of 20, which ends the loading without a further request.
    answerNext(page(20, 7));
    expect(products.length).toBe(27);
    // Success calls back once per round and without arguments, hence one empty list for each round
    // so far.
    expect(callback.mock.calls).toEqual(Array(times).fill([]));
  }

  products.fetchAll(callback);
  answerNext([], 500);
  expect(callback).toHaveBeenLastCalledWith(expect.objectContaining({ status: 500 }));
  expect(requests).toEqual([]);
});

test('records with an id of their own name are recognised', () => {
  class Store extends AppModel<{ code: string; name: string }> {
    preinitialize() {
      this.idAttribute = 'code';
    }
  }
  class Stores extends AppCollection<Store> {
    preinitialize() {
      this.model = Store;
    }
  }
  const stores = new Stores([{ code: 'MI01', name: 'Duomo' }]);
  const [store] = stores.models;
  // The known code updates the present model instead of making another, so `store` sees the new
  // name, while the order follows the new records.
  stores.set([{ code: 'RM02' }, { code: 'MI01', name: 'Porta Nuova' }]);
  expect(stores.pluck('code')).toEqual(['RM02', 'MI01']);
  expect(store!.get('name')).toBe('Porta Nuova');
  // Codes come from links, which anybody can write.
  expect(['constructor', '__proto__', 'RM03'].map(code => stores.get(code))).toEqual(Array(3));
});
