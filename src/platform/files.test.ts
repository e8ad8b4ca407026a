/*
 * Checks that a text written through one `Files` object is found by another, since each call
 * creates a new one.
 */
import { expect, test } from 'vitest';
import { createFiles } from './files';

test('a text outlives the app, and a newer one takes its place', async () => {
  await createFiles().write('stores.json', 'old');
  await createFiles().write('stores.json', 'è nuovo');
  expect(await createFiles().read('stores.json')).toBe('è nuovo');
  expect(await createFiles().read('missing.json')).toBeUndefined();
});
