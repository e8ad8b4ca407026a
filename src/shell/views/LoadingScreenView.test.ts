/*
 * Drives the cover through its delays on a fake clock and checks when it appears, takes touches
 * and goes. One screen is made afresh and attached for each test, and `onEnd` is shared, so its
 * calls are cleared. Most timing cases are lists of calls that `follow` plays back. Animation ends
 * are sent by hand, because the fake clock does not move the style sheet.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { context } from '#framework';
import { whileBusy } from '../whileBusy';
import { LoadingScreenView } from './LoadingScreenView';

let screen: LoadingScreenView;
const onEnd = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  screen = new LoadingScreenView();
  document.body.replaceChildren(screen.el);
  screen.render();
  vi.advanceTimersByTime(100);
  onEnd.mockClear();
  screen.on('screenAnimationEnd', onEnd);
});

afterEach(() => void vi.useRealTimers());

/** The style sheet's animations run in real time: here they end when the test says so. */
function endAnimation() {
  // What this does depends on the state: it finishes a screen that is hiding, starts the departure
  // of one that shows a sign, and otherwise does nothing.
  screen.el.dispatchEvent(new AnimationEvent('animationend', { bubbles: true }));
  vi.advanceTimersByTime(20);
}

/** Calls an operation at each time, and lists when the screen appeared or began to fade. */
function follow(calls: [time: number, operation: (screen: LoadingScreenView) => void][]) {
  const changes: number[] = [];
  let wasVisible = false;
  for (let time = 0; time <= 3000; time += 50) {
    for (const [, operation] of calls.filter(call => call[0] === time)) operation(screen);
    vi.advanceTimersByTime(50);
    // Calls are made at the start of a step and the change is read at its end. A show at 0 with
    // its 200 ms wait is seen in the step from 150, and listed as 200.
    if (screen.isVisible() !== wasVisible) changes.push(time + 50);
    wasVisible = screen.isVisible();
  }
  return changes;
}

// The times follow from three waits: 200 ms to show, 500 to hide, and 900 for a show while a hide
// is pending. In the last case the hide at 1000 takes effect at 1500, and the show at 1100 comes
// at 2000. In the case before it, the hide at 1300 cancels that show but leaves the first hide's
// timer alone.
test.each<[string, Parameters<typeof follow>[0], number[]]>([
  [
    'short work shows nothing',
    [
      [0, it => it.show()],
      [100, it => it.hide()],
    ],
    [],
  ],
  [
    'long work covers the screen',
    [
      [0, it => it.show()],
      [1000, it => it.hide()],
    ],
    [200, 1500],
  ],
  ['some callers wait less', [[0, it => it.show(-200)]], [50]],
  ['some callers wait longer', [[0, it => it.show(100)]], [300]],
  [
    'the last show counts',
    [
      [0, it => it.show()],
      [100, it => it.show()],
    ],
    [300],
  ],
  [
    'the first hide counts, also after another show',
    [
      [0, it => it.show()],
      [1000, it => it.hide()],
      [1100, it => it.show()],
      [1300, it => it.hide()],
    ],
    [200, 1500],
  ],
  [
    'what begins while the last cover goes is covered after it',
    [
      [0, it => it.show()],
      [1000, it => it.hide()],
      [1100, it => it.show()],
    ],
    [200, 1500, 2000],
  ],
])('%s', (_case, calls, changes) => {
  expect(follow(calls)).toEqual(changes);
});

test.each([
  ['something is sent', {}, true],
  ['each tap may count', { allowsTaps: true }, false],
])('takes touches before it can be seen while %s: %3$s', async (_what, options, isTaken) => {
  context.loadingScreen = screen;
  // This asks the browser which element a touch would meet, so it also works while the cover
  // cannot be seen.
  const takesTouches = () => screen.el.contains(document.elementFromPoint(5, 5));
  let finish = () => {};
  const working = whileBusy(new Promise<void>(resolve => (finish = resolve)), options);
  expect([takesTouches(), screen.isVisible()]).toEqual([isTaken, false]);
  finish();
  await working;
  expect(takesTouches()).toBe(false);
});

test('tells once that it has gone', () => {
  follow([
    [0, it => it.show()],
    [1000, it => it.hide()],
  ]);
  endAnimation();
  // The first end resets `isHiding`, so this one finds nothing to report.
  endAnimation();
  expect(onEnd).toHaveBeenCalledOnce();
});

test.each(['success', 'error'] as const)('%s shows its sign, then leaves by itself', result => {
  screen.show();
  vi.advanceTimersByTime(300);
  screen[result]();
  vi.advanceTimersByTime(20);
  expect(screen.el.querySelector(`.${result}`)!.checkVisibility()).toBe(true);
  expect(screen.el.querySelector('.loading')!.checkVisibility()).toBe(false);

  endAnimation();
  // Two waits of 500 ms follow each other: one from the sign's animation to `hide`, one inside
  // `hide`.
  vi.advanceTimersByTime(1000);
  expect(screen.isVisible()).toBe(false);
  // The end of the fade clears the sign, so the next use starts with the normal content.
  endAnimation();
  expect(screen.el.querySelector('.loading')!.checkVisibility()).toBe(true);
});
