/*
 * Checks the steps that read brands, canvases and reduced products through a stubbed Algolia
 * search, and the facet list that also carries a text about prices. The steps write to the cache
 * of the shared context, and the small query functions read from it, so the steps have to run
 * first. Nothing goes over the network: the stub either rejects or returns fixed facets.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Cache, context, runInSeries, Settings } from '#framework';
import { type Collections, getDynamicPLPMessage, loadConfiguration } from '#shell';
import { Algolia } from './Algolia';
import { HybrisAlgoliaFilterFacets } from './HybrisAlgoliaFilterFacets';
import {
  fetchCanvasCodesAndWait,
  fetchExtraDiscountedProducts,
  fetchManufacturerNamesAndWait,
  isCanvasCode,
  isCanvasPath,
  listManufacturerNames,
} from './loadFromAlgolia';

beforeEach(() => {
  loadConfiguration();
  // A new cache for every test, or the marks that last an hour would keep a later test from
  // searching.
  context.cache = new Cache();
  context.settings = new Settings();
  context.collections = {} as Collections;
  context.algolia = new Algolia({ appId: 'ZELVAROAPP', apiKey: 'key' });
});

test('a link knows the brands and canvases, and goes on when it has to do without', async () => {
  const search = vi.spyOn(context.algolia, 'search').mockRejectedValue(new Error());
  const steps = [fetchManufacturerNamesAndWait, fetchCanvasCodesAndWait];
  const run = () => new Promise(resolve => runInSeries(steps, context, resolve));
  expect(await run()).toBeUndefined();
  // The failed steps stored undefined, which reads as "not cached", so the next run asks again.
  expect([listManufacturerNames(), isCanvasCode('volantino')]).toEqual([undefined, false]);

  const facets = {
    manufacturerName: { LG: 3 },
    'canvas.code': { volantino: 2 },
    'canvas.url': { '/tv': 2 },
  };
  // Both requests get this same answer, and each step picks its own facets from it by name.
  search.mockResolvedValue([{ hits: [], nbHits: 0, facets }]);
  await run();
  await run();
  // Two searches failed, two succeeded, and the last run took both results from the cache.
  expect(search).toHaveBeenCalledTimes(4);
  expect(listManufacturerNames()).toEqual(['LG']);
  expect([isCanvasCode('volantino'), isCanvasPath('/tv'), isCanvasPath('/pc')]).toEqual([
    true,
    true,
    false,
  ]);
});

test('nobody waits for the most reduced products, which are read once an hour', async () => {
  const search = vi.spyOn(context.algolia, 'search').mockResolvedValue([{ hits: [], nbHits: 0 }]);
  const next = vi.fn();
  fetchExtraDiscountedProducts(context, next);
  expect(next).toHaveBeenCalledOnce();
  // The mark is set only on success, after the step has moved on.
  await vi.waitFor(() => expect(context.cache.get('algolia:extraDiscountedProducts')).toBe(true));
  fetchExtraDiscountedProducts(context, next);
  expect(search).toHaveBeenCalledOnce();
});

test('the explanation of the prices lasts until the server sends another', () => {
  const facets = [
    { code: 'ram', visible: true },
    { code: 'peso', visible: false },
  ];
  const list = new HybrisAlgoliaFilterFacets();
  list.set(list.parse({ facets, priceCalculationLabel: '<b>30 giorni</b>' }));
  expect(list.pluck('code')).toEqual(['ram']);
  expect(list.parse(facets)).toHaveLength(1);
  // An empty label doesn't wipe out the text stored by the first parse.
  list.parse({ facets, priceCalculationLabel: '' });
  expect(getDynamicPLPMessage('app:plpDynamicMsg')).toBe('<b>30 giorni</b>');
});
