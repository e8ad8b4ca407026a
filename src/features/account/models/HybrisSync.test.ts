/*
 * Sends models' requests through an injected HybrisSync and answers them by hand, to pin down
 * which token an address carries and what happens when a token is refused, renewed or outlived by
 * a sign-out. Context, network and sync serve all the tests, while the request list, the logout
 * spy and the auth object start afresh before each one. A test sets up a session or leaves it
 * anonymous, starts its requests, then takes them off the list to answer them. A read that waits
 * for a token joins the list only after the token request has been answered.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { AppModel, Cache, type Context, calledOff, Network } from '#framework';
import { holdRequests } from '../../../framework/requestsFixture';
import { HybrisAuth } from './HybrisAuth';
import { HybrisSync } from './HybrisSync';

const requests = holdRequests();
const context = { cache: new Cache() } as Context;
context.network = new Network(context);
/**
 * inject replaces Backbone.sync itself, so the models below need no wiring. The instance reads
 * context.auth at each request, which is why beforeEach may swap that object.
 */
const sync = new HybrisSync(context).inject();
sync.customParams.app_version = '4.0.33';

const onLogout = vi.fn();
const tomorrow = new Date(Date.now() + 86_400_000);
const yesterday = new Date(Date.now() - 86_400_000);

/**
 * The address already has a question mark, so the query must be joined with "&". The access_token
 * given here must lose against that of the session.
 */
class Store extends AppModel {
  url() {
    return '/stores?near=Milano';
  }
  params = () => ({ fields: 'FULL', access_token: 'mine' });
}

class Item extends AppModel {
  url() {
    return '/items';
  }
}

beforeEach(() => {
  // Emptied in place: the fixture and the tests share this one array.
  requests.length = 0;
  onLogout.mockClear();
  context.online = true;
  context.auth = new HybrisAuth(context, {
    clientId: 'app',
    secret: 'secret',
    tokenUrl: '/token?site=zel',
    socialRegistrationUrl: '/registration?site=zel',
    // Answers at once with the id as the user, so no request for a profile gets into the list.
    fetchUser: (_context, userId, done) => done(null, userId),
  });
  context.auth.on('logout', onLogout);
});

/**
 * Writes the session straight into auth, without a token request. The expiry decides what comes
 * next: with tomorrow "old" is sent as it is, with yesterday it is first renewed by means of
 * "renew".
 */
function signIn(authTokenExpiresIn: Date) {
  Object.assign(context.auth, {
    userId: 'giulia@example.com',
    authToken: 'old',
    refreshToken: 'renew',
    loginType: 'HYBRIS',
    authTokenExpiresIn,
  });
}

/** Answers the token request that has left, and hands it over. */
function answerToken(access_token: string) {
  // The token request must be the oldest in the list. It is taken off before it is answered,
  // because the answer sends the waiting reads, which then stand in the list alone.
  const request = requests.shift()!;
  request.answer({ access_token, refresh_token: 'renew again', expires_in: 60_000 });
  return request;
}

function listUrls() {
  return requests.map(({ url }) => url);
}

test('an address carries the parameters of app, model and call, and the token', () => {
  signIn(tomorrow);
  new Store().fetch({ params: { fields: 'BASIC', codes: ['A 1', 'B2'] } });
  // A key keeps the place where it first came up and takes the last value. So fields stays second
  // but turns from FULL into BASIC, access_token turns from "mine" into "old", and codes, which
  // only the call has, comes last.
  expect(listUrls()).toEqual([
    '/stores?near=Milano&app_version=4.0.33&fields=BASIC&access_token=old' +
      '&codes%5B%5D=A%201&codes%5B%5D=B2',
  ]);
});

test('requests to other places go out as they are', () => {
  new Store().fetch({ hybris: false });
  // An empty object will do, since sync only asks whether localStorage is truthy.
  Object.assign(new Store(), { localStorage: {} }).fetch();
  expect(listUrls()).toEqual(['/stores?near=Milano', '/stores?near=Milano']);
});

