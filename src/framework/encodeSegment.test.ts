/*
 * Checks the encoded text itself and then what the platform's URL parser makes of an address that
 * holds it.
 */
import { expect, test } from 'vitest';
import { encodeSegment } from './encodeSegment';

test.each([
  ['giulia+spesa@example.com', 'giulia+spesa@example.com'],
  ['Pronto Soccorso 24/7?#', 'Pronto%20Soccorso%2024%2F7%3F%23'],
  ['..', '%252E%252E'],
  ['100%', '100%25'],
])('%s becomes one segment of a path', (text, segment) => {
  expect(encodeSegment(text)).toBe(segment);
  // The parser resolves ".." and "%2E%2E" as a step up, which would drop "users"; only the doubly
  // encoded form keeps three segments.
  const { pathname } = new URL(`https://api/users/${encodeSegment(text)}/carts`);
  expect(pathname).toBe(`/users/${segment}/carts`);
});
