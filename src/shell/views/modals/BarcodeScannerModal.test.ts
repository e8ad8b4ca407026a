/*
 * Opens the scanner dialog on a fresh stack before a fake camera and checks what reaches the
 * callback, which errors are published and which calls the camera gets, in what order. Each test
 * replaces only the part of the camera it is about. The clock is real, so results that arrive
 * through promises are awaited with `vi.waitFor`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Cache, context, pubsub, ViewStack } from '#framework';
import { recordPlatform } from '#platform';
import type { Scanner } from '../../../platform/scanner';
import { BarcodeScannerModal } from './BarcodeScannerModal';

/**
 * Keeps a scan running for as long as the test needs, so that only closing the dialog can end it.
 */
const neverAnswers = new Promise<undefined>(() => {});
/**
 * The default camera grants access and finds a code at once.
 */
const camera: Scanner = {
  prepare: async () => true,
  scan: async () => '8001234567897',
  stop() {},
};

const callback = vi.fn();
const onError = vi.fn();

beforeEach(() => {
  // The dialog stores the granted access in the cache; with an old cache `scanner.prepare` would
  // be skipped.
  context.cache = new Cache();
  context.viewstack = new ViewStack();
  document.body.replaceChildren(context.viewstack.el);
  pubsub.on('error', onError);
});

afterEach(() => {
  context.viewstack.destroy();
  pubsub.off();
  recordPlatform({});
  vi.clearAllMocks();
});

/** Opens the dialog before a camera that behaves as told, and gives the calls to it. */
function openScanner(behaviour: Partial<Scanner> = {}, options = {}) {
  // Fills up while the dialog works; each entry holds the name of the call followed by its
  // arguments.
  const calls = recordPlatform({ scanner: { ...camera, ...behaviour } });
  BarcodeScannerModal.showModal({ format: 'EAN_13', ...options }, callback);
  return calls;
}

/**
 * Looks only at the class that the dialog puts on the root element while it is open.
 */
const isAppVisible = () => !document.documentElement.matches('.barcode-scanner-active');

test('a code is answered once, and the app comes back; the next scan asks for nothing', async () => {
  const calls = openScanner();
  expect(isAppVisible()).toBe(false);
  await vi.waitFor(() => expect(callback).toHaveBeenCalledExactlyOnceWith(null, '8001234567897'));
  expect(isAppVisible()).toBe(true);
  expect(context.viewstack.size()).toBe(0);
  expect(calls).toEqual([['scanner.prepare'], ['scanner.scan', 'EAN_13'], ['scanner.stop']]);

  // The access granted above is still cached, so the first call is already the scan.
  const nextCalls = openScanner();
  await vi.waitFor(() => expect(callback).toHaveBeenCalledTimes(2));
  expect(nextCalls[0]).toEqual(['scanner.scan', 'EAN_13']);
});

test('the cancel button answers nothing, and the scan that it stops is no failure', async () => {
  let stopScan = () => {};
  // Behaves like a camera whose pending scan ends, without text, when it is stopped. That late
  // result must not call the callback a second time.
  const scan = () => new Promise<undefined>(resolve => (stopScan = () => resolve(undefined)));
  openScanner({ scan, stop: () => stopScan() }, { buttons: { cancel: 'Annulla' } });
  await page.getByRole('button', { name: 'Annulla' }).click();
  await vi.waitFor(() => expect(context.viewstack.size()).toBe(0));
  expect(callback).toHaveBeenCalledExactlyOnceWith();
  expect(onError).not.toHaveBeenCalled();
});

test('a link that takes the dialog away turns the camera off and brings the app back', async () => {
  const calls = openScanner({ scan: () => neverAnswers });
  // Waits until the scan is under way; the checks after `clearStack()` then need no wait, as the
  // camera is stopped in the same turn.
  await vi.waitFor(() => expect(calls.at(-1)).toEqual(['scanner.scan', 'EAN_13']));
  context.viewstack.clearStack();
  expect(calls.at(-1)).toEqual(['scanner.stop']);
  expect(isAppVisible()).toBe(true);
});

test('closed before its delay is over, it starts no scan', async () => {
  const calls = openScanner({}, { delay: 50 });
  await expect.element(page.getByRole('button', { name: 'Cancel' })).toBeVisible();
  context.viewstack.clearStack();
  // Twice the delay of 50 ms: a timer that had survived the closing would have started the scan by
  // now.
  await new Promise(resolve => setTimeout(resolve, 100));
  expect(calls).toEqual([['scanner.stop']]);
});

test('a failed scan is reported and answered', async () => {
  const failure = new Error('lens');
  openScanner({ scan: () => Promise.reject(failure) });
  await vi.waitFor(() => expect(callback).toHaveBeenCalledExactlyOnceWith(failure));
  // The callback gets the original error, while the published one carries a message for the
  // shopper.
  expect(onError).toHaveBeenCalledExactlyOnceWith(new Error('Errore lettura barcode'));
});

// A failure is published once, a refusal not at all; in both cases no scan starts and the callback
// stays unused until the shopper closes the dialog.
test.each([
  ['fails', () => Promise.reject(new Error('busy')), 1],
  ['is refused', async () => false, 0],
])('a camera that %s leaves the dialog open', async (_case, prepare, notices) => {
  const calls = openScanner({ prepare });
  await vi.waitFor(() => expect(calls).toEqual([['scanner.prepare']]));
  await vi.waitFor(() => expect(onError).toHaveBeenCalledTimes(notices));
  expect(context.viewstack.size()).toBe(1);
  expect(callback).not.toHaveBeenCalled();
});
