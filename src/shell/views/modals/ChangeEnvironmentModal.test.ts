/*
 * Plays through the environment dialog as a tester would: enter the code, pick a server, confirm.
 * The outcome is read from `localStorage`, the mocked `logout` and the addresses the app tries to
 * open. Since a restart would unload the test page, navigations are caught and noted instead.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { context, env, ViewStack } from '#framework';
import { credentialStore } from '#platform';
import { loadConfiguration } from '../../configuration';
import { ChangeEnvironmentModal } from './ChangeEnvironmentModal';

/**
 * The address expected for a restart: `index.html` beside the current page, with the same query.
 */
const loaderPage = new URL(`index.html${location.search}`, location.href).href;
const addresses: string[] = [];
const logout = vi.fn();
const onClose = vi.fn();

/** Notes where the app would start again, and stays on the test's own page. */
function onNavigate(event: NavigateEvent) {
  // Cancels the navigation; otherwise the page running the tests would be replaced.
  event.preventDefault();
  addresses.push(event.destination.url);
}

beforeEach(() => {
  localStorage.clear();
  // Runs after the clearing, so no environment chosen in an earlier test is picked up.
  loadConfiguration();
  Object.assign(context, { viewstack: new ViewStack(), auth: { logout } });
  document.body.replaceChildren(context.viewstack.el);
  navigation.addEventListener('navigate', onNavigate);
  ChangeEnvironmentModal.show(onClose);
});

afterEach(() => {
  navigation.removeEventListener('navigate', onNavigate);
  context.viewstack.destroy();
  // Emptied in place, because `onNavigate` pushes to this same array.
  addresses.length = 0;
  vi.restoreAllMocks();
  vi.clearAllMocks();
});

async function enterCode(code: string) {
  // The dialog's own label also contains "password", so a loose match would find more than the
  // field.
  await page.getByLabelText('Password', { exact: true }).fill(code);
  await userEvent.keyboard('{Enter}');
}

/**
 * Exact, so that "quality-2" does not also match a longer name containing it.
 */
const press = (name: string) => page.getByRole('button', { name, exact: true }).click();

test('only the exact code opens the list of environments', async () => {
  // Nothing entered, another case and a trailing space: the input is neither trimmed nor changed
  // in case.
  for (const code of ['', 'demo-env1!', 'demo-Env1! ']) {
    await enterCode(code);
    await expect.element(page.getByText('Password non valida')).toBeVisible();
  }
  await page.getByLabelText('Password', { exact: true }).fill('demo-Env1!');
  await press('Verifica');
  await expect.element(page.getByText("Seleziona l'ambiente")).toBeVisible();
});

test('an app without a code lets nobody in', async () => {
  // A SHA-256 digest in hex has 64 characters, so no input, not even an empty one, can match this
  // word.
  env.ENVIRONMENT_CODE_DIGEST = 'none';
  await enterCode('');
  await expect.element(page.getByText('Password non valida')).toBeVisible();
});

test('without a choice "Conferma" does nothing, and "Annulla" calls back', async () => {
  await enterCode('demo-Env1!');
  await press('Conferma');
  expect(context.viewstack.size()).toBe(1);
  await press('Annulla');
  expect(onClose).toHaveBeenCalledExactlyOnceWith();
  expect(context.viewstack.size()).toBe(0);
  expect(addresses).toEqual([]);
});

test('the app starts on the chosen servers, but not before the tokens are gone', async () => {
  // Holds back the end of `flush`, so the state in between can be examined: logout was called, but
  // storage is unchanged and no restart was tried.
  let endWriting = () => {};
  const writing = new Promise<void>(resolve => (endWriting = resolve));
  vi.spyOn(credentialStore, 'flush').mockReturnValue(writing);
  localStorage.setItem('app:init', 'true');

  await enterCode('demo-Env1!');
  await press('quality-2');
  await press('Conferma');
  expect(logout).toHaveBeenCalledOnce();
  expect({ ...localStorage }).toEqual({ 'app:init': 'true' });

  endWriting();
  await vi.waitFor(() => expect(addresses).toEqual([loaderPage]));
  // Once writing has ended, the chosen name is stored and `app:init` is gone.
  expect({ ...localStorage }).toEqual({ 'app:env': 'quality-2' });
});

test('the servers in force change nothing, but the app starts anew', async () => {
  localStorage.setItem('app:init', 'true');
  await enterCode('demo-Env1!');
  // Nothing is stored, so production is already in force: the app restarts, but the session and
  // `app:init` stay.
  await press('production');
  await press('Conferma');
  expect(addresses).toEqual([loaderPage]);
  expect(logout).not.toHaveBeenCalled();
  expect({ ...localStorage }).toEqual({ 'app:init': 'true' });
});
