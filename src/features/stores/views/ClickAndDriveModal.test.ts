/*
 * Walks through the check-in as a shopper would, in a real browser page. The scanner is a stub
 * that works through a list of signs, and requests are held until the test answers them. A test
 * opens the modal, taps buttons by their visible names, takes the oldest held request and answers
 * it, which lets the page go on to its next step. The queue of requests and the error spy are
 * shared, so both are emptied before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type Context, context, device, pubsub, ViewStack } from '#framework';
import { recordPlatform } from '#platform';
import { loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import type { Scanner } from '../../../platform/scanner';
import { openClickAndDriveModal } from '../controllers/clickAndDrive';

const requests = holdRequests();
const onError = vi.fn();

beforeEach(() => {
  loadConfiguration();
  requests.length = 0;
  const viewstack = new ViewStack();
  document.body.replaceChildren(viewstack.el);
  Object.assign(context, {
    loadingScreen: { show() {}, hide() {} },
    uikit: { PageView: { duration: 0, deltaPageRender: 0 } },
    viewstack,
  } as object as Context);
  // mockReset returns the spy itself, so this line forgets the earlier calls and subscribes again
  // after the off() of the last test.
  pubsub.on('error', onError.mockReset());
});

afterEach(() => {
  context.viewstack.destroy();
  pubsub.off();
});

/** Opens the check-in before a camera that sees these signs, one after the other. */
function open(signs: (string | Error)[] = [], isAllowed = true) {
  const scanner: Scanner = {
    prepare: async () => isAllowed,
    async scan() {
      // When the signs run out this gives undefined, on which the page ends its loop without an
      // error.
      const sign = signs.shift();
      if (sign instanceof Error) throw sign;
      return sign;
    },
    stop() {},
  };
  const calls = recordPlatform({ scanner });
  openClickAndDriveModal('ORD/1');
  return calls;
}

const tap = (name: string) => page.getByRole('button', { name }).click();

/** Second taps within that time count as nervous ones. */
const waitForGuard = () => new Promise(resolve => setTimeout(resolve, 500));

/**
 * The steps lie in a stack of their own, kept in the state of the modal. Popping that one goes
 * back a step and leaves the modal open.
 */
const goBack = () => context.viewstack.getView()!.state!.get('viewstack')!.popView();

/** The next request, as its path and its body. */
async function nextRequest() {
  await vi.waitFor(() => expect(requests).not.toEqual([]));
  const { url, data, answer } = requests.shift()!;
  // What follows the marker is kept, such as "orders/ORD%2F1/verify". The slash of the order code
  // is escaped in the path, but not in the body.
  const [, path] = url.split('/clickanddrive/');
  return { path, body: JSON.parse(data!), answer };
}

const isCameraOn = () => document.documentElement.matches('.click-and-drive-activated');

test('a shopper who has arrived scans the sign, tells the car, and is thanked', async () => {
  vi.spyOn(device, 'isIos').mockReturnValue(true);
  const calls = open(['https://www.zelvaro.example/qr?s=123']);
  await tap('Sì, sono arrivato!');
  const verification = await nextRequest();
  expect(isCameraOn()).toBe(true);
  expect([verification.path, verification.body]).toEqual([
    'orders/ORD%2F1/verify',
    { code: 'ORD/1', qrcode: '123' },
  ]);
  verification.answer({});

  await tap('Auto');
  expect(isCameraOn()).toBe(false);
  expect(calls.at(-1)).toEqual(['scanner.stop']);
  // The plate stays in the model that the steps share. It is left out of the request for the
  // bicycle below, and is there again when the shopper returns to the car.
  await page.getByLabelText('Targa').fill('AB123CD');
  goBack();
  await waitForGuard();
  await tap('Bicicletta');
  await tap('Conferma');
  const bicycle = await nextRequest();
  expect(bicycle.body).toMatchObject({ type: 'bicycle', otherInfo: '' });
  expect(bicycle.body).not.toHaveProperty('licensePlate');
  // A refusal keeps the shopper on the form, so going back from there leads to the choice of
  // vehicle.
  bicycle.answer({}, 400);
  goBack();
  await waitForGuard();
  await tap('Auto');
  await tap('Conferma');
  const request = await nextRequest();
  expect([request.path, request.body]).toEqual([
    'orders/ORD%2F1/request',
    expect.objectContaining({
      qrcode: '123',
      type: 'car',
      licensePlate: 'AB123CD',
      deviceType: 'ios',
    }),
  ]);
  request.answer({});
  await tap('Grazie mille!');
  await vi.waitFor(() => expect(context.viewstack.size()).toBe(0));
});

test('the code can be typed, and the shopper stays where it is refused', async () => {
  // The camera isn't allowed here, so the second step reports an error and the code has to be
  // typed.
  open([], false);
  await tap('Sì, sono arrivato!');
  await vi.waitFor(() => expect(onError).toHaveBeenCalledOnce());
  expect(onError.mock.lastCall![0]).toMatch("prova con l'inserimento manuale");
  await tap('Inserisci il codice a mano');
  await tap('Conferma');
  await expect.element(page.getByText('Inserisci il codice del negozio.')).toBeVisible();
  expect(requests).toEqual([]);

  await page.getByLabelText('Codice negozio').fill('9 9');
  await tap('Conferma');
  (await nextRequest()).answer({ errors: [{ message: 'Nessun negozio ha questo codice.' }] }, 400);
  // The first of the two errors was that of the camera.
  await vi.waitFor(() => expect(onError).toHaveBeenCalledTimes(2));
  await waitForGuard();
  await tap('Conferma');
  (await nextRequest()).answer({});
  await tap('Bicicletta');
  await expect.element(page.getByLabelText('Note')).toBeVisible();
  expect(page.getByLabelText('Targa').query()).toBeNull();
});

test('the camera goes on until a sign is the right one, and complains of each once', async () => {
  const wrong = 'https://www.zelvaro.example/tv';
  // The three equal signs are read about 200 ms apart and bring one complaint. The sign with 1 is
  // refused by the server, and the loop goes on to the one with 2.
  open([wrong, wrong, wrong, 'https://zelvaro.example/?s=1', 'https://zelvaro.example/?s=2']);
  await tap('Sì, sono arrivato!');
  (await nextRequest()).answer({}, 400);
  expect((await nextRequest()).body.qrcode).toBe('2');
  expect(onError.mock.calls.map(([error]) => error)).toEqual([
    'Il codice non è stato letto, riprova.',
    expect.objectContaining({ status: 400 }),
  ]);
});

test('a broken camera is told, and starts again when the shopper comes back to it', async () => {
  // The first scan uses up the only entry. The second finds the list empty and ends quietly, which
  // leaves the count at 2.
  const calls = open([new Error('lens')]);
  await tap('Sì, sono arrivato!');
  await vi.waitFor(() => expect(onError).toHaveBeenCalledOnce());
  await tap('Inserisci il codice a mano');
  await expect.element(page.getByLabelText('Codice negozio')).toBeVisible();
  const countScans = () => calls.filter(([name]) => name === 'scanner.scan').length;
  await vi.waitFor(() => expect(isCameraOn()).toBe(false));
  expect(countScans()).toBe(1);
  goBack();
  await vi.waitFor(() => expect(countScans()).toBe(2));
});
