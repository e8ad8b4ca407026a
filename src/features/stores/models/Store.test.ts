/*
 * Checks a store from the server's record to its texts, features, distance and requests. The
 * helper `parse` sends the record through the store's real parsing, so defaults and derived fields
 * are there too. Requests are held: a test takes them off the shared list with `shift`, and the
 * list is emptied before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { AppCollection, type Context, context, env } from '#framework';
import { loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { Districts } from './Districts';
import { Geolocation } from './Geolocation';
import { Store, type StoreFeature, type StoreRecord } from './Store';
import { Stores } from './Stores';

const requests = holdRequests();

beforeEach(() => {
  loadConfiguration();
  env.API_URL = 'https://api';
  requests.length = 0;
  const districts = new Districts([{ code: 'LE', description: 'Lecce' }]);
  Object.assign(context, { collections: { districts } } as Partial<Context>);
});

/**
 * `name` has a dash and `nameForWeb` a plus, which shows that the request address uses the first
 * and the web address the second.
 */
const record: StoreRecord = {
  code: '41',
  name: "Sant'Agata - Centro",
  nameForWeb: "Sant'Agata + Centro",
  geoPoint: { latitude: 45, longitude: 9 },
  address: { line1: 'Via Roma', postalCode: '73020', town: 'Nociglia', district: 'Lecce' },
  indoorMapping: true,
};
const parse = (values: object = {}) => new Store({ ...record, ...values }, { parse: true });

test('the record of the server becomes what the screens show', () => {
  const image = { url: '/foto.jpg', format: 'storeDetail', galleryIndex: 0 } as const;
  const store = parse({ images: [image] });
  // The record says `indoorMapping: true`, but `parse` overrides it. `favourite` and
  // `openingTimesVisible` come from `defaults`, and in the web address the plus has become "p".
  expect(store.attributes).toMatchObject({
    lat: 45,
    lng: 9,
    url: 'Sant-Agata-p-Centro',
    indoorMapping: false,
    favourite: false,
    openingTimesVisible: true,
  });
  expect(store.images.getStoresImages()).toHaveLength(1);
  expect(store.getStreet()).toBe('Via Roma');
  expect(store.getAddressString()).toBe('(73020) Lecce');
  // `line2` is missing but is still joined as an empty word, hence the space before the first
  // comma.
  expect(store.toSearchString()).toBe(
    "Sant'Agata + Centro Nociglia Lecce Via Roma , 73020, Nociglia, Lecce",
  );
  expect(parse({ address: undefined }).getAddressString()).toBe('');
  expect(parse({ address: { streetName: 'Corso', streetNumber: '5' } }).getStreet()).toBe(
    'Corso 5',
  );
});

test.each<[StoreFeature, (store: Store) => boolean]>([
  ['StorePayment', store => store.isEnableStorePayment()],
  ['WebPayment', store => store.isEnableWebPayment()],
  ['Booking', store => store.isEnableBooking()],
  ['ClickAndDrive', store => store.isEnableClickAndDrive()],
  ['BookingClickAndCollect', store => store.isEnableBookingClickAndCollect()],
  ['ZelvaroClub', store => store.isEnableZelvaroClub()],
])('a store with the feature %s', (key, isEnabled) => {
  // The feature under test is taken out of the others, or the second check would find it: for
  // Booking, ZelvaroClub alone is left.
  const others = ['ZelvaroClub', 'Booking'].filter(other => other !== key).map(key => ({ key }));
  expect(isEnabled(parse({ features: [...others, { key }] }))).toBe(true);
  expect(isEnabled(parse({ features: others }))).toBe(false);
  expect(isEnabled(parse())).toBe(false);
});

