/*
 * Checks that searches are sorted by time, outlive a restart through localStorage, and are not
 * misled by foreign data there. The clock is faked and stands still until a test moves it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { RecentSearches } from './RecentSearches';

beforeEach(() => {
  localStorage.clear();
  vi.useFakeTimers();
});

function startApp() {
  const searches = new RecentSearches();
  searches.fetch();
  return searches;
}

test('the newest search comes first, also after a restart', () => {
  const searches = startApp();
  for (const query of ['tv', 'radio', 'tv ', 'constructor', 'tv']) {
    vi.advanceTimersByTime(1000);
    searches.remember(query);
  }
  // Lets the last 500 ms timer of `remember` run, which sorts the list.
  vi.advanceTimersByTime(1000);
  expect(searches.map(String)).toEqual(['tv', 'constructor', 'tv ', 'radio']);

  searches.get('constructor').destroy();
  expect(startApp().map(String)).toEqual(['tv', 'tv ', 'radio']);
});

test.each(['{"query":"tv"', '5', 'null'])('what another app has stored, %s, is no search', text => {
  localStorage.recentSearches = text;
  expect(startApp().length).toBe(0);
});
