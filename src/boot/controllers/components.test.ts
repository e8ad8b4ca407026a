/*
 * Tests steps of the start and of the routes against a recorded platform and held-back requests.
 * The steps keep their marks in the cache, the collections or the view stack, so several tests
 * call the same step twice and compare the first run with the second.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { BaseView, Cache, type Context, context, ViewStack } from '#framework';
import { recordPlatform } from '#platform';
import { type Collections, MessageLogoutAppleModalView } from '#shell';
import { Geolocation } from '../../features/stores/models/Geolocation';
import { holdRequests } from '../../framework/requestsFixture';
import { initStack, loadProfileEnumValues, obtainFirstUserPosition } from './components';

const requests = holdRequests();

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

// The codes are those of the browser's geolocation errors. Only 1, a refusal, switches the
// position off; 2 means that none was found this time, so it stays enabled.
test.each([
  ['is told', undefined, true],
  ['is refused', 1, false],
  ['is not found', 2, true],
])('a position that %s', (_case, code, isEnabled) => {
  vi.useFakeTimers();
  const getCurrentPosition: globalThis.Geolocation['getCurrentPosition'] = (success, error) =>
    code
      ? error!({ code } as GeolocationPositionError)
      : success({ coords: { latitude: 45, longitude: 9 } } as GeolocationPosition);
  const calls = recordPlatform({
    position: { getCurrentPosition, watchPosition: () => 1, clearWatch() {} },
  });
  Object.assign(context, { cache: new Cache(), geolocation: new Geolocation() });
  obtainFirstUserPosition(context, () => {});
  // The first call has left its mark in the cache, so this one starts no timer and the phone is
  // asked once.
  obtainFirstUserPosition(context, () => {});
  vi.runAllTimers();
  expect(context.cache.get('geo:enabled')).toBe(isEnabled);
  expect(calls).toHaveLength(1);
});

test('choices that the server leaves out stay as they were, also at the next start', async () => {
  const write = vi.fn();
  recordPlatform({ files: { read: async () => undefined, write } });
  const collections = {} as Collections;
  const answerNext = async (body: object) => {
    // Exactly one request may be waiting; taking it off the list lets the next call wait for the
    // following one.
    await vi.waitFor(() => expect(requests).toHaveLength(1));
    requests.shift()!.answer(body);
  };
  loadProfileEnumValues({ collections } as Context, () => {});
  const [male, employee] = [{ key: 'MALE' }, { key: 'EMPLOYEE' }];
  await answerNext({ options: {}, models: { genders: [male], professions: [employee] } });
  // The server sends no professions, so those from the first answer must survive while the genders
  // are replaced.
  await answerNext({ genders: [male, { key: 'FEMALE' }] });
  expect(collections.genders.pluck('key')).toEqual(['MALE', 'FEMALE']);
  expect(collections.professions.pluck('key')).toEqual(['EMPLOYEE']);
  // Saving the incomplete answer would leave the next start without professions.
  expect(write).not.toHaveBeenCalled();
});

test('a dialog that opens during the start stays, and the next route closes it', () => {
  const viewstack = new ViewStack();
  const tabs = new BaseView();
  // The tab bar has index 1, so the first call sets the base to two views and leaves the third,
  // the dialog, open.
  viewstack.pushView(new BaseView()).pushView(tabs).pushView(new BaseView());
  Object.assign(context, { tabs, viewstack });
  initStack(context, () => {});
  expect(viewstack.size()).toBe(3);
  initStack(context, () => {});
  expect(viewstack.getView()).toBe(tabs);

  MessageLogoutAppleModalView.open();
  viewstack.pushView(new BaseView());
  initStack(context, () => {});
  // Four views shrink to the base of two, then the message opens again on top, which makes three.
  expect(viewstack.size()).toBe(3);
  expect(viewstack.getView()).toBeInstanceOf(MessageLogoutAppleModalView);
});
