/*
 * Checks three small services: how long cache entries live, how settings survive the trip through
 * local storage, and what a translation gives with and without an entry. Fake timers let minutes
 * pass at once, and local storage is emptied after each test because what settings write there
 * would outlast it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Cache } from './Cache';
import { Settings } from './Settings';
import { __, __n, setLocale, setTranslations } from './translate';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  localStorage.clear();
});

test('a cache entry ends with its lifetime, and a new one renews it', () => {
  const cache = new Cache();
  cache.set('fetch:orders', true, { minutes: 10 });
  cache.set('forceRedirect', null);
  vi.advanceTimersByTime(9 * 60_000);
  expect(cache.get('fetch:orders')).toBe(true);

  cache.set('fetch:orders', true, { minutes: 10 });
  // That makes 18 minutes since the first `set`, but only 9 since the second, which therefore must
  // have restarted the 10 minutes.
  vi.advanceTimersByTime(9 * 60_000);
  expect(cache.get('fetch:orders')).toBe(true);

  vi.advanceTimersByTime(60_001);
  expect(cache.get('fetch:orders')).toBeUndefined();
  expect(cache.get('forceRedirect')).toBeNull();
});

test('settings keep their type, and plain texts written by other code come back unchanged', () => {
  const settings = new Settings();
  settings.set('geo:enabled', false);
  localStorage.setItem('app:env', 'production');
  // A stored false must win over the fallback, which is only for a missing key.
  expect(settings.get('geo:enabled', true)).toBe(false);
  expect(settings.get('app:env')).toBe('production');

  localStorage.removeItem('geo:enabled');
  expect(settings.get('geo:enabled', true)).toBe(true);
});

// The texts are wrapped in functions because the table is built before the test body sets the
// translations and the locale.
test.each([
  ['a text without an entry', () => __('Nessun prodotto trovato'), 'Nessun prodotto trovato'],
  ['a number', () => __(12), 12],
  ['an entry', () => __('inStock'), 'Disponibile'],
  ['a name that every record has', () => __('constructor'), 'constructor'],
  ['a placeholder left to the caller', () => __('%s prodotti trovati'), '%s prodotti trovati'],
  ['arguments in their order', () => __('%s di %s', 1, 20), '1 di 20'],
  ['another domain', () => __n('errors', 'timeout'), 'Il server non risponde'],
  ['another domain without the key', () => __n('errors', 'Offline'), 'Offline'],
])('translates %s', (_case, translated, expected) => {
  setTranslations({
    default: { it_IT: { inStock: 'Disponibile' } },
    errors: { it_IT: { timeout: 'Il server non risponde' } },
  });
  setLocale('it_IT');
  expect(translated()).toBe(expected);
});
