/*
 * Runs the services against a platform that `recordPlatform` builds from stubs, and checks the
 * calls it lists or what ends up in localStorage. Before each test the context gets new settings
 * and the device passes for an iPhone; a test that needs a device service hands over its own
 * stubs. Middleware is called directly, with the shared context and a `next` of the test's own.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { context, device, Settings } from '#framework';
import { type Platform, recordPlatform } from '#platform';
import { citrus } from './citrus';
import { Idfa } from './Idfa';
import { Performance } from './Performance';
import { statusbar } from './statusbar';
import { Vibrate } from './Vibrate';

const runtime: Platform['runtime'] = { platformId: 'ios', onReady() {}, exit() {} };

beforeEach(() => {
  context.settings = new Settings();
  vi.spyOn(device, 'isIos').mockReturnValue(true);
});

// Storage, platform, spies and clock are shared by all tests here, so each is put back for the
// next one.
afterEach(() => {
  localStorage.clear();
  recordPlatform({});
  vi.restoreAllMocks();
  vi.useRealTimers();
});

// The stub has no `styleLightContent`, so that call answers false and isn't recorded. The
// undefined is the stub's own answer, passed on.
test('the status bar takes what the device offers and answers false to the rest', () => {
  const calls = recordPlatform({ statusBar: { backgroundColorByHexString() {}, onTap() {} } });
  expect(statusbar.backgroundColorByHexString('#bec0c4')).toBeUndefined();
  expect(statusbar.styleLightContent()).toBe(false);
  expect(calls).toEqual([['statusBar.backgroundColorByHexString', '#bec0c4']]);
});

test('an iPhone that fails to tap vibrates', async () => {
  const calls = recordPlatform({
    tapticFeedback: { notify: () => Promise.reject(new Error('switched off')) },
    vibration: { vibrate() {} },
  });
  Vibrate.middleware()(context, () => {});
  context.vibrate();
  // `vibrate()` doesn't wait for the tap: the pulse follows from the rejected promise, after the
  // call has returned.
  await vi.waitFor(() =>
    expect(calls).toEqual([
      ['tapticFeedback.notify', 'success'],
      ['vibration.vibrate', 500],
    ]),
  );
});

// The third column is what the owner would answer. It counts only in the two "when asked" rows,
// because the question needs limited tracking and the permission "notDetermined". After
// "authorized" the stub still reports isLimited: true, which `askForTracking` overrides with
// false.
test.each([
  ['unlimited', { isLimited: false, permission: 'authorized' }, 'denied', true],
  ['allowed when asked', { isLimited: true, permission: 'notDetermined' }, 'authorized', true],
  ['refused when asked', { isLimited: true, permission: 'notDetermined' }, 'denied', false],
  ['refused before', { isLimited: true, permission: 'denied' }, 'authorized', false],
] as const)('tracking that is %s', async (_case, information, answer, isEnabled) => {
  const calls = recordPlatform({
    runtime,
    tracking: {
      getInformation: async () => ({ ...information, advertisingId: 'A-1' }),
      requestPermission: async () => answer,
    },
    advertiserTracking: { setEnabled: async () => {} },
  });
  // The middleware awaits `setEnabled` before it calls `next`, so the last recorded call is there
  // once this promise resolves.
  await new Promise(next => Idfa.middleware()(context, next));
  expect(calls.at(-1)).toEqual(['advertiserTracking.setEnabled', isEnabled]);
  expect(localStorage.getItem('idfa:isSet')).toBe(isEnabled ? 'true' : null);
});

// Both requests reject. If the error escaped the middleware, `next` would not be called and the
// promise below would stay pending.
test('the app starts although the tracking service fails', async () => {
  const fail = () => Promise.reject(new Error('no answer'));
  recordPlatform({ runtime, tracking: { getInformation: fail, requestPermission: fail } });
  await new Promise(next => Idfa.middleware()(context, next));
  expect(localStorage.getItem('idfa:isSet')).toBeNull();
});

test('the visitor id changes only without the consent to advertising', () => {
  new citrus();
  const id = localStorage.getItem('citrus_id');
  expect(id).toMatch(/^[A-Z0-9]{16}$/);

  // A second instance finds the stored id and keeps it, as happens when the app starts again.
  new citrus();
  context.onetrustConsents = { C0004: 1 };
  document.dispatchEvent(new Event('change:C0004'));
  expect(localStorage.getItem('citrus_id')).toBe(id);

  // Any state but 1 draws a new id, so the unknown state -1 acts like a refusal.
  context.onetrustConsents = { C0004: -1 };
  document.dispatchEvent(new Event('change:C0004'));
  expect(localStorage.getItem('citrus_id')).not.toBe(id);
});

test('a title measured twice spans the time between', () => {
  // The first mark falls 1000 ms after the start and the second at 1600 ms. The bar thus has (1600
  // - 600) / 100 = 10 blanks and is filled with "=" up to 16 characters.
  vi.useFakeTimers({ now: Performance.start + 1000 });
  Performance.measure('boot');
  vi.advanceTimersByTime(600);
  Performance.measure('boot');

  const log = vi.fn();
  window.__nativeLog = { log, warn: log, error: log };
  Performance.print();
  expect(log).toHaveBeenCalledWith('%s> %s (%sms)', `${' '.repeat(10)}======`, 'boot', 600);
});
