/*
 * Covers small helpers that share no state: the natural order of texts, the test for foreign
 * countries, the reading of game answers and the inlined logo.
 */
import { expect, test, vi } from 'vitest';
import { alphanum } from './alphanum';
import { gamificationResponseParser } from './gamificationResponseParser';
import { isForeignCountries } from './isForeignCountries';
import { arScreenshot } from './logo';

// "Galaxy 2" and "Galaxy 10" first differ in their numbers, which gives 2 - 10 = -8. "7" and "007"
// are different chunks of equal value, hence 0. "1.2.3" is no number and is compared with "1.3" as
// text.
test.each([
  ['Galaxy 2', 'Galaxy 10', -8],
  ['7a', '007b', 0],
  ['TV', 'TV 4K', -1],
  ['TV 1.2.3', 'TV 1.3', -1],
  ['b1', 'a2', 1],
  ['tv', 'tv', 0],
])('alphanum puts "%s" and "%s" in natural order', (a, b, expected) => {
  expect(alphanum(a, b)).toBe(expected);
});

test('only Italy is no foreign country', () => {
  const countries = ['IT', 'Italia', 'it', 'FR', 'San Marino', '', undefined, null];
  expect(countries.filter(isForeignCountries)).toEqual(['FR', 'San Marino', '', undefined, null]);
});

// Without a readable record the callback gets an empty one and no error. Only a truthy `status`
// makes a failure, so a list passes through unchanged.
test.each([
  ['no answer', undefined, [null, {}]],
  ['an answer without a message', { message: '' }, [null, {}]],
  ['a message that is no JSON', { message: 'Servizio sospeso' }, [null, {}]],
  ['a message without a record', { message: 'null' }, [null, {}]],
  ['a record', { message: '{"active":"true"}' }, [null, { active: 'true' }]],
  ['a list', { message: '[{"ID":1}]' }, [null, [{ ID: 1 }]]],
  [
    'a reported failure',
    { message: '{"status":1,"text":"Codice già usato"}' },
    [new Error('Codice già usato')],
  ],
])('the game service answers with %s', (_case, response, expected) => {
  const callback = vi.fn();
  gamificationResponseParser(response, callback);
  // The whole list of calls is compared, which also proves that the callback ran just once.
  expect(callback.mock.calls).toEqual([expected]);
});

test('the logo of screenshots is a picture of its own', async () => {
  const picture = new Image();
  picture.src = arScreenshot;
  // Rejects if the data is no picture, and makes sure that the size is known before it is read.
  await picture.decode();
  expect(arScreenshot).toMatch(/^data:image\/png;base64,/);
  expect([picture.width, picture.height]).toEqual([842, 300]);
});
