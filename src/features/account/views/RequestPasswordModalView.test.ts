/*
 * Checks that the password dialog calls back exactly once, with true after the right password and
 * with false when it is left. The dialog is opened before each test on a fresh view stack, so the
 * tests start with it on the screen. Sign-ins go to a mock that each test answers itself.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { type Context, context, pubsub, ViewStack } from '#framework';
import type { SignInCallback } from '../models/HybrisAuth';
import { RequestPasswordModalView } from './RequestPasswordModalView';

/**
 * There is no default answer: a login that a test hasn't prepared would stay pending.
 */
const login = vi.fn<(credentials: object, callback: SignInCallback, silent: boolean) => void>();
const onError = vi.fn();
const callback = vi.fn();

beforeEach(() => {
  vi.clearAllMocks();
  Object.assign(context, {
    auth: { userId: 'eva@example.com', login },
    loadingScreen: { show() {}, hide() {} },
    viewstack: new ViewStack(),
  } as object as Context);
  document.body.replaceChildren(context.viewstack.el);
  pubsub.on('error', onError);
  RequestPasswordModalView.requestPassword(callback);
});

afterEach(() => {
  context.viewstack.destroy();
  pubsub.off();
});

const field = page.getByLabelText('Password');
const press = (name: string) => page.getByRole('button', { name }).click();

test('only the right password confirms who holds the phone', async () => {
  await expect.element(field).toBeVisible();
  await press('Accedi');
  await expect.element(field).toHaveAccessibleDescription('La password è obbligatoria.');
  expect(login).not.toHaveBeenCalled();

  // A wrong password is reported but settles nothing: the dialog stays open, the callback stays
  // silent, and the same field takes the next attempt.
  login.mockImplementationOnce((_credentials, done) => done(new Error('Bad credentials')));
  await field.fill('guess');
  await userEvent.keyboard('{Enter}');
  await vi.waitFor(() => expect(onError).toHaveBeenCalledOnce());
  expect(callback).not.toHaveBeenCalled();

  login.mockImplementationOnce((_credentials, done) => done(null, 'token'));
  await field.fill('Prova-1234');
  await userEvent.keyboard('{Enter}');
  await vi.waitFor(() => expect(callback).toHaveBeenCalledExactlyOnceWith(true));
  const credentials = { username: 'eva@example.com', password: 'Prova-1234' };
  // The last argument asks for a silent sign-in, since the shopper is already signed in.
  expect(login).toHaveBeenLastCalledWith(credentials, expect.any(Function), true);
});

// The button and the back key take different paths to the same end, as the dialog answers when it
// is popped and not when a button is tapped.
test.each<[string, () => unknown]>([
  ['"Annulla"', () => press('Annulla')],
  ['the back key', () => context.viewstack.popView({ animated: true })],
])('%s refuses, once', async (_case, end) => {
  await expect.element(field).toBeVisible();
  await end();
  await vi.waitFor(() => expect(callback).toHaveBeenCalledExactlyOnceWith(false));
});
