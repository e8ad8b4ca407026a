/*
 * Feeds answers of the server through the list's own parsing and checks what comes out: the order
 * of the column, what is dropped and how the rows close up. The last tests look at single models
 * and at the address of the list, with the kind of device mocked.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { type Context, context, device, env } from '#framework';
import type { ProductRecord } from '../../catalogue/models/BannerProducts';
import { Banner, type BannerRecord, HeroComponent, HomeBanners } from './HomeBanners';

Object.assign(env, { STATIC_IMAGES: false, API_URL: 'https://shop', AR_STATIC_MODELS: {} });

afterEach(() => vi.restoreAllMocks());

/**
 * Has the column, row and size without which a banner of the grid is dropped.
 */
const cell = { column: 'A', row: 1, size: 'THREEXONE' };
const product = (code: string) => ({ code }) as ProductRecord;

/** What the list makes of the server's answer. */
function read(document: Record<string, unknown>) {
  // With `parse`, the list first makes records of the whole document, and then each record becomes
  // a banner.
  const banners = new HomeBanners();
  banners.reset(document as never, { parse: true } as object);
  return banners;
}

/**
 * Titles have a text but no id, and the carousel on top has neither, so it goes by its kind.
 */
const names = (banners: HomeBanners) =>
  banners.map(banner => banner.get('text') ?? banner.id ?? banner.get('type'));

test('makes one column of lists sorted by kind, and heads each row of mosaics and products', () => {
  const slider = { ...cell, mode: 'CATEGORY', product1: product('TV') };
  const banners = read({
    zelMosaicTabComponents: {
      zelMosaicTabComponents: [
        { uid: 'mosaic 3', position: 3 },
        { uid: 'mosaic 6', position: 6 },
        { uid: 'mosaic 4', position: 4 },
      ],
    },
    zelCategoryComponents: [{ uid: 'slider 5', position: 5, ...slider }],
    nvtBannerCarouselComponents: [{ uid: 'editorial 1', position: 1 }],
    zelTimeLinePromotionComponents: [{ uid: 'timeline 2', position: 2 }],
    zelAppComponents: [
      { uid: 'A2', compType: 'STORE', ...cell, row: '2' },
      { uid: 'B1', compType: 'TOPSELLERS', ...cell, column: 'B' },
      { uid: 'A1', compType: 'STORE', ...cell },
      { uid: 'A1', compType: 'SLIDER', ...cell },
      { uid: 'flyer', compType: 'FLYER', canvasCode: 'volantino_1' },
    ],
  });
  // Positions 1 to 6 order the wide banners. "Ispirati" comes twice because the slider at 5 parts
  // the mosaics at 4 and 6. The two records with the id A1 give one banner.
  expect(names(banners)).toEqual([
    'tabhero',
    'editorial 1',
    'timeline 2',
    'Ispirati',
    'mosaic 3',
    'mosaic 4',
    'Esplora',
    'slider 5',
    'Ispirati',
    'mosaic 6',
    'A1',
    'A2',
    'B1',
    'flyer',
  ]);
  expect(banners.getFlyerCanvasCode()).toBe('volantino_1');
  expect(names(read({}))).toEqual(['tabhero']);
});

test('leaves out what lacks something it is made of', () => {
  // The video has a product, but the list checks the raw record for `product1` before the banner
  // moves `product3` there. The unknown kind stays, as nothing is known that it needs.
  const banners: BannerRecord[] = [
    { uid: 'no size', compType: 'STORE', column: 'A', row: 1 },
    { uid: 'no picture', compType: 'IMAGE', ...cell },
    { uid: 'no product', compType: 'VIDEO', ...cell, product3: product('TV') },
    { uid: 'no flyer', compType: 'FLYER' },
    { uid: 'unknown', compType: 'GAME', ...cell },
  ];
  expect(names(read({ zelAppComponents: banners }))).toEqual(['tabhero', 'unknown']);
});

// In the first case row 2 is empty, so the tall banner moves from 3 to 2 and also covers 3; then 5
// moves to 4. In the last case the search ends once nothing is below, instead of counting to two
// billion.
test.each([
  { from: [[1], [3, 'ONEXTWO'], [5]], to: [1, 2, 4], rows: 4 },
  { from: [[1], [3, 'ONEXTWO']], to: [1, 2], rows: 2 },
  { from: [[1], [2, 'WRONG']], to: [1, 2], rows: 1 },
  { from: [[2_000_000_000]], to: [1], rows: 1 },
])('closes the gaps of the grid: $from', ({ from, to, rows }) => {
  const banners = read({
    zelAppComponents: from.map(([row, size = 'ONEXONE']) => ({ column: 'A', row, size })),
  });
  // The carousel on top has no row and is skipped.
  expect(banners.slice(1).map(banner => banner.get('row'))).toEqual(to);
  expect(banners.rows).toBe(rows);
});

test('a banner knows its kind, its size, its products and where its pictures are', () => {
  const hero = new Banner(
    {
      compType: 'HERO',
      ...cell,
      backgroundImage: { url: '/medias/hero.jpg' },
      image1: { url: 'medias/1.jpg' },
      product3: product('TV'),
    } as object,
    { parse: true },
  );
  expect(hero.attributes).toMatchObject({
    type: 'hero',
    size: '3x1',
    backgroundImage: { url: 'https://shop/medias/hero.jpg' },
    image1: { url: 'https://shop/medias/1.jpg' },
  });
  expect([hero.product1?.id, hero.product3]).toEqual(['TV', undefined]);

  const pictures = {
    backgroundImage: { url: '/wide' },
    backgroundFullImageMobile: { url: '/tall' },
  };
  const getPicture = () => new HeroComponent(pictures).getBackgroundUrl();
  // The two answers are used up in turn, so this relies on one question to the device per picture.
  vi.spyOn(device, 'isTablet').mockReturnValueOnce(true).mockReturnValueOnce(false);
  expect([getPicture(), getPicture()]).toEqual(['https://shop/wide', 'https://shop/tall']);
});

test('staff see the draft of the page', () => {
  const isTablet = vi.spyOn(device, 'isTablet').mockReturnValue(false);
  const getLabel = () => new URL(new HomeBanners().url(), 'https://shop').searchParams.get('label');
  // Must be read before the user is set, who would add "test" to the label.
  expect(getLabel()).toBe('homepageappmobile-nvt');
  context.user = { isZelvaroUser: () => true } as Context['user'];
  isTablet.mockReturnValue(true);
  expect(getLabel()).toBe('homepageapptablettest-nvt');
});
