/*
 * Clicks a link twice within the wait of `guardTaps`, to see one action and two cancelled clicks.
 */
import { expect, test, vi } from 'vitest';
import { guardTaps } from './guardTaps';

test('of two quick taps on a link the second neither acts nor leaves the app', () => {
  const link = document.createElement('a');
  link.href = '#elsewhere';
  const act = vi.fn((event: Event) => event.preventDefault());
  link.addEventListener('click', guardTaps(act));
  const tap = () => link.dispatchEvent(new MouseEvent('click', { cancelable: true }));
  // `dispatchEvent` gives false for a cancelled event.
  expect([tap(), tap()]).toEqual([false, false]);
  expect(act).toHaveBeenCalledOnce();
});
