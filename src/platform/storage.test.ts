/*
 * Makes `localStorage` fail in two ways and checks that the newest text is still readable, and
 * that writing reaches the device once it works again.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { storage } from './storage';

const refuse = () => {
  throw new DOMException('', 'QuotaExceededError');
};

afterEach(() => {
  vi.restoreAllMocks();
  storage.clear();
});

test.each<[string, () => void]>([
  ['is full', () => vi.spyOn(Storage.prototype, 'setItem').mockImplementation(refuse)],
  ['has no storage', () => vi.spyOn(window, 'localStorage', 'get').mockImplementation(refuse)],
])('a phone that %s keeps a text as long as the run', (_case, spoil) => {
  // This stays on the device when the write fails, so the text in memory has to win.
  localStorage.setItem('citrus_id', 'OLD');
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  spoil();
  storage.set('citrus_id', 'NEW');
  expect(storage.get('citrus_id')).toBe('NEW');

  storage.remove('citrus_id');
  vi.restoreAllMocks();
  storage.set('app:env', 'quality');
  expect(localStorage.getItem('app:env')).toBe('quality');
});
