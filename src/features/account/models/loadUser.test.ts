import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Cache, context, type Page, pubsub } from '#framework';
import { holdRequests } from '../../../framework/requestsFixture';
import type { HybrisAuth } from './HybrisAuth';
import {
  beginLoadingUser,
  fetchOrders,
  fetchOrdersMiddleware,
  loadUser,
  waitForUser,
} from './loadUser';
import { User } from './User';

const requests = holdRequests();
const next = () => vi.waitUntil(() => requests.shift());

const auth = {
  userId: 'eva@example.com',
  isLoggedIn: vi.fn(),
  shouldRefreshToken: vi.fn(() => false),
  logout: vi.fn(() => localStorage.setItem('left', 'yes')),
};
const redirect = vi.fn();
const onLogout = vi.fn();

beforeEach(() => {
  context.cache = new Cache();
  context.auth = auth as unknown as HybrisAuth;
  context.page = { redirect } as unknown as Page;
  auth.isLoggedIn.mockReturnValue(true);
  pubsub.on('logout', onLogout);
});

afterEach(() => {
  vi.useRealTimers();
  vi.clearAllMocks();
  pubsub.off('logout', onLogout);
  localStorage.clear();
  delete context.user;
});

test.each([
  [{ errors: [{ type: 'ForbiddenError' }] }, 'Il tuo account è sospeso'],
  [
    { errors: [{ type: 'UnknownError' }, { type: 'PswForcedResetError' }] },
    'devi scegliere una nuova password',
  ],
  [{ errors: [{ type: 'UnknownError' }] }, ''],
  ['out of order', ''],
])('a profile refused with %j ends the run, and the next one tells: %s', async (body, reason) => {
  const isForced = reason !== '';
  localStorage.setItem('cart:guid', '7');
  const ended = vi.fn();
  loadUser(context, 'eva@example.com', ended);
  (await next()).answer(body, 403);
  const user = expect.any(User);
  expect(ended).toHaveBeenCalledWith(expect.objectContaining({ status: 403 }), user);
  expect(auth.logout).toHaveBeenCalledTimes(isForced ? 1 : 0);
  expect(onLogout.mock.calls).toEqual(isForced ? [[user]] : []);
  expect(redirect).toHaveBeenCalledTimes(isForced ? 1 : 0);
  const note = { left: 'yes', 'signOut:reason': expect.stringContaining(reason) };
  expect({ ...localStorage }).toEqual(isForced ? note : { 'cart:guid': '7' });
});

test('a guest who is refused at the sign-in keeps what is theirs', async () => {
  localStorage.setItem('cart:guid', '7');
  context.auth = { ...auth, isSigningIn: true } as unknown as HybrisAuth;
  const ended = vi.fn();
  loadUser(context, 'eva@example.com', ended);
  (await next()).answer({ errors: [{ type: 'ForbiddenError' }] }, 403);
  expect(ended).toHaveBeenCalledWith(expect.objectContaining({ status: 403 }), expect.any(User));
  expect(auth.logout).toHaveBeenCalledOnce();
  expect(redirect).not.toHaveBeenCalled();
  expect(localStorage.getItem('cart:guid')).toBe('7');
});

test('nothing is read for a shopper whose session has ended meanwhile', async () => {
  localStorage.setItem('cart:guid', '7');
  const ended = vi.fn();
  loadUser(context, 'ada@example.com', ended);
  await vi.waitUntil(() => ended.mock.calls.length);
  expect(ended).toHaveBeenCalledWith(expect.objectContaining({ status: 401 }));
  expect(requests).toEqual([]);
  expect(localStorage.getItem('cart:guid')).toBe('7');
});

test('a route waits for the load that the start has begun, and the next one tries again', async () => {
  const loads: (() => void)[] = [];
  context.auth.fetchUser = done => loads.push(done);
  const onward = vi.fn();
  beginLoadingUser(context, onward);
  expect(onward).toHaveBeenCalledOnce();
  const waiting = waitForUser(context, onward);
  expect([loads.length, onward.mock.calls.length]).toEqual([1, 1]);
  loads[0]!();
  await waiting;
  expect(onward).toHaveBeenCalledTimes(2);

  await Promise.resolve();
  vi.useFakeTimers();
  waitForUser(context, onward);
  expect(loads).toHaveLength(2);
  await vi.advanceTimersByTimeAsync(10_000); // without a connection there may be no answer
  expect(onward).toHaveBeenCalledTimes(3);
  loads[1]!();
});

test('the orders are read once in ten minutes, unless somebody insists', () => {
  vi.useFakeTimers();
  context.user = new User({ uid: 'eva@example.com' });
  const countReads = () => requests.splice(0).length;

  fetchOrdersMiddleware(context, () => {});
  fetchOrders();
  vi.advanceTimersByTime(9999);
  expect(countReads()).toBe(0);
  vi.advanceTimersByTime(1);
  expect(countReads()).toBe(1);

  fetchOrders({ cache: false, delay: 10 });
  fetchOrders({ cache: false });
  vi.advanceTimersByTime(10);
  expect(countReads()).toBe(1);

  vi.advanceTimersByTime(600_001);
  auth.isLoggedIn.mockReturnValue(false);
  const ended = vi.fn();
  fetchOrders(ended);
  vi.advanceTimersByTime(0);
  expect([countReads(), ended.mock.calls]).toEqual([0, [[]]]);

  // Only who asks for them renews a token that has run out.
  auth.shouldRefreshToken.mockReturnValueOnce(true).mockReturnValueOnce(true);
  fetchOrders({ cache: false });
  vi.advanceTimersByTime(0);
  expect(countReads()).toBe(1);
});
