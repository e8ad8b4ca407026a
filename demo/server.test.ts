/*
 * Drives the shop by handing requests to the Hono app itself, without opening a port. The tests
 * check the answers at the start of the app, the CMS pages, the advice for endpoints that nobody
 * has built, the links inside records, and the switches that make requests fail or wait. They
 * share one `shop` whose switches outlive a test, so each begins with those deleted and with an
 * `ask` of its own.
 */
import { beforeEach, expect, test } from 'vitest';
import { shop } from './server.ts';
import { visit } from './testShop.ts';

let ask: Awaited<ReturnType<typeof visit>>;

beforeEach(async () => {
  // Goes first and is awaited, so that what an earlier test switched on is gone before `visit`
  // runs.
  await shop.request('/demo/switches', { method: 'DELETE' });
  ask = await visit();
});

/**
 * Await this before the request that the fault is meant for, or the two may overtake each other.
 */
function turn(fault: object) {
  return shop.request('/demo/switches', { method: 'POST', body: JSON.stringify(fault) });
}

test('answers the requests that start the app', async () => {
  expect(await (await ask('')).json()).toMatchObject({ storePickupEnabled: true });
  expect((await (await ask('/onBoarding')).json()).onBoardingList).toHaveLength(3);
});

test('finds a page of the CMS by its key, also as banners write it', async () => {
  // `%2Festate` reaches the route as `/estate`, and `cmsPages` takes off the slash, so both
  // spellings find the same page.
  for (const key of ['estate', '%2Festate']) {
    expect(await (await ask(`/pages/${key}`)).json()).toMatchObject({ title: 'Estate Zelvaro' });
  }
});

// Shorter beginnings must not win: under the same order, `pieces` belongs to `orders` but
// `ingenico/verify` to `checkout`. A mere likeness doesn't count either, so `/storesandmore` gets
// `?` and not `stores`.
test.each([
  ['/users/anonymous/nothing', 'account'],
  ['/users/anonymous/carts', 'cart'],
  ['/users/anonymous/checkout', 'checkout'],
  ['/users/anonymous/orders/17/pieces', 'orders'],
  ['/users/anonymous/orders/17/ingenico/verify', 'checkout'],
  ['/products/TV1/neareststores/map', 'stores'],
  ['/prudsys/recommend', 'analytics'],
  ['/storesandmore', '?'],
])('names the folder that should answer %s', async (path, folder) => {
  const response = await ask(path);
  // This status comes from the last route of `shop`, so a path has to leave the table once an
  // endpoint answers it.
  expect(response.status).toBe(501);
  expect((await response.json()).errors[0].message).toContain(`demo/${folder}/ should answer GET`);
});

test.each([
  '/leadtime/PDPCART',
  '/textDataBlock/priorPriceCalculation',
  '/pages/condizionigeneralivendita',
  '/pages/resoritiro',
  '/catalogs/mobileAppContentCatalog/Staged/zelvaroclub',
  '/stores/Zelvaro%20Alatri',
  '/stores/Zelvaro%20Bergamo',
  '/products/RAROREGALO',
  '/products/RAROABBINATA',
  '/districts',
])('each link in %s leads to a page for people', async source => {
  const record = await (await ask(source)).text();
  // Searches the raw text, which finds links at any depth. In HTML inside a JSON string the
  // closing quote is written `\"`, hence the optional backslash in the pattern.
  const links = [...record.matchAll(/"((?:\/|https?:)[^"\\]+)\\?"/g)]
    .map(([, link]) => link!.replace('http://localhost', ''))
    .filter(link => !/\/_ui\/|\/in-app\//.test(link));
  // An empty list would skip the loop below and let the test pass without checking a link.
  expect(links).not.toEqual([]);
  for (const link of links) {
    // `/faq` is asked for as `/online/faq`, while `/online/faq` stays as it is.
    const address = /^\/(online|services)\//.test(link) ? link : `/online${link}`;
    const page = await shop.request(address);
    // The link stands on both sides so that a failure shows which one it was.
    expect([link, page.status, page.headers.get('Content-Type')]).toEqual([
      link,
      200,
      'text/html; charset=UTF-8',
    ]);
  }
});

test.each([
  [{ status: 500 }, 500, 'UnknownError'],
  [{ status: 401 }, 401, 'InvalidTokenError'],
  [{ status: 400, body: { errors: [{ type: 'ForbiddenError' }] } }, 400, 'ForbiddenError'],
])('the switch %j fails the next requests to its path', async (fault, status, type) => {
  await turn({ path: '/onBoarding', times: 2, ...fault });
  // A request to another path passes and uses up neither of the two failures: `/onBoarding` still
  // fails twice, and answers again the third time.
  expect((await ask('')).status).toBe(200);
  const response = await ask('/onBoarding');
  expect(response.status).toBe(status);
  expect((await response.json()).errors[0].type).toBe(type);
  expect((await ask('/onBoarding')).status).toBe(status);
  expect((await ask('/onBoarding')).status).toBe(200);
});

test('a switch can ask for a newer app, answer late or never', async () => {
  // The switch names the path without the `/b2ccommercews` under which the request arrives.
  await turn({ path: '/oauth/token', status: 426 });
  expect((await shop.request('/b2ccommercews/oauth/token', { method: 'POST' })).status).toBe(426);

  await turn({ path: '/onBoarding', delay: 200 });
  const start = performance.now();
  expect((await ask('/onBoarding')).status).toBe(200);
  // Ten milliseconds less than the delay, so that small differences between timer and clock don't
  // fail the test.
  expect(performance.now() - start).toBeGreaterThan(190);

  await turn({ path: '/onBoarding', silent: true });
  // Awaiting a request that never settles would hang the test, so it races a timer. `setTimeout`
  // hands its third argument to `resolve`, which makes `no answer` the result after 300 ms.
  const patience = new Promise(resolve => setTimeout(resolve, 300, 'no answer'));
  expect(await Promise.race([ask('/onBoarding'), patience])).toBe('no answer');
});
