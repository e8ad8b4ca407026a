/*
 * Drives `Geolocation` with a fake position service and checks what its callers and listeners get
 * to hear. `recordPlatform` installs the service and returns a growing list of calls, each with
 * its name first and its arguments after it. The mocks are shared, so an implementation set by one
 * test stays until another replaces it.
 */
import { expect, test, vi } from 'vitest';
import { Cache, context } from '#framework';
import { recordPlatform } from '#platform';
import { Geolocation } from './Geolocation';

/**
 * The 7 is the id of the watch, which must come back in `clearWatch`.
 */
const position = {
  getCurrentPosition: vi.fn<globalThis.Geolocation['getCurrentPosition']>(),
  watchPosition: vi.fn<globalThis.Geolocation['watchPosition']>(() => 7),
  clearWatch() {},
};
context.cache = new Cache();
const calls = recordPlatform({ position });

/** The device answers that it is here. */
function answer(latitude: number, longitude: number) {
  // Calls back at once, so the tests need not wait.
  position.getCurrentPosition.mockImplementation(success =>
    success({ coords: { latitude, longitude } } as GeolocationPosition),
  );
}

test('tells of a move only when it is worth it', () => {
  const geolocation = new Geolocation();
  const onChange = vi.fn();
  const onAnswer = vi.fn();
  geolocation.on('change', onChange);
  expect(geolocation.getLastKnownPosition()).toEqual({ latitude: null, longitude: null });

  // Coordinates are rounded down to three decimals: 9.1919 gives 9.191, and both 45.4641 and
  // 45.4643 give 45.464, so the second answer is no move. Below zero, down means away from it:
  // -0.0005 gives -0.001.
  for (const latitude of [45.4641, 45.4643, -0.0005]) {
    answer(latitude, 9.1919);
    geolocation.getCurrentPosition(onAnswer);
  }
  const [milan, equator] = [
    { latitude: 45.464, longitude: 9.191 },
    { latitude: -0.001, longitude: 9.191 },
  ];
  expect(onChange.mock.calls).toEqual([[milan], [equator]]);
  expect(onAnswer.mock.calls).toEqual([
    [null, milan],
    [null, milan],
    [null, equator],
  ]);
  // Index 3 holds the options, after the name and the two callbacks.
  expect(calls[0]![3]).toEqual({ maximumAge: 5000, timeout: 5000, enableHighAccuracy: false });
});

test('a refusal reaches the caller, and a device without the service answers at once', () => {
  const geolocation = new Geolocation({ timeout: 1 });
  const refusal = { code: 1, message: 'User denied Geolocation' } as GeolocationPositionError;
  position.getCurrentPosition.mockImplementation((_success, error) => error!(refusal));
  const callback = vi.fn();
  geolocation.getCurrentPosition({ maximumAge: 0 }, callback);
  expect(callback.mock.lastCall).toEqual([refusal, undefined]);
  // Options of the call and of the constructor are merged.
  expect(calls.at(-1)![3]).toMatchObject({ maximumAge: 0, timeout: 1 });

  // Without a service the callback gets neither error nor position, a case that callers such as
  // `DeliveryStores` have to cover themselves.
  recordPlatform({});
  geolocation.getCurrentPosition(callback);
  expect(callback.mock.lastCall).toEqual([undefined, undefined]);
  geolocation.watchPosition();
  expect(geolocation.isWatchingPosition()).toBe(false);
});

test('follows the device with one watch at a time', () => {
  // Needed again, as the test before left a platform without the service.
  const calls = recordPlatform({ position });
  const geolocation = new Geolocation();
  const heard = vi.fn();
  geolocation.on('all', heard);
  geolocation.watchPosition();
  geolocation.watchPosition();
  const [success, error] = position.watchPosition.mock.lastCall!;
  success({ coords: { latitude: 45, longitude: 9 } } as GeolocationPosition);
  error!({ code: 3 } as GeolocationPositionError);
  expect(heard.mock.calls).toEqual([
    ['change', { latitude: 45, longitude: 9 }],
    ['error', { code: 3 }],
  ]);

  geolocation.clearWatch();
  expect(geolocation.isWatchingPosition()).toBe(false);
  // A single watch was started, although `watchPosition` was called twice.
  expect(calls.map(([name]) => name)).toEqual(['position.watchPosition', 'position.clearWatch']);
  expect(calls.at(-1)).toEqual(['position.clearWatch', 7]);
});

// Cut off, not rounded: 12.97 gives 12km. Below 1 km it counts whole metres, and 0.0004 km has
// none, so the text is empty, as for an unknown distance.
test.each([
  [12.97, '12km'],
  [1, '1km'],
  [0.9999, '999m'],
  [0.5, '500m'],
  [0.0004, ''],
  [null, ''],
  [undefined, ''],
])('%s km is written as "%s"', (distance, text) => {
  expect(new Geolocation().humanize(distance)).toBe(text);
});
