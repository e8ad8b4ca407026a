/*
 * Sends real requests to project files and checks the timings that Network pairs with the
 * browser's own resource entries. Timing is switched on for the whole network, and each test takes
 * the entries it caused, as taking them also removes them.
 */
import { expect, test } from 'vitest';
import { Model } from './backbone';
import type { Context } from './context';
import { Network } from './Network';

const network = new Network({} as Context, { performanceEnabled: true });

/** Reads a file of this project, and answers when that has ended in any way. */
function read(address: string, options: object = {}) {
  const model = new Model();
  model.url = () => address;
  return new Promise(resolve => {
    model.fetch({ ...options, success: resolve, error: resolve });
  });
}

test('each answered request gives one entry, without its access token', async () => {
  await read('/package.json?access_token=secret', { network: 'stores', data: { page: 1 } });
  await read('/biome.json?access_token=secret');
  // An aborted request uses up a number but is not noted, so just entries 1 and 2 come out.
  const aborted = read('/package.json', { network: 'cart' });
  network.close('cart');
  await aborted;

  const entries = network.getPerformanceEntries();
  expect(entries).toMatchObject([
    { id: 1, name: `${location.origin}/package.json?page=1`, method: 'GET', category: 'stores' },
    { id: 2, name: `${location.origin}/biome.json`, category: 'generic' },
  ]);
  expect(entries[0]).toHaveProperty('initiatorType', 'xmlhttprequest');
  expect(JSON.stringify(entries)).not.toContain('secret');
  expect(network.getPerformanceEntries()).toEqual([]);
});

test('the newest 200 entries are held, also when the browser has no room for more', async () => {
  // Leaves the browser's own list no room, so the entries can only come from the observer.
  performance.setResourceTimingBufferSize(0);
  await read('/biome.json');
  // Together with the one before, 201 requests have ended; the oldest, biome.json, has to drop
  // out.
  await Promise.all(Array.from({ length: 200 }, () => read('/package.json')));
  const names = network.getPerformanceEntries().map(({ name }) => name);
  expect(names).toEqual(Array(200).fill(`${location.origin}/package.json`));
});
