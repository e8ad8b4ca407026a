/*
 * Checks round trips, the values that give null, and a fixed text from OpenSSL, mostly with one
 * shared helper.
 */
import { expect, test } from 'vitest';
import { EncryptionHelper } from './EncryptionHelper';

const helper = new EncryptionHelper({ secret: 'demo-passphrase-1!' });

// '123' is valid JSON, yet has to come back as a text and not as a number.
test.each([
  [{ userId: 'giulia@example.com', cartId: 'è-17' }],
  [{}],
  [['A1', 'B2']],
  ['un testo più lungo di un blocco'],
  ['123'],
])('reads %j back, from a new text each time', async value => {
  const texts = [(await helper.encrypt(value))!, (await helper.encrypt(value))!];
  // A new salt for each call makes the texts differ though the value and the passphrase are the
  // same.
  expect(texts[0]).not.toBe(texts[1]);
  for (const text of texts) {
    expect(atob(text)).toMatch(/^Salted__/);
    expect(await helper.decrypt(text)).toEqual(value);
  }
});

test.each([[''], [17], [true], [null], [undefined]])('%j has no cipher text', async value => {
  expect(await helper.encrypt(value)).toBeNull();
});

test('reads what OpenSSL wrote', async () => {
  const text =
    'U2FsdGVkX186MfqNxp8FkLTIIqlqoWdLyElyC/1qb0cdZ08cRsxe1xp9jlBaaJmGDYOAvHvNoTZPGTtWpbRUEj8nJxXxG3MbLbgtYxDhu64=';
  expect(await helper.decrypt(text)).toEqual({ userId: 'giulia@example.com', cartId: 'è-17' });
  // A wrong passphrase has to reject, not resolve with garbage or null.
  await expect(new EncryptionHelper({ secret: 'another' }).decrypt(text)).rejects.toThrow();
});
