/*
 * Checks the banners made of pictures: when they can be tapped, which link they open, and how the
 * carousels cope with missing pictures or banners. Every link ends in the one openUrl mock, which
 * is put into the context as the current page, so its calls show where a tap led. Carousels start
 * late, which is why their tests wait for classes before they count or move anything.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { type Context, context } from '#framework';
import { Banner, HomeBanners } from '../models/HomeBanners';
import { BannerHeroView } from './BannerHeroView';
import { BannerHomeCategoryView } from './BannerHomeCategoryView';
import { BannerImageView } from './BannerImageView';
import { BannerSliderView } from './BannerSliderView';
import { prepareShop, showBanner } from './bannerFixture';

const openUrl = vi.fn();
prepareShop();
beforeEach(() => {
  // The mock is shared by the whole file; without the reset, calls from one test would count in
  // the next.
  openUrl.mockReset();
  context.page = { openUrl } as object as Context['page'];
});

const link = 'https://shop.example/1';
const picture = { backgroundImage: { url: '/1.jpg' }, title: 'Tasso <b>zero</b>' };

test('a picture with a link is a button, another one is not', () => {
  const record = { ...picture, appActionUrl: link, appShareUrl: link, description: 'In 20 rate' };
  const withLink = showBanner(BannerImageView, record);
  expect(withLink.el.classList).toContain('with-description');
  expect(withLink.el.querySelector('.button-share')).not.toBeNull();
  withLink.el.querySelector<HTMLElement>('.open')!.click();
  expect(openUrl).toHaveBeenCalledWith(link);

  // The same picture without the link, the share address and the description.
  const plain = showBanner(BannerImageView, picture);
  expect(plain.el.querySelector('button')).toBeNull();
  expect(plain.el.classList).toContain('no-share-button');
});

test('a hero leads to its link from the picture and from the button, once', () => {
  const { el } = showBanner(BannerHeroView, { ...picture, appActionUrl: link });
  el.querySelector<HTMLElement>('.banner-hero-image-wrapper')!.click();
  // Two clicks right after each other, on different parts, may open the link one time in all.
  el.querySelector<HTMLElement>('.banner-hero-button-discover')!.click();
  expect(openUrl.mock.calls).toEqual([[link]]);
});

test('a slider leaves out the pictures that are missing, and follows the link of the one shown', async () => {
  // The second picture is missing but its link is there. The slides are then pictures 1 and 3, and
  // a link chosen by the slide's position would wrongly be that of picture 2.
  const record = {
    image1: { url: '/1.jpg' },
    image3: { url: '/3.jpg' },
    imageActionUrl1: link,
    imageActionUrl2: 'https://shop.example/2',
    imageActionUrl3: 'https://shop.example/3',
  };
  const banner = showBanner(BannerSliderView, record);
  await vi.waitFor(() => expect(banner.el.classList).toContain('ready'));
  // Swiper keeps its instance on the element it runs on.
  const { swiper } = banner.el.querySelector('.swiper') as unknown as {
    swiper: import('swiper').Swiper;
  };
  expect(banner.el.querySelectorAll('.swiper-pagination-bullet').length).toBe(2);
  // Counts the real slides from 0, so 1 is the third picture; the speed of 0 skips the animation.
  swiper.slideToLoop(1, 0);
  await vi.waitFor(() => expect(swiper.realIndex).toBe(1));
  banner.el.querySelector<HTMLElement>('.swiper')!.click();
  expect(openUrl).toHaveBeenCalledWith('https://shop.example/3');
  banner.destroy();

  // With no picture at all the banner takes up no height.
  expect(showBanner(BannerSliderView, {}).el.offsetHeight).toBe(0);
});

test('the banners of a category stand side by side, and make room when there are none', async () => {
  const collection = new HomeBanners();
  const carousel = new BannerHomeCategoryView({ collection });
  document.body.replaceChildren(carousel.render().el);
  // Fills the collection as a finished request would, with a reset and then a sync, waits until
  // the carousel has caught up, and returns how many bullets can be seen.
  const countAfter = async (...records: object[]) => {
    collection.reset(records.map(record => new Banner(record, { parse: true })));
    collection.trigger('sync', collection);
    const isShown = records.length > 0;
    await vi.waitFor(() =>
      expect(carousel.el.querySelectorAll('.banner')).toHaveLength(records.length),
    );
    await vi.waitFor(() => expect(carousel.el.checkVisibility()).toBe(isShown));
    // An empty carousel is hidden, so there is no start to wait for.
    if (isShown)
      await vi.waitFor(() => expect(carousel.el.classList).toContain('swiper-initialized'));
    const bullets = [...carousel.el.querySelectorAll('.swiper-pagination-bullet')];
    return bullets.filter(bullet => bullet.checkVisibility()).length;
  };
  const first = { ...picture, uid: '1', compType: 'IMAGE' };
  // Goes from two banners to none and back to one, to see that the carousel hides and returns. A
  // single banner is shown, but without a visible bullet, since there is nothing to page through.
  expect(await countAfter(first, { ...first, uid: '2' })).toBe(2);
  expect(await countAfter()).toBe(0);
  expect(await countAfter(first)).toBe(0);
  carousel.destroy();
});
