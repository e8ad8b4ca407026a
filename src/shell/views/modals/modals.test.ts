/*
 * Checks the dialogs through what a user can do in a browser: press buttons by name, tap beside
 * the box, go back, follow a link. Each test opens its dialogs on a new view stack that is put
 * into the page, and then looks at the page, the callback, the opened addresses or the events on
 * pubsub.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { BaseView, type Context, context, device, env, pubsub, ViewStack } from '#framework';
import { recordOpenedPages } from '#platform';
import { ConfirmDeleteCommonModal } from './ConfirmDeleteCommonModal';
import { MessageLogoutAppleModalView } from './MessageLogoutAppleModalView';
import { MessageUpgradeModalView } from './MessageUpgradeModalView';

beforeEach(() => {
  context.viewstack = new ViewStack();
  document.body.replaceChildren(context.viewstack.el);
});

afterEach(() => {
  context.viewstack.destroy();
  // The cases of the Apple sign-in add listeners to the shared pubsub, which would otherwise hear
  // the next case too.
  pubsub.off();
  vi.restoreAllMocks();
});

const press = (name: string) => page.getByRole('button', { name }).click();

// The last column holds isConfirmed and addToWishlist, in the order in which the callback gets
// them after its null.
test.each([
  ['the button "Elimina"', () => press('Elimina'), [true, false]],
  ['the button "Annulla"', () => press('Annulla'), [false, false]],
  [
    'a tap beside it',
    () =>
      page
        .elementLocator(document.querySelector('.js-overlay')!)
        .click({ position: { x: 9, y: 9 } }),
    [false, false],
  ],
  ['the link to the wish list', () => press('Salva nella mia lista dei desideri'), [true, true]],
  ['the back key', async () => void context.viewstack.popView(), [false, false]],
])('the question of the cart, closed by %s', async (_case, close, answer) => {
  const callback = vi.fn();
  ConfirmDeleteCommonModal.show(callback);
  await expect.element(page.getByRole('dialog')).toHaveTextContent('eliminare questo prodotto');
  await close();
  // A button triggers "close" in answer, and onPop can trigger it again while the dialog leaves.
  // Counting the calls only after it has gone shows that the callback hears just the first.
  await vi.waitFor(() => expect(document.querySelector('.ui-modal')).toBeNull());
  expect(callback).toHaveBeenCalledExactlyOnceWith(null, ...answer);
});

test('the focus goes into a dialog, stays there and comes back', async () => {
  const opener = document.createElement('button');
  const app = new BaseView();
  app.el.append(opener);
  context.viewstack.pushView(app);
  opener.focus();

  ConfirmDeleteCommonModal.show(() => {});
  await expect.element(page.getByRole('dialog')).toHaveFocus();
  // The opener lies behind the open dialog, so even a direct call must not leave the focus on it.
  opener.focus();
  expect(document.activeElement).not.toBe(opener);

  await press('Annulla');
  await expect.element(opener).toHaveFocus();
});

test("a caller's question is text, and its link closes it without an answer", async () => {
  const callback = vi.fn();
  const linkFunction = vi.fn();
  // Without "as const" the type would widen to string, which the options do not accept.
  const options = {
    type: 'confirm-delete-common',
    title: '<b>Esci?</b>',
    linkDescription: 'Apri il profilo',
    linkFunction,
  } as const;
  ConfirmDeleteCommonModal.show(options, callback);
  await expect.element(page.getByText('<b>Esci?</b>')).toBeVisible();
  await press('Apri il profilo');
  await vi.waitFor(() => expect(document.querySelector('.ui-modal')).toBeNull());
  expect(linkFunction).toHaveBeenCalledOnce();
  // The link takes off the "close" listener before it closes the dialog, so the pop has nobody
  // left to tell.
  expect(callback).not.toHaveBeenCalled();
});

test.each([
  [true, 'itms-apps://apps.apple.com/app/id100000001'],
  [false, 'market://details?id=example.zelvaro.app'],
])('the upgrade leads to the store (iOS: %s) and stays', async (isIos, address) => {
  Object.assign(env, {
    APP_STORE_ID: '100000001',
    GOOGLE_PLAY_URL: 'market://details?id=example.zelvaro.app',
  });
  vi.spyOn(device, 'isIos').mockReturnValue(isIos);
  const pages = recordOpenedPages();
  MessageUpgradeModalView.open();
  await press('Aggiorna');
  expect(pages).toEqual([[address, '_system']]);
  expect(context.viewstack.size()).toBe(1);
});

// The second column is spread into the callback of the sign-in: [null, 'token'] succeeds, while
// [null] leaves the token undefined.
test.each([
  ['works', [null, 'token'], 'analytics', [{ method: 'apple' }, 'login']],
  ['fails', [new Error('no')], 'error', [new Error('no')]],
  ['is given up', [null], undefined, []],
] as const)('a new sign-in with Apple that %s', async (_case, answer, event, published) => {
  const events: unknown[][] = [];
  // Listeners get the details first and the name second, so a reported login arrives as { method:
  // 'apple' }, 'login'.
  pubsub.on('analytics', (...args) => events.push(['analytics', ...args]));
  pubsub.on('error', (...args) => events.push(['error', ...args]));
  const loadingScreen = { show: vi.fn(), hide: vi.fn() };
  const auth = {
    appleSignInLogin: (callback: (...args: unknown[]) => void) => callback(...answer),
  };
  Object.assign(context, { loadingScreen, auth } as unknown as Context);

  MessageLogoutAppleModalView.open();
  // Two dialogs now lie on top of each other, and one tap on the upper one must clear both.
  MessageLogoutAppleModalView.open();
  await page.getByRole('button', { name: 'Continua' }).last().click();
  expect(context.viewstack.size()).toBe(0);
  expect(loadingScreen.hide).toHaveBeenCalledOnce();
  expect(events).toEqual(event ? [[event, ...published]] : []);
});
