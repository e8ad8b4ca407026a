/*
 * Builds the hero banner in a live document and checks what taps, sight and time do to it. The
 * tests create the view through show and then look at what it rendered, at the mocked
 * openProductPage, at the openUrl spy put on context.page, or at the shared reports list, where
 * the order of entries counts. The timing tests drive the real animation of the progress line
 * instead of fake timers.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { type Context, context } from '#framework';
import { openProductPage } from '../../catalogue';
import type { TabHeroItem } from '../models/BannerAttributes';
import { BannerTabHeroView } from './BannerTabHeroView';
import { prepareShop, reports, showBanner } from './bannerFixture';

vi.mock('../../catalogue', () => ({ openProductPage: vi.fn() }));

const openUrl = vi.fn();

prepareShop();
// The spy lives outside the tests, so its calls would add up across them without the reset; the
// check for no call below depends on it.
beforeEach(() => {
  openUrl.mockReset();
  context.page = { openUrl } as object as Context['page'];
});

const tv: TabHeroItem = {
  uid: 'item1',
  tabTitle: 'TV',
  title: 'Grande schermo',
  buttonLink: { visible: true, linkName: 'Scopri' },
  zelBannerComponent: {
    uid: 'b1',
    backgroundFullImageMobile: { url: '/tv.jpg', code: 'tv-tall' },
    product1: { code: 'A1' },
    replacingLink: 'https://shop.example/tv',
    colorText: 'red; background: url(https://evil.example)',
  },
};
const film: TabHeroItem = {
  zelBannerComponent: {
    view: 'VIDEO',
    title: 'Guarda',
    backgroundImage: { url: 'medias/film.mp4' },
    buttonLink: { url: 'https://shop.example/film' },
  },
};

const show = (...tabHeroItems: TabHeroItem[]) =>
  showBanner(BannerTabHeroView, { compType: 'TAB_HERO_COMPONENT', tabHeroItems });
/**
 * The assertion hides that the result can be null; some tests use just that to prove an element
 * absent.
 */
const find = (selector: string) => document.querySelector<HTMLElement>(selector)!;

test('the slide leads to its link, its button to the product', () => {
  const banner = show(tv);
  banner.toAnalyticsOfPromotion('view', '1');
  // The button lies inside the slide, so its click would bubble there too. It has to come first:
  // an untouched openUrl then shows that the bubbling was stopped.
  find('.prod-info-button').click();
  expect(openProductPage).toHaveBeenCalledWith('A1', {
    analyticsScreenName: 'home',
    analyticsList: 'banner',
  });
  expect(openUrl).not.toHaveBeenCalled();

  find('.swiper-slide').click();
  expect(openUrl).toHaveBeenCalledWith('https://shop.example/tv');
  const promotion = {
    creativeName: 'tv-tall',
    creativeSlot: 1,
    promotionId: 'b1',
    promotionName: 'TV_b1',
  };
  expect(reports).toEqual([
    ['viewPromotionBanner', promotion],
    ['bannerClick', { action: 'sliderhero-click', label: 'https://shop.example/tv' }],
    ['promotionBannerClick', promotion],
  ]);
  // The colour text of tv holds more than a colour, so the view drops it as a whole and no style
  // is set.
  expect(find('.product-info').style.cssText).toBe('');
  expect(find('.fill')).toBeNull();
});

test('a film stands alone, and its caption leads to its link', () => {
  show(tv, film);
  const video = document.querySelector('video')!;
  expect([video.muted, video.loop, new URL(video.src).pathname]).toEqual([
    true,
    true,
    '/medias/film.mp4',
  ]);
  expect(find('.swiper')).toBeNull();
  find('.hero-video-text').click();
  expect(openUrl).toHaveBeenCalledWith('https://shop.example/film');
});

test('the slides go by themselves while they are seen and no finger holds them', async () => {
  const banner = show(tv, { ...tv, uid: 'item2' });
  const [clock] = find('.fill').getAnimations();
  const touch = (type: string) => find('.swiper').dispatchEvent(new PointerEvent(type));
  // A new view is not in sight yet, so the first state, read before anything is done, is paused.
  const states = [
    () => {},
    () => banner.setInSight(true),
    () => touch('pointerdown'),
    () => touch('pointerup'),
    () => banner.setInSight(false),
  ].map(act => {
    act();
    return clock!.playState;
  });
  expect(states).toEqual(['paused', 'running', 'paused', 'running', 'paused']);
  banner.destroy();
  expect(clock!.playState).toBe('idle');
});

test('the next slide comes with its picture, or one turn later when that never comes', async () => {
  const banner = show(tv, tv, tv);
  banner.el.style.height = '600px'; // the carousel rounds other heights, and soon begins anew
  const [clock] = find('.fill').getAnimations();
  clock!.playbackRate = 0.001; // no turn ends by itself
  banner.setInSight(true); // in the frame that draws it, as on a quick phone
  await vi.waitFor(() => expect(banner.el.classList).toContain('ready'));
  const pictures = [...banner.el.querySelectorAll('img')];
  await vi.waitUntil(() => pictures.every(({ hidden, complete }) => hidden || complete));

  const { swiper } = find('.swiper') as object as { swiper: import('swiper').Swiper };
  const finishTurn = async () => {
    // finish() jumps to the end of the turn, and the finish handler then plays the clock again;
    // waiting for "running" tells that this handler has run.
    clock!.finish();
    await vi.waitUntil(() => clock!.playState === 'running' && !swiper.animating);
    return swiper.realIndex;
  };
  expect(await finishTurn()).toBe(1);
  // An own property hides the getter of the image, so this picture counts as still loading. The
  // index therefore stays at 1 for one turn and is 2 after the next.
  Object.defineProperty(pictures[2], 'complete', { value: false });
  pictures[2]!.hidden = false;
  expect([await finishTurn(), await finishTurn()]).toEqual([1, 2]);
});

test('without items it takes no room', () => {
  expect(show().el.offsetHeight).toBe(0);
});
