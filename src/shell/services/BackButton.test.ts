/*
 * Presses the back key through document events and checks which stack gives way. Every test gets a
 * root stack with one view that must stay, a home tab with one page, and a platform that records
 * its calls instead of leaving the app. Time is faked, so the exit notice runs out only when a
 * test advances the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  BaseView,
  type Context,
  context,
  NavigationModalView,
  pubsub,
  State,
  ViewStack,
} from '#framework';
import { recordPlatform } from '#platform';
import { BackButton } from './BackButton';

let backButton: BackButton;
let calls: unknown[][];
let rootStack: ViewStack;
let homeStack: ViewStack;

beforeEach(() => {
  vi.useFakeTimers();
  calls = recordPlatform({ runtime: { platformId: 'android', onReady() {}, exit() {} } });
  rootStack = new ViewStack().pushView(new BaseView()).initStack();
  homeStack = new ViewStack().pushView(new BaseView());
  openTab('home', homeStack);
  Object.assign(context, {
    viewstack: rootStack,
    loadingScreen: { isVisible: () => false },
    page: { navigate: vi.fn() },
  });
  backButton = new BackButton();
});

afterEach(() => {
  // The constructor listens on the document, which all tests share: a handler left behind would
  // answer the next test's presses too.
  backButton.off();
  pubsub.off();
  recordPlatform({});
  vi.useRealTimers();
});

function openTab(name: string, viewstack: ViewStack) {
  const state = new State().set('viewstack', viewstack);
  context.tabs = { getActiveTabName: () => name, getActiveState: () => state } as Context['tabs'];
}

const pressBack = () => document.dispatchEvent(new Event('backbutton'));
const hasLeftApp = () => calls.some(([call]) => call === 'runtime.exit');

// The first press sets a flag that its timer clears at 3500 ms, so the second press only asks
// again. The third comes 3499 ms after that, while the flag still stands, and leaves.
test('the home page asks for a second press within 3.5 s before it leaves the app', () => {
  const notices: unknown[] = [];
  pubsub.on('notify', text => notices.push(text));
  pressBack();
  vi.advanceTimersByTime(3500);
  pressBack();
  expect(notices).toEqual(['Premi di nuovo per uscire', 'Premi di nuovo per uscire']);
  expect(hasLeftApp()).toBe(false);

  vi.advanceTimersByTime(3499);
  pressBack();
  expect(hasLeftApp()).toBe(true);
});

// The first press leaves the exit flag set, as no time passes here. The tab's name is checked
// before that flag, so the cart's last page leads home instead of out of the app.
test('a tab goes back page by page, then to the home tab, which has just asked for a second press', () => {
  pressBack();
  const cartStack = new ViewStack().pushView(new BaseView()).pushView(new BaseView());
  openTab('cart', cartStack);
  pressBack();
  expect(cartStack.size()).toBe(1);
  expect(context.page.navigate).not.toHaveBeenCalled();
  pressBack();
  expect(context.page.navigate).toHaveBeenCalledWith('home', { trigger: true });
  expect(hasLeftApp()).toBe(false);
});

test('a dialog goes before the pages of the tab, and its own pages before the dialog', () => {
  homeStack.pushView(new BaseView());
  const dialog = new NavigationModalView();
  rootStack.pushView(dialog);
  const pages = dialog.getSubView<ViewStack>('viewstack')!;
  pages.pushView(new BaseView()).pushView(new BaseView());

  // The dialog's own stack goes from 2 pages to 1. At 1 it has nothing more to give, so the next
  // press pops the dialog itself.
  pressBack();
  expect([pages.size(), rootStack.size(), homeStack.size()]).toEqual([1, 2, 2]);
  pressBack();
  expect([rootStack.size(), homeStack.size()]).toEqual([1, 2]);
});

test('what lies over the whole app goes before anything below it', () => {
  homeStack.pushView(new BaseView());
  // This layer has a base size of 0, so even its only view goes, whereas a tab keeps its first
  // page.
  backButton.layer = new ViewStack().pushView(new BaseView());
  pressBack();
  expect([backButton.layer.size(), homeStack.size()]).toEqual([0, 2]);
});

test('a sheet closes before the page on which it is open', () => {
  // True stands for a sheet that was open and has now closed, which uses up the press. False lets
  // the next one pop the page.
  const closeTop = vi.fn().mockReturnValueOnce(true).mockReturnValue(false);
  homeStack.pushView(Object.assign(new BaseView(), { closeTop }));
  pressBack();
  expect(homeStack.size()).toBe(2);
  pressBack();
  expect(homeStack.size()).toBe(1);
});

test('a dialog without which the app cannot go on stays, and the app closes', () => {
  rootStack.baseSize = undefined; // it may open while the app starts
  // This flag is looked at before the base size, so the key works even during the start.
  rootStack.pushView(Object.assign(new BaseView(), { leavesAppOnBack: true }));
  pressBack();
  expect(rootStack.size()).toBe(2);
  expect(hasLeftApp()).toBe(true);
});

test.each([
  ['the app starts', () => (rootStack.baseSize = undefined)],
  ['the loading overlay shows', () => (context.loadingScreen.isVisible = () => true)],
  [
    'the barcode scanner is open',
    () => rootStack.getView()!.el.classList.add('background-barcode-scanner-modal'),
  ],
])('nothing happens while %s', (_case, prepare) => {
  // Gives a press something to pop if it got through. It must come before the preparation, which
  // marks the top view in the scanner's case.
  rootStack.pushView(new BaseView());
  prepare();
  pressBack();
  pressBack();
  expect(rootStack.size()).toBe(2);
  expect(hasLeftApp()).toBe(false);
});
