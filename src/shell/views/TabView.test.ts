/*
 * Runs a real TabView in a browser page whose clock stands still until a test moves it. Setup puts
 * a new cart and a mocked `navigate` into the shared context, gives all five tabs the same kind of
 * first page and opens the home tab. The tests then tap toolbar buttons, publish events or change
 * the cart, and read the outcome from the DOM and from the active tab's own viewstack. Work that
 * waits for a timer shows up only after the clock is advanced, which is why the helpers do so
 * before anything is checked.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import {
  BaseView,
  type Context,
  context,
  Events,
  ModalView,
  Model,
  OsBarView,
  PageView,
  pubsub,
  type TabAction,
  ViewStack,
} from '#framework';
import { screens } from '../screens';
import { TabView } from './TabView';

const navigate = vi.fn();
let cart: Model;
let tabs: TabView;

class RootPage extends PageView {
  onNavigate = vi.fn();
}

class Picture extends BaseView {
  setModel(user?: Model) {
    this.el.textContent = user?.get('firstName');
  }
}

/**
 * One action serves all five tabs because it looks up the active state when it is called, so the
 * tab being opened must already be the active one. `done` is called in the same turn, after the
 * page is on the stack.
 */
const openRootPage: TabAction = (_context, _options, done) => {
  const state = tabs.getActiveState()!;
  state.get('viewstack')!.pushView(new RootPage({ state, animated: false }));
  done?.();
};

beforeEach(() => {
  vi.useFakeTimers();
  cart = new Model();
  // Has to come before `new TabView`, whose constructor takes the cart from the context and starts
  // to follow it.
  Object.assign(context, { cart, page: { navigate } as Partial<Context['page']> });
  screens.createUserPicture = async () => new Picture();
  tabs = new TabView({
    tabRoots: {
      home: openRootPage,
      store: openRootPage,
      search: openRootPage,
      cart: openRootPage,
      user: openRootPage,
    },
  });
  // `checkVisibility()` is false for an element outside the document, so the frame is attached
  // before anything is tested.
  document.body.replaceChildren(tabs.el);
  tabs.render();
  tabs.navigate('home');
  vi.advanceTimersByTime(1000);
});

afterEach(() => {
  // `pubsub` outlives a test; listeners left on it would let an earlier TabView react to the next
  // test's events.
  pubsub.off();
  navigate.mockClear();
  vi.useRealTimers();
});

/**
 * Matches the whole label, so "Carrello" finds the cart's button only while the cart is empty:
 * with 7 products the label is "Carrello 7".
 */
function tap(label: string) {
  tabs.el.querySelector<HTMLElement>(`[aria-label="${label}"]`)!.click();
  vi.advanceTimersByTime(100);
}

/**
 * Follows the active tab: after a tap on another one, the same call gives a different stack.
 */
const getPages = () => tabs.getActiveState()!.get('viewstack')!;

class DetailPage extends PageView {
  bar = new OsBarView({ state: this.state, left: 'Indietro' });

  getNavigationBar() {
    return this.bar;
  }
}

function openPage() {
  const page = new DetailPage({ state: tabs.getActiveState() });
  getPages().pushView(page);
  return page;
}

test('each tab keeps its pages while another one is shown', () => {
  const page = openPage();
  tap('Cerca');
  // The page stays on its stack; it is out of sight because the container of its tab is hidden.
  expect(page.el.checkVisibility()).toBe(false);
  expect(tabs.el.querySelector('[aria-current="page"]')!.ariaLabel).toBe('Cerca');
  expect(navigate).toHaveBeenLastCalledWith('search');

  tap('Home');
  expect(getPages().getView()).toBe(page);
  expect(page.el.checkVisibility()).toBe(true);
});

test('a page may take the room of the tabs, until another one is in sight', () => {
  class FullPage extends DetailPage {
    get hidesTabs() {
      return true;
    }
  }
  const state = tabs.getActiveState();
  getPages().pushView(new FullPage({ state }));
  // Half a second lets the change of page settle before the toolbar is looked at.
  const hasTabs = () => {
    vi.advanceTimersByTime(500);
    return tabs.el.querySelector('nav')!.checkVisibility();
  };
  expect(hasTabs()).toBe(false);
  tabs.navigate('cart');
  expect(hasTabs()).toBe(true);
  tabs.navigate('home');
  expect(hasTabs()).toBe(false);
  openPage();
  expect(hasTabs()).toBe(true);
  // Were the full page merely uncovered here, it would take the room of the tabs again; the
  // expected result shows that it does not.
  getPages().clearStack(1);
  expect(hasTabs()).toBe(true);
});

test('a tap on the active tab leads back to its first page', () => {
  const onClear = vi.fn();
  tabs.getActiveState()!.on('clearStack', onClear);
  const root = getPages().getView();
  openPage();
  // Forgets the calls made so far, so that the last check speaks of the tap alone.
  navigate.mockClear();

  tap('Home');
  expect(getPages().getView()).toBe(root);
  expect(onClear).toHaveBeenCalledOnce();
  expect(navigate).not.toHaveBeenCalled();
});

test('the pages of a tab hear when the shopper comes back to it', () => {
  const onReopen = vi.fn();
  tabs.getActiveState()!.on('reopened', onReopen);
  // Home is already active here, so this tap is no return and must not trigger "reopened"; only
  // the tap after the visit to the cart does.
  tap('Home');
  tap('Carrello');
  expect(onReopen).not.toHaveBeenCalled();
  tap('Home');
  expect(onReopen).toHaveBeenCalledOnce();
});

