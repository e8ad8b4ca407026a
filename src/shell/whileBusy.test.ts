/*
 * Puts the cover over the app through overlapping works, failing saves, a sign-out in mid-work,
 * models that send nothing and code that fails to load. The context gets a mocked loading screen
 * and a new view stack before each test, and pubsub shows what the shopper would be told. The code
 * under test keeps its counters from one test to the next, so a work begun here has to end within
 * its own test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AppModel, ask, type Context, context, pubsub, ViewStack } from '#framework';
import type { HybrisAuth } from '../features/account/models/HybrisAuth';
import { holdRequests } from '../framework/requestsFixture';
import { loadCode } from './loadCode';
import { onSessionEnd, whileBusy } from './whileBusy';

const requests = holdRequests();
const loadingScreen = { show: vi.fn(), hide: vi.fn() };

beforeEach(() => {
  vi.clearAllMocks();
  Object.assign(context, { loadingScreen, viewstack: new ViewStack() } as object as Context);
});

afterEach(() => void pubsub.off());

test('the app is covered until the last of its works has ended', async () => {
  let endSecond = (_answer: string) => {};
  const second = new Promise<string>(resolve => {
    endSecond = resolve;
  });
  const answers = Promise.all([whileBusy(Promise.resolve('first')), whileBusy(second)]);
  // One turn of the timers lets the first work settle. The count falls from 2 to 1, so the cover
  // stays.
  await new Promise(resolve => setTimeout(resolve));
  expect(loadingScreen.hide).not.toHaveBeenCalled();
  endSecond('second');
  expect(await answers).toEqual(['first', 'second']);
  expect(loadingScreen.show).toHaveBeenCalledOnce();
  expect(loadingScreen.hide).toHaveBeenCalledOnce();
});

// The last column lists the calls of the error listener: none for 200, one with a single argument
// for 500.
test.each([
  [200, true, []],
  [500, undefined, [[expect.objectContaining({ status: 500 })]]],
])('a save that the server answers with %i', async (status, answer, errors) => {
  const onError = vi.fn();
  pubsub.on('error', onError);
  const address = new AppModel({ town: 'Roma' });
  address.url = () => '/addresses';
  const saving = whileBusy(ask(options => address.save({}, options)));
  requests.shift()!.answer({}, status);
  expect(await saving).toBe(answer);
  expect(onError.mock.calls).toEqual(errors);
});

test('whoever is signed out meanwhile reads what they have lost, and later what has failed', async () => {
  const told = vi.fn();
  pubsub.on('notify error', told);
  // No token means signed out. Set before the work starts, because coverApp takes auth from the
  // context at once.
  context.auth = {} as HybrisAuth;
  const fail = async () => {
    await null;
    throw 'Tutto esaurito';
  };
  const saving = whileBusy(fail(), { loss: "l'indirizzo non è stato salvato" });
  // Runs before the failure is thrown, as that waits for a microtask.
  onSessionEnd();
  await saving;
  const loss = expect.stringContaining("l'indirizzo non è stato salvato");
  expect(told).toHaveBeenCalledWith(loss, expect.objectContaining({ explainsSignOut: true }));
  told.mockClear();
  // Begins at a count of 0, which takes over the number of ended sessions. So the earlier sign-out
  // no longer explains this failure.
  await whileBusy(fail());
  expect(told.mock.calls).toEqual([['Tutto esaurito']]);
});

test('what is not sent covers nothing for good', async () => {
  const address = new AppModel();
  // A text from validate makes Backbone refuse the save before any request.
  address.validate = () => 'Inserire la città';
  expect(await whileBusy(ask(options => address.save({}, options)))).toBeUndefined();
  // Without an id the model is new to Backbone, so destroy succeeds without a request.
  expect(await whileBusy(ask(options => address.destroy(options)))).toBe(true);
  expect(loadingScreen.hide).toHaveBeenCalledTimes(2);
});

test('the shopper is told when the code of a screen does not come', async () => {
  window.removeBootPlaceholder = vi.fn();
  expect(await loadCode(() => Promise.reject(new TypeError('Failed to fetch')))).toBeUndefined();
  expect(context.viewstack.getView()!.el.className).toContain('server-error-modal');
  expect(loadingScreen.hide).toHaveBeenCalled();
});
