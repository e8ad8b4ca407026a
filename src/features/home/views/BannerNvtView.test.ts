/*
 * Taps the second of two pictures while the first is still in front, and checks that the link
 * opened is that of the tapped picture while both reports name the first.
 */
import { expect, test, vi } from 'vitest';
import { type Context, context } from '#framework';
import { BannerNvtView } from './BannerNvtView';
import { prepareShop, reports, showBanner } from './bannerFixture';

prepareShop();

test('a picture leads to its own link, while the trackers hear of the one in front', () => {
  const openUrl = vi.fn();
  context.page = { openUrl } as object as Context['page'];
  const nvtBanners = [
    { uid: 'n1', mediaMobile: '/medias/a/b/visual.jpg', link: 'https://shop.example/1' },
    { uid: 'n2', mediaMobile: 'c.jpg', link: 'https://shop.example/2', size: 'Double' },
  ];
  const record = { compType: 'NVT_COMPONENT', title: 'Novità<br>di oggi', nvtBanners };
  const { el } = showBanner(BannerNvtView, record);

  const slides = [...el.querySelectorAll<HTMLElement>('.swiper-slide')];
  // The widths come from the size class: the first item has no size and falls back to 'single',
  // the second gets 'double'.
  expect(slides.map(slide => slide.offsetWidth)).toEqual([280, 360]);
  slides[1]!.click();
  expect(openUrl).toHaveBeenCalledWith('https://shop.example/2');
  // Nothing was swiped, so the index stays 0 and the id n1. The slug loses the accent and the
  // angle brackets but keeps the letters of the tag.
  expect(reports).toEqual([
    [
      'nvt-tap',
      {
        event: 'nvt-tap-novita-br-di-oggi',
        data: { index: 0, id: 'n1', link: 'https://shop.example/2' },
      },
    ],
    [
      'promotionBannerClick',
      { creativeName: 'visual.jpg', promotionId: 'n1', promotionName: 'Novità<br>di oggi_n1' },
    ],
  ]);
});
