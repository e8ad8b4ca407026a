/*
 * Tests the filter dialog of a product list from the outside, through its buttons, inputs and the
 * searches it sends. A fixture opens the list before each test, and requests are held until a test
 * answers them with a number of hits and, for a failure, a status. Since the dialog works with
 * pauses, the waits between steps are part of what is tested. An empty requests array at the end
 * shows that no further search went out.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { context } from '#framework';
import { holdRequests } from '../../../framework/requestsFixture';
import { FacetsModalView } from './FacetsModalView';
import { createFilterFixture } from './filterFixture';

const requests = holdRequests();
const list = createFilterFixture(requests);
const { errors, wait, findButton } = list;

beforeEach(() => list.open());
afterEach(() => void vi.useRealTimers());

async function openFilters(openSection?: string) {
  const dialog = new FacetsModalView({ collection: list.products, openSection });
  context.viewstack.pushView(dialog);
  await wait(1000);
  return dialog;
}

/**
 * Sets the value on the model, as a tap in the list of values would; the dialog listens to the
 * facets.
 */
const choose = (brand: string) =>
  list.products.facets.get('manufacturerName').facetValues.get(brand).set('selected', true);

/**
 * Types without leaving the field. The event has to bubble, because the price view listens on its
 * own element and not on the input.
 */
function begin(name: string, text: string) {
  const input = document.querySelector<HTMLInputElement>(`[data-field=${name}]`)!;
  input.focus();
  input.value = text;
  input.dispatchEvent(new Event('input', { bubbles: true }));
  return input;
}

/**
 * The blur also starts the typing pause, even when the bounds are the wrong way round.
 */
function type(name: string, text: string) {
  const input = begin(name, text);
  input.blur();
  return input;
}

test('choices in quick succession cost one search, and the button tells what it finds', async () => {
  await openFilters();
  expect(findButton('27 prodotti trovati')).toBeDefined();
  for (const brand of ['LG', 'Nubelo', 'Samsung']) {
    choose(brand);
    await wait(100);
  }
  // The last choice has already waited 100 of its 300 milliseconds, so its search goes out now.
  await wait(200);
  const { params } = await list.answer(1);
  expect(params.filters).toContain(
    "'LG' OR manufacturerName:'Nubelo' OR manufacturerName:'Samsung'",
  );
  expect(findButton('1 prodotto trovato')).toBeDefined();
  expect(findButton('Marca').textContent).toMatch(/Filtri attivi\s*3/);

  findButton('Reset filtri').click();
  await wait(300);
  // The reset drops the brands but keeps the filter that defines the list.
  expect((await list.answer(0)).params.filters).toBe("(canvas.url:'/estate')");
  expect(findButton('Nessun prodotto trovato')).toBeDefined();
  expect(findButton('Marca').textContent).not.toContain('Filtri attivi');
  expect(requests).toEqual([]);
});

test('a failed search is told, and only the filters that count are there the next time', async () => {
  await openFilters();
  choose('LG');
  await wait(300);
  await list.answer(0, 500);
  expect(findButton('Ops...la ricerca ha dato problemi')).toBeDefined();
  expect(errors).toHaveLength(1);
  choose('Nubelo');
  await wait(300);
  expect((await list.answer(6, 500)).params.filters).toContain("'LG' OR manufacturerName:'Nubelo'");

  context.viewstack.clearStack();
  await openFilters();
  // The new dialog starts from the filters of the last search that succeeded, so both brands are
  // gone.
  expect(list.products.getFilters()).toEqual({});
});

test('the order counts when the shopper confirms, and the list then shows its beginning', async () => {
  const onReset = vi.fn();
  list.products.on('reset', onReset);
  await openFilters('manufacturerName');
  findButton('27 prodotti').click();
  await wait(1000);
  // The first click merely leads back from the brands to the filters: the dialog is still open.
  expect([context.viewstack.size(), onReset.mock.calls.length]).toEqual([1, 0]);

  findButton('Prezzo crescente').click();
  await wait(300);
  findButton('27 prodotti').click();
  // The dialog closes at once, but the list waits for the answer in the new order.
  expect([context.viewstack.size(), onReset.mock.calls.length]).toEqual([0, 0]);
  expect((await list.answer()).indexName).toBe('tvkproducts_prod_price_asc');
  expect(onReset).toHaveBeenCalledOnce();

  await openFilters();
  findButton('Applica').click();
  // With the order unchanged there is nothing to search for, so the list resets immediately.
  expect(onReset).toHaveBeenCalledTimes(2);
  expect(requests).toEqual([]);
});

test('typed prices may be swapped, and give way to the slider and to a reset', async () => {
  await openFilters();
  const low = type('price-min', '500');
  type('price-max', '200');
  // 450 milliseconds pass until the slider takes over the typed bounds, and 500 more until it
  // announces them: 950 in all.
  await wait(949);
  expect(list.products.getFilters()).toEqual({});
  await wait(1);
  expect(list.products.getFilters()).toEqual({ facetPrice: [[200, 500]] });
  await wait(300);
  await list.answer();

  const [handle] = document.querySelectorAll<HTMLInputElement>('input[type=range]');
  handle!.value = '300';
  handle!.dispatchEvent(new Event('input', { bubbles: true }));
  expect(low.value).toBe('');
  // Dragging alone changes no filter, however long it lasts; letting go does.
  await wait(1000);
  expect(list.products.getFilters()).toEqual({ facetPrice: [[200, 500]] });
  handle!.dispatchEvent(new Event('change', { bubbles: true }));
  await wait(500);
  expect(list.products.getFilters()).toEqual({ facetPrice: [[300, 500]] });

  // The reset comes while the typed price still waits, and must cancel it.
  type('price-max', '400');
  findButton('Reset filtri').click();
  await wait(2000);
  expect(list.products.getFilters()).toEqual({});
  expect([handle!.value, low.value]).toEqual(['120', '']);
});

test('a price counts while it is typed, but for its first digits', async () => {
  await openFilters();
  begin('price-min', '200');
  await wait(950);
  // 4 and 40 lie below the lower bound of 200 and are ignored, so the upper bound stays 900 until
  // 400 is complete.
  for (const [text, highest] of [
    ['4', 900],
    ['40', 900],
    ['400', 400],
  ] as const) {
    begin('price-max', text);
    await wait(950);
    expect(list.products.getFilters()).toEqual({ facetPrice: [[200, highest]] });
  }
});

test('a price that was chosen just before the dialog closes counts too', async () => {
  await openFilters();
  type('price-max', '400');
  // Closing settles the waiting price, and its search still goes out afterwards.
  findButton('27 prodotti').click();
  await wait(1000);
  expect((await list.answer()).params.filters).toContain('facetPrice:120 TO 400');
});
