/*
 * Opens the page for a forgotten password on a real view stack, sends its form and answers the
 * held request by hand. Success must close the page and pass the server's message on, while a
 * failure must leave the page and the typed address in place. The listeners on pubsub are how the
 * tests see notices, errors and reports.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type Context, context, pubsub, State, ViewStack } from '#framework';
import { loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { PassForgottenPage } from './PassForgottenPage';

const requests = holdRequests();
const [onNotify, onError, onAnalytics] = [vi.fn(), vi.fn(), vi.fn()];
let viewstack: ViewStack;

beforeEach(() => {
  vi.clearAllMocks();
  loadConfiguration();
  context.loadingScreen = { show() {}, hide() {} } as Context['loadingScreen'];
  viewstack = new ViewStack();
  document.body.replaceChildren(viewstack.el);
  pubsub.on('notify', onNotify);
  pubsub.on('error', onError);
  pubsub.on('analytics', onAnalytics);
});

afterEach(() => void pubsub.off());

const open = (userName?: string) =>
  viewstack.pushView(
    new PassForgottenPage({ state: new State({ viewstack }), animated: false, userName }),
  );
const send = () => page.getByRole('button', { name: 'Invia' }).click();

// Without a name the field starts empty, and a first tap on the button must send nothing. With a
// name the page can be sent at once.
test.each([undefined, 'anna@example.com'])(
  'the page opened for %s closes when the mail is on its way',
  async userName => {
    open(userName);
    if (!userName) {
      await send();
      expect(requests).toEqual([]);
      await page.getByLabelText('EMAIL').fill('anna@example.com');
    }
    await send();
    const { url, answer } = requests.shift()!;
    expect(url).toContain('/users/anna@example.com/forgotten-password');
    answer({ message: 'Controlla la posta' });
    // The page leaves the stack only after the answer, so its size is polled.
    await vi.waitFor(() => expect(viewstack.size()).toBe(0));
    expect(onNotify).toHaveBeenCalledExactlyOnceWith({ message: 'Controlla la posta' });
    // The report tells the two ways in apart: the flag is true when no name was handed over.
    const report = expect.objectContaining({ pwdUserTypeFromMenu: !userName });
    expect(onAnalytics).toHaveBeenCalledExactlyOnceWith(report, 'requestResetPassword');
  },
);

test.each([
  [404, { message: 'Indirizzo email non presente nel nostro database.' }],
  [503, { status: 503 }],
  [0, { status: 0 }],
])(
  'after the status %i the shopper is told what is wrong, and can try again',
  async (status, told) => {
    open('anna@example.com');
    await send();
    requests.shift()!.answer({}, status);
    // Until an error has come, `lastCall` is undefined and reading it throws, which `waitFor`
    // takes as a reason to try again.
    await vi.waitFor(() => expect(onError.mock.lastCall![0]).toMatchObject(told));
    await expect.element(page.getByLabelText('EMAIL')).toHaveValue('anna@example.com');
  },
);
