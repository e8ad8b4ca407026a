/*
 * Tests the mosaic banner by what can be seen and clicked: the order and height of its tiles, the
 * targets of a tile and of its pin, and how pictures are fetched. show() wraps one block in a
 * banner record, puts a recording openUrl into the context and fixes the width. The product page
 * is mocked, so opening it leaves just a recorded call.
 */
import { expect, test, vi } from 'vitest';
import { type Context, context, device } from '#framework';
import { type HttpClient, recordPlatform } from '#platform';
import { openProductPage } from '../../catalogue';
import type { MosaicBlock } from '../models/BannerAttributes';
import { BannerMosaicView } from './BannerMosaicView';
import { prepareShop, showBanner } from './bannerFixture';

vi.mock('../../catalogue', () => ({ openProductPage: vi.fn() }));

const openUrl = vi.fn();
prepareShop();

const pictures = { image1: '/1.jpg', image2: '/2.jpg', image3: '/3.jpg' };

function show(block: MosaicBlock) {
  const record = { compType: 'MOSAIC_COMPONENT', title: 'Idee', mosaicComponents: [block] };
  context.page = { openUrl } as object as Context['page'];
  const banner = showBanner(BannerMosaicView, record);
  // A fixed width makes the heights below predictable: at 300 pixels 'Type_1x3' is 100 high and
  // 'Type_2x3' is 200. An unknown type shows no tile and has no height.
  banner.el.style.width = '300px';
  return banner;
}

test.each<[MosaicBlock, string, number]>([
  [{ mosaicType: 'Type_1x3', ...pictures }, '1 2 3', 100],
  [{ mosaicType: 'Type_2x3', image1Position: 'LEFT', ...pictures }, '2 3 1', 200],
  [{ mosaicType: 'Type_2x3', image1Position: 'RIGHT', ...pictures }, '1 2 3', 200],
  [{ mosaicType: 'Type_2x3', image1Position: 'LEFT', image1: '/1.jpg' }, '1', 200],
  [{ mosaicType: 'Type_9x9', ...pictures }, '', 0],
])('the tiles of %o stand from left to right', (block, order, height) => {
  const { el } = show(block);
  // Tiles without a width are not displayed and drop out. The rest are sorted by their measured
  // place, not by their order in the markup, since a position of 'LEFT' or 'RIGHT' may differ from
  // it.
  const tiles = [...el.querySelectorAll<HTMLElement>('.js-mosaic-slot')]
    .filter(tile => tile.offsetWidth > 0)
    .sort((first, second) => first.offsetLeft - second.offsetLeft);
  // The last character of the class name is the number of the tile, so '2 3 1' means that the
  // first picture stands rightmost.
  expect(tiles.map(tile => tile.className.at(-1)).join(' ')).toBe(order);
  expect(el.querySelector<HTMLElement>('.banner-mosaic-wrapper')!.offsetHeight).toBe(height);
});

test('a tile leads to its link, the eye on it to the pinned product', () => {
  const { el } = show({
    mosaicType: 'Type_2x3',
    image1: '/1.jpg',
    linkImage1: 'https://shop.example/1',
    linkPin1: 'https://shop.example/pin',
    productPinImage1: { code: 'A1' },
  });
  // The eye comes first, while openUrl is still unused: this proves that its click doesn't also
  // follow the link of the tile.
  el.querySelector<HTMLElement>('.js-mosaic-eye-explore')!.click();
  expect(openProductPage).toHaveBeenCalledWith('A1', expect.anything());
  expect(openUrl).not.toHaveBeenCalled();
  el.querySelector<HTMLElement>('.open')!.click();
  expect(openUrl).toHaveBeenCalledWith('https://shop.example/1');
});

test('what moves and is no film is shown as a picture', async () => {
  const { el } = show({ mosaicType: 'Type_2x3', image1: '/onda.gif' });
  // Fired by hand, to stand for a film that can't be played. The video must go at once, while the
  // picture may come later.
  el.querySelector('video')!.dispatchEvent(new Event('error'));
  expect(el.querySelector('video')).toBeNull();
  await vi.waitFor(() => expect(el.querySelector('img')).not.toBeNull());
});

test('an iPhone fetches the pictures with its own HTTP client', async () => {
  vi.spyOn(device, 'isIos').mockReturnValue(true);
  // Answers with a small SVG as a blob, which the banner has to turn into a data URL before an
  // image can show it.
  const get = async () =>
    new Blob(['<svg xmlns="http://www.w3.org/2000/svg"/>'], { type: 'image/svg+xml' });
  const calls = recordPlatform({ httpClient: { get } as object as HttpClient });
  const { el } = show({ mosaicType: 'Type_2x3', image1: '/1.svg' });
  await vi.waitFor(() =>
    expect(el.querySelector('img')!.src).toMatch(/^data:image\/svg\+xml;base64,/),
  );
  // The whole record is compared, so a second request or a changed path would fail here.
  expect(calls).toEqual([['httpClient.get', '/1.svg']]);
});
