/*
 * Drives the pages of an example through pushes, pops and swipes, and checks their movement, their
 * building, the focus and what is left on the stack. Fake timers are set before the example is
 * mounted, so its delays and frames pass only when a test advances them. `push` and `touch` look
 * up the top page at each call, so they act on whichever page is on top at that moment.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { mount } from '../../examples/Example';
import { pagesExample } from '../../examples/PagesExample';
import type { ViewStack } from '../viewstack/ViewStack';
import type { NavigationView } from './navigations/NavigationView';
import { PageView } from './PageView';

let stack: ViewStack;

const getTopPage = () => stack.getView() as PageView;

beforeEach(() => {
  vi.useFakeTimers();
  const view = mount(pagesExample);
  vi.runAllTimers();
  stack = view.getSubView<NavigationView>('navigation')!.viewstack;
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** Pushes a page by a tap on the button of its animation. */
function push(animation: string) {
  const buttons = [...getTopPage().el.querySelectorAll('button')];
  buttons.find(button => button.textContent === animation)!.click();
  return getTopPage();
}

/** The first and the last state of the page's movement. */
function getMovement(page: PageView) {
  // The newest animation comes last. `getKeyframes` gives the opacity as a string, so "0" passes
  // the filter and only a missing one drops out.
  const animation = page.el.getAnimations().at(-1)!;
  return (animation.effect as KeyframeEffect)
    .getKeyframes()
    .map(({ transform, opacity }) => [transform, opacity].filter(Boolean).join(' '));
}

test.each([
  ['push_left', ['translateX(100%)', 'translateX(0%)'], 'translateX(100%)'],
  ['zoom_in', ['scale(0.9) 0', 'scale(1) 1'], 'scale(0.8) 0'],
  ['fade_up', ['translateY(30%) 0', 'translateY(0%) 1'], 'translateY(40%) 0'],
])('%s: moves in, is built once it stands, and moves out', (animation, entrance, exit) => {
  const page = push(animation);
  expect(getMovement(page)).toEqual(entrance);

  // Sets the wait anew: 300 ms of movement and 100 ms of pause. So 399 ms build nothing, and 20
  // more leave room for the frame that draws.
  page.render();
  vi.advanceTimersByTime(399);
  expect(page.el.textContent).toBe('');
  vi.advanceTimersByTime(20);
  expect(page.el.textContent).toContain('Riga 1');

  stack.popView({ animated: true });
  expect(getMovement(page)[1]).toBe(exit);
  vi.advanceTimersByTime(320);
  expect(page.el.isConnected).toBe(false);
});

test('tells its state when it is covered and uncovered, also when it never moves itself', () => {
  const events: string[] = [];
  const first = getTopPage();
  // Both hooks set `isActive` before they trigger, so a handler reads the new value already.
  first.state!.on('activated deactivated', () => events.push(`${first.isActive}`));
  push('push_left');
  vi.runAllTimers();
  expect(first.isActive).toBe(false);
  stack.popView({ animated: true });
  vi.runAllTimers();
  expect(first.isActive).toBe(true);
  expect(events).toEqual(['false', 'false', 'true']);
});

test.each([true, false])('whoever comes back finds the focus again (animated: %s)', animated => {
  const opener = getTopPage().el.querySelector('button')!;
  // The `click()` in `push` moves no focus, so the opener has to get it by hand.
  opener.focus();
  const page = push('push_left');
  vi.runAllTimers();
  page.el.querySelector('button')!.focus();
  if (animated) stack.popView({ animated });
  else stack.clearStack(1);
  vi.runAllTimers();
  expect(document.activeElement).toBe(opener);
});

function touch(type: string, x: number, y: number, time: number, finger = 1) {
  const { el } = getTopPage();
  const point = new Touch({ identifier: finger, target: el, pageX: x, pageY: y });
  const event = new TouchEvent(type, { changedTouches: [point], bubbles: true });
  // `timeStamp` is read-only and would give the real time; an own property lets each case set the
  // finger's speed.
  Object.defineProperty(event, 'timeStamp', { value: time });
  el.dispatchEvent(event);
}

// The limits are 0.4 pixels per millisecond and a band 40 pixels wide. 100 pixels in 200 ms make
// 0.5, enough for a short way; 190 in 1000 ms make 0.19, so there the distance decides. A start at
// 41 lies outside the band.
test.each([
  ['slowly, less than half the screen', 10, [150, 400], 1000, 'stays'],
  ['slowly, more than half the screen', 10, [200, 400], 1000, 'goes'],
  ['quickly, a short way', 10, [110, 400], 200, 'goes'],
  ['quickly, up the page', 10, [110, 100], 100, 'stays'],
  ['quickly, but from beside the edge', 41, [300, 400], 200, 'stays'],
] as const)('a finger moves %s', (_case, from, [x, y], time, outcome) => {
  const page = push('push_left');
  vi.runAllTimers();
  touch('touchstart', from, 400, 0);
  touch('touchmove', x, y, time);
  touch('touchend', x, y, time);
  vi.runAllTimers();
  expect(page.destroyed ? 'goes' : 'stays').toBe(outcome);
});

test('the pages follow the finger, and building waits until they stand', () => {
  const below = push('push_left');
  vi.runAllTimers();
  const page = push('push_left');
  vi.runAllTimers();
  const onRender = vi.spyOn(page, 'onRender');

  touch('touchstart', 0, 400, 0);
  touch('touchmove', 195, 400, 100);
  // A page that stood would draw in the next frame; a moving one only sets a timer of 300 ms, so
  // 200 ms bring no build.
  page.render();
  vi.advanceTimersByTime(200);
  expect(page.el.style.transform).toBe('translateX(195px)');
  // The page below has come half the way back: (50 - 100) / 12 = -4.16667.
  expect(below.el.style.transform).toBe('translateX(-4.16667%)');
  expect(onRender).not.toHaveBeenCalled();

  touch('touchmove', 30, 400, 900);
  touch('touchend', 30, 400, 1000);
  vi.advanceTimersByTime(320);
  expect(onRender).toHaveBeenCalledOnce();
  expect(page.el.style.transform).toBe('translateX(0%)');
});

test('the page follows a thumb in its arc, as far as the turned phone goes', () => {
  const page = push('push_left');
  vi.runAllTimers();
  vi.stubGlobal('innerWidth', 844);
  touch('touchstart', 10, 400, 0);
  // Goes 12 pixels to the right but 16 up: so steep a beginning must not end the swipe.
  touch('touchmove', 22, 384, 50);
  touch('touchmove', 600, 360, 200);
  expect(page.el.style.transform).toBe('translateX(590px)');
});

test('neither the other hand nor a page that comes in over the finger pops the page', () => {
  const page = push('push_left');
  vi.runAllTimers();
  touch('touchstart', 10, 400, 0);
  touch('touchmove', 50, 400, 100);
  touch('touchend', 300, 400, 200, 2);
  expect(stack.getView()).toBe(page);

  const next = push('push_left');
  // Lands on `next`, which is the top page by now, so the swipe begun on `page` must not count
  // these 290 pixels.
  touch('touchend', 300, 400, 300);
  vi.runAllTimers();
  expect(stack.getView()).toBe(next);
  expect(page.destroyed).toBe(false);
  expect(page.el.style.transform).toBe('translateX(0%)');
});

test('only a page that slides can be swiped away', () => {
  const page = new PageView({ viewstack: stack, pageAnimation: 'zoom_in', swipeBack: true });
  stack.pushView(page);
  // `onBeforePush` turns the option off even when the caller asked for it.
  expect(page.options.swipeBack).toBe(false);
});
