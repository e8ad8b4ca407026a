/*
 * Checks with a real ViewStack and fake timers that popping a dialog destroys the pages on its
 * inner stack, and that none of them becomes active on the way out.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ViewStack } from '../../viewstack/ViewStack';
import { PageView } from '../PageView';
import { NavigationModalView } from './NavigationModalView';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('takes its pages along when it closes, and activates none of them', () => {
  const viewstack = new ViewStack();
  const modal = new NavigationModalView({ viewstack });
  viewstack.pushView(modal);
  vi.runAllTimers();
  const { state } = modal;
  const pages = [1, 2].map(() => new PageView({ state, animated: false }));
  for (const page of pages) page.viewstack.pushView(page);
  vi.runAllTimers();
  expect(modal.el.contains(pages[1]!.el)).toBe(true);

  // Listening starts only now, so whatever pushing the pages raised is not counted.
  const activated = vi.fn();
  state.on('activated', activated);
  viewstack.popView(modal);
  vi.runAllTimers();
  expect(pages.map(page => page.destroyed)).toEqual([true, true]);
  expect(activated).not.toHaveBeenCalled();
});
