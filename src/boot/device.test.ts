/*
 * Checks the start steps that fit the app to its device: keyboard state, orientation, the stored
 * user agent and the report of script errors. recordPlatform puts fake plugins in place and gives
 * back a list that fills with the calls made to them, so a test can compare names and arguments
 * after the step has run.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { Cache, type Context, context, device, pubsub } from '#framework';
import { recordPlatform } from '#platform';
import type { KeyboardChange, KeyboardMoment } from '../platform/keyboard';
import { setupKeyboard } from './keyboard';
import { createModels } from './models';
import { settleOrientation } from './orientation';
import { reportScriptError } from './reportScriptError';

// The fake plugins and the spies on device and navigator are shared, so one test's device would
// otherwise carry over into the next.
afterEach(() => {
  recordPlatform({});
  vi.restoreAllMocks();
});

test('the app knows whether the keyboard is up, and keeps its last height', () => {
  const listeners = new Map<KeyboardMoment, (change: KeyboardChange) => void>();
  const tell = (moment: KeyboardMoment, keyboardHeight: number) =>
    listeners.get(moment)!({ keyboardHeight });
  // Each listener lands in the map under its moment, which lets tell play the device. Without
  // bind, set would lose its map and throw.
  recordPlatform({ keyboard: { on: listeners.set.bind(listeners), close() {} } });
  const onHide = vi.fn();
  pubsub.on('keyboard:hide', onHide);
  setupKeyboard(context, () => {});
  tell('willShow', 280);
  // The height is known from willShow on, but the keyboard counts as active only after didShow.
  expect(context.keyboard).toEqual({ active: false, height: 280 });
  tell('didShow', 300);
  expect(context.keyboard).toEqual({ active: true, height: 300 });
  // The device reports 0 here, and the state must still keep the 300 of didShow.
  tell('didHide', 0);
  expect(context.keyboard).toEqual({ active: false, height: 300 });
  expect(onHide).toHaveBeenCalledOnce();
});

// Expected are the plugin calls and the lock that is kept in the cache: only the Android phone
// stores one, and the iPhone calls no plugin at all.
test.each([
  ['an Android phone', true, false, [['orientation.lock', 'portrait']], 'portrait'],
  ['an Android tablet', true, true, [['orientation.unlock']], undefined],
  ['an iPhone', false, false, [], undefined],
])('the orientation of %s', (_device, isAndroid, isTablet, expected, locked) => {
  vi.spyOn(device, 'isAndroid').mockReturnValue(isAndroid);
  vi.spyOn(device, 'isTablet').mockReturnValue(isTablet);
  const calls = recordPlatform({ orientation: { lock() {}, unlock() {} } });
  const cache = new Cache();
  settleOrientation({ cache } as Context, () => {});
  expect(calls).toEqual(expected);
  expect(cache.get('lockOrientation')).toBe(locked);
});

// The pattern takes what stands before the first bracket, less the one character in front of it,
// here the space. A user agent without a bracket doesn't match and gives an empty string.
test.each([
  ['Mozilla/5.0 (iPhone; CPU iPhone OS 17_0) AppleWebKit/605 (KHTML)', 'Mozilla/5.0'],
  ['Zelvaro', ''],
])('of the user agent "%s" payments tell "%s"', (userAgent, expected) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent);
  context.cache = new Cache();
  createModels(context, () => {});
  expect(context.cache.get('userAgent')).toBe(expected);
});

test('an uncaught error is reported without the folders of the phone', () => {
  const calls = recordPlatform({ crashReporter: { logError() {} } });
  const error = new Error('no');
  error.stack = 'Error: no\n    at open (file:///data/app/17/www/main.js:1:2)';
  reportScriptError(new ErrorEvent('error', { message: 'no', error }));
  // An event without an error object has no stack, so the message goes out with a fixed text in
  // its place.
  reportScriptError(new ErrorEvent('error', { message: 'Script error.' }));
  expect(calls).toEqual([
    ['crashReporter.logError', 'no', 'Error: no\n    at open (www/main.js:1:2)'],
    ['crashReporter.logError', 'Script error.', 'unknown file'],
  ]);
});
