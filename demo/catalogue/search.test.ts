/*
 * Tests the hosted search through its route: the wording of queries, filters, facets, orders,
 * suggestions and the key. The function send posts a batch and gives the raw response, for tests
 * that look at the status or at several results; search wraps a single query and unpacks its
 * result. The expected names and numbers rest on the demo's own catalogue.
 */
import { expect, test } from 'vitest';
import config from '../../config/config.json';
import { paths } from '../../config/paths';
import type { SearchQuery } from '../../src/features/catalogue/models/Algolia';
import settings from '../settings.json';

type Params = SearchQuery['params'];

const products = config.ALGOLIA_RELEVANCE_INDEX;

function send(requests: SearchQuery[], key = settings.secrets.ALGOLIA_API_KEY) {
  return fetch(`/services/search${paths.searchQueries}`, {
    method: 'POST',
    headers: {
      'x-search-application-id': config.ALGOLIA_APPLICATION_ID,
      'x-search-api-key': key,
    },
    body: JSON.stringify({ requests }),
  });
}

async function search(query: string, params: Params = {}, indexName = products) {
  const response = await send([{ indexName, query, params }]);
  return (await response.json()).results[0];
}

test.each([
  ['lavatrici', 'Lavatrici'],
  ['LAVATRICE', 'Lavatrici'],
  ['lavatirce', 'Lavatrici'],
  ['lavatri', 'Lavatrici'],
  ['macchine caffe', 'Macchine da Caffè'],
  ['cuffia bluetooth', 'Cuffie'],
  ['phon', 'Asciugacapelli'],
  ['notebok gaming', 'Notebook Gaming'],
])('"%s" finds %s first', async (query, kind) => {
  const { hits } = await search(query);
  // 20 is the default size of a page, so each of these queries must find at least that many.
  expect(hits).toHaveLength(20);
  // The set holds the distinct kinds among the hits, so a single hit of another kind fails the
  // test.
  expect(new Set(hits.map((hit: { mainCategory_it: string }) => hit.mainCategory_it))).toEqual(
    new Set([kind]),
  );
});

test('every word counts, and the number of a barcode finds one product', async () => {
  // The page is made large enough for all matches. The next line fails if it is not, so the loop
  // below sees each of them.
  const { hits, nbHits } = await search('smart tv 55 samondo', { hitsPerPage: 500 });
  expect(hits).toHaveLength(nbHits);
  for (const hit of hits) expect(hit.title_it).toMatch(/^Samondo .* Smart TV .* 55 pollici/);

  const { ean, code } = hits[0];
  expect((await search(ean)).hits.map((hit: { code: string }) => hit.code)).toEqual([code]);
  expect((await search('zzzzzz')).hits).toEqual([]);
});

test('filters narrow one another, and their values are alternatives', async () => {
  const filters =
    "(manufacturerName:'Samondo' OR manufacturerName:'Goldora') AND (facetPrice:100 TO 500)";
  const { nbHits, facets, facets_stats } = await search('', { filters, facets: '*' });
  expect(Object.keys(facets.manufacturerName).sort()).toEqual(['Goldora', 'Samondo']);
  // The sum equals the number of hits only if each hit is counted under exactly one of the two
  // makers.
  expect(facets.manufacturerName.Goldora + facets.manufacturerName.Samondo).toBe(nbHits);
  expect(facets_stats.facetPrice.min).toBeGreaterThanOrEqual(100);
  expect(facets_stats.facetPrice.max).toBeLessThanOrEqual(500);

  // The doubled backslash is for TypeScript. The one that remains escapes the apostrophe for the
  // reader of filters.
  const quoted = { filters: "(tipoCaricamento:'Dall\\'alto')", facets: ['tipoCaricamento'] };
  const topLoaders = await search('', quoted);
  // Facets are counted after filtering, so the one value left has the count of all hits.
  expect(topLoaders.facets).toEqual({ tipoCaricamento: { "Dall'alto": topLoaders.nbHits } });
  expect(topLoaders.nbHits).toBeGreaterThan(0);

  // The value has neither quotes nor a range, so readFilters throws a SyntaxError, which the route
  // turns into a 400.
  const broken = await send([{ indexName: products, query: '', params: { filters: '(a:b)' } }]);
  expect(broken.status).toBe(400);
});

test('numeric filters find the extra discounts', async () => {
  const { hits } = await search('', { numericFilters: ['discountPercentage>=50'] });
  expect(hits).toHaveLength(20);
  for (const hit of hits) {
    // Allows a price of up to one euro above the exact half.
    expect(hit.discountedPrice).toBeLessThanOrEqual(hit.originalPrice / 2 + 1);
  }
});

test('the pages of an index follow its order', async () => {
  const prices: number[] = [];
  // The three pages are joined before the check, so an order that holds only within each page
  // would fail.
  for (const page of [0, 1, 2]) {
    const { hits } = await search('tv', { page }, config.ALGOLIA_PRICE_DESC_INDEX);
    prices.push(...hits.map((hit: { facetPrice: number }) => hit.facetPrice));
  }
  expect(prices).toHaveLength(60);
  expect(prices).toEqual(prices.toSorted((one, other) => other - one));
});

test('answers several queries at once, suggestions among them', async () => {
  const indexName = config.ALGOLIA_SUGGESTIONS_INDEX;
  const response = await send([
    { indexName: products, query: '', params: { hitsPerPage: 0, facets: ['canvas.code'] } },
    { indexName, query: 'caff', params: { hitsPerPage: 5 } },
  ]);
  // Results come in the order of the requests. A page size of 0 gives no hits, yet the facets are
  // counted.
  const { results } = await response.json();
  expect(results[0]).toMatchObject({ hits: [], facets: { 'canvas.code': expect.anything() } });
  expect(results[1].hits).toHaveLength(5);
  expect(results[1].hits[0]).toMatchObject({
    query: 'macchine da caffè',
    highlight: 'macchine da <em>caff</em>è',
  });
});

test('refuses a wrong key', async () => {
  // An empty batch is enough, since the key is checked before the body is read.
  expect((await send([], 'guess')).status).toBe(403);
});

test('counts every facet of the whole catalogue in no time', async () => {
  // The fastest of five runs is what counts, so a single slow one does no harm.
  const times: number[] = [];
  for (const _run of [1, 2, 3, 4, 5]) {
    const start = performance.now();
    const { nbHits } = await search('', { facets: '*' });
    times.push(performance.now() - start);
    expect(nbHits).toBeGreaterThan(3000);
  }
  // Usually 15 ms; a busy machine may need longer.
  expect(Math.min(...times)).toBeLessThan(150);
});
