import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { BaseView } from '#framework';
import { screens } from '../screens';
import { AppSearchBarView } from './AppSearchBarView';

class Search extends BaseView {
  isActive = () => true;
  show = vi.fn();
  hide = vi.fn();
}

beforeEach(() => void vi.useFakeTimers());
// Without the delete, the next test would start with a search on offer.
afterEach(() => {
  delete screens.createQuickSearch;
  vi.useRealTimers();
});

function show(options = {}) {
  const bar = new AppSearchBarView({ left: 'Indietro', ...options });
  document.body.replaceChildren(bar.el);
  bar.render();
  vi.advanceTimersByTime(100);
  return bar;
}

test('the search stands on the right, unless the page hides it or nobody offers one', () => {
  expect(show().right.children).toHaveLength(0);

  const search = new Search();
  screens.createQuickSearch = () => search;
  expect(show({ hideSearch: true }).right.children).toHaveLength(0);
  expect([...show().right.children]).toEqual([search.el]);
});

test('the search opens over the back button', () => {
  const search = new Search();
  screens.createQuickSearch = () => search;
  const bar = show();
  // Both sides need a numeric z-index: "auto" becomes NaN, and a comparison with NaN is false.
  const isBackOnTop = () =>
    Number(getComputedStyle(bar.left).zIndex) > Number(getComputedStyle(bar.right).zIndex);

  expect(isBackOnTop()).toBe(true);
  search.trigger('action:start-open');
  expect(isBackOnTop()).toBe(false);
  search.trigger('action:end-close');
  expect(isBackOnTop()).toBe(true);
});
