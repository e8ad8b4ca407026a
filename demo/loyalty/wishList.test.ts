/*
 * Takes a wish list from the first addition to the last removal. The shopper begins with an empty
 * list, and each step builds on the one before.
 */
import { expect, test } from 'vitest';
import type { WishListEntry } from '../../src/features/loyalty/models/WishList';
import { visit } from '../testShop.ts';

test('keeps what a shopper would like to have, with label, note and stickers', async () => {
  const ask = await visit('luca@example.com');
  const send = async (resource: string, body = {}): Promise<WishListEntry[]> =>
    (await (await ask(`/users/current/wishlist/${resource}`, body)).json()).entries;

  // The third addition repeats the first and must not create a second entry.
  for (const code of ['NUB210154', 'LUD530133', 'NUB210154']) await send('add', { code });
  await send('add/title?productCode=LUD530133&title=Per+Ada+%26+Ugo');
  // %7C is the encoded separator "|". The unknown code is dropped, so regalo moves up to the
  // second place.
  const entries = await send('stickers/add?productCode=LUD530133&codes=cuore%7Cunknown%7Cregalo');
  expect(entries).toMatchObject([
    { productCode: 'NUB210154', productPrice: '199,00 €', title: '', codeSticker1: '' },
    { title: 'Per Ada & Ugo', codeSticker1: 'cuore', codeSticker2: 'regalo', codeSticker3: '' },
  ]);
  expect((await ask('/users/current/wishlist/add', { code: 'nothing' })).status).toBe(404);

  // A code that isn't in the list is ignored and doesn't stop the others from being removed.
  const rest = await send('multiple/remove?productCodes=NUB210154%7Cnothing');
  expect(rest.map(({ productCode }) => productCode)).toEqual(['LUD530133']);
  expect(await send('remove/all')).toEqual([]);
});
