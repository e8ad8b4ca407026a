/*
 * Runs the two ways to a new password in a real browser: the page for a signed-in shopper and the
 * prompt that replaces a made-up password. Requests are held in a list, and a test answers them by
 * hand, which lets it look at the screen before and after the server speaks. The context, the
 * credential store and the clock are shared, so beforeEach sets them up anew and afterEach takes
 * down the view stack, the listeners and the mocks.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Cache, type Context, context, device, pubsub, State, ViewStack } from '#framework';
import { credentialStore } from '#platform';
import { AppNavigationView, LoadingScreenView, loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { User } from '../models/User';
import { ChangePasswordPage } from './ChangePasswordPage';
import { ChangeTempPasswordModalView } from './ChangeTempPasswordModalView';

const requests = holdRequests();
const onError = vi.fn();
const callback = vi.fn();
/**
 * Read by the fake auth at each call, so a test can sign the shopper out after the setup.
 */
let isLoggedIn: boolean;

beforeEach(() => {
  // Only Date is faked. Real timers keep running, which the polling and the views need, while save
  // can still move the clock.
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.clearAllMocks();
  loadConfiguration();
  isLoggedIn = true;
  requests.length = 0;
  // The store isn't part of the context built below, so a password left by one test would hide a
  // field in the next.
  credentialStore.set({ user_temp_password: undefined });
  const user = new User({ uid: 'eva@example.com' });
  Object.assign(context, {
    auth: { isLoggedIn: () => isLoggedIn, shouldRefreshToken: () => false },
    cache: new Cache(),
    loadingScreen: new LoadingScreenView(),
    user,
    viewstack: new ViewStack(),
  } as object as Context);
  document.body.replaceChildren(context.viewstack.el);
  pubsub.on('error', onError);
});

