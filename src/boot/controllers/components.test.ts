import { afterEach, expect, test, vi } from 'vitest';
import { BaseView, Cache, type Context, ViewStack } from '../../framework';
import { Geolocation, type PositionCallback } from '../../stores/models/Geolocation';
import { initStack, obtainFirstUserPosition } from './components';

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test.each([
  ['is told', undefined, true],
  ['is refused', 1, false],
  ['is not found', 2, true],
])('a position that %s', (_case, code, isEnabled) => {
  vi.useFakeTimers();
  const geolocation = new Geolocation();
  const ask = vi.spyOn(geolocation, 'getCurrentPosition');
  ask.mockImplementation((done: object) =>
    (done as PositionCallback)(code ? { code, message: '' } : null),
  );
  const context = { cache: new Cache(), geolocation } as Context;
  obtainFirstUserPosition(context, () => {});
  obtainFirstUserPosition(context, () => {});
  vi.runAllTimers();
  expect(context.cache.get('geo:enabled')).toBe(isEnabled);
  expect(ask).toHaveBeenCalledOnce();
});

test('a dialog that opens during the start stays, and the next route closes it', () => {
  const viewstack = new ViewStack();
  const tabs = new BaseView();
  viewstack.pushView(new BaseView()).pushView(tabs).pushView(new BaseView());
  const context = { tabs, viewstack } as unknown as Context;
  initStack(context, () => {});
  expect(viewstack.size()).toBe(3);
  initStack(context, () => {});
  expect(viewstack.getView()).toBe(tabs);
});
