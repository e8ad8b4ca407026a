/*
 * Drives a product's two searches for pick-up stores, by position and by province, with a played
 * position service and held requests that the tests answer themselves. The position goes through
 * the real `Geolocation` and then into the request, and the answered list is sorted by distance. A
 * refused or absent position must end the search before the server is asked.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Cache, context } from '#framework';
import { recordPlatform } from '#platform';
import { loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { Product } from '../../catalogue/models/Product';
import { Geolocation } from './Geolocation';
import { ProductDeliveryStores } from './ProductDeliveryStores';

const requests = holdRequests();

beforeEach(() => {
  loadConfiguration();
  requests.length = 0;
  // `Geolocation` writes its permission flag into `context.cache` and remembers the last place, so
  // both are made anew for each test.
  Object.assign(context, { cache: new Cache(), geolocation: new Geolocation() });
});

function place(
  answer: (...args: Parameters<globalThis.Geolocation['getCurrentPosition']>) => void,
) {
  return recordPlatform({
    position: { getCurrentPosition: answer, watchPosition: () => 1, clearWatch() {} },
  });
}

const search = (product: Product) =>
  new Promise(resolve => product.checkDeliveryStoresAvailableFromCurrentPosition(resolve));

test('finds the stores near the device that have the product', async () => {
  const coords = { latitude: 45, longitude: 9 };
  const calls = place(success => success({ coords } as GeolocationPosition));
  const product = new Product({ code: 'A1' });
  const found = search(product);
  expect(product.deliveryStoresCloseToYou.fetching).toBe(true);
  await vi.waitFor(() => expect(requests).toHaveLength(1));
  // Entry 3 of the recorded call follows the name and the two callbacks. The search overrides the
  // age and the accuracy, while the timeout of 5000 ms remains from the defaults of `Geolocation`.
  expect(calls[0]![3]).toEqual({ maximumAge: 300_000, timeout: 5000, enableHighAccuracy: true });

  const { pathname, searchParams } = new URL(requests[0]!.url);
  expect(pathname).toMatch(/\/products\/A1\/neareststores$/);
  expect(searchParams.get('latitude')).toBe('45');
  const listStore = (code: string, latitude: number) => ({
    code,
    nameForWeb: code,
    geoPoint: { latitude, longitude: 9 },
    flagExpert: true,
  });
  requests[0]!.answer({ pos: [listStore('far', 46), listStore('near', 45.1)] });
  expect(await found).toBeUndefined();
  // From latitude 45 the stores are 0.1 and 1 degree away, about 11 and 111 km, so the server's
  // order is turned round.
  expect(product.deliveryStoresCloseToYou.pluck('code')).toEqual(['near', 'far']);
});

test.each([
  [{ code: 1, message: 'User denied Geolocation' }, 1, 'User denied Geolocation'],
  [{ code: 1, message: 'Illegal Access' }, 1, expect.stringContaining('impostazioni di sistema')],
])('tells why the position is missing: %j', async (error, code, message) => {
  place((_success, onError) => onError!(error as GeolocationPositionError));
  expect(await search(new Product({ code: 'A1' }))).toEqual({ code, message });
  // Without a position service `Geolocation` answers with neither error nor position, and the
  // search has to supply code 2 itself.
  recordPlatform({});
  expect(await search(new Product({ code: 'A1' }))).toMatchObject({ code: 2 });
  expect(requests).toEqual([]);
});

test('asks for the stores of a province', () => {
  const callback = vi.fn();
  const product = new Product({ code: 'A1' });
  product.checkDeliveryStoresAvailableFromDistrict('MI', callback);
  expect(new URL(requests[0]!.url).searchParams.get('district')).toBe('MI');
  // Taken off the list, so that the request of the next search is first in turn.
  requests.shift()!.answer({ pos: [{ code: '1', nameForWeb: 'Milano' }] });
  expect(callback).toHaveBeenLastCalledWith(null, product.deliveryStores);
  expect(product.deliveryStores.pluck('code')).toEqual(['1']);

  product.checkDeliveryStoresAvailableFromDistrict('MI', callback);
  requests.shift()!.answer({}, 500);
  expect(callback).toHaveBeenLastCalledWith(expect.objectContaining({ status: 500 }));
  expect(() => new ProductDeliveryStores()).toThrow(
    'Cannot initialize ProductDeliveryStores without a parent option',
  );
});
