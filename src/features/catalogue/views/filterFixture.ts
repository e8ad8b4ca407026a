/*
 * Prepares a context, a product list and a fake clock for tests of the filters. A test calls open
 * to begin with an answered search, starts further searches itself, and calls answer to let each
 * of them end. The array of held requests belongs to the caller and is shared: the searches fill
 * it, and answer takes the oldest one out.
 */
import { vi } from 'vitest';
import { type Context, context, pubsub, State, ViewStack } from '#framework';
import { type Collections, loadConfiguration } from '#shell';
import type { HeldRequest } from '../../../framework/requestsFixture';
import { AdServer } from '../models/AdServer';
import { Algolia, type SearchQuery } from '../models/Algolia';
import { HybrisAlgoliaFilterFacets } from '../models/HybrisAlgoliaFilterFacets';
import { SearchProducts } from '../models/SearchProducts';

/**
 * What each answer says the products differ in, with the number of products for each value. Facets
 * that are offered below but missing here, such as "coperti" and "peso", can have no chip.
 */
const facets = {
  facetPrice: { 120: 1, 900: 1 },
  manufacturerName: { LG: 4, Nubelo: 2, Samsung: 3 },
  'categories.lvl3': { C1201: 9 },
  facetAvailability: { Disponibili: 5 },
  ram: { '8 GB': 2 },
  altezza: { '20 cm': 1 },
  grill: { Sì: 1 },
};

/**
 * What the retailer has configured. Those with suggestionFacet may become suggestions, and a
 * facetName takes the place of the usual label.
 */
const offeredFacets = [
  { code: 'facetAvailability' },
  { code: 'manufacturerName' },
  { code: 'facetPrice' },
  ...['grill', 'coperti', 'categories.lvl2', 'altezza'].map(code => ({
    code,
    suggestionFacet: true,
  })),
  { code: 'ram', suggestionFacet: true, facetName: 'Memoria' },
  { code: 'peso', suggestionFacet: true },
];

/** What the tests of the filters begin with: a list of 27 televisions, and a clock that they move. */
export function createFilterFixture(requests: HeldRequest[]) {
  const errors: unknown[] = [];
  const viewstack = new ViewStack();
  // Advertisements come back empty at once, so a search doesn't wait for them.
  vi.spyOn(AdServer.prototype, 'requestAds').mockResolvedValue([]);
  pubsub.on('error', error => errors.push(error));
  loadConfiguration();
  // The context is shared by the whole app. Only the parts that are needed here are set, hence the
  // casts.
  Object.assign(context, {
    algolia: new Algolia({ appId: 'app', apiKey: 'key' }),
    collections: {
      allHybrisAlgoliaFilterFacets: new HybrisAlgoliaFilterFacets(offeredFacets),
    } as Collections,
    loadingScreen: { show() {}, hide() {} },
    state: new State({ viewstack }),
    viewstack,
  } as object as Context);

  const wait = (time: number) => vi.advanceTimersByTimeAsync(time);
  return {
    errors,
    products: new SearchProducts(),
    wait,

    async open() {
      vi.useFakeTimers();
      document.body.replaceChildren(viewstack.el);
      viewstack.clearStack();
      // Both arrays are emptied in place, because the tests and the caller hold on to these very
      // objects.
      errors.length = 0;
      requests.length = 0;
      this.products = new SearchProducts();
      this.products.fetch({ data: { query: 'tv', fixedFilters: { 'canvas.url': ['/estate'] } } });
      await this.answer();
    },

    /** Answers the search that is on its way, and gives its first query. */
    async answer(nbHits = 27, status = 200): Promise<SearchQuery> {
      // Gives a search that has just been started the chance to send its request. Without one in
      // the array the next line fails.
      await wait(0);
      const { data, answer } = requests.shift()!;
      const facets_stats = { facetPrice: { min: 120, max: 900 } };
      // The one hit stays the same whatever nbHits says; the number alone decides how long the
      // list claims to be.
      answer({ results: [{ hits: [{ code: 'A' }], nbHits, facets, facets_stats }] }, status);
      await wait(100);
      return JSON.parse(data!).requests[0];
    },

    // Looks for a part of the text, and takes the last match in the document when several buttons
    // have it.
    findButton: (text: string) =>
      [...document.querySelectorAll('button')].findLast(button =>
        button.textContent.includes(text),
      )!,
  };
}
