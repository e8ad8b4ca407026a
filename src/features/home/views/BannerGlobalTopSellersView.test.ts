/*
 * Checks the best sellers banner in a real layout, on a simulated phone. The list is first empty
 * after a failed request, which must hide the banner, and then filled with seven products, which
 * must bring it back as a grid. Measured positions tell rows and columns, and a double click tells
 * how often a product opens.
 */
import { expect, test, vi } from 'vitest';
import { Cache, context, device } from '#framework';
import { openProductPage } from '../../catalogue';
import { PrudSysGlobalTopSellers } from '../../catalogue/models/PrudSysGlobalTopSellers';
import { BannerGlobalTopSellersView } from './BannerGlobalTopSellersView';
import { prepareShop, showBanner } from './bannerFixture';

vi.mock('../../catalogue', () => ({ openProductPage: vi.fn() }));

prepareShop();

test('follows the list, and stands in its own size on phones, too', async () => {
  vi.spyOn(device, 'isSmartphone').mockReturnValue(true);
  const topSellers = new PrudSysGlobalTopSellers();
  Object.assign(context.collections, { prudSysGlobalTopSellers: topSellers });
  context.cache = new Cache();
  // This size stands for three columns and two rows, so six of the seven products fit.
  const { el } = showBanner(BannerGlobalTopSellersView, { size: 'THREEXTWO' });
  expect(el.hidden).toBe(false);
  // Marks the list as asked for. Until then the empty banner keeps its room, as the line above
  // expects.
  context.cache.set('prudsys:globaltopsellers', true);
  topSellers.trigger('error', topSellers);
  await vi.waitFor(() => expect(el.hidden).toBe(true));

  const codes = ['A', 'B', 'C', 'D', 'E', 'F', 'G'];
  topSellers.reset(codes.map(code => ({ code, imageUrl: `/${code}.png` })) as never[]);
  // A second sync renders again, and the count of seven pictures below shows that none is left
  // over.
  for (let answer = 0; answer < 2; answer++) topSellers.trigger('sync', topSellers);

  const slides = await vi.waitUntil(() => {
    const found = el.querySelectorAll<HTMLElement>('.swiper-initialized .swiper-slide');
    return found.length > 0 && found;
  });
  const places = [...slides].map(slide => slide.getBoundingClientRect());
  expect(new Set(places.map(({ top }) => Math.round(top))).size).toBe(2);
  const { right } = el.getBoundingClientRect();
  // Slides beyond the right edge belong to the next page. The extra pixel allows for rounding.
  expect(places.filter(place => place.right <= right + 1)).toHaveLength(6);
  expect(el.querySelectorAll('.ui-image')).toHaveLength(7);

  const title = slides[3]!.querySelector<HTMLElement>('.title')!;
  title.click();
  title.click();
  // Index 3 is the fourth code, 'D', and the two quick clicks must count as one.
  expect(openProductPage).toHaveBeenCalledExactlyOnceWith('D', expect.anything());
});
