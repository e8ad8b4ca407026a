import { expect, test, vi } from 'vitest';
import { User } from '../account/models/User';
import type { Cart } from '../cart/models/Cart';
import { Cache, type Context, context, pubsub, ViewStack, WithEvents } from '../framework';
import { recordPlatform } from '../platform';
import { report } from '../shell';
import { advertisingTrackers, identityKeepers, trackers, wireTrackers } from './trackers';
import { wireEvents } from './wiring';

// Registered once for the whole run, as in the app.
let touchStatusBar = () => {};
recordPlatform({
  statusBar: {
    onTap(listener) {
      touchStatusBar = listener;
    },
  },
});
const loadingScreen = { isVisible: () => false, show: vi.fn(), hide: vi.fn() };
const auth = new WithEvents();
const viewstack = new ViewStack();
/** What happens to the cart. */
const cartCalls: string[] = [];
const listenAs = (name: string) => (done?: () => void) => {
  cartCalls.push(name);
  done?.();
};
const cart = {
  clear: listenAs('clear'),
  retrieveOrCreateRemoteCart: listenAs('read'),
  migrateCartFromAnonymousToLoggedUser: listenAs('merge'),
} as Partial<Cart>;
const cache = new Cache();
Object.assign(context, { auth, cache, cart, loadingScreen, viewstack } as unknown as Context);
wireEvents(context, () => {});
wireTrackers(context, () => {});

const user = new User({
  uid: 'giulia@example.com',
  email: 'giulia@example.com',
  customerId: '7',
});
const digest = '654bd49998ffa4a1c26d4842450212c9';

function setConsent(C0004: number) {
  context.onetrustConsents = { C0004 };
  document.dispatchEvent(new Event('change:C0004'));
}

test('what the device and the sign-in tell reaches the whole app', async () => {
  const heard: unknown[][] = [];
  for (const name of ['login', 'logout', 'resume', 'pause', 'status:tap'] as const) {
    pubsub.on(name, (...args: unknown[]) => heard.push([name, ...args]));
  }
  auth.trigger('login', new Error('The user could not be loaded'), 'token', 'giulia', 'google');
  auth.trigger('logout', user);
  document.dispatchEvent(new Event('pause'));
  document.dispatchEvent(new Event('resume'));
  touchStatusBar();
  expect(heard).toEqual([
    ['login', 'giulia', 'google'],
    ['logout', user],
    ['pause'],
    ['resume'],
    ['status:tap'],
  ]);
  expect(loadingScreen.show).toHaveBeenCalled();
  await vi.waitFor(() => expect(cartCalls).toEqual(['clear', 'read', 'read', 'merge']));
  await vi.waitFor(() => expect(loadingScreen.hide).toHaveBeenCalled());
});

test('a sign-in with Apple that has run out asks for a new one', () => {
  auth.trigger('expired');
  expect(viewstack.getView()!.el.className).toContain('message-logout-apple');
});

test.each([
  [1, ['analytics', 'hits', 'app events', 'social', 'push']],
  [0, ['analytics', 'hits', 'app events']],
  [-1, ['analytics', 'hits', 'app events']],
])('with the consent to advertising at %i an event reaches %j', (consent, expected) => {
  const heard: string[] = [];
  const listenAs = (name: string) => () => void heard.push(name);
  trackers.splice(0, 3, listenAs('analytics'), listenAs('hits'), listenAs('app events'));
  advertisingTrackers.splice(0, 2, listenAs('social'), listenAs('push'));
  setConsent(consent);
  report('openUrl', { url: 'home' });
  expect(heard).toEqual(expected);
});

test('trackers know the shopper by digests, and only with the consent to advertising', async () => {
  const keeper = vi.fn();
  identityKeepers.push(keeper);
  setConsent(0);
  context.user = user;
  pubsub.trigger('user:fetch', user);
  expect(keeper).toHaveBeenLastCalledWith(undefined);

  setConsent(1);
  await vi.waitFor(() =>
    expect(keeper).toHaveBeenLastCalledWith({ id: digest, email: digest, customerId: '7' }),
  );

  setConsent(1);
  delete context.user;
  pubsub.trigger('logout', user);
  await new Promise(resolve => setTimeout(resolve));
  expect(keeper).toHaveBeenLastCalledWith(undefined);
});
