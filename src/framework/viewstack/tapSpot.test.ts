import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { BaseView } from '../viewkit/BaseView';
import { ViewStack } from './ViewStack';

const onTap = vi.fn();
let now = performance.now();
let stack: ViewStack;

/** Keys click without a count. */
function tap(clientX: number, { after = 0, detail = 1 } = {}) {
  now += after;
  for (const [type, Event] of [
    ['pointerdown', PointerEvent],
    ['click', MouseEvent],
  ] as const) {
    const event = new Event(type, { clientX, detail, bubbles: true });
    Object.defineProperty(event, 'timeStamp', { value: now });
    document.body.dispatchEvent(event);
  }
}

beforeEach(() => {
  now += 1000; // away from the test before
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  stack = new ViewStack();
  document.body.addEventListener('click', onTap);
});

afterEach(() => {
  document.body.removeEventListener('click', onTap);
  onTap.mockReset();
});

test.each([
  ['no second tap on the spot', 900, 120, { after: 600 }, 1],
  ['a key', 900, 120, { after: 80, detail: 0 }, 2],
  ['a tap elsewhere', 900, 150, { after: 80 }, 2],
  ['a tap once it stands', 900, 100, { after: 800 }, 2],
  ['a tap of who has waited for it', 1500, 100, { after: 80 }, 2],
] as const)('a view takes %s', (_case, loadingTime, clientX, second, count) => {
  tap(100);
  now += loadingTime;
  stack.pushView(new BaseView());
  tap(clientX, second);
  expect(onTap).toHaveBeenCalledTimes(count);
});

test('a view takes a tap on the spot after one elsewhere', () => {
  tap(100);
  stack.pushView(new BaseView());
  tap(200, { after: 200 });
  tap(100, { after: 200 });
  expect(onTap).toHaveBeenCalledTimes(3);
});

test('a double tap on the way back goes back once, two taps go back twice', () => {
  for (const _page of [1, 2, 3]) stack.pushView(new BaseView());
  onTap.mockImplementation(() => stack.popView());
  tap(100, { after: 1000 });
  tap(100, { after: 200 });
  expect(stack.size()).toBe(2);
  tap(100, { after: 100 });
  expect(stack.size()).toBe(1);
});

test('while no view comes or goes each tap counts', () => {
  tap(100);
  tap(100, { after: 80 });
  expect(onTap).toHaveBeenCalledTimes(2);
});
