/*
 * Checks which chips stand above a product list, which of them are marked, and what a tap does to
 * the search. The fixture holds each request back until a test answers it, and its clock moves
 * only when a test says so.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { holdRequests } from '../../../framework/requestsFixture';
import type { SearchRequest } from '../models/SearchProducts';
import { createFilterFixture } from './filterFixture';
import { SuggestedFiltersView } from './SuggestedFiltersView';

const list = createFilterFixture(holdRequests());
/**
 * These three work without their object. The products are read from the list each time, because
 * open replaces them before each test.
 */
const { errors, wait, findButton } = list;

beforeEach(() => list.open());
afterEach(() => void vi.useRealTimers());

async function showChips(request: SearchRequest = {}) {
  // The view has to listen before the search is answered, since the answer is what makes it show
  // the chips.
  const chips = new SuggestedFiltersView({ collection: list.products });
  document.body.append(chips.render().el);
  list.products.fetch({ data: request });
  await list.answer();
  return chips;
}

/**
 * Gives the label of each chip, with " *" behind it when it is pressed.
 */
const readChips = ({ el }: SuggestedFiltersView) =>
  [...el.querySelectorAll('button')].map(
    ({ textContent, ariaPressed }) => textContent.trim() + (ariaPressed === 'true' ? ' *' : ''),
  );

// No chip for promotions appears, because the fixture neither offers that facet nor finds it.
// "Memoria" is the configured name of "ram", while "Grill" and "Altezza" are named by the facets
// of the search.
test('the chips come in one order, with three suggestions of the retailer at most', async () => {
  expect(readChips(await showChips())).toEqual([
    'Disponibili',
    'Categorie',
    'Marca',
    'Prezzo',
    'Grill',
    'Altezza',
    'Memoria',
  ]);
});

test.each<[SearchRequest, string[]]>([
  [{ filters: { 'categoryNames_it.lvl3': ['TV LED'], facetPrice: [[1, 2]] } }, ['Categorie *']],
  [{ fixedFilters: { 'categories.lvl2': ['C12'] } }, []],
  [{ filters: { manufacturerName: ['LG'] } }, ['Marca *']],
])('with %j the chips %j are marked', async (request, expected) => {
  const marked = readChips(await showChips(request)).filter(text => text.endsWith('*'));
  expect(marked).toEqual(expected);
});

test('a chip switches its filter on, unless the search fails', async () => {
  const chips = await showChips();
  const tap = async () => {
    findButton('Disponibili').click();
    // The view waits 300 ms before it searches. After 16 ms the chip is marked already and no
    // request has gone out; the 500 ms below let it go.
    await wait(16);
    expect(readChips(chips)).toContain('Disponibili *');
    await wait(500);
  };
  await tap();
  await list.answer(0, 500);
  // After the failure the chips show the filters of the collection again, so the mark has gone.
  expect(readChips(chips)).toContain('Disponibili');
  expect(errors).toHaveLength(1);
  await tap();
  expect((await list.answer()).params.filters).toContain("(facetAvailability:'Disponibili')");
  expect(readChips(chips)).toContain('Disponibili *');
});
