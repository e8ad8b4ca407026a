/*
 * Follows searches from the request that is sent to the products, facets and filters on show.
 * Requests are held in a shared array, and the helpers answer them one by one in the order of
 * sending, so each test has to answer in that order too. A test starts a search, answers it, and
 * only then awaits its end; awaiting first would wait for an answer that nobody gives. Each test
 * has its own list in `products`, which the helpers read when they are called.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Cache, context } from '#framework';
import { type Collections, loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { Algolia, type SearchQuery } from './Algolia';
import type { SearchProductAttributes } from './SearchProduct';
import { SearchProducts, type SearchRequest } from './SearchProducts';

const requests = holdRequests();
let products: SearchProducts;

beforeEach(() => {
  loadConfiguration();
  context.cache = new Cache();
  context.collections = {} as Collections;
  context.algolia = new Algolia({ appId: 'ZELVAROAPP', apiKey: 'key' });
  products = new SearchProducts();
  requests.length = 0;
});

async function nextRequest() {
  // A request may be sent some time after the call that causes it, so this waits until one is
  // there. Taking it out makes the following request the next one.
  await vi.waitFor(() => expect(requests).not.toEqual([]));
  return requests.shift()!;
}

async function answerNext(body: object, status?: number) {
  const request = await nextRequest();
  request.answer(body, status);
  return request;
}

/**
 * The answer to one query. The first belongs to the search itself, the others to the queries that
 * count the alternatives of a chosen facet.
 */
interface Answer {
  codes?: string[];
  nbHits?: number;
  facets?: object;
  facets_stats?: object;
}

/** Answers a search, and gives the queries that were sent. */
async function answerSearch(...answers: Answer[]): Promise<SearchQuery[]> {
  // Codes become hits with the code as title. What else is given, such as `nbHits`, is passed on
  // as it is.
  const results = answers.map(({ codes = [], ...answer }) => ({
    hits: codes.map(code => ({ code, title_it: code })),
    ...answer,
  }));
  const { data } = await answerNext({ results });
  return JSON.parse(data!).requests;
}

/** Searches, and answers how the search has ended. */
function search(data?: SearchRequest) {
  // Resolves on failure too, so a test can compare how a search ended without catching anything.
  return new Promise<string>(resolve => {
    products.fetch({ data, success: () => resolve('success'), error: () => resolve('error') });
  });
}

/**
 * Replaces the request for sponsored products, which would otherwise be held among those that the
 * test has to answer.
 */
const answerAds = (ads: SearchProductAttributes[] = []) =>
  vi.spyOn(products.adServerModel, 'requestAds').mockResolvedValue(ads);

/**
 * Gives all arguments of the callback as one list. After a success these are null, whether more
 * may come, how many were added, and where the first of them stands.
 */
const loadMore = () => new Promise(resolve => products.loadMore((...answer) => resolve(answer)));

/**
 * Codes in a row: `codes(20, 3)` gives P20, P21 and P22.
 */
const codes = (first: number, length: number) =>
  Array.from({ length }, (_, index) => `P${first + index}`);

