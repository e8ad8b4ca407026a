/*
 * Feeds made-up motion events to the watcher and checks what counts as a shake, that it is silent
 * once stopped, and its answer without a sensor.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { startWatching, stopWatching } from './shakeWatcher';

afterEach(stopWatching);

/** A sensor tells of a move along one axis, so many m/s², every 60 ms. */
function move(...readings: (number | null)[]) {
  readings.forEach((x, index) => {
    const event = new DeviceMotionEvent('devicemotion', {
      accelerationIncludingGravity: { x, y: x && 2, z: x && 9 },
    });
    // Readings 60 ms apart are closer than the watcher's 100 ms, so it compares every second one.
    // For the quick hand, 0 to 28 changes by 28 + 2 + 9 = 39, just under 40; 28 to -25 gives 53, a
    // shake.
    Object.defineProperty(event, 'timeStamp', { value: 1000 + 60 * index });
    window.dispatchEvent(event);
  });
}

test.each([
  ['a quick hand', [0, 25, 28, -20, -25, 20], true],
  ['somebody who walks', [0, 4, 8, 3, -2, -6, 0, 5], false],
  ['a slow turn', [-10, -5, 0, 5, 10, 15, 20, 25, 30, 35], false],
])('%s', async (_who, readings, isShake) => {
  const onShake = vi.fn();
  const answer = startWatching(onShake, 40);
  move(...readings);
  expect(await answer).toBe(true);
  expect(onShake.mock.calls.length > 0).toBe(isShake);

  onShake.mockClear();
  stopWatching();
  move(0, 25, 28, -20, -25, 20);
  expect(onShake).not.toHaveBeenCalled();
});

test('a desktop tells of no movement, and says so', async () => {
  const answer = startWatching(() => {}, 40);
  move(null);
  expect(await answer).toBe(false);
});
