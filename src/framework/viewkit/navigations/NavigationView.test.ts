/*
 * Drives a view stack by pushing, popping and clearing pages, and checks which bar the navigation
 * then shows. The stack's events carry each change to the navigation, so most tests touch the
 * stack and read the result from the navigation's DOM. Fake timers hold movements back until a
 * test advances the clock, which makes half-finished states reachable.
 */
import { html } from 'lit-html';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ViewStack } from '../../viewstack/ViewStack';
import { ModalView } from '../dialogs/ModalView';
import { PageView } from '../PageView';
import { State } from '../State';
import { NavigationView } from './NavigationView';
import { OsBarView } from './OsBarView';

let state: State;
let viewstack: ViewStack;
let navigation: NavigationView;

beforeEach(() => {
  vi.useFakeTimers();
  viewstack = new ViewStack({ className: 'viewstack' });
  // The stack goes into the state first, because the navigation takes its stack from there when it
  // is built.
  state = new State().set({ viewstack });
  navigation = new NavigationView({ state });
  state.set({ navigation });
  document.body.replaceChildren(navigation.el, viewstack.el);
});

afterEach(() => {
  vi.useRealTimers();
});

class TitledPage extends PageView {
  bar: OsBarView;

  constructor(title: string) {
    super({ state });
    const left = html`<i class="icon-arrow-left"></i>`;
    this.bar = new OsBarView({ state, left, center: title });
    this.addSubView('bar', this.bar);
  }

  getNavigationBar() {
    return this.bar;
  }
}

function push(view: PageView | string) {
  const page = typeof view === 'string' ? new TitledPage(view) : view;
  viewstack.pushView(page, { animated: true });
  return page;
}

/** The titles that a shopper sees once everything stands still. */
function seenTitles() {
  // Longer than the 300 ms of a bar's movement, so fades and removals are over. Some tests call
  // this just to let things settle.
  vi.advanceTimersByTime(1000);
  return [...navigation.el.querySelectorAll<HTMLElement>('.center-side')]
    .filter(({ style }) => style.opacity === '1')
    .map(({ textContent }) => textContent);
}

const backButtons = () =>
  [...navigation.el.querySelectorAll('.left-side')].filter(
    side => getComputedStyle(side).visibility === 'visible' && !side.closest('[inert]'),
  );

test('the bar always belongs to the page on top', () => {
  push('A');
  push('B');
  push('C');
  expect(seenTitles()).toEqual(['C']);
  // C and B stay in the DOM; pushing C detached A, the older of the two bars held until then.
  expect(navigation.el.children).toHaveLength(2);

  viewstack.popView({ animated: true });
  expect(seenTitles()).toEqual(['B']);

  push('C');
  push('D');
  viewstack.clearStack(1);
  expect(seenTitles()).toEqual(['A']);
});

test('a bar that is back at once keeps the focus it gets', () => {
  const { bar } = push('A') as TitledPage;
  push('B');
  seenTitles();
  // The clear is handled a frame later, after the focus is set. A's bar must stay attached
  // throughout, since taking an element out of the document drops its focus.
  viewstack.clearStack(1);
  bar.el.tabIndex = 0;
  bar.el.focus();
  expect(seenTitles()).toEqual(['A']);
  expect(document.activeElement).toBe(bar.el);
});

test('pages that come and go within a moment leave the right bar behind', () => {
  push('A');
  push('B');
  seenTitles();

  push('C');
  // C's first movement may still be waiting for its frame. It has to be cancelled, or C would fade
  // in after it was popped.
  viewstack.popView();
  expect(seenTitles()).toEqual(['B']);

  push('C');
  push('D');
  viewstack.popView();
  viewstack.popView();
  expect(seenTitles()).toEqual(['B']);

  push('C');
  seenTitles();
  viewstack.popView();
  viewstack.popView();
  expect(seenTitles()).toEqual(['A']);
});

test('pages taken out from below the top leave its bar alone', () => {
  push('A');
  push('B');
  push('C');
  expect(seenTitles()).toEqual(['C']);

  // Takes out B. The top bar is unchanged, so nothing moves, but A's detached bar must return
  // behind C for the next pop to reveal it.
  viewstack.popView(viewstack.getViewAtIndex(1));
  expect(seenTitles()).toEqual(['C']);
  viewstack.popView();
  expect(seenTitles()).toEqual(['A']);
});

test('a page without a bar leaves none that could be tapped', () => {
  push('A');
  push(new PageView({ state }));
  expect(seenTitles()).toEqual([]);
  expect(backButtons()).toEqual([]);

  viewstack.popView({ animated: true });
  expect(seenTitles()).toEqual(['A']);
  expect(backButtons()).toHaveLength(1);
});

test('a double tap on the back button goes back once, the next tap once more', () => {
  push('A');
  const { bar } = push('B') as TitledPage;
  push('C');
  const tapAfter = (time: number) => {
    vi.advanceTimersByTime(time);
    const [button] = backButtons();
    const { x: clientX, y: clientY } = button!.getBoundingClientRect();
    const event = new MouseEvent('click', { clientX, clientY, detail: 1, bubbles: true });
    // A native `timeStamp` is read-only and doesn't follow the advanced clock, so the property is
    // redefined on the event.
    Object.defineProperty(event, 'timeStamp', { value: performance.now() });
    button!.dispatchEvent(event);
  };
  tapAfter(1000);
  expect(bar.el.inert).toBe(false); // all else can be tapped at once
  // 200 ms after the first tap this one is ignored and two pages remain; the next, at 333 ms, pops
  // B.
  tapAfter(200);
  expect(viewstack.size()).toBe(2);
  tapAfter(133);
  expect(viewstack.size()).toBe(1);
});

test('a dialog over the pages leaves the bars alone', () => {
  push('A');
  push('B');
  const dialog = new ModalView({ viewstack });
  viewstack.pushView(dialog);
  expect(seenTitles()).toEqual(['B']);
  viewstack.popView(dialog);
  expect(seenTitles()).toEqual(['B']);
});

test('both bars follow the finger', () => {
  const below = push('A') as TitledPage;
  const top = push('B') as TitledPage;
  seenTitles();

  // At 70 the top bar's easing gives about 0.82, so its title stands 40 × (1 − 0.82) ≈ 7.2 % to
  // the right. The bar below gets 30 and is still far to the left.
  navigation.onSwipeBack(70, false);
  expect(top.bar.center.style.transform).toContain('(7.19');
  expect(below.bar.center.style.transform).toContain('(-3');

  navigation.onSwipeBack(100, true);
  expect(seenTitles()).toEqual(['B']);
});