test('a distance is that to the last known position', () => {
  const store = parse();
  // A degree of longitude is about 111 km at the equator; times the cosine of 45 degrees that
  // gives some 78.6 km.
  expect(store.getDistanceFromLatLng([45, 10])).toBeCloseTo(78.648, 3);

  const alone = parse();
  expect(alone.getDistanceFromLastKnownPosition()).toBeNull();
  const geolocation = new Geolocation();
  alone.setGeolocation(geolocation);
  expect(alone.getDistanceFromLastKnownPosition()).toBeNull();
  const onChange = vi.fn();
  alone.on('change:distance', onChange);
  // Triggering leaves the last known position of `geolocation` null, so the distance has to come
  // from the event's own position.
  geolocation.trigger('change', { latitude: 45, longitude: 10 });
  expect(alone.getDistanceFromLastKnownPosition()).toBeCloseTo(78.648, 3);
  geolocation.trigger('change', { latitude: 45, longitude: 9.5 });
  expect(alone.getDistanceFromLastKnownPosition()).toBeCloseTo(39.324, 3);
  expect(onChange).toHaveBeenCalledTimes(2);
});

test('a shopper at the door of a store is no distance away', () => {
  // About a thousand latitudes, since rounding may differ from one to the next. The limit is a
  // metre, and NaN fails it as well.
  for (let latitude = 36; latitude < 47; latitude += 0.011) {
    const store = parse({ geoPoint: { latitude, longitude: 12 } });
    expect(store.getDistanceFromLatLng([latitude, 12])).toBeLessThan(0.001);
  }
});

test('its page asks for the details, and saving it makes it the store of the cart', () => {
  const stores = new Stores();
  const store = stores.add(parse());
  store.fetch();
  expect(requests.shift()!.url).toBe(
    "https://api/b2ccommercews/v2/zel/stores/Sant'Agata%20-%20Centro",
  );

  class CartStores extends AppCollection<Store> {
    url() {
      return 'https://api/users/a@b.it/carts/7/stores';
    }
  }
  const success = vi.fn();
  const images = [{ url: '/foto.jpg', format: 'storeDetail', galleryIndex: 0 }];
  const chosen = new CartStores([parse({ images })]).first()!;
  // The store has an id, so Backbone calls `sync` with "update". `sync` turns that into a POST of
  // the code alone, to the list's address with `/stores` replaced.
  chosen.save(null, { success });
  const { method, url, data, answer } = requests.shift()!;
  expect([method, url, data]).toEqual([
    'POST',
    'https://api/users/a@b.it/carts/7/setstore',
    '{"store":"41"}',
  ]);
  // This `code` isn't a store's: parsed as a record, it would replace the id 41, and the photos
  // would be emptied. The "setstore" mark makes `parse` return nothing to set.
  answer({ code: 'OK' });
  expect(success).toHaveBeenCalledOnce();
  expect([chosen.id, chosen.get('url'), chosen.images.length]).toEqual([
    '41',
    'Sant-Agata-p-Centro',
    1,
  ]);
});

test('tells whether a cart can be collected there', () => {
  class CartStores extends Stores {
    url() {
      return '/stores';
    }

    parse({ pos }: never) {
      return pos;
    }
  }
  const cart = { deliveryStores: new CartStores() };
  // `fetch` does nothing here; the test calls the `success` and `error` it was given, after
  // filling the list itself.
  const fetch = vi.spyOn(cart.deliveryStores, 'fetch').mockReturnValue(undefined as never);
  const callback = vi.fn();
  parse().checkCartAvailability(cart, callback);
  const options = fetch.mock.lastCall![0]!;
  expect(options).toMatchObject({ reset: true, data: { district: 'LE' } });

  (options.success as () => void)();
  expect(callback).toHaveBeenLastCalledWith(null, false);
  const listed = cart.deliveryStores.add(parse({ flagExpert: true }));
  (options.success as () => void)();
  expect(callback).toHaveBeenLastCalledWith(null, true, listed);
  (options.error as (...args: unknown[]) => void)(null, { status: 500 });
  expect(callback).toHaveBeenLastCalledWith({ status: 500 }, false);
});

test('a store of an unknown province is not asked about', async () => {
  const cart = { deliveryStores: new Stores() };
  const callback = vi.fn();
  // The province is looked up by its exact name, so "lecce" doesn't find "Lecce". Even then the
  // callback waits for a timer, so it comes after the method has returned.
  parse({ address: { district: 'lecce' } }).checkCartAvailability(cart, callback);
  expect(callback).not.toHaveBeenCalled();
  await vi.waitFor(() => expect(callback).toHaveBeenCalledWith(null, false));
  expect(requests).toEqual([]);
});
