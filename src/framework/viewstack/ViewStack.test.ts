/*
 * Drives a `ViewStack` under fake timers and compares the order of its hooks and events with what
 * is expected. The views and the listener on the stack write to one shared log, which `takeLog`
 * empties as it reads. A test therefore calls it once before the step that it examines, to drop
 * what the preparation logged. The duration given to a `LoggingView` decides whether a test ends
 * an animated move by advancing the clock or by an `animationend` event.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Context } from '../context';
import { BaseView } from '../viewkit/BaseView';
import { type AnimationDuration, ViewStack } from './ViewStack';

const log: string[] = [];

/** Tells each hook that the stack calls. */
class LoggingView extends BaseView {
  constructor(
    private name: string,
    private duration?: AnimationDuration,
    public url?: string,
  ) {
    super();
    // Comes from `completePop`, when the way out is over, not when the view leaves the entries.
    this.on('pop', () => log.push(`${name} pop`));
  }

  onBeforeActivate(isPush: boolean, animated: boolean) {
    log.push(`${this.name} onBeforeActivate ${isPush} ${animated}`);
  }
  onActivate(isPush: boolean) {
    log.push(`${this.name} onActivate ${isPush}`);
  }
  onBeforeDeactivate() {
    log.push(`${this.name} onBeforeDeactivate`);
  }
  onDeactivate() {
    log.push(`${this.name} onDeactivate`);
  }
  getAnimationPushDuration() {
    return this.duration;
  }
  /**
   * Also times a view that was pushed with animation and is now being covered.
   */
  getAnimationPopDuration() {
    return this.duration;
  }
}

let stack: ViewStack;
let first: LoggingView;
let second: LoggingView;

/** What was logged since the last call. */
const takeLog = () => log.splice(0);

beforeEach(() => {
  vi.useFakeTimers();
  stack = new ViewStack();
  first = new LoggingView('first', 300);
  second = new LoggingView('second', 300);
  stack.on('pushed popped clear', () => log.push(`size ${stack.size()}`));
});

afterEach(() => {
  vi.useRealTimers();
  takeLog();
});

test('a push without animation runs all hooks at once, and the same view is pushed only once', () => {
  stack.pushView(first);
  takeLog();
  stack.pushView(second).pushView(second);
  expect(takeLog()).toEqual([
    'first onBeforeDeactivate',
    'first onDeactivate',
    'second onBeforeActivate true false',
    'second onActivate true',
    'size 2',
  ]);
});

test('an animated push and pop wait for the views', () => {
  stack.pushView(first).pushView(second, { animated: true });
  takeLog();
  vi.advanceTimersByTime(300);
  expect(takeLog()).toEqual(['second onActivate true']);

  // An animated pop gives the stack, one without animation the view.
  expect(stack.popView({ animated: true })).toBe(stack);
  expect(takeLog()).toEqual(['first onBeforeActivate false true', 'size 1']);
  expect(second.el.className).toContain('pop');
  vi.advanceTimersByTime(300);
  // Both timers take 300 ms; that of `first` was set before, so its line leads.
  expect(takeLog()).toEqual(['first onActivate false', 'second pop']);
  expect(second.destroyed).toBe(true);
});

test('a view on its way out stays as it looks', () => {
  const part = new BaseView();
  second.el.append(part.el);
  stack.pushView(first).pushView(second).popView({ animated: true });
  part.render();
  vi.advanceTimersByTime(200);
  expect(part.rendered).toBe(false);
});

test('a view that is covered while it comes in, or uncovered while it goes, ends as it stands', () => {
  stack.pushView(first, { animated: true });
  vi.advanceTimersByTime(100);
  // `first` is covered at 100 ms. Its own timer still ends at 300 ms, but finds another view
  // active and skips `onActivate`.
  stack.pushView(second, { animated: true, animatePreviousView: false });
  takeLog();
  vi.advanceTimersByTime(300);
  expect(takeLog()).toEqual(['second onActivate true']);

  // `second` was pushed with animation, so its `onDeactivate` is due after 300 ms. The pop makes
  // it active again before that, and the hook is left out.
  stack.pushView(new BaseView());
  stack.popViewToIndex(1);
  takeLog();
  vi.advanceTimersByTime(300);
  expect(takeLog()).toEqual([]);
});