test('reads that need an anonymous token share one, and a newer read still aborts an older', () => {
  const [older, newer, other] = [vi.fn(), vi.fn(), vi.fn()];
  // The token has to reach the reads in the order in which they asked: the other way round, older
  // would replace newer under their common network name. The third read has no such name and
  // competes with neither.
  new Item().fetch({ network: 'items', success: older });
  new Item().fetch({ network: 'items', success: newer });
  new Item().fetch({ success: other });
  expect(answerToken('anonymous').data).toContain('grant_type=client_credentials');

  for (const request of requests) request.answer({});
  expect(older).not.toHaveBeenCalled();
  expect(newer).toHaveBeenCalledOnce();
  expect(other).toHaveBeenCalledOnce();
});

test("a read that can't even start leaves the others alone", () => {
  const report = vi.spyOn(window, 'reportError').mockImplementation(() => {});
  // The address is worked out only when the token is there, so this throws inside the token
  // callback, while the next read waits for the same token.
  new AppModel().fetch(); // has no address
  new Item().fetch();
  answerToken('anonymous');
  expect(listUrls()).toEqual(['/items?app_version=4.0.33&access_token=anonymous']);
  expect(report).toHaveBeenCalledOnce();
});

test.each([
  [200, 'succeeds'],
  [401, 'fails'],
])('a refused anonymous token is replaced once; after another %i the read %s', (status, end) => {
  const onEnd = vi.fn();
  new Item().fetch({ success: () => onEnd('succeeds'), error: () => onEnd('fails') });
  answerToken('stale');
  // Makes sync forget "stale" and send the read once more, marked as repeated, which first asks
  // for another token.
  requests.shift()!.answer(undefined, 401);
  answerToken('fresh');
  expect(listUrls()).toEqual(['/items?app_version=4.0.33&access_token=fresh']);
  // A 401 here is the second refusal. The read is already marked as repeated, so the failure goes
  // to its error handler and no third token is asked for.
  requests.shift()!.answer({}, status);
  expect(onEnd.mock.calls).toEqual([[end]]);
  expect(onLogout).not.toHaveBeenCalled();
  expect(requests).toEqual([]);
});

test('a refused user token signs the user out, before the reads hear of it', () => {
  signIn(tomorrow);
  const error = vi.fn(() => expect(context.auth.isLoggedIn()).toBe(false));
  new Item().fetch({ error });
  new Item().fetch({ error });
  // Both reads carried the same token: each must hear of its failure, but the session may end only
  // once.
  for (const request of requests.splice(0)) request.answer(undefined, 401);
  expect(error).toHaveBeenCalledTimes(2);
  expect(onLogout).toHaveBeenCalledOnce();
});

test('what was read for a shopper counts for nothing after the sign-out', () => {
  signIn(tomorrow);
  const onEnd = vi.fn();
  const read = (url: string) => {
    const error = (_item: unknown, failure: unknown) => onEnd(failure);
    new Item().fetch({ url, success: () => onEnd('read'), error });
  };
  // Counts as the shopper's own because it contains the user id as encodeSegment writes it,
  // between slashes. The other two addresses don't, so their answers stay valid after the
  // sign-out.
  const own = '/users/giulia@example.com/profile';
  for (const url of [own, own, '/users/anonymous/carts', '/items']) read(url);
  context.auth.logout();
  const [profile, refusal, ...others] = requests.splice(0);
  // A success and a refusal, because they arrive in different handlers and both must end as
  // calledOff.
  profile!.answer({});
  refusal!.answer({ errors: [{ type: 'ForbiddenError' }] }, 403);
  for (const request of others) request.answer({});
  expect(onEnd.mock.calls).toEqual([[calledOff], [calledOff], ['read'], ['read']]);
});

test('a change that is refused after the sign-out is called off, and known as refused', () => {
  signIn(tomorrow);
  const error = vi.fn((_item: unknown, _failure: unknown) => {});
  new Item().save({ name: 'new' }, { url: '/users/giulia@example.com/profile', error });
  context.auth.logout();
  requests.shift()!.answer(undefined, 401);
  // Only reads are dropped entirely. A change keeps the server's status, 401, and just its
  // statusText is replaced by that of calledOff.
  expect(error.mock.lastCall![1]).toMatchObject({ status: 401, statusText: 'abort' });
});

