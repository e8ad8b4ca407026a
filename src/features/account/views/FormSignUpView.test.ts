/*
 * Runs the sign-up form in a real browser page against a fake `auth` and held-back requests. Each
 * test opens a form, fills it by its labels, sends it and then answers the request by hand, which
 * lets it look at the form between the steps. The mocks and the pubsub listeners are shared by the
 * tests, so they are cleared before each one and unsubscribed after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type Context, context, pubsub } from '#framework';
import { loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { PrivacyLabels } from '../../profile/models/PrivacyLabels';
import type { SignInCallback } from '../models/HybrisAuth';
import { Signup } from '../models/Signup';
import { User } from '../models/User';
import { FormSignUpView } from './FormSignUpView';

const requests = holdRequests();
/**
 * Signing in succeeds unless a test replaces the next call with `mockImplementationOnce`.
 */
const login = vi.fn((_credentials: object, callback: SignInCallback) => callback(null, 'token'));
const checkPassword = vi.fn(async () => false);
const loadingScreen = { show: vi.fn(), hide: vi.fn() };
const [onSignup, onNotify, onError] = [vi.fn(), vi.fn(), vi.fn()];

beforeEach(() => {
  // Clearing forgets the calls but keeps the implementations given above, which the tests rely on
  // as defaults.
  vi.clearAllMocks();
  loadConfiguration();
  // The markup in the label is deliberate: the first test looks for the group by the plain words
  // "Vorrei offerte", so the tags must have become elements and not text.
  const privacyLabels = new PrivacyLabels({ registrationPrivacy: 'Vorrei <b>offerte</b>' });
  const user = new User({ uid: 'eva@example.com' });
  Object.assign(context, {
    auth: { login, checkPassword },
    loadingScreen,
    privacyLabels,
    user,
  } as object as Context);
  pubsub.on('notify', onNotify);
  pubsub.on('error', onError);
});

afterEach(() => void pubsub.off());

function open(options = {}) {
  const form = new FormSignUpView({ model: new Signup(), ...options });
  form.on('signup', onSignup);
  document.body.replaceChildren(form.el);
  form.render();
}

/**
 * Without `exact` a label matches by part and regardless of capitals: "Nome" would also find
 * "Cognome", and "Password" would find "Conferma password".
 */
const field = (name: string) => page.getByLabelText(name, { exact: true });
const send = () => page.getByRole('button', { name: 'Crea profilo' }).click();

/**
 * The two addresses differ in capitals and the phone number has a space, so a successful submit
 * also shows that both are evened out.
 */
const eva = {
  Nome: 'Eva',
  Cognome: 'Neri',
  'E-mail': 'Eva@Example.com',
  'Conferma e-mail': 'eva@example.com',
  'Data di nascita': '1990-05-31',
  Password: 'segretissima',
  'Conferma password': 'segretissima',
  Telefono: '333 1234567',
};

/** What the form has sent; on a busy machine that takes a moment. */
const takeRequest = () =>
  vi.waitFor(() => {
    // The assertion throws while the queue is empty, which makes `waitFor` try again. The request
    // is taken out only once there is one.
    expect(requests).not.toHaveLength(0);
    return requests.shift()!;
  });

async function fill(values: Record<string, string> = eva) {
  for (const [name, value] of Object.entries(values)) await field(name).fill(value);
  // Refuses each consent on the page, since the form isn't sent while one is still open.
  for (const choice of page.getByText('Non acconsento').elements()) (choice as HTMLElement).click();
}

test('each consent must be chosen, and has the words of the retailer', async () => {
  open();
  await send();
  const consent = page.getByRole('radiogroup', { name: 'Vorrei offerte' });
  await expect.element(consent).toHaveAccessibleDescription('Seleziona una opzione');
  // One message for each of the three consents.
  expect(page.getByText('Seleziona una opzione').elements()).toHaveLength(3);
  expect(requests).toEqual([]);
});

test('the form says how safe the password is', async () => {
  open();
  await field('Password').fill('segretissima');
  await expect.element(page.getByText('aggiungi almeno un numero')).toBeVisible();
  await field('Password').fill('segretissima 1');
  await expect.element(page.getByText('La tua password è sicura!')).toBeVisible();
});

test('a refused field is marked, and an account is made once', async () => {
  open();
  await fill();
  await send();
  const message = 'Esiste già un account con questo indirizzo';
  const errors = [{ type: 'ValidationError', subject: 'email', message }];
  (await takeRequest()).answer({ errors }, 400);
  await expect.element(field('E-mail')).toHaveAccessibleDescription(message);
  await expect.element(field('Password')).toHaveValue('segretissima');

  // The account gets made this time, but the sign-in after it fails.
  login.mockImplementationOnce((_credentials, callback) => callback(new Error('Offline')));
  await send();
  const { data, answer } = await takeRequest();
  expect(JSON.parse(data!)).toMatchObject({
    email: 'eva@example.com',
    phone: '3331234567',
    flagPrivacy: 'disabled',
  });
  answer({ uid: 'eva@example.com' });
  // One error comes from the refused field, the other from the failed sign-in. Each attempt has
  // also uncovered the app again.
  await vi.waitFor(() => expect(onError).toHaveBeenCalledTimes(2));
  expect(loadingScreen.hide).toHaveBeenCalledTimes(2);
  expect(onSignup).not.toHaveBeenCalled();

  await send();
  await vi.waitFor(() => expect(onSignup).toHaveBeenCalledOnce());
  // The third attempt sends no request: the address is already registered, so the form goes
  // straight to the sign-in.
  expect(requests).toEqual([]);
  expect(login.mock.lastCall![0]).toEqual({
    username: 'eva@example.com',
    password: 'segretissima',
  });
  expect(onNotify).toHaveBeenCalledExactlyOnceWith('Benvenuto in Zelvaro');
});

test('an account that was made counts, though its answer was lost', async () => {
  open();
  await fill();
  await send();
  checkPassword.mockResolvedValueOnce(true);
  // Status 0 stands for a request without an answer. As `checkPassword` now says yes, the sign-up
  // goes on as if the account had been confirmed, and no error is shown.
  (await takeRequest()).answer(undefined, 0);
  await vi.waitFor(() => expect(onSignup).toHaveBeenCalledOnce());
  expect(onError).not.toHaveBeenCalled();
});

test('on the way through a purchase the app stays covered, and the user has the tax code', async () => {
  open({ applePay: true, taxCode: true, vatCode: true });
  // The tax code is typed with spaces and arrives at the user without them. "123" is too short for
  // the VAT number and holds the whole form back.
  await fill({ ...eva, 'Codice fiscale': 'FRR GLI 88E49 F205K', 'Partita IVA': '123' });
  await send();
  await expect
    .element(field('Partita IVA'))
    .toHaveAccessibleDescription('La partita IVA deve avere necessariamente 11 caratteri');

  // Without its spaces this has 11 characters, so it passes.
  await field('Partita IVA').fill('123 456 789 03');
  await send();
  (await takeRequest()).answer({});
  await vi.waitFor(() => expect(onSignup).toHaveBeenCalledOnce());
  expect(context.user!.attributes).toMatchObject({
    taxCode: 'FRRGLI88E49F205K',
    vatCode: '12345678903',
  });
  // In a purchase the next page takes over, so neither the cover is lifted nor a greeting shown.
  expect(loadingScreen.hide).not.toHaveBeenCalled();
  expect(onNotify).not.toHaveBeenCalled();
});
