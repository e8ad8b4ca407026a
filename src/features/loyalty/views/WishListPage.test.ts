/*
 * Runs the whole wish list page in a browser against requests that the tests answer by hand.
 * Before each test a fresh user gets three entries and four stickers, and the page is pushed on a
 * view stack 800 px high. A typical test presses buttons by their accessible names, takes the
 * request that follows, answers it with success or a 500, and checks the screen or the model.
 * Analytics events are gathered in a list for the tests that need them.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type Context, context, Network, pubsub, State, ViewStack } from '#framework';
import { AppNavigationView, Configuration, loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { User } from '../../account/models/User';
import { WishListPage } from './WishListPage';

const requests = holdRequests();
const reported: [name: string, payload: object][] = [];
let user: User;

beforeEach(() => {
  // Only Date is faked. Timeouts run for real, so waitFor and the list's pause before reporting
  // still work, while press can move the clock by itself.
  vi.useFakeTimers({ toFake: ['Date'] });
  loadConfiguration();
  const viewstack = new ViewStack({ className: 'viewstack' });
  const state = new State({ viewstack });
  const navigation = new AppNavigationView({ state });
  state.set({ navigation });
  Object.assign(context, {
    auth: { userId: 'eva@example.com' },
    configuration: new Configuration(),
    loadingScreen: { show() {}, hide() {} },
    network: context.network ?? new Network(context),
    viewstack: new ViewStack(),
  } as object as Context);
  user = new User({ uid: 'eva@example.com' });
  // Entry A has a label and two stickers, one of which is not among the stickers below. B and C
  // have neither, so they serve as the empty cases.
  user.wishList.reset([
    {
      productCode: 'A',
      productName: 'Forno',
      title: 'Cucina',
      codeSticker1: 'casa',
      codeSticker2: 'no longer offered',
    },
    { productCode: 'B', productName: 'Radio' },
    { productCode: 'C', productName: 'Lampada' },
  ]);
  // The order matters: the sticker test expects an entry's codes to be saved in this sequence.
  user.stickers.reset(
    ['cuore', 'stella', 'casa', 'regalo'].map(code => ({ code, url: `/${code}` })),
  );
  // Both arrays are constants that outlive a test, so they are emptied in place.
  requests.length = 0;
  reported.length = 0;
  pubsub.on('analytics', (payload, name) => reported.push([name, payload]));
  viewstack.el.style.height = '800px';
  document.body.replaceChildren(navigation.render().el, viewstack.el, context.viewstack.el);
  viewstack.pushView(new WishListPage({ state, animated: false, collection: user.wishList }));
});

afterEach(() => {
  // Drops the listeners of the page just tested, which would otherwise still react to events in
  // the next test.
  pubsub.off();
  vi.useRealTimers();
});

const sheet = (name: string) => page.getByRole('dialog', { name });

/**
 * Takes the first match, which for a button found in several rows means that of entry A. Pass a
 * sheet as the second argument to search inside it.
 */
function press(name: string, inside: { getByRole: typeof page.getByRole } = page) {
  vi.advanceTimersByTime(500); // a quicker tap would be a nervous one
  return inside.getByRole('button', { name, exact: true }).first().click();
}

/**
 * Waits until exactly one request is held, then removes it. A test must therefore take each
 * request before it causes the next.
 */
async function receive() {
  await vi.waitFor(() => expect(requests).toHaveLength(1));
  return requests.shift()!;
}

test('a label that could not be saved is there to try again', async () => {
  await press('Aggiungi Label');
  const text = sheet('Aggiungi Label').getByRole('textbox');
  await expect.element(text).toHaveValue('Cucina');
  await text.fill('Per la nonna Ada');
  // The label holds 15 characters and the text typed has 16, so the last "a" is cut off.
  await expect.element(text).toHaveValue('Per la nonna Ad');
  await press('Applica', sheet('Aggiungi Label'));
  // The sheet closes before the server has answered.
  expect(document.querySelector('.bottom-sheet.open')).toBeNull();
  (await receive()).answer({}, 500);
  // The failure opens it again with the text as typed, not with the old label "Cucina".
  await vi.waitFor(() => expect(document.querySelector('.bottom-sheet.open')).not.toBeNull());
  await expect.element(text).toHaveValue('Per la nonna Ad');
  await press('Applica', sheet('Aggiungi Label'));
  (await receive()).answer({});
  await expect.element(page.getByText('Per la nonna Ad', { exact: true })).toBeVisible();
  const opener = page.getByRole('button', { name: 'Aggiungi Label' }).first();
  await expect.element(opener).toHaveFocus();
});

