/*
 * Checks the generated products, their pictures and the shop's answers against each other. Some
 * tests read the product list directly, some ask through the function that visit() gives, and
 * others send a request to the shop or fetch a path themselves. The samples, one product of each
 * kind, are shared by several tests, which only read them.
 */
import { expect, test } from 'vitest';
import type { RevooAnswer } from '../../src/features/catalogue/models/RevooReviews';
import { shop } from '../server.ts';
import settings from '../settings.json';
import { visit } from '../testShop.ts';
import { getPicturePath } from './assortment/baseRecord.ts';
import { listProducts, products } from './assortment/catalogue.ts';
import { categoryTree } from './assortment/categories.ts';
import { makeProducts } from './assortment/makeProduct.ts';
import { createProductRecord } from './assortment/productRecord.ts';
import { createSearchHit } from './search/searchHit.ts';

/** One of each kind. */
const samples = [...new Map(products.map(product => [product.kind, product])).values()];

/**
 * Parses the body whatever the status is, so that a test can also read the errors of a refused
 * request.
 */
async function get(path: string) {
  const ask = await visit();
  return (await ask(path)).json();
}

test('every start makes the same products, each with numbers of its own', () => {
  // The samples hold the last product of each kind, since a later entry in a Map replaces an
  // earlier one with the same key.
  const [{ department, group, kind }] = samples as [(typeof samples)[0]];
  const again = makeProducts(department, group, kind).map(({ code, title, price }) => [
    code,
    title,
    price,
  ]);
  const known = listProducts(kind.code).map(({ code, title, price }) => [code, title, price]);
  // The order does not matter here, and the list may hold more than the second run made.
  expect(known).toEqual(expect.arrayContaining(again));

  // A Set drops duplicates, so its size falls below the number of products as soon as two share a
  // code.
  expect(new Set(products.map(({ code }) => code)).size).toBe(products.length);
  expect(new Set(products.map(({ ean }) => ean)).size).toBe(products.length);
});

test('the barcodes prove themselves', () => {
  for (const { ean } of products) {
    // Places count from 0, so the second, fourth and every other digit after them weigh 3, the
    // rest 1. For 1234567890128 that is 34 + 3 * 22 = 100, which ends in 0 as it must.
    const sum = [...ean].reduce((total, digit, place) => total + +digit * (place % 2 ? 3 : 1), 0);
    // The barcode stands on both sides only to be named when the comparison fails.
    expect([ean, ean.length, sum % 10]).toEqual([ean, 13, 0]);
  }
});

test('there is a picture wherever a record names one', async () => {
  const records = samples.flatMap(product => [
    createProductRecord(product),
    createSearchHit(product),
  ]);
  // As one string the records give up their paths at whatever depth they lie.
  const paths = JSON.stringify([...records, categoryTree]).match(/\/online\/_ui\/[\w/]+\.png/g)!;
  // Without this a changed path pattern could leave the loop with little to check. Repeated paths
  // count here, while the loop asks for each path once.
  expect(paths.length).toBeGreaterThan(1000);
  for (const path of new Set(paths)) {
    const response = await shop.request(path);
    expect([path, response.status]).toEqual([path, 200]);
    // The shop itself answers with SVG text, although the paths end in .png.
    const { documentElement } = new DOMParser().parseFromString(
      await response.text(),
      'image/svg+xml',
    );
    expect([path, documentElement.nodeName]).toEqual([path, 'svg']);
  }
});

// Goes through fetch instead of the shop's own request function, and the body has to decode as an
// image.
test('pictures come as bitmaps, sharp on a phone', async () => {
  const response = await fetch(getPicturePath(samples[0]!, 'miniatura'));
  expect(response.headers.get('Cache-Control')).toContain('max-age');
  const { width, height } = await createImageBitmap(await response.blob());
  expect([width, height]).toEqual([438, 438]);
});

// The tree passes through JSON once, so that both sides hold only what JSON can carry.
test('the packaged categories are those of the shop', async () => {
  const packaged = await (await fetch('/assets/data/categories.json')).json();
  // If not: node scripts/write-categories.js
  expect(packaged.models).toEqual(JSON.parse(JSON.stringify(categoryTree)));
});

test('tells a product by its code, and an unknown code by its words', async () => {
  const [product] = samples as [(typeof samples)[0]];
  expect(await get(`/products/${product.code}`)).toMatchObject({ title: product.title });
  expect((await get('/products/nothing')).errors[0].message).toContain('not found!');
});

test('a sponsored product comes again on the second page', async () => {
  const { products: ads } = await get('/adServer/requestAds?citrusId=A&categoryCode=C2101');
  expect(ads).toHaveLength(1);
  // Counted from 0, index 20 is the twenty-first product, the first one after a page of 20.
  expect(listProducts('C2101').findIndex(({ code }) => code === ads[0].code)).toBe(20);
});

test('each shopper saves searches of their own', async () => {
  // Two accounts, so that what the first one changes would show up in the second one's list if
  // they shared it.
  const [eva, luca] = [await visit('giulia+saved@example.com'), await visit('luca@example.com')];
  const path = '/users/current/savedsearches';
  const listTitles = async (ask: typeof eva) => {
    const { savedSearches } = await (await ask(path)).json();
    return savedSearches.map(({ title }: { title: string }) => title);
  };
  const { id } = await (await eva(path, { title: 'Radio' })).json();
  await eva(`${path}/${id}`, { title: 'Radio DAB' }, 'PUT');
  // The method is the third argument, so undefined holds the place of the body.
  await eva(`${path}/1`, undefined, 'DELETE');
  expect(await listTitles(eva)).toEqual(['Notebook da gioco', 'Radio DAB']);
  expect(await listTitles(luca)).toEqual([]);
});

test('tells what buyers think, the newest first, to whoever has the account', async () => {
  const product = products.find(({ rating }) => rating > 0)!;
  // Calls the shop without a visitor, because each request needs an Authorization header of its
  // own.
  const ask = (Authorization: string) =>
    shop.request(`/services/reviews/v4/ZEL/products/${product.code}/reviews`, {
      headers: { Authorization },
    });
  expect((await ask('Basic other')).status).toBe(401);

  const { REEVOO_USER, REEVOO_PASSWORD } = settings.secrets;
  const answer: RevooAnswer = await (
    await ask(`Basic ${btoa(`${REEVOO_USER}:${REEVOO_PASSWORD}`)}`)
  ).json();
  const dates = answer.reviews.map(review => review.last_updated_date!);
  // toSorted makes a copy, so reversing it leaves the dates in the order of the answer.
  expect(dates).toEqual(dates.toSorted().reverse());
  expect(answer.summary!.rating.product.count).toBeGreaterThanOrEqual(dates.length);
});
