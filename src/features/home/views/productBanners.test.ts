/*
 * Renders product and video banners into the page and checks what a shopper sees and what a tap
 * sets off. The catalogue is mocked and the requests are held, so opening a product ends in a
 * recorded call, and a test decides itself how the server answers. The tests share one product
 * record and one mock, whose calls are cleared after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { pubsub } from '#framework';
import { recordPlatform } from '#platform';
import { holdRequests } from '../../../framework/requestsFixture';
import { openProductPage } from '../../catalogue';
import type { ProductRecord } from '../../catalogue/models/BannerProducts';
import { BannerProductView } from './BannerProductView';
import { BannerVideoView } from './BannerVideoView';
import { prepareShop, showBanner } from './bannerFixture';
import { YoutubeVideoPlayerView } from './YoutubeVideoPlayerView';

// Vitest moves this above the imports, so the banner views get the mock too.
vi.mock('../../catalogue', () => ({ openProductPage: vi.fn() }));

const requests = holdRequests();
prepareShop();
// Without this, the opening recorded in the film test would break the later check that no page was
// opened.
afterEach(() => vi.clearAllMocks());

/**
 * It has no price, which the price test relies on. Two of its three images have the format
 * "product", hence the two slides expected below.
 */
const product1 = {
  code: 'TV1',
  title: 'Televisore',
  mainCategory: { code: 'C2101', name: 'TV' },
  images: [
    { url: '/front.png', format: 'product', galleryIndex: 0 },
    { url: '/front-large.png', format: 'zoom', galleryIndex: 0 },
    { url: '/back.png', format: 'product', galleryIndex: 1 },
  ],
} as ProductRecord;
const find = (selector: string) => document.querySelector<HTMLElement>(selector)!;

// An id counts with exactly 11 characters: those with 10 and 12 give false, as does a text that is
// no address.
test.each([
  ['https://youtu.be/zelScopa001', 'zelScopa001'],
  ['https://www.youtube.com/watch?v=zelScopa001&t=5', 'zelScopa001'],
  ['https://www.youtube.com/embed/zelScopa001?rel=0', 'zelScopa001'],
  ['https://youtu.be/zelScopa01', false],
  ['https://youtu.be/zelScopa0001', false],
  ['video', false],
])('%s names the video %s', (url, id) => {
  expect(new YoutubeVideoPlayerView().getVideoIdFromUrl(url)).toBe(id);
});

test('a tap on the film plays it, and one on the title opens the product', async () => {
  const calls = recordPlatform({ videoPlayer: { openVideo() {} } });
  showBanner(BannerVideoView, { videoUrl: 'https://youtu.be/zelScopa001', product1 });
  await vi.waitUntil(() => find('.icon-play'));
  find('.icon-play').click();
  expect(calls).toEqual([['videoPlayer.openVideo', 'zelScopa001', expect.any(String)]]);
  expect(openProductPage).not.toHaveBeenCalled();
  find('.open').click();
  expect(openProductPage).toHaveBeenCalledOnce();
});

test('shows the picture of the retailer in place of the product’s own', () => {
  const banner = showBanner(BannerProductView, { product1 });
  expect(banner.el.querySelectorAll('.swiper-slide')).toHaveLength(2);
  expect(banner.el.classList).toContain('c2-category-color');
  showBanner(BannerProductView, { product1, backgroundImage: { url: '/mine.png' } });
  // The search covers the whole document, so no carousel of the first banner may be left there
  // either.
  expect(find('.swiper')).toBeNull();
});

// Functions, so that each banner is built inside its test, after the setup has run.
test.each([
  () => showBanner(BannerProductView, { product1 }),
  () => showBanner(BannerVideoView, { product1 }),
])('a product without a price never seems to be free: %#', show => {
  const { textContent } = show().el;
  expect(textContent).toContain('Prezzo non disponibile');
  expect(textContent).not.toContain('€');
});

test('a product that is gone opens no page, and the shopper is told', async () => {
  const onError = vi.fn();
  pubsub.on('error', onError);
  showBanner(BannerProductView, { product1 });
  find('.pictures').click();
  await vi.waitUntil(() => requests.length > 0);
  requests[0]!.answer({}, 404);
  // Waiting for the error first makes the next check meaningful: by then the 404 has been dealt
  // with.
  await vi.waitFor(() => expect(onError).toHaveBeenCalledOnce());
  expect(openProductPage).not.toHaveBeenCalled();
});
