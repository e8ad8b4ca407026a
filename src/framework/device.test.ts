/*
 * Checks what `Device` concludes from the browser, the screen and the native shell, and how it
 * marks the root element. Each test fakes these first and then creates its own device through
 * `startOn`, since the constructor already asks for most answers and keeps them. Timers are fake,
 * so frames and delays pass only when a test advances them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { recordPlatform } from '#platform';
import { Device } from './device';

const IPHONE =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 16_4 like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148';
const ANDROID =
  'Mozilla/5.0 (Linux; Android 13; K) AppleWebKit/537.36 Chrome/124.0.0.0 Mobile Safari/537.36';
const DESKTOP = 'Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36 Chrome/124.0.0.0 Safari/537.36';

const root = document.documentElement;
let device: Device;

beforeEach(() => {
  vi.useFakeTimers();
  // Model classes such as "iphone" are not taken off by `destroy`, so the root is emptied here.
  root.className = '';
});

afterEach(() => {
  device.destroy();
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  recordPlatform({});
});

/** The service as it starts on a device with this browser and screen. */
function startOn(userAgent: string, width: number, height: number, pixelRatio = 1) {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent);
  vi.stubGlobal('screen', { width, height });
  vi.stubGlobal('innerWidth', width);
  vi.stubGlobal('innerHeight', height);
  vi.stubGlobal('devicePixelRatio', pixelRatio);
  device = new Device();
  // The classes are added in an animation frame, not in the constructor.
  vi.advanceTimersToNextFrame();
  return device;
}

test('an iPhone marks the page with its model and system', () => {
  // 812 x 3 gives 2436 physical pixels, the height listed for "iphone-x" and "iphone-xs".
  startOn(IPHONE, 375, 812, 3);
  expect([...root.classList].sort()).toEqual(
    ['ios', 'ios16', 'iphone', 'iphone-x', 'iphone-xs', 'no-touch'].sort(),
  );
  expect(device.getOS()).toEqual({ name: 'iOS', version: [16, 4, 0] });
  expect(device.isIphoneWithNotch()).toBe(true);
});

test('an Android phone keeps its size while the keyboard covers half of the window', () => {
  startOn(ANDROID, 390, 844);
  // Measured by the window, 390 x 380 would count as landscape; for Android the screen is measured
  // instead.
  vi.stubGlobal('innerHeight', 380);
  expect(device.getViewport()).toEqual({ orientation: 'portrait', width: 390, height: 844 });
  expect(device.getOS()).toEqual({ name: 'Android', version: 13 });
});

test('the native shell decides what a desktop browser plays', () => {
  recordPlatform({
    runtime: { platformId: 'android', onReady() {}, exit() {} },
    device: { platform: 'Android', model: 'Pixel 8', version: '14' },
  });
  startOn(DESKTOP, 390, 844);
  expect([device.isAndroid(), device.isIos(), device.isBrowser()]).toEqual([true, false, false]);
  expect(root.classList.contains('android14')).toBe(true);
});

// Landscape alone makes a tablet: 599 x 400 is one although it is narrower than 600.
test.each([
  [414, 896, 'smartphone'],
  [768, 1024, 'tablet'],
  [599, 400, 'tablet'],
])('a viewport of %i x %i belongs to a %s', (width, height, kind) => {
  startOn(DESKTOP, width, height);
  expect(device.isTablet()).toBe(kind === 'tablet');
});

test('a turning device tells its new viewport once it has settled', () => {
  const viewports: unknown[] = [];
  startOn(DESKTOP, 390, 844).on('changeViewport', viewport => viewports.push(viewport));
  // Turns come at 0, 50 and 100 ms, and each restarts the wait of 100 ms. The loop ends at 150, so
  // the only event comes at 200, with the size read at that moment.
  for (let turn = 0; turn < 3; turn++) {
    window.dispatchEvent(new Event('orientationchange'));
    vi.advanceTimersByTime(50);
  }
  vi.stubGlobal('innerWidth', 844);
  vi.stubGlobal('innerHeight', 390);
  expect(viewports).toEqual([]);
  vi.advanceTimersByTime(50);
  expect(viewports).toEqual([{ orientation: 'landscape', width: 844, height: 390 }]);
});

test('forced system classes replace those of the device', () => {
  startOn(ANDROID, 390, 844).force('osClass', 'ios ios16');
  vi.advanceTimersToNextFrame();
  // "android" is no use as a check here: it is a model class too, and is added again.
  expect(root.classList.contains('android13')).toBe(false);
  expect(root.classList.contains('ios16')).toBe(true);
});
