/*
 * Plays the provider's page by hand: a fake in-app browser keeps the listeners that
 * `openHostedCheckoutWebsite` registers, and the tests call them with events of their own. `open`
 * has to run first, as it registers them. It returns the callback's list of calls, which goes on
 * growing, so an answer that comes with a later event shows up in it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { context, env } from '#framework';
import { recordPlatform } from '#platform';
import { loadConfiguration } from '#shell';
import type { BrowserEvent } from '../../../platform/inAppBrowser';
import { UserCancelError } from '../models/openOrder';
import type { PlaceOrder } from '../models/PlaceOrder';
import { openHostedCheckoutWebsite } from './openHostedCheckoutWebsite';

loadConfiguration();
env.INGENICO_RETURN_URL = 'https://pay.example/ingenico/hosted';
const back = 'https://pay.example/ingenico/hosted?hostedCheckoutId=17&RETURNMAC=mac';

let listeners: Partial<Record<string, (event: BrowserEvent) => void>>;
/**
 * Closing the window also reports its exit, so a return that closes the page runs into the
 * cancelling listener as well. The first answer has to hold, and the `UserCancelError` that
 * follows must not reach the callback.
 */
const close = vi.fn(() => listeners.exit!({ type: 'exit' }));

beforeEach(() => {
  listeners = {};
  close.mockClear();
  const addEventListener = (type: string, listener: (event: BrowserEvent) => void) => {
    listeners[type] = listener;
  };
  recordPlatform({ inAppBrowser: { open: () => ({ addEventListener, close }) as never } });
  context.page = { navigate: vi.fn() } as never;
});

function open(paymentData?: object) {
  const order = { get: (name: string) => (name === 'paymentData' ? paymentData : 'IngenicoCard') };
  const callback = vi.fn();
  openHostedCheckoutWebsite(order as unknown as PlaceOrder, callback);
  return callback.mock.calls;
}

const load = (url: string): BrowserEvent => ({ type: 'loadstart', url });
const say = (data: unknown, origin = location.origin): BrowserEvent => ({
  type: 'message',
  data,
  origin,
});
const paid = [null, '17', 'mac'];
const withoutQuery = new Error('No return parameters available');

test.each<[string, BrowserEvent[], answer: unknown[] | undefined]>([
  ['the shopper is back', [load(back)], paid],
  ['the return has a port and a fragment', [load(`${back.replace('/ing', ':8443/ing')}#a`)], paid],
  ['the bank has a page of its own', [load('https://bank.example/3d?back=ingenico')], undefined],
  ['the return tells nothing', [load(back.split('?')[0]!)], [withoutQuery]],
  ['the shopper closes it', [{ type: 'exit' }], [new UserCancelError()]],
  ['the return page says where it is', [say({ url: back })], paid],
  ['another page claims that', [say({ url: back }, 'https://evil.example')], undefined],
  ['a page sends the shopper to the cart', [say('{"type":"backToCart"}')], [new UserCancelError()]],
])('tells once how a payment ends when %s', (_case, events, answer) => {
  const answers = open({ postUrl: 'https://bank.example' });
  for (const event of events) listeners[event.type]!(event);
  expect(answers).toEqual(answer ? [answer] : []);
  // Gives an unfinished payment its one answer, and must add none to a payment that has ended.
  close();
  expect(answers).toHaveLength(1);
});

test('without a page there is nothing to open', () => {
  expect(open()).toEqual([[new Error('redirectUrl is not defined')]]);
});

// The number is how often a window opens. A link needs both `https:` and the shop's host name,
// which doesn't count inside a query.
test.each([
  ['https://www.zelvaro.example/privacy', 1],
  ['http://www.zelvaro.example/privacy', 0],
  ['https://evil.example/?www.zelvaro.example', 0],
  ['javascript:alert(1)//www.zelvaro.example', 0],
])('opens for a payment page only what belongs to the shop: %s', (openLink, times) => {
  env.WEB_SITE_URL = 'https://www.zelvaro.example/online';
  const openWindow = vi.spyOn(window, 'open').mockReturnValue(null);
  open({ postUrl: 'https://bank.example' });
  listeners.message!(say({ openLink }));
  expect(openWindow).toHaveBeenCalledTimes(times);
  openWindow.mockRestore();
});
