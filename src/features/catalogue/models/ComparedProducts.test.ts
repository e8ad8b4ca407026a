/*
 * Checks which products the comparison takes, which it refuses and with what message, and how it
 * starts over. Each test gets an empty collection whose "error" events end up in `onError` as
 * plain messages.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { ComparedProducts } from './ComparedProducts';
import { SearchProduct } from './SearchProduct';

const onError = vi.fn();
let compared: ComparedProducts;

const createProduct = (code: string, category = 'C2101') =>
  new SearchProduct({ code, categories: [{ lvl1: 'C2', lvl2: 'C21', lvl3: category }] });
const listCodes = () => compared.map(({ id }) => id);

beforeEach(() => {
  onError.mockReset();
  compared = new ComparedProducts();
  compared.on('error', (_products, { message }: Error) => onError(message));
});

test('takes up to four different products of one category', () => {
  for (const code of ['A', 'B', 'C', 'D', 'E']) compared.add(createProduct(code));
  // The list is full by now, yet the message is about the duplicate: the category is checked
  // first, then duplicates, then the number.
  compared.add(createProduct('A'));
  compared.add(createProduct('F', 'C3101'));
  expect(listCodes()).toEqual(['A', 'B', 'C', 'D']);
  expect(onError.mock.calls.flat()).toEqual([
    'Attenzione! Non è possible confrontare più di quattro prodotti',
    'Questo prodotto è già inserito nel confronto.',
    'Attenzione! Il confronto è possibile solo fra prodotti della stessa categoria',
  ]);
});

test('a product without a category is compared with nothing else', () => {
  compared.add(new SearchProduct({ code: 'A' }));
  // The first product went in unchecked because the list was empty. This one is measured against
  // it and finds no category in common.
  compared.add(createProduct('B'));
  expect(listCodes()).toEqual(['A']);
});

test('begins anew with the product that did not fit in', () => {
  const stranger = createProduct('B', 'C3101');
  const onJoin = vi.fn();
  stranger.on('change:inCompare', onJoin);
  compared.add(createProduct('A'));
  compared.add(stranger);
  expect(onJoin).not.toHaveBeenCalled();
  // Empties the list before adding the refused product, so there is no category left to clash
  // with.
  compared.startNewCompare();
  expect(listCodes()).toEqual(['B']);
  expect(onJoin).toHaveBeenCalledOnce();
});
