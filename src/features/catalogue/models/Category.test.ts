/*
 * Checks that a tree of categories is parsed into nested collections, indexed in `context`, and
 * kept when a refresh brings something unusable. Parsing is what fills both maps, so each test
 * starts with fresh ones and parses `tree` for itself. Requests wait until the test answers them.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { context, env } from '#framework';
import { holdRequests } from '../../../framework/requestsFixture';
import { Categories } from './Category';

const tree = {
  id: 'C',
  name: 'Catalogo',
  pk: '1',
  subcategories: [
    {
      id: 'C5',
      name: 'Console, Videogiochi e Accessori per il gioco',
      titleApp: 'Console & Giochi',
      pk: '2',
      picture: { url: '/console.svg' },
      subcategories: [
        {
          id: 'C81',
          name: 'Realtà virtuale',
          pk: '3',
          subcategories: [{ id: 'C8101', name: '2 in 1 - Convertibili', pk: '4' }],
        },
      ],
    },
  ],
};

// Has to happen before a tree is parsed: `parse` writes into these maps without creating them.
beforeEach(() => {
  env.API_URL = 'https://shop.example';
  context.categoriesIndex = new Map();
  context.categoriesIndexByUrl = new Map();
});

const requests = holdRequests();

test('an odd answer of the server leaves the catalogue as it is', () => {
  const categories = new Categories([tree], { parse: true });
  const error = vi.fn();
  const { CACHE_DISABLED } = Categories;
  // None of these has both an `id` and an array of `subcategories`, as `isReadable` demands.
  for (const answer of [{}, [], null, 5]) {
    categories.fetch({ cache: CACHE_DISABLED, reset: true, error });
    requests.shift()!.answer(answer);
  }
  expect(error).toHaveBeenCalledTimes(4);
  expect(categories.at(0).get('name')).toBe('Catalogo');

  categories.fetch({ cache: CACHE_DISABLED, reset: true, error });
  // This root is readable and replaces the old one; only its branches without an `id` are dropped.
  requests.shift()!.answer({ ...tree, subcategories: [null, {}, { id: 'C1', name: 'PC' }] });
  expect(categories.at(0).subCategories.pluck('id')).toEqual(['C1']);
});

test('every category below the root is found by its code and by its path', () => {
  const categories = new Categories([tree], { parse: true });
  const found = [...context.categoriesIndexByUrl].map(([url, category]) => [
    url,
    category.get('id'),
    category.get('lvl'),
    category.get('picture'),
  ]);
  expect(found).toEqual([
    ['/console-giochi', 'C5', 'lvl1', 'https://shop.example/console.svg'],
    ['/console-giochi/realta-virtuale', 'C81', 'lvl2', null],
    ['/console-giochi/realta-virtuale/2-in-1-convertibili', 'C8101', 'lvl3', null],
  ]);
  expect(categories.findCategory('C8101')).toBe(
    categories.at(0).subCategories.at(0).subCategories.at(0).subCategories.at(0),
  );
  // The root is parsed without a `root` option, and `parse` indexes only categories that have one.
  expect(categories.findCategory('C')).toBeUndefined();
});
