/*
 * Tests the profile menu on a real view stack, with the session, the sign-in and the loading of
 * the first area under the test's control. A tapped row passes through three steps: the sign-in is
 * asked for, the area's code is loaded, and `open` is called with the state and the user. Tests
 * break in between these steps to prove that nothing opens for someone who has left or lost the
 * session.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Cache, type Context, context, device, pubsub, State, ViewStack } from '#framework';
import {
  AppNavigationView,
  Fingerprint,
  loadConfiguration,
  type SignInAnswer,
  screens,
} from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { User } from '../../account/models/User';
import { areas } from '../controllers/areas';
import { UserMenuPage } from './UserMenuPage';

holdRequests();
const open = vi.fn();
const navigate = vi.fn();
/**
 * The faked `auth` reads it at each call, so a test can end the session halfway.
 */
let isLoggedIn: boolean;
/**
 * The callback of the latest sign-in request. Nothing goes on until a test calls it.
 */
let answerSignIn: SignInAnswer;
let menu: UserMenuPage;
let viewstack: ViewStack;

beforeEach(() => {
  // Only the date stands still. Timers stay real, which the waiting in these tests relies on.
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.clearAllMocks();
  loadConfiguration();
  isLoggedIn = false;
  Object.assign(context, {
    auth: { isLoggedIn: () => isLoggedIn, shouldRefreshToken: () => false },
    cache: new Cache(),
    fingerprint: new Fingerprint(),
    page: { navigate },
  } as object as Context);
  screens.requestSignIn = (_options, callback) => {
    answerSignIn = callback;
    return undefined;
  };
  vi.spyOn(areas[0]!, 'load').mockResolvedValue(open);
  viewstack = new ViewStack({ className: 'viewstack' });
  const state = new State({ viewstack });
  const navigation = new AppNavigationView({ state });
  state.set({ navigation });
  document.body.replaceChildren(navigation.render().el, viewstack.el);
  menu = new UserMenuPage({ state, animated: false });
  viewstack.pushView(menu);
});

afterEach(() => {
  viewstack.destroy();
  // Drops the listeners of the old menu and of the test itself, so that the next test's events
  // don't reach them.
  pubsub.off();
  delete context.user;
  vi.restoreAllMocks();
  vi.useRealTimers();
});

/**
 * Moves the date on, since the menu ignores a second quick tap on the same row and the date would
 * otherwise not advance by itself.
 */
function tap(name: string) {
  vi.advanceTimersByTime(500);
  return page.getByRole('button', { name, exact: true }).click();
}

/**
 * The session and the user must be in place before 'login' is triggered: the menu then renders and
 * looks at the date of birth. The default profile has one, so no dialog gets in the way.
 */
function signIn(profile: object = { birthDate: '1985-12-10' }) {
  isLoggedIn = true;
  context.user = new User({ uid: 'eva@example.com', firstName: 'Eva', ...profile });
  pubsub.trigger('login', 'eva@example.com');
  answerSignIn(true, false);
}

test('an area opens once the shopper has signed in, for that shopper', async () => {
  await tap('I miei ordini');
  // A sign-in that was given up must leave the row usable, as the second tap shows.
  answerSignIn(false, false);
  expect(open).not.toHaveBeenCalled();

  await tap('I miei ordini');
  signIn();
  await vi.waitFor(() => expect(open).toHaveBeenCalledWith(menu.state, context.user));
  expect(navigate).toHaveBeenLastCalledWith('user/orders');
  await expect.element(page.getByRole('heading')).toHaveTextContent('Eva');
  await expect.element(page.getByText('My Zelvaro')).toBeVisible();

  isLoggedIn = false;
  delete context.user;
  pubsub.trigger('logout');
  await expect.element(page.getByRole('button', { name: 'ACCEDI' })).toBeVisible();
  await expect.element(page.getByText('Eva')).not.toBeInTheDocument();
});

test.each(['signed out', 'elsewhere'])(
  'a row opens nothing for whoever is %s when its code comes',
  async place => {
    // The change happens while the code is loading, after the sign-in has succeeded. 'clearStack'
    // empties `activeView`; the other case fails the menu's second look at the session.
    const load = vi.spyOn(areas[0]!, 'load').mockImplementation(async () => {
      if (place === 'elsewhere') menu.state!.trigger('clearStack');
      else isLoggedIn = false;
      return open;
    });
    await tap('I miei ordini');
    signIn();
    await vi.waitFor(() => expect(load).toHaveResolved());
    expect(open).not.toHaveBeenCalled();
  },
);

test('a row opens nothing for whose session has ended, who has heard of that', async () => {
  isLoggedIn = true;
  // Renewing the token ends the session and reports an error to the callback, which the menu
  // passes over in silence.
  const getToken = vi.fn((callback: (error: Error) => void) => {
    isLoggedIn = false;
    callback(new Error('La tua sessione è scaduta'));
  });
  Object.assign(context.auth, { shouldRefreshToken: () => isLoggedIn, getToken });
  const onError = vi.fn();
  pubsub.on('error', onError);
  await tap('I miei ordini');
  answerSignIn(true, true);
  await vi.waitFor(() => expect(getToken).toHaveBeenCalled());
  // Lets pending promises finish first; otherwise the empty lists would prove nothing.
  await new Promise(resolve => setTimeout(resolve));
  expect([open, onError].map(({ mock }) => mock.calls)).toEqual([[], []]);
});

test('on a tablet another row takes the place of the open page, unless it opens a dialog', async () => {
  vi.spyOn(device, 'isTablet').mockReturnValue(true);
  await tap('Password dimenticata');
  // A dialog doesn't become the `activeView`, so the same name opens twice and the page beneath it
  // stays.
  for (const _time of [1, 2]) menu.openService({ name: 'Cookie', isDialog: true, open });
  expect(open).toHaveBeenCalledTimes(2);
  expect(viewstack.size()).toBe(2);
  // Back to the menu alone, even before the sign-in is answered.
  menu.openPageFromAction('orders');
  expect(viewstack.size()).toBe(1);
});

// The missing date is noticed at 'login', whichever row led to the sign-in.
test('a shopper without a date of birth is asked for it', async () => {
  menu.openPageFromAction('login');
  signIn({ birthDate: null });
  await expect.element(page.getByLabelText('Data di nascita')).toBeVisible();
});

test('an address opens what it names, or else only shows the menu', () => {
  for (const status of ['wishlist', 'nowhere', 'card']) {
    vi.advanceTimersByTime(500);
    // Emptied in each round, so that a callback found afterwards comes from this address.
    // 'wishlist' and 'card' ask for a sign-in; 'nowhere' matches nothing but is still navigated
    // to.
    answerSignIn = undefined!;
    menu.changeStatus(status);
    expect(navigate).toHaveBeenLastCalledWith(`user/${status}`);
    expect(answerSignIn === undefined).toBe(status === 'nowhere');
  }
});
