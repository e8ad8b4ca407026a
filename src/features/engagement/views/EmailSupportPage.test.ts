/*
 * Sends the support form in a real browser page and checks what is posted, what the shopper is
 * told and whether the page stays. Each test gets a fresh view stack with the page on it, and
 * watches the "notify" and "error" messages on the shared `pubsub`. The first test goes through an
 * incomplete and an accepted attempt, the second through a refusal by the receiver.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type Context, context, env, pubsub, State, ViewStack } from '#framework';
import { AppNavigationView, loadConfiguration } from '#shell';
import { EmailSupportPage } from './EmailSupportPage';

const notify = vi.fn();
const onError = vi.fn();
let viewstack: ViewStack;

beforeEach(() => {
  vi.clearAllMocks();
  loadConfiguration();
  // A guest, so that the form begins empty and `context.user` is not needed.
  Object.assign(context, { auth: { isLoggedIn: () => false } } as unknown as Context);
  pubsub.on('notify', notify);
  pubsub.on('error', onError);
  viewstack = new ViewStack({ className: 'viewstack' });
  const state = new State({ viewstack });
  const navigation = new AppNavigationView({ state });
  state.set({ navigation });
  document.body.replaceChildren(navigation.render().el, viewstack.el);
  viewstack.pushView(new EmailSupportPage({ state, animated: false }));
});

afterEach(() => {
  // The refusal test leaves its timers faked, and the next setup needs real ones.
  vi.useRealTimers();
  vi.restoreAllMocks();
  viewstack.destroy();
  pubsub.off();
});

/**
 * Without `exact`, "Nome" would also match "Cognome".
 */
const field = (label: string) => page.getByLabelText(label, { exact: true });

async function fillIn(type: string, values: Record<string, string> = {}) {
  await field('Tipologia di richiesta').selectOptions(type);
  // The blank in the phone number is gone in the post: "333 1" arrives as "3331".
  const person = { Nome: 'Eva', Cognome: 'Neri', 'E-mail': 'eva@example.com', Telefono: '333 1' };
  for (const [label, value] of Object.entries({ ...person, ...values })) {
    await field(label).fill(value);
  }
}

const send = () => page.getByRole('button', { name: 'Invia', exact: true }).click();

test('a request tells what its type needs, and no more', async () => {
  const posts: Record<string, FormDataEntryValue>[] = [];
  // Fetched before the spy takes its place, since the mock calls it: read from the prototype
  // later, it would be the mock itself, calling itself for ever.
  const { submit } = HTMLFormElement.prototype;
  vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(function (
    this: HTMLFormElement,
  ) {
    posts.push(Object.fromEntries(new FormData(this)));
    submit.call(this);
  });
  await fillIn('Fatturazione');
  await send();
  await expect
    .element(field('Numero ordine'))
    .toHaveAccessibleDescription('Il numero ordine deve essere specificato!');

  await field('Numero ordine').fill('1990000');
  await new Promise(resolve => setTimeout(resolve, 500)); // for the bar a quicker tap is a nervous one
  await send();
  await vi.waitFor(() => expect(notify).toHaveBeenCalledWith('Richiesta inviata con successo!'));
  // The attempt without an order number posted nothing, or it would come first here. The three
  // values set aside are not compared.
  const { retURL, orgId, subject, ...told } = posts[0]!;
  expect(told).toEqual({
    ticketCategory: 'BILLING',
    '00N5800000CPGTw': '1990000',
    '00N5800000CPGTs': 'Eva',
    '00N5800000CPGTX': 'Neri',
    '00N5800000CPGTi': 'eva@example.com',
    '00N5800000CPGUO': '3331',
    description: '',
    email: 'eva@example.com',
    type: '100',
    '00N5800000CPGTP': '205',
    '00N5800000CPGTe': '324',
  });
  expect(viewstack.size()).toBe(0);
});

test('a refusal is a failure, although the frame shows a page, and keeps what was written', async () => {
  env.SALESFORCE_FORM_ORGID = 'unknown';
  await fillIn('Acquisto su punto vendita');
  // From here on timeouts wait for the test, so the 25 seconds below pass at once.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await send();
  const getFrame = () => document.querySelector<HTMLIFrameElement>('#email-support-iframe');
  await vi.waitFor(() =>
    expect(getFrame()?.contentDocument?.body.textContent).toContain('could not be filed'),
  );
  vi.advanceTimersByTime(25_000);
  await vi.waitFor(() => expect(onError).toHaveBeenCalledOnce());
  expect(notify).not.toHaveBeenCalled();
  await expect.element(field('Nome')).toHaveValue('Eva');
});