test('one request brings the products, and what the alternatives to each choice would bring', async () => {
  const isDone = search({
    query: 'tv',
    filters: { manufacturerName: ['LG', 'Acme'], facetPrice: [[0, 500]] },
    sort: 'price_asc',
  });
  const queries = await answerSearch(
    { codes: ['A'], nbHits: 1, facets: { manufacturerName: { LG: 1 } } },
    { facets: { manufacturerName: { LG: 1, Samsung: 8 } } },
    { facets_stats: { facetPrice: { min: 0.9, max: 799.5 } } },
  );
  await isDone;

  // The first query has all filters and asks for 20 products. Each facet with a choice gets a
  // query of its own that asks for no products and leaves out the filter of that very facet.
  // Otherwise choosing LG would hide how many Samsung has.
  expect(queries.map(({ params }) => [params.hitsPerPage, params.facets, params.filters])).toEqual([
    [20, '*', "(manufacturerName:'LG' OR manufacturerName:'Acme') AND (facetPrice:0 TO 500)"],
    [0, ['manufacturerName'], '(facetPrice:0 TO 500)'],
    [0, ['facetPrice'], "(manufacturerName:'LG' OR manufacturerName:'Acme')"],
  ]);
  expect(queries[0]).toMatchObject({ indexName: 'tvkproducts_prod_price_asc', query: 'tv' });
  const brands = products.facets.get('manufacturerName').facetValues;
  // Samsung is known only from the second answer. Acme is in no answer, but it was chosen, so it
  // stays with a count of 0 and can still be deselected.
  expect(brands.map(String)).toEqual(['Acme (0)', 'LG (1)', 'Samsung (8)']);
  // The limits are rounded outwards, 0.9 to 0 and 799.5 to 800, so that no price falls outside
  // them.
  expect(products.facets.get('facetPrice').attributes).toMatchObject({ min: 0, max: 800 });
  expect(products.getFilters()).toEqual({
    facetPrice: [[0, 500]],
    manufacturerName: ['Acme', 'LG'],
  });
});

test('what a request leaves out stays, but a new query drops what the shopper has chosen', async () => {
  const link = { 'brands.lvl1': ['LG'], manufacturerName: ['LG'] };
  // Hides the shared array of the same name inside this test. The helpers still use the shared
  // one.
  const requests: SearchRequest[] = [
    { query: 'tv', filters: link, numericFilters: ['discountPercentage>=50'] },
    { filters: { ram: ['8 GB'] }, sort: 'price_desc' },
    { query: 'radio' },
    { fixedFilters: { objectID: ['A'] } },
  ];
  const sent = [];
  for (const request of requests) {
    search(request);
    const [query] = await answerSearch({});
    sent.push([query!.query, query!.params.filters, query!.indexName]);
    expect(query!.params.numericFilters).toEqual(['discountPercentage>=50']);
  }
  // The brand from the link outlives new filters and a new query, and gives way only to other
  // fixed filters. What was chosen in `manufacturerName` or `ram` is dropped by new filters or a
  // new query. The order stays until another is given, and it is the ending of the index name.
  expect(sent).toEqual([
    ['tv', "(manufacturerName:'LG') AND (brands.lvl1:'LG')", 'tvkproducts_prod'],
    ['tv', "(ram:'8 GB') AND (brands.lvl1:'LG')", 'tvkproducts_prod_price_desc'],
    ['radio', "(brands.lvl1:'LG')", 'tvkproducts_prod_price_desc'],
    ['radio', "(objectID:'A')", 'tvkproducts_prod_price_desc'],
  ]);

  const { lastQuery, lastFilters } = products;
  // A list made from the query and filters of another must start from the same state.
  products = new SearchProducts([], products.getQueryAndFilters());
  expect(products).toMatchObject({ lastQuery, lastFilters });
  products.reset();
  expect(products).toMatchObject({ lastQuery: '', lastFilters: {}, lastSort: 'relevance' });
  // An old saved search.
  expect(new SearchProducts([], { query: null }).getQueryAndFilters().query).toBe('');
});

test('only the newest search fills the list, and the others end too', async () => {
  answerAds();
  const ends = [search({ query: 'tv' }), search({ query: 'radio' }), search({ query: 'pc' })];
  // All three requests are out before the first is answered, in the order of the searches.
  const [tv, radio, pc] = [await nextRequest(), await nextRequest(), await nextRequest()];
  const answer = (code: string) => ({ results: [{ hits: [{ code }], nbHits: 1 }] });
  // The newest is answered first. The late answers, one good and one failed, must end their own
  // searches but leave the list alone.
  pc.answer(answer('PC'));
  tv.answer(answer('TV'));
  radio.answer({}, 500);
  expect(await Promise.all(ends)).toEqual(['success', 'error', 'success']);
  expect(products.pluck('code')).toEqual(['PC']);

  const isDone = search({ query: 'tv' });
  const request = await nextRequest();
  // A reset outdates the running search as well: its answer still ends it, but the list stays
  // empty.
  products.reset();
  request.answer(answer('TV'));
  await isDone;
  expect(products.length).toBe(0);
});