test.each([
  ['any animation inside it', undefined, 'slide', 'child', true],
  ['its own named animation', 'slide', 'slide', 'view', true],
  ['no other animation', 'slide', 'blink', 'view', false],
  ['no animation inside it', 'slide', 'slide', 'child', false],
] as const)('a view without a time ends with %s', (_case, duration, name, where, isEnd) => {
  const dialog = new LoggingView('dialog', duration);
  const child = dialog.el.appendChild(document.createElement('div'));
  stack.pushView(dialog);
  stack.popView({ animated: true });

  const target = where === 'child' ? child : dialog.el;
  // The listener sits on the view's element, so the child's event has to bubble. Once a name is
  // given, target and name must both fit.
  target.dispatchEvent(new AnimationEvent('animationend', { animationName: name, bubbles: true }));
  expect(dialog.destroyed).toBe(isEnd);
});

test('clearing activates the views on the way, but none after its end', () => {
  const third = new LoggingView('third');
  stack.pushView(first).initStack().pushView(second).pushView(third);
  takeLog();
  stack.initStack();
  // The pops are silent, so the size is logged once, by "clear".
  expect(takeLog()).toEqual([
    'second onBeforeActivate false true',
    'third pop',
    'first onBeforeActivate false true',
    'second pop',
    'size 1',
  ]);
  // The timer of `second` runs out too, but that view is destroyed by now.
  vi.advanceTimersByTime(300);
  expect(takeLog()).toEqual(['first onActivate false']);
  stack.initStack();
  expect(takeLog()).toEqual([]);
});

test('views can go from anywhere in the stack', () => {
  const views = ['a', 'b', 'c', 'd', 'e'].map(name => new LoggingView(name));
  for (const view of views) stack.pushView(view);
  const [a, b, c, d, e] = views as [
    LoggingView,
    LoggingView,
    LoggingView,
    LoggingView,
    LoggingView,
  ];
  takeLog();

  // `b` lies below the active view, so its going activates nothing.
  expect(stack.popView(b)).toBe(b);
  expect(takeLog()).toEqual(['size 4', 'b pop']);
  expect(stack.popView(b)).toBeUndefined();

  stack.popViewToInstance(d, { popInstance: false });
  expect(stack.getView()).toBe(d);
  expect(e.destroyed).toBe(true);

  takeLog();
  // Sets `animatePreviousView` to false on what it pops, so `a` is activated at once. Without a
  // duration it would otherwise wait for an `animationend` that doesn't come here.
  stack.popViewToIndex(0);
  expect(takeLog()).toContain('a onActivate false');
  expect(stack.getViewActive()).toBe(a);
  expect(c.destroyed && d.destroyed).toBe(true);
});

test('each view lies above the ones before', () => {
  const tall = new ViewStack({ zIndex: 1000, zIndexGap: 50 });
  const views = [new BaseView(), new BaseView(), new BaseView()];
  for (const view of views) tall.pushView(view);
  vi.runAllTimers();
  // The size counts before the push: 100 * 0 + 50 + 1000 = 1050, then 1150. The gap is added once,
  // not between views.
  expect(views.map(view => view.getZindex())).toEqual([1050, 1150, 1250]);
});

test('the address follows the views', () => {
  const navigate = vi.fn();
  const context = { page: { navigate } } as unknown as Context;
  ViewStack.middleware()(context, () => {});
  context.viewstack
    .pushView(new LoggingView('home', 0, 'home'))
    .pushView(new LoggingView('dialog'))
    .pushView(new LoggingView('product', 0, 'product/1'));
  context.viewstack.popView();
  // The dialog has no address and is left out of the joined one, hence "home" twice.
  expect(navigate.mock.calls).toEqual([['home'], ['home'], ['home/product/1'], ['home']]);
});

test('a stack that ends takes its views along without activating them', () => {
  stack.pushView(first).pushView(second);
  takeLog();
  stack.destroy();
  // Lets pending callbacks run, so that a late hook would show in the log.
  vi.runAllTimers();
  expect([first.destroyed, second.destroyed, stack.size()]).toEqual([true, true, 0]);
  expect(takeLog()).toEqual([]);
});
