/*
 * Shows the button in a real page, with a made-up iPhone, wallet and shopper, and checks which
 * status it takes and what it hands to the payment. screens.payWithWallet is a mock, so no payment
 * begins and its last call tells what the button passed on. The context and the answers of the
 * device are set anew before each test; a case then changes the one thing it is about and only
 * afterwards calls show.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Cache, context, device, Model, pubsub } from '#framework';
import { recordPlatform } from '#platform';
import { loadConfiguration, screens } from '#shell';
import type { User } from '../features/account/models/User';
import { Product } from '../features/catalogue/models/Product';
import { ButtonApplePayView } from './ButtonApplePayView';

loadConfiguration();

let code: string;
const tv = { code: 'TV', stockLevelStatus: 'inStock', price: { value: 399 } };
const payWithWallet = vi.fn<NonNullable<typeof screens.payWithWallet>>();

beforeEach(() => {
  code = 'available';
  // The wallet reads code when it is asked, so a row can still change the answer after this setup.
  recordPlatform({ walletSheet: { canMakePayments: async () => ({ code }) } as never });
  // Set again each time, because the row "another phone" turns it to false and the spies are not
  // restored.
  vi.spyOn(device, 'isIos').mockReturnValue(true);
  vi.spyOn(device, 'isBrowser').mockReturnValue(false);
  Object.assign(context, {
    auth: { isLoggedIn: () => false },
    cache: new Cache(),
    user: undefined,
    cart: undefined,
  });
  screens.payWithWallet = payWithWallet;
  // Forgets earlier calls, so lastCall and "not called" speak of the current test alone.
  payWithWallet.mockReset();
});

function signIn(hasAddress: boolean) {
  context.auth.isLoggedIn = () => true;
  // Whether this address is valid is what separates "pay" from "profile" for a shopper who is
  // signed in.
  const billingAddress = Object.assign(new Model(), { isValid: () => hasAddress });
  context.user = Object.assign(new Model(), { billingAddress }) as unknown as User;
}

const taxCode = () => page.getByRole('textbox', { name: 'Per usare Apple Pay' });
const buy = () => page.getByRole('button', { name: 'Acquista con Apple Pay' });

function show(record: object = tv, options = {}) {
  const button = new ButtonApplePayView({
    model: new Product(record, { parse: true }),
    ...options,
  });
  // Replaces the button of the previous test; two of them would make the queries by role
  // ambiguous.
  document.body.replaceChildren(button.render().el);
  return button;
}

test.each<[who: string, change: () => void, record: object, status: string]>([
  ['a guest', () => {}, tv, 'register'],
  ['a shopper whose invoices have an address', () => signIn(true), tv, 'pay'],
  ['a shopper without one', () => signIn(false), tv, 'profile'],
  ['a phone without a card', () => (code = 'unsupported_cards'), tv, 'hide'],
  ['another phone', () => vi.spyOn(device, 'isIos').mockReturnValue(false), tv, 'hide'],
  ['a product that is sold out', () => {}, { ...tv, stockLevelStatus: 'outOfStock' }, 'hide'],
  ['a product without a price', () => {}, { ...tv, price: undefined }, 'hide'],
])('for %s', async (_who, change, record, status) => {
  change();
  const button = show(record);
  // The input is in the page even when the button ends up as "hide", so its arrival shows that
  // rendering is done, not that there is anything to see.
  await vi.waitFor(() => expect(button.el.querySelector('input')).not.toBeNull());
  await vi.waitFor(() => expect(button.status).toBe(status));
  const isAsked = status === 'register' || status === 'profile';
  // Queries by role skip hidden elements, so a count of 0 means out of sight rather than removed.
  expect([taxCode().elements().length, buy().elements().length]).toEqual([
    isAsked ? 1 : 0,
    status === 'hide' ? 0 : 1,
  ]);
});

test('where the start has found a wallet, the button has its full size at once', () => {
  context.cache.set('APPLE_PAY_ENABLED', true);
  const button = show();
  // Draws at once, and the check follows without waiting, so the size cannot depend on an answer
  // from the wallet.
  button.renderNow();
  expect(button.el.querySelector('input')!.checkVisibility()).toBe(true);
});

// A text stands for the expected complaint, an object for the fields passed on. The first code has
// 15 characters, one too few; with a 16th, "A" is the wrong check letter and "k" the right one.
// Spaces are dropped and small letters kept. For the digits 1234567890 the check sum is 47, so the
// eleventh must be 3, not 1, and such a number serves as both codes.
test.each<[typed: string, fields: object | string]>([
  ['', 'Prima di pagare con Apple Pay inserisci codice fiscale o partita IVA'],
  ['FRRGLI88E49F205', 'Il codice fiscale deve avere 16 caratteri, la partita IVA 11'],
  ['FRRGLI88E49F205A', 'Il codice fiscale non è valido'],
  ['frr gli 88e49 f205k', { taxCode: 'frrgli88e49f205k' }],
  ['12345678901', 'La partita IVA non è valida'],
  ['12345678903', { vatCode: '12345678903', taxCode: '12345678903' }],
])('takes "%s" for what it is', async (typed, fields) => {
  show();
  await taxCode().fill(typed);
  await buy().click();
  // The button calls payWithWallet even when the text is wrong; the complaint comes only when
  // readTaxFields is called.
  const { readTaxFields } = payWithWallet.mock.lastCall![0];
  if (typeof fields === 'object') return expect(readTaxFields()).toEqual(fields);
  expect(readTaxFields).toThrow(fields);
  await expect.element(page.getByText(fields)).toBeVisible();
});

test('nothing begins before the shopper agrees to the installation', async () => {
  signIn(true);
  const told: unknown[] = [];
  pubsub.on('error', failure => told.push(String(failure)));
  // This category is what makes the button ask for consent. The shopper is signed in with a valid
  // address, so the missing consent is the only thing in the way.
  show(tv, { categoryId: 'C7303' });
  await buy().click();
  expect(told).toEqual(["Error: È necessario accettare le condizioni per l'installazione"]);
  expect(payWithWallet).not.toHaveBeenCalled();

  await userEvent.click(page.getByRole('checkbox'));
  await new Promise(resolve => setTimeout(resolve, 500)); // a hasty second tap does nothing
  await buy().click();
  // With the box ticked the same button goes through, and the consent is passed on to the payment.
  expect(payWithWallet.mock.lastCall![0]).toMatchObject({
    isComplete: true,
    containsFGASProduct: true,
    acceptFGAS: true,
  });
});
