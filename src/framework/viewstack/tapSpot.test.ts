/*
 * Plays taps as made-up mouse events on a real layout and checks which of them reach a handler.
 * One variable, `now`, stands behind both `performance.now()` and the events' time stamps, so a
 * test sets the gap between two taps exactly, without waiting. The tests share one document and
 * one last tap: each starts by moving the clock on and filling the body anew.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { BaseView } from '../viewkit/BaseView';
import { requestNextAnimationFrame } from '../viewkit/utils/frames';
import { ViewStack } from './ViewStack';

const onTap = vi.fn();
let now = performance.now();

/** Three buttons in a row, 100 px each. */
let buttons: HTMLElement[];

/** Where the finger is, whatever lies there. Keys click without a count. */
function tap(x: number, { after = 0, detail = 1 } = {}) {
  now += after;
  for (const type of ['mousedown', 'click']) {
    const event = new MouseEvent(type, { clientX: x, clientY: 20, detail, bubbles: true });
    // `timeStamp` has only a getter on the prototype, so an own property has to cover it. Both
    // events of a tap carry the same time.
    Object.defineProperty(event, 'timeStamp', { value: now });
    document.elementFromPoint(x, 20)!.dispatchEvent(event);
  }
}

beforeEach(() => {
  // The last tap outlives a test. 2000 ms exceed both the 450 ms of a double tap and the 1000 ms
  // in which a view may still come by a tap.
  now += 2000; // away from the test before
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  buttons = ['first', 'second', 'third'].map(name => {
    const button = document.createElement('button');
    button.textContent = 'Elimina';
    // Floating without margins, the buttons span 0 to 100, 100 to 200 and 200 to 300 px. When the
    // first goes, the others move 100 px to the left.
    button.style.cssText = 'float: left; width: 100px; height: 40px; margin: 0; padding: 0';
    button.onclick = () => onTap(name);
    return button;
  });
  document.body.style.margin = '0';
  document.body.replaceChildren(...buttons);
});

afterEach(() => void onTap.mockReset());

const listTapped = () => onTap.mock.calls.flat();

// The limits are 450 ms and 24 px. At 400 ms the tap is dropped, at 500 it counts; x = 70 is 20 px
// off and still near, 150 is far. By then the third button lies at 150, as the row has closed up.
test.each([
  ['a second tap by habit', 50, { after: 400 }, ['first']],
  ['one that hits the row beside it', 70, { after: 200 }, ['first']],
  ['a tap on purpose', 50, { after: 500 }, ['first', 'second']],
  ['a tap elsewhere', 150, { after: 200 }, ['first', 'third']],
  ['a key', 50, { after: 200, detail: 0 }, ['first', 'second']],
] as const)('a list whose row has gone by a tap: %s', (_case, x, second, tapped) => {
  buttons[0]!.addEventListener('click', () => buttons[0]!.remove());
  tap(50);
  tap(x, second);
  expect(listTapped()).toEqual(tapped);
});

const arrow = '<i aria-label="Indietro"></i>';

// Between 280 and 450 ms a second tap counts only if the control there reads the same, by its
// label or its text. In the last case the view goes at 350 ms, after the tap at 300, so that tap
// can't have been meant for the view below.
test.each([
  ['a double tap', 200, arrow, 0, 1],
  ['the next step, once the view below stands', 300, arrow, 0, 2],
  ['the next step by a button that looks otherwise', 300, 'Indietro', 0, 2],
  ['a tap on something else there', 300, '<i aria-label="Cerca"></i>', 0, 1],
  ['a tap before the first one was answered', 300, arrow, 350, 1],
])('back from view to view: %s', (_case, after, below, delay, steps) => {
  const stack = new ViewStack();
  for (const content of [arrow, below, arrow]) {
    const view = new BaseView();
    view.el.style.cssText = 'position: fixed; inset: 0';
    view.el.innerHTML = `<button style="width: 100px; height: 40px">${content}</button>`;
    view.el.onclick = () => {
      // Only the pop sees the later time. The clock is set back so that `after` still counts from
      // the first tap.
      now += delay;
      stack.popView();
      now -= delay;
      view.el.remove(); // as in the next frame
    };
    stack.pushView(view, { render: false });
  }
  document.body.replaceChildren(stack.el);
  tap(50);
  tap(50, { after });
  expect(3 - stack.size()).toBe(steps);
});

// Taps at 110 and 95 are 15 px and 80 ms apart, near and soon enough to be dropped. They count
// because the button tapped last still lies where it was tapped.
test('what stays takes each tap, however quick: a button with a new icon, and those beside it', () => {
  const [, second] = buttons as [HTMLElement, HTMLElement];
  second.addEventListener('click', () => second.replaceChildren(document.createElement('i')));
  for (const x of [110, 110, 95, 110]) tap(x, { after: 80 });
  expect(listTapped()).toEqual(['second', 'second', 'first', 'second']);
});

// The fade ends 300 + 300 = 600 ms after the dialog has come: 500 is too early, 700 is not. After
// 1500 ms of loading, beyond the 1000 allowed, the entrance isn't guarded at all. The count
// includes the first tap, on the button.
test.each([
  ['while it comes in, though its code has kept it back', 800, 500, 1],
  ['once it stands', 800, 700, 2],
  ['when the shopper had long waited for it', 1500, 500, 2],
])('a second tap on a dialog, %s', async (_case, loadingTime, after, count) => {
  tap(50);
  now += loadingTime;
  const dialog = new BaseView();
  const stack = new ViewStack().pushView(dialog);
  for (const { el } of [stack, dialog]) el.style.cssText = 'position: fixed; inset: 0';
  document.body.append(stack.el);
  dialog.el.onclick = onTap;
  dialog.el.animate({ opacity: [0, 1] }, { delay: 300, duration: 300 });
  // An endless animation has an infinite end time. It must not keep the dialog closed to taps for
  // good.
  dialog.el.animate({ scale: [1, 2] }, { duration: 1000, iterations: Number.POSITIVE_INFINITY });
  await new Promise(requestNextAnimationFrame);
  tap(50, { after });
  expect(onTap).toHaveBeenCalledTimes(count);
});
