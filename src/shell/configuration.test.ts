/*
 * Checks that the stored environment name decides the server values in `env`, and that a switch
 * can be undone. `env` and the browser's storage outlive a test, so each test calls
 * `loadConfiguration()` before it looks at them.
 */
import { beforeEach, expect, test } from 'vitest';
import { env } from '#framework';
import { getEnv, loadConfiguration, setEnvironment } from './configuration';

const { classList } = document.documentElement;

beforeEach(() => {
  localStorage.clear();
  // With no stored name `loadConfiguration` doesn't touch this class, so one left by an earlier
  // row would stay.
  classList.remove('not-env-production');
});

// An unknown name gets production's values yet still counts as not production. "constructor" also
// shows that keys inherited by every object don't pass for environments.
test.each([
  [null, 'production', 'tvkproducts_prod', false],
  ['', 'production', 'tvkproducts_prod', false],
  ['production', 'production', 'tvkproducts_prod', false],
  ['quality-2', 'quality-2-prod', 'tvkproducts_staging', true],
  ['development', 'development', 'tvkproducts_prod', true],
  ['constructor', 'production', 'tvkproducts_prod', true],
])('starts with the stored environment %j', (stored, server, index, isMarked) => {
  if (stored !== null) localStorage.setItem('app:env', stored);
  loadConfiguration();
  expect(env).toMatchObject({
    API_ENV: server,
    ALGOLIA_RELEVANCE_INDEX: index,
    APP_ENV: 'development',
    CURRENCY: 'EUR',
  });
  expect(classList.contains('not-env-production')).toBe(isMarked);
  expect(getEnv()).toBe(stored || 'production');
});

test('a switch can empty the storage, and the way back restores every value', () => {
  loadConfiguration();
  const build = { ...env };
  localStorage.setItem('app:init', 'true');

  // Production is already in force, so without `force` even `clearAll` removes nothing.
  setEnvironment('production', { clearAll: true });
  expect({ ...localStorage }).toEqual({ 'app:init': 'true' });

  setEnvironment('quality', { clearAll: true });
  expect({ ...localStorage }).toEqual({ 'app:env': 'quality' });
  expect(env.STATIC_IMAGES).toBe(false);

  setEnvironment('production');
  expect(env).toEqual(build);
});
