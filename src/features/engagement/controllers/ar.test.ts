/*
 * Drives openARPage() and the page it opens in a real browser, with a viewer whose answers and
 * reports each test dictates. The viewer reaches the code through recordPlatform(), and the tests
 * then read the buttons, the status text, the view stack and the class on the root element.
 * Notices are caught by two shared mocks, one for dialogs and one for the error event. The last
 * tests leave the page aside and check MockARPlugin under fake timers and the formatting of byte
 * counts.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type Context, context, pubsub, State, ViewStack } from '#framework';
import { type ARPlugin, ARReporter, recordPlatform } from '#platform';
import { loadConfiguration } from '#shell';
import { Product } from '../../catalogue/models/Product';
import { formatBytes } from '../views/formatBytes';
import { openARPage } from './ar';
import { MockARPlugin } from './MockARPlugin';

/** Does what the test says. */
class TestViewer extends ARReporter implements ARPlugin {
  availabilities = ['SUPPORTED_INSTALLED'];
  status = 'INSTALLED';
  addModel = vi.fn<ARPlugin['addModel']>();
  /**
   * Reports only after initialize() has returned, as a viewer that needs time would.
   */
  initialize = vi.fn(() => queueMicrotask(() => this.reportTracking('limited', 'initializing')));
  destroy = vi.fn();
  lift = vi.fn();
  cancelDownload = vi.fn();
  touchBegan = vi.fn();
  touchMoved = vi.fn();
  touchEnded = vi.fn();
  touchCancelled = vi.fn();
  screenshot = vi.fn<ARPlugin['screenshot']>();
  /**
   * Each check uses up one answer, so a test lists what the first check says and, after an
   * installation, what the second one says.
   */
  getAvailability = (callback: (availability: string) => void) =>
    callback(this.availabilities.shift()!);
  requestInstall = (callback: (status: string) => void) => callback(this.status);
  /**
   * These lend the inherited reporting methods to the tests. They have to be called on the viewer,
   * as in viewer.tell('ready'), to keep their `this`.
   */
  tell = this.changeState;
  tellTracking = this.reportTracking;
  tellProgress = this.reportProgress;
}

const alert = vi.fn();
const onError = vi.fn();
let viewer: TestViewer;

beforeEach(() => {
  loadConfiguration();
  viewer = new TestViewer();
  // loadAR() asks the platform anew each time a page is opened, so every test gets the viewer made
  // just above and not that of the test before.
  recordPlatform({ augmentedReality: async () => viewer });
  const viewstack = new ViewStack();
  document.body.replaceChildren(viewstack.el);
  Object.assign(context, {
    dialogs: { alert },
    loadingScreen: { show() {}, hide() {} },
    state: new State({ viewstack }),
    viewstack,
  } as object as Context);
  pubsub.on('error', onError);
  // Vitest runs the returned function after each test. The mocks outlive a test, so their calls
  // are cleared here or the counts would add up.
  return () => {
    viewstack.destroy();
    pubsub.off();
    vi.clearAllMocks();
  };
});

const product = new Product({
  code: 'A1',
  title: 'Lavatrice',
  url: '/lavatrice/pidA1/',
  categoryNames_it: [{ lvl3: 'Lavatrici' }],
} as object);

async function openPage(modelUrl?: string) {
  // The callback comes from a timer set after the page was pushed, and the scene may show later
  // still, hence the second wait.
  await new Promise<void>(resolve => openARPage({ product, modelUrl }, () => resolve()));
  await vi.waitFor(() => expect(isSceneVisible()).toBe(true));
}

const isSceneVisible = () => document.documentElement.matches('.ar-active');
/**
 * Hidden buttons stay in the document, so only the visible ones count; a label wins over the text,
 * as icon buttons have no text.
 */
const listButtons = () =>
  [...document.querySelectorAll<HTMLElement>('.ar-page button')]
    .filter(button => button.checkVisibility())
    .map(button => button.ariaLabel ?? button.textContent);

// Each row gives the answers to the availability checks, the button to press if a question comes
// up, the outcome of the installation and whether the page opens. In the second row the service is
// missing, "Installa" yields INSTALLED, and the second check finds it there. INSTALL_REQUESTED is
// not INSTALLED, so the third row ends in the alert without a second check.
test.each([
  ['is there', ['SUPPORTED_INSTALLED'], '', '', true],
  [
    'is installed',
    ['SUPPORTED_NOT_INSTALLED', 'SUPPORTED_INSTALLED'],
    'Installa',
    'INSTALLED',
    true,
  ],
  ['is still being installed', ['SUPPORTED_APK_TOO_OLD'], 'Installa', 'INSTALL_REQUESTED', false],
  ['is not wanted', ['SUPPORTED_NOT_INSTALLED'], 'Annulla', 'INSTALLED', false],
  ['is none for this device', ['UNSUPPORTED_DEVICE_NOT_CAPABLE'], '', '', false],
])('the service %s', async (_case, availabilities, answer, status, isOpen) => {
  Object.assign(viewer, { availabilities, status });
  const callback = vi.fn();
  openARPage({ product }, callback);
  if (answer) await page.getByRole('button', { name: answer }).click();
  // Either the callback or the alert ends an attempt, so the sum reaches one in both cases and the
  // wait needn't know which to expect.
  await vi.waitFor(() => expect(callback.mock.calls.length + alert.mock.calls.length).toBe(1));
  expect(callback).toHaveBeenCalledTimes(isOpen ? 1 : 0);
  expect(document.querySelector('.ar-page') !== null).toBe(isOpen);
});