test('after a failed search the filters and the order are those of the products on show', async () => {
  answerAds();
  const shown: SearchRequest = { query: 'tv', filters: { ram: ['8 GB'] }, sort: 'price_asc' };
  let isDone = search(shown);
  await answerSearch({ codes: ['A'] });
  await isDone;
  // New filters and a new order are already set when this search fails. They have to go back, or
  // the next page would not fit the products on show.
  isDone = search({ filters: { ram: ['16 GB'] }, sort: 'price_desc' });
  await answerNext({}, 500);
  expect(await isDone).toBe('error');
  expect(products.getQueryAndFilters()).toMatchObject(shown);
});

test('what is chosen while an answer is on its way stays chosen', async () => {
  const facets = { manufacturerName: { LG: 1, Samsung: 8 } };
  let isDone = search();
  await answerSearch({ facets });
  await isDone;
  const choose = (brand: string) => {
    products.facets.get('manufacturerName').facetValues.get(brand).set('selected', true);
  };
  choose('LG');
  isDone = search({ filters: products.getFilters() });
  // Chosen after the request was sent, so the query knows only LG. The answer brings new facets
  // and must not undo this choice, though the second result does not even list Samsung.
  choose('Samsung');
  await answerSearch({ facets }, { facets: { manufacturerName: { LG: 1 } } });
  await isDone;
  expect(products.getFilters()).toEqual({ manufacturerName: ['LG', 'Samsung'] });
});

test('further pages come until one is not full, also when they repeat a sponsored product', async () => {
  // Before any search there is nothing to continue, so no request is sent. The same holds below
  // while the first page is on its way.
  expect(await loadMore()).toEqual([null, false, 0]);
  const isDone = search({ query: 'tv' });
  expect(await loadMore()).toEqual([null, false, 0]);
  await answerSearch({ codes: codes(0, 20), nbHits: 45, facets: { ram: { '8 GB': 3 } } });
  // P3 is also on the first page, and P25 will come with the second.
  await answerNext({
    products: [
      { code: 'P3', title: 'P3', productAdsId: '1', price: { value: 9.5 } },
      { code: 'P25', title: 'P25', productAdsId: '2', price: { value: 8 } },
    ],
  });
  await isDone;
  // Sponsored products lead, and P3 is not repeated: 2 sponsored and 19 others make 21 products.
  expect(products.pluck('code')).toEqual(['P3', 'P25', ...codes(0, 3), ...codes(4, 16)]);
  expect(products.where({ sponsored: true }).map(({ price }) => price.getSellingPrice())).toEqual([
    9.5, 8,
  ]);

  const secondPage = loadMore();
  const [query] = await answerSearch({ codes: codes(20, 20) });
  expect([query!.query, query!.params.page]).toEqual(['tv', 1]);
  // The page has 20 products, but P25 is already in the list, so 19 are added, the first of them
  // at index 21. The page was full, so there may be more.
  expect(await secondPage).toEqual([null, true, 19, 21]);
  // The plain hit of the second page must not take the mark from the sponsored product.
  expect(products.get('P25').get('sponsored')).toBe(true);

  const failedPage = loadMore();
  await answerNext({}, 500);
  expect(await failedPage).toEqual([expect.objectContaining({ status: 500 })]);
  const thirdPage = loadMore();
  const [nextQuery] = await answerSearch({ codes: codes(40, 5) });
  // Pages count from 0, so this is the third. The failed attempt has not moved the count on, and
  // no page is skipped.
  expect(nextQuery!.params.page).toBe(2);
  // Only 5 of 20 came, so this was the last page. They start at 40, which is 21 and 19.
  expect(await thirdPage).toEqual([null, false, 5, 40]);
  expect(products.pluck('code').toSorted()).toEqual(codes(0, 45).toSorted());
  // The answers for further pages had neither a number of hits nor facets. Those of the first page
  // stay.
  expect([products.numberOfHits, products.facets.length]).toEqual([45, 1]);
});

