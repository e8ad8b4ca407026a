/*
 * Checks that a user is announced and kept only if the same shopper is still signed in when the
 * last answer arrives. The requests are held and answered one by one, so the test can sign the
 * shopper out between the first and the second.
 */
import { expect, test, vi } from 'vitest';
import { Cache, context, pubsub } from '#framework';
import type { HybrisAuth } from '../features/account/models/HybrisAuth';
import type { User } from '../features/account/models/User';
import { holdRequests } from '../framework/requestsFixture';
import { fetchUser } from './fetchUser';

const requests = holdRequests();

test.each([
  ['stays', ['eva@example.com', 'Eva']],
  ['leaves', []],
])('a shopper who %s while their data are on the way', async (action, expected) => {
  // fetchUser keeps a user that is already there, so one left by the previous case would hide the
  // result.
  delete context.user;
  requests.length = 0;
  context.cache = new Cache();
  context.auth = { userId: 'eva@example.com' } as HybrisAuth;
  const heard: unknown[] = [];
  pubsub.once('user:fetch', user => heard.push(user.id, user.get('firstName')));

  const ended = new Promise<void>(resolve =>
    fetchUser(context, 'eva@example.com', () => resolve()),
  );
  // A request may not have been sent yet, so this polls until the queue gives one, and takes it
  // out.
  const next = () => vi.waitUntil(() => requests.shift());
  (await next()).answer({ firstName: 'Eva' });
  const preferences = await next();
  if (action === 'leaves') context.auth.userId = undefined;
  preferences.answer({});
  await ended;
  expect(heard).toEqual(expected);
  // For the shopper who leaves, expected[0] is undefined, which means that no user was stored.
  expect((context.user as User | undefined)?.get('uid')).toBe(expected[0]);
  pubsub.off('user:fetch');
});