test('without a product there is nothing to show', async () => {
  // The error arrives as the callback's first argument, so the promise resolves with it instead of
  // rejecting.
  const error = await new Promise(resolve => openARPage({} as never, resolve));
  expect(String(error)).toContain('Options is not an object');
});

test('the page shows what can be done in each state of the viewer', async () => {
  await openPage('/tv.glb');
  const cart = 'Aggiungi al carrello';
  expect(listButtons()).toEqual(['Chiudi', cart]);
  await expect.element(page.getByRole('status')).toHaveTextContent('Muovi il telefono');
  viewer.tell('ready');
  await vi.waitFor(() => expect(viewer.addModel).toHaveBeenCalledOnce());
  // The second argument is the page's callback for failures, which can't be compared.
  expect(viewer.addModel.mock.calls[0]![0]).toEqual({ url: '/tv.glb' });

  viewer.tell('loading');
  expect(listButtons()).toEqual(['Annulla', cart]);
  // With a total of zero there are no figures to show, only the sentence.
  viewer.tellProgress(0, 0);
  await expect.element(page.getByRole('status')).toHaveTextContent('Sto scaricando il modello...');
  // The figures are decimal: 10,240 / 1,000 is 10.24, written as 10.2 kB.
  viewer.tellProgress(1000, 10_240);
  await expect.element(page.getByRole('status')).toHaveTextContent('1.0 kB/10.2 kB');

  viewer.tell('positioning');
  expect(listButtons()).toEqual(['Chiudi', cart]);
  viewer.tellTracking('limited', 'excessive_motion');
  await expect.element(page.getByRole('status')).toHaveTextContent('Muoviti più lentamente!');
  viewer.tell('editing');
  // A state the page doesn't know leaves the buttons of editing in place.
  viewer.tell('unheard of');
  expect(listButtons()).toEqual(['Chiudi', 'Solleva il prodotto', cart, 'Scatta una foto']);
});

test('the slider lifts the model, and the scene around it stays in reach', async () => {
  await openPage('/tv.glb');
  viewer.tell('editing');
  const lift = page.getByRole('button', { name: 'Solleva il prodotto' });
  await lift.click();
  await page.getByRole('slider').fill('0.5');
  expect(viewer.lift).toHaveBeenLastCalledWith('0.5');
  expect(document.elementFromPoint(200, 100)!.className).toBe('touch-area');

  document.elementFromPoint(200, 100)!.dispatchEvent(new TouchEvent('touchstart'));
  expect(viewer.touchBegan).toHaveBeenCalledOnce();
  await expect.element(lift).toHaveTextContent('50 cm');
  await vi.waitFor(() => expect(context.viewstack.size()).toBe(1));
  // The viewer is initialized again without having been destroyed, so a viewer has to bear a
  // second initialize() while it runs.
  expect(viewer.initialize).toHaveBeenCalledTimes(2);
  expect(viewer.destroy).not.toHaveBeenCalled();
});

test('a model that fails to load closes the page; one that was cancelled does so in silence', async () => {
  for (const [failure, notices] of [
    ['cancelled', 0],
    [new Error('404'), 1],
  ] as const) {
    // The round before has used up the only answer.
    viewer.availabilities = ['SUPPORTED_INSTALLED'];
    await openPage('/tv.glb');
    viewer.tell('loading');
    // Becoming ready makes the page ask for the model, and that request fails at once. The first
    // round gets there through "Annulla" and cancelDownload(), the second by being told.
    viewer.addModel.mockImplementation((_options, callback) => callback(failure));
    viewer.cancelDownload.mockImplementation(() => viewer.tell('ready'));
    if (failure === 'cancelled') await page.getByRole('button', { name: 'Annulla' }).click();
    else viewer.tell('ready');
    await vi.waitFor(() => expect(isSceneVisible()).toBe(false));
    expect(context.viewstack.size()).toBe(0);
    // The count runs over both rounds: none after the cancelled model, one after the 404.
    expect(onError).toHaveBeenCalledTimes(notices);
  }
});

test('a picture that can not be taken leaves the scene as it was', async () => {
  await openPage('/tv.glb');
  viewer.tell('editing');
  viewer.screenshot.mockImplementation(callback => callback(null, { image: '' }));
  await page.getByRole('button', { name: 'Scatta una foto' }).click();
  await vi.waitFor(() => expect(onError).toHaveBeenCalledOnce());
  await vi.waitFor(() => expect(context.viewstack.size()).toBe(1));
  expect(isSceneVisible()).toBe(true);
});

test('where there is no viewer, its stand-in goes the same way, and carries on behind a dialog', () => {
  // Has to come before the mock sets its timers, or they would run on the real clock.
  vi.useFakeTimers();
  const mock = new MockARPlugin(100);
  const states: string[] = [];
  mock.setStateChangeCallback(({ state }) => states.push(state));
  mock.initialize();
  vi.advanceTimersByTime(2000);
  mock.addModel();
  // Eleven pieces at 100 ms each: ten make 10,000 bytes, still short of 10,240.
  vi.advanceTimersByTime(1100);
  // Neither this nor the second destroy() may leave a trace in the list of states.
  mock.initialize();
  mock.touchBegan();
  mock.destroy();
  mock.destroy();
  vi.runAllTimers();
  vi.useRealTimers();
  expect(states).toEqual(['initializing', 'ready', 'loading', 'positioning', 'editing']);
});

// The flag picks the unit: true divides by 1,000, false by 1,024, so 1,536 bytes make 1.5 KiB.
test.each([
  [999, true, '999 B'],
  [1000, true, '1.0 kB'],
  [2_500_000, true, '2.5 MB'],
  [1536, false, '1.5 KiB'],
])('%i bytes', (bytes, si, text) => {
  expect(formatBytes(bytes, si)).toBe(text);
});
