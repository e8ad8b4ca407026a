/*
 * Follows the link to the newest flyer from the request for the banner list to the navigation, and
 * checks separately how the search picks a flyer's code. Requests are held until a test answers
 * them, so it can look at the state in between. The search is replaced by a mock that reads its
 * counts from codes.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Cache, type Context, context, env } from '#framework';
import type { Collections } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { FacetValues } from '../../catalogue/models/FacetValues';
import { fetchOffersCanvasCode } from '../models/loadFlyer';
import { openLastPromoMiddleware } from './offers';

const requests = holdRequests();
/**
 * Vitest lifts vi.mock above the imports, so what its factory uses has to be hoisted as well.
 */
const codes = vi.hoisted(() => ({ counts: {} as Record<string, number> }));
const navigate = vi.fn();
const isLatest = vi.fn();

vi.mock('../../catalogue/models/loadFromAlgolia', () => ({
  fetchCanvasCodes(callback: (error: null, facet: object) => void) {
    const values = Object.entries(codes.counts).map(([value, count]) => ({ value, count }));
    callback(null, { facetValues: new FacetValues(values) });
  },
}));

beforeEach(() => {
  requests.length = 0;
  navigate.mockClear();
  isLatest.mockReturnValue(true);
  Object.assign(context, {
    cache: new Cache(),
    collections: {} as Collections,
    page: { navigate, isLatest },
  });
});

const openLastPromo = () => openLastPromoMiddleware(context as Context, () => {});
const flyer = { zelAppComponents: [{ compType: 'FLYER', canvasCode: 'volantino 5/6' }] };

test('the link to the newest flyer waits for the list that names it', () => {
  openLastPromo();
  expect(navigate).not.toHaveBeenCalled();
  requests.pop()!.answer(flyer);
  // The space and the slash of 'volantino 5/6' are encoded, which keeps the code a single part of
  // the path.
  const address = 'deeplink/promo/volantino%205%2F6/Volantino';
  expect(navigate.mock.calls).toEqual([[address, { trigger: true }]]);
  // The list is there by now, so this call navigates at once, without another answer.
  openLastPromo();
  expect(navigate).toHaveBeenCalledTimes(2);
});

test.each([
  { name: 'after a failure', status: 500, latest: true },
  { name: 'when the shopper has gone on', status: 200, latest: false },
])('the wait ends $name', ({ status, latest }) => {
  isLatest.mockReturnValue(latest);
  openLastPromo();
  requests.pop()!.answer(flyer, status);
  // A later sync must not bring the old link back to life.
  context.collections.homeBanners!.trigger('sync');
  expect(navigate).not.toHaveBeenCalled();
});

test('the search names the flyer with the most products', () => {
  env.ALGOLIA_CANVAS_CODE = 'volantino';
  const callback = vi.fn();
  // promo_1 has the highest count but lacks the configured name, so the choice is between 40 and
  // 55.
  codes.counts = { VOLANTINO_12: 40, volantino_13: 55, promo_1: 90 };
  fetchOffersCanvasCode(callback);
  expect(callback).toHaveBeenCalledWith(null, 'volantino_13');
  codes.counts = { promo_1: 90 };
  fetchOffersCanvasCode(callback);
  expect(callback).toHaveBeenLastCalledWith(new Error('No offers found'));
});
