/*
 * Tries both ways in which a browser opens a page: in a window when nobody listens, in a frame
 * over the app when somebody does. `follow` takes the second way, waits for the first page to load
 * and hands back the means to act as that page. The tests then compare the events that reach the
 * listeners.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { type BrowserEvent, openWithInAppBrowser } from './inAppBrowser';
import { recordPlatform } from './recording';

beforeEach(() => void recordPlatform({}));
afterEach(() => void vi.restoreAllMocks());

const ownPage = `${location.origin}/assets/data/profileEnums.json`;

/** Opens a page that somebody listens to, and notes what it tells. */
async function follow(address: string, options?: string) {
  const events: BrowserEvent[] = [];
  const browserPage = openWithInAppBrowser(address, '_blank', options);
  // The listeners must be added before this turn ends: a microtask then chooses between frame and
  // window, and without listeners it would be a window.
  for (const type of ['loadstart', 'loadstop', 'message', 'exit'] as const) {
    browserPage.addEventListener(type, event => events.push(event));
  }
  const expectLast = (event: BrowserEvent) =>
    vi.waitFor(() => expect(events.at(-1)).toEqual(event));
  await expectLast({ type: 'loadstop', url: address });
  // What the page itself would do.
  const { contentWindow } = document.querySelector<HTMLIFrameElement>('.in-app-browser iframe')!;
  // This is the frame's own `eval`, so `parent` and `top` mean to the script what they mean to the
  // page.
  const run = (script: string) => (contentWindow as Window & typeof globalThis).eval(script);
  const load = (url: string) => contentWindow!.location.replace(url);
  return { browserPage, events, expectLast, run, load };
}

test.each([
  ['https://www.zelvaro.example/faq', '_blank', '_blank'],
  ['https://www.zelvaro.example/faq', '_system', '_blank'],
  ['tel:8005550100', '_system', '_self'],
])('%s with the target %s gets a window without a way back', async (address, target, name) => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  openWithInAppBrowser(address, target);
  // With "_system" the window opens at once, with "_blank" only in a microtask, hence the wait.
  await vi.waitFor(() => expect(open.mock.calls).toEqual([[address, name, 'noopener']]));
  expect(document.querySelector('.in-app-browser')).toBeNull();
});

test('a broken address opens nothing', () => {
  // "_system" opens within the call, so an error that `openWindow` let through would surface here.
  expect(() => openWithInAppBrowser('https://[', '_system')).not.toThrow();
});

test('a page over the app tells what it can, and closes when it is back', async () => {
  const { browserPage, events, expectLast, run, load } = await follow(ownPage);
  const back = `${ownPage}?hostedCheckoutId=17`;
  browserPage.addEventListener('loadstart', ({ url }) => url === back && browserPage.close());
  // Forgets the events of the first load, so the list compared at the end begins with the message.
  events.length = 0;

  browserPage.executeScript({ code: "parent.postMessage({ type: 'hello' })" });
  await expectLast({ type: 'message', data: { type: 'hello' }, origin: location.origin });
  expect(() => run("top.location = 'about:blank'")).toThrow('navigate');

  load('zelvaro://?success=true');
  await expectLast({ type: 'loadstart', url: 'zelvaro://?success=true' });

  load('http://payment.invalid/');
  await expectLast({ type: 'loadstop', url: undefined }); // Only its own host would know it.
  // The foreign page reports no navigation, so this "loadstart" comes from `onLoad`, once the page
  // is there. The listener above closes the dialog during that event, and `onLoad` then stops
  // early: "exit" follows without a "loadstop".
  load(back);
  await expectLast({ type: 'exit' });
  expect(events.map(({ type, url }) => [type, url])).toEqual([
    ['message', undefined],
    ['loadstart', 'zelvaro://?success=true'],
    ['loadstart', 'http://payment.invalid/'],
    ['loadstop', undefined],
    ['loadstart', back],
    ['exit', undefined],
  ]);
});

test.each([
  ['its button', () => page.getByRole('button', { name: 'Torna al carrello' }).click()],
  ['the Escape key', () => userEvent.keyboard('{Escape}')],
])('the shopper closes it by %s', async (_case, close) => {
  const { expectLast } = await follow(ownPage, 'location=no,closebuttoncaption=Torna al carrello');
  await close();
  await expectLast({ type: 'exit' });
  expect(document.querySelector('.in-app-browser')).toBeNull();
});
