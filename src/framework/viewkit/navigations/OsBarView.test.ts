/*
 * Checks a standalone bar: how its sides take their content, and what a tap on the left side does
 * to the stack and to listeners. Each test builds its bar through one helper, on fake timers.
 */
import { html } from 'lit-html';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ViewStack } from '../../viewstack/ViewStack';
import { BaseView } from '../BaseView';
import { BarView } from './BarView';
import { OsBarView, type OsBarViewOptions } from './OsBarView';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function show(options: OsBarViewOptions) {
  const bar = new OsBarView(options);
  document.body.replaceChildren(bar.el);
  bar.render();
  // Gives a delayed render time to finish, as `move` does nothing on a bar that isn't rendered.
  vi.advanceTimersByTime(100);
  bar.move(100, BarView.PUSH);
  return bar;
}

test('text stays text; templates, elements and views bring their mark-up', () => {
  const view = new BaseView();
  view.el.textContent = 'Vista';
  const bar = show({ left: html`<i>x</i>`, center: '<b>TV</b> & audio', right: view });
  expect(bar.left.querySelector('i')).not.toBeNull();
  expect(bar.center.textContent).toBe('<b>TV</b> & audio');
  expect(bar.right.textContent).toBe('Vista');
});

test('a nervous double tap on the back button pops one page', () => {
  const viewstack = new ViewStack();
  for (let i = 0; i < 4; i += 1) viewstack.pushView(new BaseView());
  const bar = show({ viewstack, left: 'Indietro' });
  // The waits add up: taps fall at 0, 300 and 900 ms. The second comes too soon after the first
  // and is dropped, so four pages become 3, 3 and 2.
  const sizes = [0, 300, 600].map(wait => {
    vi.advanceTimersByTime(wait);
    bar.left.click();
    return viewstack.size();
  });
  expect(sizes).toEqual([3, 3, 2]);
});

test('a left side that is no back button only tells of the tap', () => {
  const viewstack = new ViewStack().pushView(new BaseView());
  // With popping off, the handler skips the stack and still triggers "leftClick".
  const bar = show({ viewstack, left: 'Chiudi', popViewOnBackButton: false });
  const onLeftClick = vi.fn();
  bar.on('leftClick', onLeftClick);
  bar.left.click();
  expect(onLeftClick).toHaveBeenCalledOnce();
  expect(viewstack.size()).toBe(1);
});