test('the tab of the cart shows the cart, whatever was opened from it', () => {
  tap('Carrello');
  const root = getPages().getView() as RootPage;
  openPage();
  tap('Home');
  tap('Carrello');
  expect(getPages().getView()).toBe(root);
  // One call for each of the two visits to the cart; the second also had to remove the page opened
  // on top.
  expect(root.onNavigate).toHaveBeenCalledTimes(2);
});

test('tabs that begin anew keep no page', () => {
  const pages = [openPage()];
  tap('Cerca');
  pages.push(openPage());
  // Collected before the restart, while the stacks still hold them: the two opened pages and the
  // first pages of the search and home tabs.
  const before = [
    ...pages,
    getPages().getViewAtIndex(0),
    tabs.states.home!.get('viewstack')!.getViewAtIndex(0),
  ];
  tabs.restart();
  vi.advanceTimersByTime(100);
  expect(before.filter(page => page!.el.isConnected)).toEqual([]);
  expect((getPages().getView() as RootPage).onNavigate).toHaveBeenCalledOnce();
  tap('Home');
  expect(getPages().size()).toBe(1);
});

test('a first page that comes after its tab was left is greeted on the next visit', () => {
  const state = tabs.states.store!;
  const root = new RootPage({ state, animated: false });
  // Stands for a tab whose first page is slow: nothing is pushed until the test calls it, by which
  // time Home is active again.
  let deliver = () => {};
  const tabAction: TabAction = (_context, _options, done) => {
    deliver = () => {
      // Uses the page's own stack, since `getPages()` would now give that of Home.
      root.viewstack.pushView(root);
      done?.();
    };
  };
  state.set({ tabAction });
  tap('Negozi');
  tap('Home');
  deliver();
  vi.advanceTimersByTime(100);
  expect(root.onNavigate).not.toHaveBeenCalled();
  tap('Negozi');
  expect(root.onNavigate).toHaveBeenCalledOnce();
});

test('a dialog that goes leaves the page below in its place', () => {
  const move = vi.spyOn(openPage(), 'move');
  const stack = new ViewStack().pushView(tabs).pushView(new ModalView());
  // Drops the moves caused by opening the page and stacking the dialog, leaving only those of
  // `popView` to count.
  move.mockClear();
  stack.popView({ animated: true });
  expect(move).not.toHaveBeenCalled();
});

// The three flags belong to the widths 390, 844 and 390. The profile shows both pages side by side
// at 844, so there the first page is usable and no way back is needed; in the stores' tab the page
// covers the first one at every width.
test.each([
  ['Profilo', [true, false, true]],
  ['Negozi', [true, true, true]],
])('%s: a page leads back to the first one wherever it covers it', async (tab, covers) => {
  tap(tab);
  const root = getPages().getView()!;
  const { bar } = openPage();
  // Without this option `checkVisibility()` would also count an element with `visibility: hidden`
  // as visible.
  const hasWayBack = () => bar.left.checkVisibility({ visibilityProperty: true });
  for (const [index, width] of [390, 844, 390].entries()) {
    await page.viewport(width, 700);
    const isCovering = covers[index];
    // With fake timers on, `vi.waitFor` advances the clock itself between its attempts.
    await vi.waitFor(() => expect([root.el.inert, hasWayBack()]).toEqual([isCovering, isCovering]));
  }
});

test('a route gives the page of its tab a status', () => {
  context.params = ['list', null];
  tabs.navigate('search', { changeStatus: true });
  // The status is not there after 400 ms but is after 600 ms, so the page has had time to come up
  // first.
  vi.advanceTimersByTime(400);
  expect(getPages().getView()!.status).toBeUndefined();
  vi.advanceTimersByTime(200);
  expect(getPages().getView()!.status).toBe('list');
});

test('badge and name of its tab tell how many products are in the cart', () => {
  // The cases are a plain number, one above 99, which is still written in full, and zero, which
  // hides the badge and leaves the name bare.
  const badges = [7, 120, 0].map(productEntryNumber => {
    cart.set({ productEntryNumber });
    vi.advanceTimersByTime(100);
    const badge = tabs.el.querySelector<HTMLElement>('.js-tab-bar-toolbar-cart-count')!;
    return [badge.textContent, badge.checkVisibility(), badge.parentElement!.ariaLabel];
  });
  expect(badges).toEqual([
    ['7', true, 'Carrello 7'],
    ['120', true, 'Carrello 120'],
    ['0', false, 'Carrello'],
  ]);
});

test('a signed-in user has a picture in place of the icon', async () => {
  // These events belong to a feature: the shell has no types for them.
  const publish = (event: string) => Events.trigger.call(pubsub, event, user);
  const user = new Model({ firstName: 'Ada' });
  const getPicture = async () => {
    // The picture is created behind a promise; the async variant lets promise callbacks run as
    // well as timers.
    await vi.advanceTimersByTimeAsync(100);
    return tabs.el.querySelector('.js-avatar-wrapper')?.textContent;
  };
  publish('user:fetch');
  expect(await getPicture()).toBe('Ada');
  publish('logout');
  expect(await getPicture()).toBeUndefined();
  expect(tabs.el.querySelector('.icon-user')).not.toBeNull();
});
