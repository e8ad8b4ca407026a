/*
 * Answers the requests of `fetchCategories` by hand, oldest first, to show that a failure after
 * its callback has run doesn't call it again.
 */
import { afterEach, expect, test, vi } from 'vitest';
import type { Context } from '#framework';
import { holdRequests } from '../../../framework/requestsFixture';
import { fetchCategories } from './loadCategories';

const requests = holdRequests();

afterEach(() => void vi.useRealTimers());

async function answerNext(body: object, status?: number) {
  while (requests.length === 0) await new Promise(requestAnimationFrame);
  requests.shift()!.answer(body, status);
}

test('a late refusal of the server says nothing more to whoever has the tree of the device', async () => {
  // `requestAnimationFrame` stays real, because the loops that wait for a request or the callback
  // would otherwise hang.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const callback = vi.fn();
  fetchCategories({ collections: {} } as Context, callback);
  await answerNext({ options: {}, models: { id: 'C', name: 'Catalogo', subcategories: [] } });
  while (callback.mock.calls.length === 0) await new Promise(requestAnimationFrame);

  vi.advanceTimersByTime(6000);
  await answerNext({}, 500);
  // One call without arguments: neither a second one nor an error.
  expect(callback.mock.calls).toEqual([[]]);
});
