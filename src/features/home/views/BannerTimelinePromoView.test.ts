/*
 * Feeds the timeline banner small lists of entries and checks which price and clock the slides
 * show, what leaves the banner empty, and what a tap reports. The same product at 300 stands
 * behind the offers, so a price of 199 can only come from the entry.
 */
import { expect, test, vi } from 'vitest';
import { openProductPage } from '../../catalogue';
import type { BannerRecord } from '../models/BannerAttributes';
import { BannerTimelinePromoView } from './BannerTimelinePromoView';
import { prepareShop, reports, showBanner } from './bannerFixture';

vi.mock('../../catalogue', () => ({ openProductPage: vi.fn() }));
prepareShop();

const euro = (value: number) => ({
  currencyIso: 'EUR',
  formattedValue: `€ ${value},00`,
  priceType: 'BUY',
  value,
});
const product = { code: 'A1', title: 'TV', price: euro(300) };
const period = { startDate: '01/01/2020 00:00:00', endDate: '01/01/2100 00:00:00' };

const show = (timeLineEntries: BannerRecord['timeLineEntries']) =>
  showBanner(BannerTimelinePromoView, {
    compType: 'TIMELINE_COMPONENT',
    uid: 'tl1',
    title: 'Offerte lampo<br>Solo oggi',
    timeLineEntries,
  });

test('an offer has its own price and a clock until it is over', () => {
  // Of the three entries, e3 has no product and gets no slide. e2 is expired: it falls back to
  // 300, and since its product has no price dates either, it has no clock.
  const { el } = show([
    { uid: 'e1', product, canvasPrice: 199, ...period },
    { uid: 'e2', product, canvasPrice: 199, ...period, promoExpired: true },
    { uid: 'e3', canvasPrice: 199, ...period },
  ]);
  const slides = [...el.querySelectorAll('.swiper-slide')];
  const describe = (slide: Element) => [
    slide.querySelector('.price')!.textContent,
    Boolean(slide.querySelector('.countdown')),
  ];
  expect(slides.map(describe)).toEqual([
    ['€ 199,00', true],
    ['€ 300,00', false],
  ]);
});

// The point is read by its context: in "1234.5" it starts the decimals, in "€ 1.234" it groups
// thousands. Null falls back to the price of the product.
test.each([
  ['€ 121,45', '€ 121,45'],
  ['1.234,50 €', '€ 1.234,50'],
  ['1234.5', '€ 1.234,50'],
  ['€ 1.234', '€ 1.234,00'],
  [null, '€ 300,00'],
])('the price of an offer may be a text: %s', (canvasPrice, shown) => {
  const { el } = show([{ product, canvasPrice: canvasPrice!, ...period }]);
  expect(el.querySelector('.price')!.textContent).toBe(shown);
});

test('without a product to sell it takes no room', () => {
  const { el } = show([null!, { uid: 'e1', canvasPrice: 199, ...period }]);
  expect(el.offsetHeight).toBe(0);
});

test('a tap opens the product and is told to the trackers', () => {
  const { el } = show([{ uid: 'e1', product, ...period }]);
  el.querySelector<HTMLElement>('.title')!.click();
  expect(vi.mocked(openProductPage).mock.lastCall![0]).toMatchObject({ id: 'A1' });
  // The slug keeps the "br" of the line break, while the promotion name ends before it.
  // creativeSlot is undefined here, which toEqual treats as absent.
  expect(reports).toEqual([
    [
      'timeline-tap',
      { event: 'timeline-tap-offerte-lampo-br-solo-oggi', data: { index: 0, id: 'e1' } },
    ],
    [
      'promotionBannerClick',
      { creativeName: '', promotionId: 'tl1', promotionName: 'Offerte lampo_tl1' },
    ],
  ]);
});
