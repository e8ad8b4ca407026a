/*
 * Loads four stores from a saved file, then follows what changes them: the server's answer, a new
 * position, the favourite and the sign-in. `codes` reads the order of both lists at once, as the
 * ids joined in a row. Collections and position are made anew and the user is removed before each
 * test, since favourites and distances decide the order.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { type Context, context, pubsub } from '#framework';
import { recordPlatform } from '#platform';
import { type Collections, loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { User } from '../../account/models/User';
import { Geolocation } from './Geolocation';
import { fetchStoresAndWait, loadStores } from './loadStores';

const requests = holdRequests();

beforeEach(() => {
  loadConfiguration();
  const file = { options: { created: '2026-01-01', ttl: null }, models: answer() };
  recordPlatform({ files: { read: async () => JSON.stringify(file), write: async () => {} } });
  requests.length = 0;
  Object.assign(context, {
    collections: {} as Collections,
    geolocation: new Geolocation(),
  } satisfies Partial<Context>);
  delete context.user;
});

/** Four stores on the way from Milan to the south, in the order of the server. */
const answer = () => ({
  stores: [
    {
      code: '3',
      name: 'Roma',
      nameForWeb: 'Roma EUR',
      geoPoint: { latitude: 41.8, longitude: 12 },
    },
    { code: '1', name: 'Milano', nameForWeb: 'Milano', geoPoint: { latitude: 45, longitude: 9 } },
    {
      code: '2',
      name: 'Bologna',
      nameForWeb: 'Bologna',
      geoPoint: { latitude: 44, longitude: 11 },
    },
    { code: '4', name: 'Lecce', nameForWeb: 'Lecce', geoPoint: { latitude: 40, longitude: 18 } },
  ],
});

const codes = () => {
  const { stores, storesFiltered } = context.collections;
  return [stores, storesFiltered].map(list => list.pluck('code').join(''));
};

const waitForStores = () =>
  new Promise<void>(resolve => fetchStoresAndWait(context, () => resolve()));

const setFavouriteStore = (id?: string) => {
  context.user = new User({ uid: 'giulia@example.com' });
  context.user.preference.set({ favouriteStoreId: id });
};

test('the saved stores are there at once, and the server renews them in place', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  await waitForStores();
  loadStores(context, () => {});
  expect(requests).toEqual([]);
  expect(codes()).toEqual(['3124', '3124']);

  const [rome] = context.collections.stores.models;
  const images = [{ url: '/foto.jpg', format: 'storeDetail', galleryIndex: 0 }];
  // Plays a visit to the store's page: `parse` fills `images`, and the attribute keeps the records
  // for the later renewal.
  rome!.set(rome!.parse({ ...rome!.attributes, images } as never));
  vi.advanceTimersByTime(8000);
  vi.useRealTimers();
  expect(requests[0]!.url).toMatch(/\/stores$/);
  const fresh = answer();
  fresh.stores[0]!.nameForWeb = 'Roma Tintoretto';
  // Lecce is missing from this answer and has to leave both lists.
  requests.shift()!.answer({ stores: fresh.stores.slice(0, 3) });

  const { stores, storesFiltered } = context.collections;
  // The renewal waits for an animation frame before its first record, so the new order isn't there
  // right after the answer.
  await vi.waitFor(() => expect(codes()).toEqual(['312', '312']));
  expect([stores.get('3'), storesFiltered.get('3')]).toEqual([rome, rome]);
  expect([rome!.get('nameForWeb'), rome!.images.length]).toEqual(['Roma Tintoretto', 1]);
  expect(stores.getByURL('Roma-Tintoretto')).toBe(rome);
});

test('the nearest stores come first, and the favourite one before them', async () => {
  setFavouriteStore('4');
  await waitForStores();
  const { geolocation } = context;
  // No position is known yet, so the others keep the server's order behind the favourite.
  expect(codes()).toEqual(['4312', '4312']);

  geolocation.trigger('change', { latitude: 45.4, longitude: 9.2 });
  expect(codes()).toEqual(['4123', '4123']);
  // Milan is at the spot itself and Bologna some 194 km off, just within the limit; Rome lies over
  // 350 km away.
  expect(context.collections.stores.near({ latitude: 45, longitude: 9 }, 200)).toHaveLength(2);

  const { stores } = context.collections;
  const onSpotlight = vi.fn();
  pubsub.on('spotlight:change', onSpotlight);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  stores.get('3')!.set('favourite', true);
  // Lecce loses its mark and falls back to its distance, the farthest of the four.
  expect(codes()).toEqual(['3124', '3124']);
  expect(stores.getFavouriteStore()!.id).toBe('3');
  vi.runAllTimers();
  vi.useRealTimers();
  // Two stores have changed their mark, yet one event is expected.
  expect(onSpotlight.mock.calls).toEqual([['stores', stores.get('3')]]);
});

test('the favourite store follows the sign-in', async () => {
  await waitForStores();
  const { stores } = context.collections;
  // An unknown id and a missing one leave the earlier favourite in place: `flagFavouriteStore`
  // sets a mark but doesn't clear one without a new favourite. The sign-out below does.
  for (const [id, favourite] of [
    ['2', '2'],
    ['99', '2'],
    [undefined, '2'],
  ]) {
    setFavouriteStore(id);
    pubsub.trigger('user:fetch', context.user!);
    expect(stores.getFavouriteStore()!.id).toBe(favourite);
  }
  pubsub.trigger('logout');
  expect(stores.getFavouriteStore()).toBeNull();
});

test('a search looks for every word in name and address', async () => {
  await waitForStores();
  const { stores } = context.collections;
  stores
    .get('2')!
    .set('address', { town: 'Casalecchio', district: 'Bologna', postalCode: '40033' });
  const find = (text: string) => stores.search(text).map(({ id }) => id);
  // The last search finds nothing: one store has the first word, another the second, and none has
  // both.
  expect([find('bologna'), find('casalecchio 40033'), find('casalecchio roma')]).toEqual([
    ['2'],
    ['2'],
    [],
  ]);
});
