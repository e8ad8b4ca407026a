/*
 * Runs the real sign-out, init, sign-in and opening against recorded platform services, once
 * answering and once absent or failing. The loading screen on the shared context is a pair of
 * mocks, whose `hide` tells when a run is over.
 */
import { expect, test, vi } from 'vitest';
import { context, device } from '#framework';
import { recordPlatform } from '#platform';
import { IndoorMapping } from './IndoorMapping';

const loadingScreen = { show: vi.fn(), hide: vi.fn() };
Object.assign(context, { loadingScreen });

test('signs in anew and then shows the inside of the store', async () => {
  vi.spyOn(device, 'isAndroid').mockReturnValue(false);
  const answer = async () => {};
  const calls = recordPlatform({
    indoorMap: { init: answer, login: answer, logout: answer, show() {} },
  });
  const service = new IndoorMapping({ account: 'Zelvaro', username: 'demo', password: 'demo' });
  service.show();
  await vi.waitFor(() => expect(calls).toHaveLength(4));
  expect(calls).toEqual([
    ['indoorMap.logout'],
    ['indoorMap.init'],
    ['indoorMap.login', 'Zelvaro', 'demo', 'demo'],
    ['indoorMap.show'],
  ]);
  expect(loadingScreen.hide).toHaveBeenCalledOnce();
});

test('uncovers the app when the map can not be shown', async () => {
  const failure = new Error('No network');
  const fail = async () => {
    throw failure;
  };
  const callback = vi.fn();
  for (const services of [
    {},
    { indoorMap: { init: fail, login: fail, logout: fail, show() {} } },
  ]) {
    recordPlatform(services);
    loadingScreen.hide.mockClear();
    new IndoorMapping().show(callback);
    await vi.waitFor(() => expect(loadingScreen.hide).toHaveBeenCalledOnce());
  }
  // Without the service `init` makes its own error. With it, the failed sign-out is swallowed by
  // `finish`, and the rejection of `init` comes through as it is.
  expect(callback.mock.calls).toEqual([[expect.any(Error)], [failure]]);
});
