/*
 * Checks how Network aborts requests by channel, when a request leaves its channel, what an empty
 * answer means and how the connection is followed. Requests are held in an array, in the order
 * they were sent, until a test answers them by index. All tests share one network and one context,
 * so each must leave no live request behind.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { ajax } from './ajax';
import { Collection, Model } from './backbone';
import type { Context } from './context';
import { Network } from './Network';
import { holdRequests } from './requestsFixture';

const requests = holdRequests();
const context = {} as Context;
/**
 * Creating it replaces Backbone's sync and ajax for everyone, so the models below need no
 * reference to it.
 */
const network = new Network(context);

class Item extends Model {
  url = () => '/items';
}

/** Starts a request and answers how it ended: undefined while it runs. */
function fetchOn(channel?: string) {
  const request: { end?: string } = {};
  new Item().fetch({
    network: channel,
    success: () => {
      request.end = 'success';
    },
    error: (_model, { statusText }) => {
      request.end = statusText;
    },
  });
  // The same object is changed later, so a test can look at it again after an answer.
  return request;
}

afterEach(() => {
  network.clear();
  // Emptied in place, so that requests[0] is again the first request of the next test.
  requests.length = 0;
});

test('the newer of two requests on one channel is the one that counts', () => {
  const stores = new Collection();
  stores.url = '/stores';
  const error = vi.fn();
  stores.fetch({ network: 'stores', error });
  stores.fetch({ network: 'stores' });
  expect(error).toHaveBeenCalledWith(
    stores,
    expect.objectContaining({ statusText: 'abort' }),
    expect.anything(),
  );

  // Answered in reverse order: the late answer to the aborted request must not replace the newer
  // data.
  requests[1]!.answer([{ id: 'new' }]);
  requests[0]!.answer([{ id: 'old' }]);
  expect(stores.pluck('id')).toEqual(['new']);
});

// Channels are compared with a colon added to both: "user:billing:" starts with "user:", but
// "users:" doesn't. A parent thus aborts its child and never the reverse, and a request without a
// channel is left alone.
test.each([
  ['user:billing', 'user', 'abort'],
  ['user:billing', 'user:shipping', undefined],
  ['user', 'user:billing', undefined],
  ['users', 'user', undefined],
  [undefined, 'user', undefined],
])('a live request on %s, then one on %s', (live, newer, end) => {
  const request = fetchOn(live);
  fetchOn(newer);
  expect(request.end).toBe(end);
});

test('the end of a request aborts the newer ones below its channel', () => {
  fetchOn('user');
  const billing = fetchOn('user:billing');
  const other = fetchOn('stores');
  requests[0]!.answer({});
  expect(billing.end).toBe('abort');
  expect(other.end).toBeUndefined();
  expect(network.exists('user')).toBe(false);
});

test('a second token request is dropped while the first runs', () => {
  const callbacks = [vi.fn(), vi.fn()];
  for (const callback of callbacks) {
    // With abortNewRequests the live request wins, the opposite of the default.
    network.add('auth:refresh', ajax('/token', callback), { abortNewRequests: true });
  }
  expect(callbacks[1]).toHaveBeenCalledWith(expect.objectContaining({ message: 'abort' }));

  requests[0]!.answer({ access_token: 'abc' });
  expect(callbacks[0]).toHaveBeenCalledWith(null, { access_token: 'abc' });
  expect(network.exists('auth:refresh')).toBe(false);
});

// The ended request must leave "cart" before its handlers run, or its clean-up would abort the
// request that they start there. Checked for a model's handlers and for a plain ajax callback.
test.each([200, 500])('what a handler starts on its own channel lives (status %s)', status => {
  const next: { end?: string }[] = [];
  const startNext = () => next.push(fetchOn('cart'));
  new Item().fetch({ network: 'cart', success: startNext, error: startNext });
  requests[0]!.answer({}, status);
  expect(next).toEqual([{}]);
  requests[1]!.answer({});
  expect(next).toEqual([{ end: 'success' }]);

  const token = ajax('/token', startNext);
  network.add('cart', token);
  requests[2]!.answer({}, status);
  expect(next[1]).toEqual({});
  expect(network.exists('cart')).toBe(true);
});

// An empty text is no JSON, so a fetch fails. For other methods Network turns it into "null",
// which parses and leaves the attributes as they were.
test.each([
  ['fetch', 'error'],
  ['save', 'success'],
  ['destroy', 'success'],
] as const)('an empty answer to a %s means %s', (operation, end) => {
  const item = new Item({ id: 1, name: 'TV' });
  const handlers = { success: vi.fn(), error: vi.fn() };
  if (operation === 'save') item.save({}, handlers);
  else item[operation](handlers);
  requests[0]!.answer('');
  expect(handlers[end]).toHaveBeenCalledOnce();
  expect(item.get('name')).toBe('TV');
});

test('follows the connection', () => {
  const heard: string[] = [];
  network.on('all', name => heard.push(`${name}: ${context.online}`));
  expect(context.online).toBe(true);
  // This event doesn't bubble, yet the window hears it because its listener captures. Both entries
  // show that context.online changes before the event is triggered.
  document.dispatchEvent(new Event('offline'));
  window.dispatchEvent(new Event('online'));
  expect(heard).toEqual(['offline: false', 'online: true']);
});
