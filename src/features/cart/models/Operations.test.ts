/*
 * Checks on a fake clock that operations run in turn, act for one shopper and fail on time. The
 * tests steer one shared account: isExpired decides whether a token must be renewed first, and
 * calling renew answers that request.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { env } from '#framework';
import type { HybrisAuth, TokenCallback } from '../../account/models/HybrisAuth';
import { Operations } from './Operations';

env.API_USER_ANONYMOUS = 'anonymous';

/** Answers the renewal of a token; unless called, the device is offline. */
let renew: () => void;
let isExpired: boolean;
const auth = {
  userId: 'eva',
  isLoggedIn: () => !isExpired,
  shouldRefreshToken: () => isExpired,
  getToken(callback: TokenCallback) {
    renew = () => {
      isExpired = false;
      callback(null, 'new');
    };
  },
} as HybrisAuth;
let operations: Operations;

beforeEach(() => {
  vi.useFakeTimers();
  auth.userId = 'eva';
  isExpired = true;
  operations = new Operations(auth);
});

afterEach(() => {
  vi.useRealTimers();
});

test('an operation acts to its end for the shopper whom the renewed token names', async () => {
  const users: string[] = [];
  const running = operations.run(async () => {
    users.push(operations.getUserId());
    isExpired = true;
    users.push(operations.getUserId());
  });
  expect(operations.getUserId()).toBe('anonymous');
  // Lets the queued operation get as far as getToken, which is what sets renew.
  await vi.advanceTimersByTimeAsync(1000);
  renew();
  await running;
  expect(users).toEqual(['eva', 'eva']);
});

test('offline all fail after the time of a request, and nothing is sent later', async () => {
  const work = vi.fn(async () => {});
  const ended: string[] = [];
  const begin = (name: string) => operations.run(work).catch(() => void ended.push(name));
  begin('first');
  await vi.advanceTimersByTimeAsync(1000);
  begin('second');
  // The first began at 0, so at 24,999 it has one millisecond left. It fails at 25,000, and the
  // second, whose time ran on while it queued, at 26,000.
  await vi.advanceTimersByTimeAsync(23_999);
  expect(ended).toEqual([]);
  await vi.advanceTimersByTimeAsync(1001);
  expect(ended).toEqual(['first', 'second']);
  // This token comes after the wait was given up: it starts no work, but the next run finds the
  // account valid.
  renew();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(work).not.toHaveBeenCalled();

  await operations.run(work);
  expect(work).toHaveBeenCalledOnce();
});

test('a step that never ends holds up the others for a while only', async () => {
  isExpired = false;
  const stuck = operations.run(() => operations.go(() => new Promise(() => {})));
  const next = operations.run(async () => 'done');
  // Attached before the clock moves, so that the rejection finds a handler.
  const failure = expect(stuck).rejects.toMatchObject({ statusText: 'timeout' });
  await vi.advanceTimersByTimeAsync(75_000);
  await failure;
  expect(await next).toBe('done');
});

test('whoever has left takes no further step', async () => {
  isExpired = false;
  const step = vi.fn(async () => {});
  const leaving = operations.run(async () => {
    // The operation still acts for eva, whom go no longer finds in the account.
    auth.userId = undefined;
    await operations.go(step);
  });
  await expect(leaving).rejects.toMatchObject({ statusText: 'abort' });
  expect(step).not.toHaveBeenCalled();
});
