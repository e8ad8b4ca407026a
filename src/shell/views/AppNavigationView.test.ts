/*
 * Feeds colour requests to a bar through its state and checks the bar's background, its text class
 * and the calls that reach the status bar. The colour table in `env` and the platform recorder are
 * shared, so they are set up around each case. Time is faked because the bar waits for an
 * animation frame and then 50 ms before it calls the status bar.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { env, State } from '#framework';
import { recordPlatform } from '#platform';
import { AppNavigationView } from './AppNavigationView';

beforeEach(() => {
  vi.useFakeTimers();
  env.CATEGORIES_COLORS = { BASE: '#FFFFFF', C0: '#f9f9f9', C1: '#4facd1', C4: '#ffcf5c' };
});

afterEach(() => {
  recordPlatform({});
  vi.useRealTimers();
});

const light = ['statusBar.styleLightContent'];
const dark = ['statusBar.styleDefault'];
const color = (name: string) => ['statusBar.backgroundColorByHexString', name];

// C1 has a brightness of about 148, not above 180, so it gets white texts; C4 has about 209 and
// gets dark ones. For BASE nothing is applied: "dark" is just the class the bar starts with.
test.each([
  ['C0', 'rgb(249, 249, 249)', 'dark', [light, color('#847e8e')]],
  ['C1', 'rgb(79, 172, 209)', 'white', [light, color('#4facd1')]],
  ['C4', 'rgb(255, 207, 92)', 'dark', [dark, color('#ffcf5c')]],
  ['#FFFFFF', 'rgb(255, 255, 255)', 'dark', [light, color('#847e8e')]],
  ['transparent', 'transparent', 'white', [light, color('#847e8e')]],
  ['BASE', '', 'dark', []],
])('the colour %s on Android', (value, background, texts, calls) => {
  const state = new State();
  const navigation = new AppNavigationView({ state });
  navigation.isAndroid = true;
  const recorded = recordPlatform({
    statusBar: {
      styleDefault() {},
      styleLightContent() {},
      backgroundColorByHexString() {},
      onTap() {},
    },
  });
  state.trigger('navigationbar:color', value);
  vi.advanceTimersByTime(100);
  expect(navigation.el.style.backgroundColor).toBe(background);
  expect(navigation.el.classList.contains('negate-text-color')).toBe(texts === 'dark');
  expect(recorded).toEqual(calls);
});
