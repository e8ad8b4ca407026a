/*
 * Drives the whole sign-in dialog, with its forms for sign-in, sign-up, a new password and the
 * date of birth, on a real view stack. A fake `Auth` takes its answers from the list `answers`,
 * and other requests are held until a test replies. The main promise under test is that the caller
 * hears exactly once, whichever way the dialog ends. Context, stack and reports are made anew for
 * each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type Context, context, pubsub, ViewStack, WithEvents } from '#framework';
import { loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import type { SignInCallback } from '../models/HybrisAuth';
import { SignInModalView } from './SignInModalView';

/** Answers each sign-in with the next of these. */
let answers: Parameters<SignInCallback>[];

/**
 * Stands in for the real sign-in. It is never logged in, and `hasToken` plays an old token that
 * could still be refreshed.
 */
class Auth extends WithEvents {
  hasToken = false;
  isLoggedIn = () => false;
  shouldRefreshToken = () => this.hasToken;
  login = vi.fn((_credentials: object, callback: SignInCallback) => this.answer(callback));
  googleLogin = vi.fn((callback: SignInCallback) => this.answer(callback));

  /**
   * Takes the next answer off the list, so a test must supply one for each sign-in it causes; an
   * empty list throws here. A string is a token and triggers "login" before the callback runs. An
   * object or nothing leaves the shopper signed out.
   */
  private answer(callback: SignInCallback) {
    const [error, token] = answers.shift()!;
    if (typeof token === 'string') this.trigger('login');
    callback(error, token);
  }
}

const requests = holdRequests();
const callback = vi.fn();
const onError = vi.fn();
let auth: Auth;
let reports: [name: string, payload: object][];

beforeEach(() => {
  loadConfiguration();
  callback.mockReset();
  onError.mockReset();
  auth = new Auth();
  Object.assign(context, {
    auth,
    loadingScreen: { show() {}, hide() {} },
    viewstack: new ViewStack(),
  } as object as Context);
  document.body.replaceChildren(context.viewstack.el);
  reports = [];
  // The event passes the payload first; the pairs are turned round so that the tests can read the
  // names in front.
  pubsub.on('analytics', (payload, name) => reports.push([name, payload]));
  pubsub.on('error', onError);
});

afterEach(() => {
  context.viewstack.destroy();
  pubsub.off();
});

