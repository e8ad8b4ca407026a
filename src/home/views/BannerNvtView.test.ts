/*
 * Shows a strip of two pictures, taps the second while the first is still in front, and compares
 * the link that opens with what the trackers are told.
 */
import { expect, test, vi } from 'vitest';
import { pubsub } from '../../framework';
import { BannerNvtView } from './BannerNvtView';
import { showBanner } from './showBanner';

test('a picture leads to its own link, while the trackers hear of the one in front', () => {
  const openUrl = vi.fn();
  const events: unknown[][] = [];
  pubsub.on('analytics', (payload, name) => events.push([name, payload]));
  const nvtBanners = [
    { uid: 'n1', mediaMobile: '/medias/a/b/visual.jpg', link: 'https://shop.example/1' },
    { uid: 'n2', mediaMobile: 'c.jpg', link: 'https://shop.example/2', size: 'Double' },
  ];
  const record = { compType: 'NVT_COMPONENT', title: 'Novità<br>di oggi', nvtBanners };
  const { el } = showBanner(BannerNvtView, record, openUrl);

  const slides = [...el.querySelectorAll<HTMLElement>('.swiper-slide')];
  // The first record has no size and falls back to the single width of 280 px; "Double" is
  // lowercased into the class that gives 360.
  expect(slides.map(slide => slide.offsetWidth)).toEqual([280, 360]);
  // The tap doesn't move the strip, so index and id stay those of `n1`, and only the link comes
  // from `n2`.
  slides[1]!.click();
  expect(openUrl).toHaveBeenCalledWith('https://shop.example/2');
  expect(events).toEqual([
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
  pubsub.off();
});
