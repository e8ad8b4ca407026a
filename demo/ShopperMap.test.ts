/*
 * Checks that a name with a plus gets a list of its own from `create`, so that a push to it
 * reaches nobody else.
 */
import { expect, test } from 'vitest';
import { ShopperMap } from './ShopperMap.ts';

test('a new name behind a plus starts like the known shopper, and changes nothing for others', () => {
  const wishes = new ShopperMap(name => (name === 'giulia@example.com' ? ['TV'] : []));
  wishes.get('giulia+2@example.com').push('Frigo');
  expect(wishes.get('giulia+2@example.com')).toEqual(['TV', 'Frigo']);
  expect(wishes.get('giulia@example.com')).toEqual(['TV']);
  expect(wishes.get('luca@example.com')).toEqual([]);
});