/**
 * With `exact`, "Accedi" doesn't also match "Accedi con Google". Pages lie on top of each other in
 * the stack, and the last match belongs to the uppermost.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true }).last();
const field = (name: string) => page.getByLabelText(name).last();

async function enter(username: string, password = 'Prova-1234') {
  await field('E-mail o username').fill(username);
  await field('Password').fill(password);
  await button('Accedi').click();
}

test.each<[string, () => unknown, boolean]>([
  ['a sign-in', () => auth.trigger('login'), true],
  ['its close button', () => button('Chiudi').click(), false],
  ['the back key', () => context.viewstack.popView({ animated: true }), false],
  ['a link', () => context.viewstack.clearStack(), false],
  [
    'a sign-in that comes while it closes',
    async () => {
      // The animated pop is still under way when the sign-in arrives. The dialog must not have
      // answered false by then, because the shopper is signed in after all.
      context.viewstack.popView({ animated: true });
      auth.trigger('login');
    },
    true,
  ],
])('%s ends the dialog, and its caller hears once', async (_case, end, isSignedIn) => {
  SignInModalView.requestSignIn(callback);
  await expect.element(button('Accedi')).toBeVisible();
  await end();
  await vi.waitFor(() => expect(document.querySelector('.sign-in')).toBeNull());
  // The second argument is false because nobody was signed in when the dialog was asked for; the
  // next test shows the other case.
  expect(callback).toHaveBeenCalledExactlyOnceWith(isSignedIn, false);
});

test('whoever has a token, even an old one, is not asked', async () => {
  auth.hasToken = true;
  expect(SignInModalView.requestSignIn({ registration: true }, callback)).toBeUndefined();
  // The answer comes later even when it is known at once, so callers can count on the callback
  // never running inside `requestSignIn`.
  expect(callback).not.toHaveBeenCalled();
  await vi.waitFor(() => expect(callback).toHaveBeenCalledExactlyOnceWith(true, true));
  expect(context.viewstack.size()).toBe(0);
});

test('an open dialog answers whoever asks next', async () => {
  SignInModalView.requestSignIn();
  SignInModalView.requestSignIn(callback);
  // The second request opens no second dialog, yet its callback is still served by the first.
  expect(context.viewstack.size()).toBe(1);
  auth.trigger('login');
  await vi.waitFor(() => expect(callback).toHaveBeenCalledExactlyOnceWith(true, false));
});

test('new shoppers begin with their form, and find it as it was after a look at the sign-in', async () => {
  SignInModalView.requestSignIn({ registration: true });
  await field('Nome').fill('Eva');
  await page.getByText('Non acconsento').first().click();
  await button('Torna indietro').click();
  await expect.element(button('Accedi')).toBeVisible();
  await button('Registrati').click();
  await expect.element(field('Nome')).toHaveValue('Eva');
  // One radio button is still checked: the consent chosen before the look at the sign-in.
  await expect.element(page.getByRole('radio', { checked: true })).toHaveLength(1);
});

test('an empty form says what is missing, and a refusal keeps what was typed', async () => {
  SignInModalView.requestSignIn();
  await enter('', '');
  await expect
    .element(field('E-mail o username'))
    .toHaveAccessibleDescription("Lo username o l'indirizzo email è obbligatorio");
  await expect.element(field('Password')).toHaveAccessibleDescription('La password è obbligatoria');
  expect(auth.login).not.toHaveBeenCalled();

  const refusal = new Error('Bad credentials');
  answers = [[refusal]];
  await enter('Giulia@Example.com', 'guess');
  await vi.waitFor(() => expect(onError).toHaveBeenCalledExactlyOnceWith(refusal));
  expect(auth.login.mock.lastCall![0]).toEqual({
    username: 'giulia@example.com',
    password: 'guess',
  });
  // The request had the address in small letters, but the field still shows it as typed.
  await expect.element(field('E-mail o username')).toHaveValue('Giulia@Example.com');
  await expect.element(field('Password')).toHaveValue('guess');
});

test('who must choose a new password finds the address filled in', async () => {
  SignInModalView.requestSignIn();
  answers = [[{ errors: [{ type: 'PswForcedRedirectError', message: 'Reimposta la password' }] }]];
  await enter('Anna@example.com');
  // The address moves on to the form for a new password, already in small letters. The error is
  // shown as well, once.
  await expect.element(field('EMAIL')).toHaveValue('anna@example.com');
  expect(onError).toHaveBeenCalledOnce();
});

const unfinished = { successfulLogin: false, email: 'marco@example.com', name: 'Marco' } as const;

test('a date of birth completes the sign-in by password', async () => {
  SignInModalView.requestSignIn(callback);
  // The first login is answered with an unfinished sign-in, which opens the page for the date of
  // birth. The token is for the second login, after the date has been saved.
  answers = [
    [null, { ...unfinished, type: 'MinorsSocialLoginErrorData' }],
    [null, 'token'],
  ];
  await enter('marco@example.com');
  await expect.element(field('Data di nascita')).toBeVisible();
  await button('Accedi').click();
  await expect.element(field('Data di nascita')).toHaveAccessibleDescription('Campo obbligatorio');

  // Enters a date, sends it and answers the request. The `type` from the unfinished sign-in must
  // not travel back to the server with the date.
  const save = async (date: string, answer: object | null) => {
    await field('Data di nascita').fill(date);
    await button('Accedi').click();
    const request = await vi.waitUntil(() => requests.shift());
    expect(JSON.parse(request.data!)).not.toHaveProperty('type');
    request.answer(answer);
  };
  // An answer of null brings up the message about the age, and the page stays open for another
  // date. The object in the next save lets the sign-in go on.
  await save('2019-05-31', null);
  const tooYoung = 'È necessario avere almeno 16 anni per registrarsi ed acquistare su Zelvaro';
  await expect.element(field('Data di nascita')).toHaveAccessibleDescription(tooYoung);

  await save('1990-05-31', {});
  await vi.waitFor(() => expect(callback).toHaveBeenCalledExactlyOnceWith(true, false));
  const [first, second] = auth.login.mock.calls;
  // The form was submitted a second time with the same credentials, without the shopper typing
  // them again.
  expect(second![0]).toEqual(first![0]);
  // Two logins were made but only one is reported, as the first was not finished.
  expect(reports.map(([name]) => name)).toEqual(['screenView', 'login']);
});

test('a known date of birth that is too late can only be read', async () => {
  SignInModalView.requestSignIn();
  // Here the answer brings a birthday along, so the field shows it as it came and can't be edited,
  // and the button is disabled too.
  answers = [[null, { ...unfinished, birthday: '31/05/2019' }]];
  await enter('nina@example.com');
  await expect.element(field('Data di nascita')).toBeDisabled();
  await expect.element(field('Data di nascita')).toHaveValue('31/05/2019');
  await expect.element(button('Accedi')).toBeDisabled();
});

test('a nervous double tap asks the network once; who gives up there is not reported', async () => {
  SignInModalView.requestSignIn(callback);
  // The first answer has neither error nor token, as when the shopper closes the network's window.
  // The dialog stays open and nothing is shown.
  answers = [[null], [null, 'token']];
  await button('Accedi con Google').dblClick();
  expect(auth.googleLogin).toHaveBeenCalledOnce();
  // Waits until the debounce of the network buttons has run out; a click before that would be
  // swallowed like the second half of the double tap.
  await new Promise(resolve => setTimeout(resolve, 550));
  await button('Accedi con Google').click();
  await vi.waitFor(() => expect(callback).toHaveBeenCalledExactlyOnceWith(true, false));
  // Leaves out the first report, which comes from opening the dialog. Each of the two attempts has
  // its "signup", but only the one that got a token is followed by the confirmation and the
  // "login".
  expect(reports.slice(1)).toEqual([
    ['signup', { data: { type: 'std' }, method: 'Google' }],
    ['signup', { data: { type: 'std' }, method: 'Google' }],
    ['signUpConfirmation', { data: { type: 'std' }, method: 'Zelvaro' }],
    ['login', { method: 'google' }],
  ]);
});
