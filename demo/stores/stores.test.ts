/*
 * Checks the stores of the shop from the raw lists up to what the app is told: details, photos,
 * pickup and waiting in the car. Most requests go through one visit that is made before the tests,
 * while the car test makes its own for a shopper with orders. Expected values come from the same
 * lists and functions that the shop uses.
 */
import { beforeAll, expect, test } from 'vitest';
import { products } from '../catalogue/assortment/catalogue.ts';
import { shop } from '../server.ts';
import { visit } from '../testShop.ts';
import { districts } from './chain/districts.ts';
import { findStore, stores } from './chain/stores.ts';
import { lists } from './locator.ts';
import { countPieces, isHomeOnly } from './stock.ts';

let ask: Awaited<ReturnType<typeof visit>>;

beforeAll(async () => {
  ask = await visit();
});

async function get(path: string) {
  return (await ask(path)).json();
}

test('each of the 525 stores lies in one of the 111 provinces, and has an address of its own', () => {
  expect([stores.length, districts.length]).toEqual([525, 111]);
  // A set drops duplicates, so it keeps its 525 entries only if no two stores share the value.
  for (const key of ['code', 'name', 'nameForWeb'] as const) {
    expect(new Set(stores.map(store => store[key])).size).toBe(525);
  }
  const provinces = districts.map(({ description }) => description);
  for (const { address } of stores) expect(provinces).toContain(address!.district);
});

test.each([
  ['stores', lists.stores],
  ['districts', lists.districts],
])('the packaged %s are those of the shop', async (name, list) => {
  // The list goes through JSON as well before it is compared, because a file can't hold fields
  // that are undefined.
  const packaged = await (await fetch(`/assets/data/${name}.json`)).json();
  // If not: node scripts/write-stores.js
  expect(packaged.models).toEqual(JSON.parse(JSON.stringify(list)));
});

test('tells more about a store than the list does, with photos to look at', async () => {
  for (const { name, code } of stores.slice(0, 40)) {
    const store = await get(`/stores/${encodeURIComponent(name)}`);
    expect(store).toMatchObject({ code, openingTimes: expect.stringContaining('Domenica') });
    // The address ends in .png, but the answer is SVG. Comparing the address along with the type
    // makes a failure show which picture it was.
    for (const { url } of store.images) {
      const response = await shop.request(url);
      expect([url, response.headers.get('Content-Type')]).toEqual([url, 'image/svg+xml']);
    }
  }
  expect((await ask('/stores/nowhere')).status).toBe(404);
});

test('finds the stores that have a product, in a province or around the device', async () => {
  // Other products would have no pieces, or few, in the stores; one in stock that can be carried
  // gives stores with it and without it.
  const product = products.find(other => other.stock === 'inStock' && !isHomeOnly(other))!;
  const path = `/products/${product.code}/neareststores`;
  const { pos: inMilan } = await get(`${path}?district=MI`);
  expect(inMilan.length).toBeGreaterThan(10);
  for (const { code, address, flagExpert } of inMilan) {
    expect(address.district).toBe('Milano');
    expect(flagExpert).toBe(countPieces(findStore(code)!, product) > 0);
  }
  // Both answers must occur, or a flag that is the same everywhere would pass.
  expect(new Set(inMilan.map((store: { flagExpert: boolean }) => store.flagExpert)).size).toBe(2);

  const { pos: aroundTurin } = await get(`${path}?latitude=45.07&longitude=7.68`);
  expect(aroundTurin[0].address).toMatchObject({ town: 'Torino', streetName: expect.any(String) });
  expect((await ask('/products/nothing/neareststores?district=MI')).status).toBe(404);
});

test('lets shoppers wait in the car only at the store that has their order', async () => {
  const askAsGiulia = await visit('giulia+car@example.com');
  const { orders } = await (await askAsGiulia('/users/current/orders')).json();
  const { code, deliveryStore } = orders.find(
    (order: Record<string, string>) => order.customerStatus === 'READY_FOR_PICKUP',
  );
  // Gives only the status; "request" is called without a qrcode, which JSON then leaves out.
  const check = async (step: string, qrcode?: string) =>
    (await askAsGiulia(`/clickanddrive/orders/${code}/${step}`, { code, qrcode })).status;
  const other = stores.find(store => store.code !== deliveryStore.code)!;
  expect([await check('verify', other.code), await check('verify', 'nowhere')]).toEqual([400, 400]);
  // The order of these steps is the point: a request is refused as long as no code has been
  // verified, and the wrong codes above must not have counted. Below, the right store's code opens
  // the way, and the array awaits its calls one after the other.
  expect(await check('request')).toBe(400);
  expect([await check('verify', deliveryStore.code), await check('request')]).toEqual([200, 200]);
});