test('the refusal of a token that was renewed meanwhile signs nobody out', () => {
  signIn(tomorrow);
  const error = vi.fn();
  new Item().fetch({ error });
  // The read left with "old", so its 401 no longer concerns the token in force: the read fails,
  // but endSession isn't called.
  context.auth.authToken = 'new';
  requests.shift()!.answer(undefined, 401);
  expect(error).toHaveBeenCalledOnce();
  expect(context.auth.isLoggedIn()).toBe(true);
});

test('reads that find an expired token share its renewal', () => {
  signIn(yesterday);
  for (let read = 0; read < 3; read++) new Item().fetch();
  expect(answerToken('new').data).toContain('grant_type=refresh_token&refresh_token=renew');
  expect(listUrls()).toEqual(Array(3).fill('/items?app_version=4.0.33&access_token=new'));
});

test('what a record holds back until the server agrees reaches it also with a new token', () => {
  signIn(yesterday);
  const item = new Item({ name: 'old' });
  // With wait, Backbone puts the new name into the record only while sync runs and then takes it
  // back. Unless sync copied the attributes at once, the body sent after the renewal would say
  // "old".
  item.save({ name: 'new' }, { wait: true });
  answerToken('new');
  expect([requests[0]!.data, item.get('name')]).toEqual(['{"name":"new"}', 'old']);
});

test('a refused renewal signs the user out, and is told as the end of the session', () => {
  signIn(yesterday);
  const error = vi.fn();
  new Item().fetch({ error });
  new Item().fetch({ error });
  // This refuses the renewal, so neither read has been sent. They get the error of getToken, with
  // status 401 instead of the 400 answered here.
  requests.shift()!.answer({ errors: [{ type: 'InvalidGrantError' }] }, 400);
  expect(error).toHaveBeenCalledTimes(2);
  const failure = { message: 'La tua sessione è scaduta', status: 401 };
  expect(error).toHaveBeenCalledWith(
    expect.anything(),
    expect.objectContaining(failure),
    expect.anything(),
  );
  expect(onLogout).toHaveBeenCalledOnce();
});

describe('a renewal without a connection', () => {
  const error = vi.fn();

  beforeEach(() => {
    // Must come before the fetch, so that a timer started by the renewal runs on the fake clock.
    vi.useFakeTimers();
    signIn(yesterday);
    new Item().fetch({ error });
  });
  afterEach(() => {
    // Holds for both tests: a lost connection keeps the read waiting and doesn't make it fail.
    expect(error).not.toHaveBeenCalled();
    vi.useRealTimers();
  });

  test('starts again when the device is back online', () => {
    window.dispatchEvent(new Event('offline'));
    // Status 0 stands for a request that got no answer at all, unlike a refusal, which would end
    // the session.
    requests.shift()!.answer(undefined, 0);
    expect(requests).toEqual([]);
    window.dispatchEvent(new Event('online'));
    answerToken('new');
    expect(listUrls()).toEqual(['/items?app_version=4.0.33&access_token=new']);
  });

  test('tries again when the device was online all the time', () => {
    requests.shift()!.answer(undefined, 0);
    // No event announces a connection here, so only the passing of time can bring the next
    // attempt.
    vi.advanceTimersByTime(5000);
    answerToken('new');
    expect(listUrls()).toEqual(['/items?app_version=4.0.33&access_token=new']);
  });
});

test('a sign-out during a renewal stays one', () => {
  signIn(yesterday);
  const error = vi.fn();
  new Item().fetch({ error });
  context.auth.logout();
  // The late answer must not bring the session back. The waiting read gets an error and is never
  // sent.
  answerToken('new');
  expect(context.auth.isLoggedIn()).toBe(false);
  expect(error).toHaveBeenCalledOnce();
  expect(requests).toEqual([]);
});
