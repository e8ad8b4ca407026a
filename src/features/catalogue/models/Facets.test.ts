/*
 * Checks how facets are made from the counts of a search, and how a choice among their values is
 * set, read back and announced. Most tests start from the same five facets. Values are built only
 * when first asked for, while a price facet keeps its range in its own attributes.
 */
import { expect, test, vi } from 'vitest';
import { context } from '#framework';
import { Category } from './Category';
import { Facet, Facets } from './Facets';
import type { FilterMap } from './filters';

function createFacets() {
  const facets = new Facets();
  facets.setCounts({
    fooBar: { a: 1 },
    'categories.lvl3': { C1201: 3 },
    capacitaCarico: { '10 kg': 1, '5 kg': 4, '7,5 kg': 2 },
    manufacturerName: { Samsung: 2, iRobot: 1, LG: 4 },
    facetPrice: { min: 0.4, max: 1999.1 },
  });
  return facets;
}

test('the name of a facet decides on its type, its title and its place', () => {
  const facets = createFacets();
  expect(facets.map(facet => [facet.getType(), String(facet)])).toEqual([
    ['price', 'Prezzo'],
    ['multiple', 'Marca'],
    ['hidden', 'fooBar'],
    ['hidden', 'categories.lvl3'],
    ['multiple', 'Capacità massima di carico'],
  ]);
  // `constructor` is a name that plain objects inherit, so a careless lookup in a table would find
  // something for it.
  const others = ['reviewRatings', 'newProduct', 'peso', 'constructor'];
  expect(others.map(Facet.getTypeFromName)).toEqual(['rating', 'boolean', 'hidden', 'hidden']);
});

test('a category is listed by its name', () => {
  // The label is looked up when the values are first read, so the index must be filled by then.
  // Without `parse`, the category doesn't enter itself.
  context.categoriesIndex = new Map([['C1201', new Category({ id: 'C1201', name: 'Notebook' })]]);
  const [category] = createFacets().get('categories.lvl3').getValues().models;
  expect([String(category), String(category!.get('label'))]).toEqual(['Notebook (3)', 'Notebook']);
});

test('values come in the order that people expect', () => {
  const facets = createFacets();
  const listValues = (name: string) => facets.get(name).facetValues.pluck('value');
  expect(listValues('manufacturerName')).toEqual(['iRobot', 'LG', 'Samsung']);
  expect(listValues('capacitaCarico')).toEqual(['5 kg', '7,5 kg', '10 kg']);
});

// Acme was not counted, so it can't be chosen. The category facet is hidden, so its choice isn't
// reported. The prices 0.4 and 1999.1 are rounded outwards to 0 and 2000, so a range from 0 to
// 2000 leaves nothing out and counts as no choice.
test.each<[FilterMap, FilterMap]>([
  [{ manufacturerName: ['LG', 'Acme'] }, { manufacturerName: ['LG'] }],
  [{ 'categories.lvl3': ['C1201'] }, {}],
  [{ facetPrice: [[0, 300]] }, { facetPrice: [[0, 300]] }],
  [{ facetPrice: [[0, 2000]] }, {}],
  [{}, {}],
])('of the filters %j the shopper has chosen %j', (filters, expected) => {
  const facets = createFacets();
  facets.setFilters({ manufacturerName: ['Samsung'], facetPrice: [[5, 10]] });
  facets.setFilters(filters);
  expect(facets.getFilters()).toEqual(expected);
});

test('a choice is told, and survives new counts', () => {
  const facets = createFacets();
  const onSelect = vi.fn();
  facets.on('change:selected', onSelect);
  facets.setFilters({ manufacturerName: ['LG'] }, { silent: true });
  expect(onSelect).not.toHaveBeenCalled();

  const brands = facets.get('manufacturerName');
  brands.facetValues.get('Samsung').set('selected', true);
  expect(onSelect.mock.calls).toEqual([[brands]]);

  // The facet and its LG value are matched by name and updated in place, from 4 hits to 9, so
  // `brands` stays valid and LG stays selected. Samsung is gone, and its selection with it.
  facets.setCounts({ manufacturerName: { LG: 9, Acme: 1 } });
  expect(facets.length).toBe(1);
  expect(brands.facetValues.map(String)).toEqual(['Acme (1)', 'LG (9)']);
  expect(facets.getFilters()).toEqual({ manufacturerName: ['LG'] });
});
