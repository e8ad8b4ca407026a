/*
 * Checks which places the banners with products show, in which order, and where taps on them lead.
 * The catalogue's page openers are mocks, and for promotions the search is replaced by one that
 * answers from five fixed products. The banner of reduced products gets them from a collection in
 * the context instead.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { context, device } from '#framework';
import { openCanvasPage, openProductPage } from '../../catalogue';
import { SearchProducts } from '../../catalogue/models/SearchProducts';
import type { BannerRecord } from '../models/HomeBanners';
import { BannerExtraDiscountedView } from './BannerExtraDiscountedView';
import { BannerPromotionView } from './BannerPromotionView';
import { prepareShop, showBanner } from './bannerFixture';

vi.mock('../../catalogue', () => ({
  openCanvasPage: vi.fn(),
  openProductPage: vi.fn(),
  ProductsPage: class {},
}));

prepareShop();
// Puts back isSmartphone and fetch, which showPromotion replaces, before the next test.
afterEach(() => vi.restoreAllMocks());

const products = ['A', 'B', 'C', 'D', 'E'].map(code => ({ code, title: code, reviewRatings: 7 }));

/** The search finds at once as many of the products as it is asked for. */
function showPromotion(record: BannerRecord, { onPhone = false } = {}) {
  vi.spyOn(device, 'isSmartphone').mockReturnValue(onPhone);
  // A function and not an arrow, because it fills the collection it is called on. It calls success
  // before it returns, so the places can be read without waiting. A pageSize of 3 gives A, B and
  // C; one above 5 gives all five.
  const fetch = vi.spyOn(SearchProducts.prototype, 'fetch').mockImplementation(function (
    this: SearchProducts,
    { data, success } = {},
  ) {
    this.add(products.slice(0, data!.pageSize), { parse: true });
    success?.(this, {}, {});
    return undefined as never;
  });
  const title = 'Scuola';
  const banner = showBanner(BannerPromotionView, { title, canvasCode: 'scuola', ...record });
  return { banner, fetch };
}

/** What stands one after the other: pictures, products and the way to all of them. */
const listPlaces = () =>
  [...document.querySelectorAll('.place')].map(place => {
    // The introduction is looked for first; a place with neither it nor a product title counts as
    // the way to all.
    if (place.querySelector('.introduction')) return 'picture';
    return place.querySelector('.title')?.textContent ?? 'all';
  });

// The sizes differ in the number of products, from two to four, and in whether the way to all
// comes right after the picture or last.
test.each([
  ['ONEXONE', ['picture', 'A', 'B', 'C', 'all']],
  ['ONEXTWO', ['picture', 'all', 'A', 'B', 'C', 'D']],
  ['TWOXONE', ['picture', 'all', 'A', 'B', 'C', 'D']],
  ['TWOXTWO', ['picture', 'A', 'B', 'all']],
  ['THREEXONE', ['picture', 'A', 'B', 'C', 'D', 'all']],
  ['THREEXTWO', ['picture', 'A', 'B', 'C', 'D', 'all']],
])('a promotion of the size %s', async (size, places) => {
  const { fetch } = showPromotion({ size });
  expect(fetch).toHaveBeenCalledOnce();
  expect(listPlaces()).toEqual(places);
  const getRating = () => document.querySelector('.ui-rate')?.ariaLabel;
  // The largest size alone shows stars: a reviewRatings of 7 has to read as 3.5 out of 5.
  await expect.poll(getRating).toBe(size === 'THREEXTWO' ? '3.5 su 5' : undefined);
});

test('on phones every promotion is as small as the smallest', () => {
  showPromotion({ size: 'THREEXTWO' }, { onPhone: true });
  expect(listPlaces()).toEqual(['picture', 'A', 'B', 'C', 'all']);
});

test('a promotion leads to its products and to their list, once', () => {
  showPromotion({ size: 'ONEXONE' });
  // Index 1 is the second product, B.
  document.querySelectorAll<HTMLElement>('.title')[1]!.click();
  expect(vi.mocked(openProductPage).mock.calls[0]![0]).toMatchObject({ id: 'B' });
  const button = document.querySelector<HTMLElement>('.discover-slide button')!;
  button.click();
  button.click();
  expect(vi.mocked(openCanvasPage).mock.calls).toEqual([['scuola', 'Scuola']]);
});

test('the reduced products follow the list of the shop, and need a picture to introduce them', async () => {
  const extraDiscountedProducts = new SearchProducts();
  // Has to be in the context before the banner is made; prepareShop empties the collections before
  // each test.
  Object.assign(context.collections, { extraDiscountedProducts });
  showBanner(BannerExtraDiscountedView, { size: 'ONEXONE' });
  expect(listPlaces()).toEqual(['all']);
  expect(document.querySelector('h3')!.textContent).toContain('Più di metà prezzo');
  extraDiscountedProducts.reset(products, { parse: true });
  await vi.waitFor(() => expect(listPlaces()).toEqual(['A', 'B', 'C', 'all']));
  // One picture for each of the three products, and none to introduce them.
  expect(document.querySelectorAll('.ui-image')).toHaveLength(3);
});