test('an entry takes up to three stickers, in the order of the catalogue', async () => {
  await press('Aggiungi Sticker');
  const stickers = sheet('Aggiungi Sticker');
  // The entry starts with "casa"; its other code is not offered and takes up no place. "regalo"
  // and "cuore" make three, so "stella" is one too many and stays unchecked.
  for (const code of ['regalo', 'cuore', 'stella']) {
    await stickers.getByRole('checkbox', { name: code }).click();
  }
  await expect.element(stickers.getByRole('checkbox', { name: 'stella' })).not.toBeChecked();
  await press('Applica', stickers);
  (await receive()).answer({});
  await vi.waitFor(() =>
    expect(user.wishList.get('A')!.attributes).toMatchObject({
      codeSticker1: 'cuore',
      codeSticker2: 'casa',
      codeSticker3: 'regalo',
      sticker1: '/cuore',
    }),
  );
});

test('stickers that could not be read are not taken away', async () => {
  // Without a catalogue the sheet can't show which stickers the entry has. Saving then could wipe
  // them, so neither button may be there.
  user.stickers.reset();
  await press('Aggiungi Sticker');
  const stickers = sheet('Aggiungi Sticker');
  await expect.element(stickers.getByText('Applica')).not.toBeInTheDocument();
  await expect.element(stickers.getByText('Rimuovi tutti')).not.toBeInTheDocument();
  await press('Riprova', stickers);
  (await receive()).answer({ images: [{ code: 'casa', url: '/casa' }] });
  // The entry's own sticker is still checked once the catalogue has come.
  await expect.element(stickers.getByRole('checkbox', { name: 'casa' })).toBeChecked();
  await expect.element(stickers.getByText('Applica')).toBeVisible();
});

test('the sheet of one entry closes that of another, and follows the row', async () => {
  const openers = page.getByRole('button', { name: 'Aggiungi Label' });
  await openers.nth(0).click();
  await openers.nth(1).click();
  // B has no label, so the field must have lost the "Cucina" of the entry before.
  await expect.element(sheet('Aggiungi Label').getByRole('textbox')).toHaveValue('');
  await expect.element(openers.nth(0)).toHaveAttribute('aria-expanded', 'false');
  await page.getByRole('button', { name: 'Aggiungi Note' }).first().click();
  await expect.element(openers.nth(1)).toHaveAttribute('aria-expanded', 'false');
});

test('marked products go together, and stay marked when that fails', async () => {
  await press('Seleziona');
  await press('Elimina selezionati');
  expect(requests).toEqual([]); // nothing is marked yet
  for (const name of ['Seleziona Lampada', 'Seleziona Forno']) {
    await page.getByRole('checkbox', { name }).click();
  }
  await press('Elimina selezionati');
  // The page title is hidden during selection. Seeing it here shows that the mode has ended before
  // the answer comes.
  await expect.element(page.getByText('Lista dei desideri', { exact: true })).toBeVisible();
  (await receive()).answer({}, 500);
  await expect.element(page.getByText('Annulla selezione')).toBeVisible();
  // Nothing is marked again in between, so this second request depends on the marks having
  // survived the failure.
  await press('Elimina selezionati');
  (await receive()).answer({});
  await vi.waitFor(() => expect(user.wishList.pluck('productCode')).toEqual(['B']));
});

test('the buttons of rows partly in view are faint, but not on a phone that is turned', async () => {
  const readOpacity = () =>
    [...document.querySelectorAll('.actions')].map(element => getComputedStyle(element).opacity);
  // In 800 px the introduction leaves room for just one whole row, the first.
  await vi.waitFor(() => expect(readOpacity()).toEqual(['1', '0.2', '0.2']));
  onTestFinished(() => page.viewport(390, 844));
  // Turned, the window is 390 px high and a row is 394, so no row could ever be wholly in view and
  // all buttons would stay faint.
  await page.viewport(844, 390);
  await vi.waitFor(() => expect(readOpacity()).toEqual(['1', '1', '1']));
});

test('an entry that the server keeps comes back', async () => {
  await press('Elimina dalla lista dei desideri');
  await press('Elimina');
  // The entry leaves the list at once; after the 500 it must return to its old place, before B.
  expect(user.wishList.pluck('productCode')).toEqual(['B', 'C']);
  (await receive()).answer({}, 500);
  await vi.waitFor(() => expect(user.wishList.pluck('productCode')).toEqual(['A', 'B', 'C']));
  expect(reported.map(([name]) => name)).not.toContain('removeFromWishlist');
});

test('the trackers hear once of what the list has shown', async () => {
  // The three rows have to arrive in one event, in list order, with the product code as id.
  const products = ['A', 'B', 'C'].map(id => expect.objectContaining({ id }));
  await vi.waitFor(() =>
    expect(reported).toContainEqual(['wishlitProducts', { wishlit: { products } }]),
  );
});
