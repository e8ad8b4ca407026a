/*
 * Drives the products slider with a real Swiper and mocked catalogue pages. It covers the reports
 * of swipes and taps, the text shown for a missing price, and the page that the last slide opens
 * for two kinds of category code.
 */
import type { Swiper } from 'swiper/types';
import { afterEach, expect, test, vi } from 'vitest';
import { Collection, context } from '#framework';
import { openCategoryPage, openProductPage, openProductsPage } from '../../catalogue';
import type { ProductRecord } from '../../catalogue/models/BannerProducts';
import { BannerProductsSliderView } from './BannerProductsSliderView';
import { prepareShop, reports, showBanner } from './bannerFixture';

// Vitest hoists this call above the imports, so the view itself receives the mocked functions.
vi.mock('../../catalogue', () => ({
  openCategoryPage: vi.fn(),
  openProductPage: vi.fn(),
  openProductsPage: vi.fn(),
}));

prepareShop();
// The mocks are shared by the tests, and a call left over from one would upset
// toHaveBeenCalledOnce in another.
afterEach(() => vi.clearAllMocks());

async function show(code = 'C1') {
  Object.assign(context.collections, {
    comparedProducts: new Collection(),
    categories: Object.assign(new Collection([{ id: code }]), { findCategory() {} }),
  });
  const banner = showBanner(BannerProductsSliderView, {
    mode: 'CATEGORY',
    category: { code, name: 'Computer' },
    product1: { code: 'PC1', title: 'Portatile' } as ProductRecord,
  });
  const element = banner.el.querySelector<HTMLElement & { swiper?: Swiper }>('.swiper')!;
  // Swiper puts its instance on the element, which may happen after the rendering, so the test
  // polls for it.
  const swiper = await vi.waitUntil(() => element.swiper);
  return { banner, swiper };
}

test('tells the trackers of each product that the shopper has swiped to, and of a tap', async () => {
  const { banner, swiper } = await show();
  // The view reports a swipe only when the carousel's wasSwiped is set. This event stands in for
  // the shopper's finger before code moves the slides.
  swiper.emit('touchEnd', swiper, new PointerEvent('pointerup'));
  swiper.slideTo(1, 10);
  // The first move yields two reports, the swipe and the impression of PC1. Waiting for them lets
  // that slide come to rest before the next move.
  await vi.waitFor(() => expect(reports).toHaveLength(2));
  swiper.slideTo(2, 10);
  await vi.waitFor(() => expect(reports).toHaveLength(3));
  banner.el.querySelector<HTMLElement>('.title')!.click();
  // With one product, index 2 is the last slide: it has no id and adds no impression, which makes
  // three reports. The tap then carries index 2 with the id PC1, because the position comes from
  // the carousel and the id from the tapped product.
  const slide = { category: 'Computer', id: 'PC1' };
  expect(reports).toMatchObject([
    ['esplora-swipe', { event: 'esplora-swipe', data: { index: 1, ...slide } }],
    ['productImpression', { ecommerce: { impressions: [{ id: 'PC1', position: 1 }] } }],
    ['esplora-swipe', { data: { index: 2, category: 'Computer', id: undefined } }],
    ['esplora-tap', { data: { index: 2, ...slide } }],
  ]);
  expect(openProductPage).toHaveBeenCalledOnce();
});

test('a product without a price never seems to be free', async () => {
  const { banner } = await show();
  expect(banner.el.querySelector('.price')!.textContent.trim()).toBe('Prezzo non disponibile');
});

test.each([
  ['C12', openCategoryPage],
  ['C1201', openProductsPage],
])('the last slide leads to the category %s', async (code, open) => {
  const { banner } = await show(code);
  banner.el.querySelector<HTMLElement>('.discover-slide button')!.click();
  // Nothing is awaited after the click, so the page has to open within it.
  expect(open).toHaveBeenCalledWith(code, banner.state);
});