// Without pubsub.off the shared onError would be subscribed once more per test, and the checks for
// a single call would fail.
afterEach(() => {
  context.viewstack.destroy();
  pubsub.off();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const field = (name: string) => page.getByLabelText(name);
const press = (name: string) => page.getByRole('button', { name, exact: true }).click();

/**
 * Gives the page a view stack of its own, apart from the one in the context, and returns it so
 * that a test can see whether the page has closed. Anything the page reads when it is built, such
 * as the made-up password, must be set before this call.
 */
function openPage() {
  const viewstack = new ViewStack({ className: 'viewstack' });
  const state = new State({ viewstack });
  const navigation = new AppNavigationView({ state });
  state.set({ navigation });
  document.body.replaceChildren(navigation.render().el, viewstack.el);
  const originalModel = context.user!;
  const model = originalModel.makeNewPassword();
  viewstack.pushView(new ChangePasswordPage({ state, animated: false, originalModel, model }));
  return viewstack;
}

function save() {
  vi.advanceTimersByTime(500); // the bar takes a quicker tap for a nervous one
  return press('Salva');
}

async function enter(password: string) {
  await field('Nuova password').fill(password);
  await field('Conferma password').fill(password);
}

/**
 * Answers the oldest held request as the server does for a wrong old password. The request must
 * have been sent already, or shift finds nothing.
 */
const refuse = () => {
  const message = 'La vecchia password non è corretta';
  const errors = [{ type: 'ValidationError', subject: 'currentPassword', message }];
  requests.shift()!.answer({ errors }, 400);
};

// Walks through two local refusals, a short password and two that differ, and then one by the
// server. Only the last of them closes the page.
test('on a phone the page closes with the answer, but not for what was never sent', async () => {
  const viewstack = openPage();
  await expect.element(page.getByRole('button', { name: 'Salva' })).toBeDisabled();
  await field('Vecchia password').fill('guess');
  // Five letters, below the minimum of eight, so the form stops the save and no request is held.
  await enter('corta');
  await save();
  await expect
    .element(field('Nuova password'))
    .toHaveAccessibleDescription('La password deve avere almeno 8 caratteri!');
  expect(requests).toEqual([]);

  await field('Nuova password').fill('Nuova-1234');
  await save();
  const different = 'Le due password devono coincidere';
  await expect.element(field('Nuova password')).toHaveAccessibleDescription(different);
  await field('Conferma password').fill('Nuova-1234');
  // Editing the confirmation clears the mark on the other field as well, since the two now match.
  await expect.element(field('Nuova password')).toBeValid();
  await save();
  refuse();
  // A phone closes the page even after a refusal. The shopper learns of it from the error event,
  // which has to come exactly once.
  await vi.waitFor(() => expect(viewstack.size()).toBe(0));
  expect(onError).toHaveBeenCalledOnce();
});

// On a tablet the page stays open after each answer, so the same page takes two refusals, a
// success and a last press that closes it.
test('on a tablet a refused change can be sent again, and one that is done closes the page', async () => {
  vi.spyOn(device, 'isTablet').mockReturnValue(true);
  const viewstack = openPage();
  await field('Vecchia password').fill('guess');
  await enter('Nuova-1234');
  // The second round shows that a refusal leaves the button and the form usable with unchanged
  // values.
  for (const _attempt of [1, 2]) {
    await save();
    refuse();
    await expect
      .element(field('Vecchia password'))
      .toHaveAccessibleDescription('La vecchia password non è corretta');
  }
  await save();
  requests.shift()!.answer({ customerId: '17' });
  await vi.waitFor(() => expect(context.user!.get('customerId')).toBe('17'));
  // The answer is copied to the user without the passwords that the form has put into the same
  // model.
  expect(context.user!.attributes).not.toHaveProperty('newPassword');

  // Nothing was edited since the successful save, so this press closes the page and sends no
  // request.
  await save();
  expect(requests).toEqual([]);
  expect(viewstack.size()).toBe(0);
});

// The server refuses the old password, but checkPassword confirms that the new one works. The
// change then counts as done: the shopper gets the notice and no error.
test('a password that is in force was changed, though the server has refused to do it twice', async () => {
  const [onNotify, checkPassword] = [vi.fn(), vi.fn().mockResolvedValue(true)];
  Object.assign(context.auth, { userId: 'eva@example.com', checkPassword });
  pubsub.on('notify', onNotify);
  openPage();
  await field('Vecchia password').fill('Vecchia-1234');
  await enter('Nuova-1234');
  await save();
  refuse();
  await vi.waitFor(() =>
    expect(onNotify).toHaveBeenCalledExactlyOnceWith('La tua password è stata modificata'),
  );
  const credentials = { username: 'eva@example.com', password: 'Nuova-1234' };
  expect(checkPassword).toHaveBeenCalledWith(credentials);
  expect(onError).not.toHaveBeenCalled();
});

// The old password comes from the store: its field is missing, its value still travels in the
// request, and success removes it from the store.
test('a password that the app has made up takes the place of the old one', async () => {
  credentialStore.set({ user_temp_password: 'made-up-1' });
  openPage();
  await enter('Nuova-1234');
  await expect.element(field('Vecchia password')).not.toBeInTheDocument();
  await save();
  const { data, answer } = requests.shift()!;
  expect(JSON.parse(data!)).toMatchObject({ currentPassword: 'made-up-1' });
  answer({});
  await vi.waitFor(() => expect(credentialStore.get('user_temp_password')).toBeUndefined());
});

// Each case starts with a made-up password and then breaks one condition for asking. The answer is
// false only when nobody is signed in, where asking later still makes sense. The callback is
// passed in place of the options.
test.each<[string, () => void, boolean]>([
  ['there is none to replace', () => credentialStore.set({ user_temp_password: undefined }), true],
  ['it has asked before', () => context.cache.set('check-temp-password', true), true],
  ['nobody is signed in', () => (isLoggedIn = false), false],
])('the prompt for a password stays away when %s', (_case, prepare, answer) => {
  credentialStore.set({ user_temp_password: 'made-up-1' });
  prepare();
  expect(ChangeTempPasswordModalView.open(callback)).toBeUndefined();
  expect(callback).toHaveBeenCalledExactlyOnceWith(answer);
});

// The last column is what the store holds afterwards. Postponing or going back keeps the made-up
// password, while refusing for good or choosing a new one clears it.
test.each<[string, () => unknown, string | undefined]>([
  ['Imposta più tardi', () => press('Imposta più tardi'), 'made-up-1'],
  ['Non chiedere più', () => press('Non chiedere più'), undefined],
  ['the back key', () => context.viewstack.popView({ animated: true }), 'made-up-1'],
  [
    'Imposta',
    async () => {
      await expect.element(field('Conferma password')).toBeVisible();
      // The first press comes with empty fields and must leave the prompt open with a mark.
      await press('Imposta');
      await expect
        .element(field('Conferma password'))
        .toHaveAccessibleDescription('La password deve avere almeno 8 caratteri!');
      // The match is exact because "Password" would also find the label "Conferma password".
      await page.getByLabelText('Password', { exact: true }).fill('Nuova-1234');
      await field('Conferma password').fill('Nuova-1234');
      await press('Imposta');
      requests.shift()!.answer({});
    },
    undefined,
  ],
])('"%s" ends the prompt for a password', async (_case, end, kept) => {
  credentialStore.set({ user_temp_password: 'made-up-1' });
  ChangeTempPasswordModalView.open({ showDone: true }, callback);
  await expect.element(page.getByRole('dialog', { name: 'Imposta una password' })).toBeVisible();
  await end();
  // Every way out pops the view, and that alone calls back, so one call with true is expected each
  // time.
  await vi.waitFor(() => expect(callback).toHaveBeenCalledExactlyOnceWith(true));
  expect(credentialStore.get('user_temp_password')).toBe(kept);
});

test.each([
  ['an order', 'true', 'Grazie del tuo ultimo acquisto'],
  ['a failed payment', undefined, 'Per usare Apple Pay serve un account'],
])('after %s the prompt for a password says so', async (_what, user_has_ordered, text) => {
  // Both keys are set in each row, as beforeEach doesn't reset user_has_ordered. Any value but
  // undefined counts as an order.
  credentialStore.set({ user_temp_password: 'made-up-1', user_has_ordered });
  ChangeTempPasswordModalView.open({}, callback);
  await expect.element(page.getByText(text)).toBeVisible();
});