// Sponsored products are asked for by a query alone or by a category alone. Once the shopper has
// chosen a filter, or when there is neither query nor category, they are not asked for; these
// cases have no second entry.
test.each<[SearchRequest, object?]>([
  [{ query: 'tv' }, { searchTerm: 'tv' }],
  [{ fixedFilters: { 'categories.lvl2': ['C12'] } }, { searchTerm: '', categoryCode: 'C12' }],
  [{ fixedFilters: { 'categories.lvl2': ['C12'] }, filters: { ram: ['8 GB'] } }],
  [{ query: 'tv', filters: { ram: ['8 GB'] } }],
  [{}],
])('the sponsored products for %j are those for %j', async (request, expected) => {
  const requestAds = answerAds();
  const isDone = search(request);
  await answerSearch({ codes: ['A'], nbHits: 1 });
  await isDone;
  expect(requestAds.mock.calls).toEqual(expected ? [[expected]] : []);
});

test('a list comes in seconds though the commerce server says nothing', async () => {
  // Fakes nothing but `setTimeout`, which the waiting depends on. The rest of the clock runs on.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const isDone = search({ fixedFilters: { 'categories.lvl3': ['C1201'] } });
  await vi.advanceTimersByTimeAsync(2000);
  // Found by its address, because an unanswered request to the commerce server is held as well.
  // The search has to go out within 2 seconds without that answer.
  const query = requests.find(({ url }) => url.endsWith('/queries'))!;
  query.answer({ results: [{ hits: [{ code: 'A' }], nbHits: 1 }] });
  // Another 2 seconds, after which the products have to appear without the sponsored ones.
  await vi.advanceTimersByTimeAsync(2000);
  vi.useRealTimers();
  expect(await isDone).toBe('success');
  expect(products.pluck('code')).toEqual(['A']);
});

test('a search that finds nothing shows no sponsored products either', async () => {
  answerAds([{ code: 'A1', title: 'TV', url: '/tv/' }]);
  const isDone = search({ query: 'tv' });
  await answerSearch({ nbHits: 0 });
  await isDone;
  // One sponsored product was on offer, yet the list has to stay empty.
  expect(products.length).toBe(0);
});

test('a category and a canvas count the facets that the retailer has chosen for them', async () => {
  answerAds();
  const onFacets = vi.fn();
  products.on('sync:facets:finished', onFacets);
  const category = { fixedFilters: { 'categories.lvl3': ['C1201'] } };
  search(category);
  expect((await answerNext([{ code: 'ram', visible: true }])).url).toMatch('/algolia/facets');
  expect((await answerSearch({}))[0]!.params.facets).toContain('ram');
  // The same category again: the next request is already the search, so its facets were remembered
  // and are not looked up twice.
  search(category);
  expect((await answerSearch({}))[0]!.params.facets).toContain('ram');
  expect(onFacets).toHaveBeenCalledOnce();

  search({ fixedFilters: { 'canvas.code': ['../volantino?'] }, ruleContexts: ['1'] });
  // Without the retailer's choice all facets are counted, which is the "*" expected below.
  await answerNext({}, 500);
  const canvas = await answerNext({ pk: '2' });
  // The code of the canvas is escaped, so its slash and question mark cannot change the path.
  expect(canvas.url).toMatch('/tvkProductCatalog/Staged/categories/..%2Fvolantino%3F');
  const [query] = await answerSearch({});
  // The `pk` of the canvas joins the rule contexts that the caller gave and does not replace them.
  expect(query!.params).toMatchObject({ facets: '*', ruleContexts: ['1', '2'] });
});
