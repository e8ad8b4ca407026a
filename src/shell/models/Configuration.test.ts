/*
 * Exercises the model's defaults, the chat's hours and the delayed loading of the instalment
 * library. The clock is faked where time counts and made real again after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { loadConfiguration } from '../configuration';
import { Configuration } from './Configuration';

afterEach(() => void vi.useRealTimers());

test('before any answer the shop works without chat', () => {
  const configuration = new Configuration();
  expect([
    configuration.pickupInStore(),
    configuration.voucher(),
    configuration.paypalExpress(),
    configuration.digitalReceipt(),
    configuration.chatEnabled(),
  ]).toEqual([true, true, true, false, false]);
  expect(configuration.chatOfflineMessage()).toBe(
    'Il servizio di chat è attivo da lunedì a domenica dalle 10:00 alle 16:00',
  );
});

// Both bounds are exclusive: 10:00:00.000 is still closed, one millisecond later is open. A bare
// hour gets 0 minutes. An empty or null time becomes an invalid date, and every comparison with
// that is false.
test.each([
  ['at the start', '10:00', '16:00', [10, 0, 0, 0], false],
  ['a moment later', '10:00', '16:00', [10, 0, 0, 1], true],
  ['a moment before the end', '10:00', '16:00', [15, 59, 59, 999], true],
  ['at the end', '10:00', '16:00', [16, 0, 0, 0], false],
  ['with whole hours', '9', '16', [15, 30, 0, 0], true],
  ['with an unreadable time', '', '16:00', [12, 0, 0, 0], false],
  ['without a time', null, '16:00', [12, 0, 0, 0], false],
] as const)('the chat %s', (_case, chatTimeStart, chatTimeEnd, [h, m, s, ms], isActive) => {
  // Month 2 is March. The parts are local time, like the hours that the model sets.
  vi.useFakeTimers({ now: new Date(2026, 2, 4, h, m, s, ms) });
  expect(new Configuration({ chatTimeStart, chatTimeEnd }).chatIsActive()).toBe(isActive);
});

test('every answer with a client id loads the instalment library, late or for a product', async () => {
  loadConfiguration();
  const findScripts = () => [...document.querySelectorAll<HTMLElement>('script[data-client-id]')];
  const listClients = () => findScripts().map(script => script.dataset.clientId);
  vi.useFakeTimers();
  new Configuration({ klarnaClientId: 'zelvaro-1' }, { parse: true });
  new Configuration({ klarnaClientId: '' }, { parse: true });
  const opened = new Configuration({ klarnaClientId: 'zelvaro-2' }, { parse: true });
  // Ends the wait of this model alone. The first one still waits for a quiet app, so its script
  // comes second although it was parsed first; the empty id adds none.
  opened.trigger('instalments');
  await vi.advanceTimersByTimeAsync(100);
  expect(listClients()).toEqual(['zelvaro-2']);
  await vi.advanceTimersByTimeAsync(3000);
  expect(listClients()).toEqual(['zelvaro-2', 'zelvaro-1']);
  for (const script of findScripts()) script.remove();
});
