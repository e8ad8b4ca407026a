/*
 * Runs the PayPal express checkout modal in a browser, against the fixture of the shop. The cases
 * are an address that ends the purchase, a guest who registers, a guest whose sign-in breaks off,
 * and a shopper who is signed in already. Before each test the session, the loading screen and the
 * view stack are set up anew. A test then calls open, which fills the shared variables order and
 * onEnd, so nothing may read these earlier.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { context, pubsub, ViewStack } from '#framework';
import type { Cart } from '../../cart/models/Cart';
import { beginRun, connectShop, planFault, sent, signIn } from '../../cart/models/shopFixture';
import { PrivacyLabels } from '../../profile/models/PrivacyLabels';
import { PlaceOrder } from '../models/PlaceOrder';
import type { PlaceOrderAttributes, Recipient } from '../models/PlaceOrderRecord';
import { ExpressCheckoutModalView } from './ExpressCheckoutModalView';

connectShop();

/**
 * A complete address within Italy, but without a phone number. The tests copy it and change what
 * they need.
 */
const address: Recipient = {
  firstName: 'Ada',
  lastName: 'Neri',
  email: 'ada@example.com',
  town: 'Bologna',
  district: 'BO',
  districtName: 'Bologna',
  streetName: 'Via Roma',
  streetNumber: '5',
  postalCode: '40121',
  countryIso: 'IT',
};

/**
 * Not reset between tests, so a repeated run of the guest test signs up with a new email: first
 * ada1, then ada2.
 */
let guests = 0;
let order: PlaceOrder;
let isCovered = false;
/**
 * The state of the loading screen at the moment of the callback, since it may have changed by the
 * time a test looks.
 */
let wasCovered: boolean;
let onEnd: (error: null, isComplete: boolean) => void;

beforeEach(() => {
  localStorage.clear();
  context.auth?.logout({ silent: true });
  beginRun();
  context.privacyLabels = new PrivacyLabels();
  context.loadingScreen = {
    show: () => (isCovered = true),
    hide: () => (isCovered = false),
    isVisible: () => false,
  } as never;
  context.viewstack = new ViewStack();
  // Also removes whatever the previous test left on the page, so the queries can't find old
  // fields.
  document.body.replaceChildren(context.viewstack.el);
});

function open(recipient: Recipient, attributes: Partial<PlaceOrderAttributes> = {}) {
  // The parent is an empty object, so code reached from here can't count on a real cart.
  order = new PlaceOrder({ shippingAddress: recipient, ...attributes } as PlaceOrderAttributes, {
    parent: {} as Cart,
  });
  onEnd = vi.fn(() => {
    wasCovered = isCovered;
  });
  ExpressCheckoutModalView.open({ model: order }, onEnd);
}

const fill = (field: string, value: string) =>
  page.elementLocator(document.querySelector(`[data-field=${field}]`)!).fill(value);
/**
 * Matches the whole name, so longer labels that contain it are left out, and takes the first of
 * several.
 */
const press = (name: string) => page.getByRole('button', { name, exact: true }).first().click();
const until = (check: () => void) => vi.waitFor(check, { timeout: 5000 });
/**
 * While the field is missing, the click on null throws and waitFor tries again. The first click
 * that works ends the waiting, so the box is ticked once.
 */
const tick = (field: string) =>
  until(() => document.querySelector<HTMLElement>(`[data-field=${field}]`)!.click());

test.each([
  ['abroad', { ...address, countryIso: 'FR' }, 'indirizzo di spedizione estero'],
  ['incomplete', { ...address, postalCode: '' }, 'non è completo'],
])('an address %s ends the purchase', async (_name, recipient, reason) => {
  open(recipient);
  await expect.element(page.getByText('Ordine annullato')).toBeVisible();
  await expect.element(page.getByText(reason)).toBeVisible();
  // Neither a way on nor a form may be offered, as no input could rescue this order.
  expect(page.getByText('Continua', { exact: true }).query()).toBeNull();
  expect(page.getByLabelText('Codice fiscale').query()).toBeNull();
  await press('Chiudi');
  // Compares the full list of calls, so a second callback would fail the test too.
  await until(() => expect(vi.mocked(onEnd).mock.calls).toEqual([[null, false]]));
});

test('a guest makes an account on the way, and gets the parcel at the address from PayPal', async () => {
  guests += 1;
  const email = `ada${guests}@example.com`;
  open({ ...address, phone: '+39 333 1234567' }, { containsFGASProduct: true });
  await expect.element(page.getByText('Conferma i tuoi dati')).toBeVisible();
  // Pressed before anything is filled in, to see that the conditions are asked for and the order
  // isn't marked as accepted.
  await press('Continua');
  await expect.element(page.getByText('Le condizioni di vendita sono obbligatorie')).toBeVisible();
  expect(order.get('condition')).toBe(false);

  await fill('shippingTaxCode', 'FRRGLI88E49F205K');
  await fill('shippingPhone', '3331234567');
  await fill('signUpEmail', email);
  await fill('signUpBirthDate', '1990-01-01');
  await fill('signUpPassword', 'Prova-1234');
  await fill('signUpPasswordConfirmation', 'Prova-1234');
  // Picks the second option of each consent, as each group needs an answer.
  for (const consent of document.querySelectorAll('.registration-consent')) {
    consent.querySelectorAll<HTMLElement>('input[type=radio]')[1]!.click();
  }
  await tick('flagPrivacy');
  await tick('flagFGas');
  await press('Continua');
  await until(() => expect(vi.mocked(onEnd).mock.calls).toEqual([[null, true]]));
  expect(wasCovered).toBe(true); // as the payment follows at once
  expect(context.auth.isLoggedIn()).toBe(true);
  expect(order.attributes).toMatchObject({
    condition: true,
    acceptFGAS: true,
    flagRegistration: false,
    shippingAddress: { email, streetNumber: '5', taxCode: 'FRRGLI88E49F205K', countryIso: 'it' },
  });
  // The password typed above must not end up in the order.
  expect(JSON.stringify(order)).not.toContain('Prova');
  expect(order.has('billingAddress')).toBe(false);
});

test('a guest whose sign-in is interrupted can try again, and reads no more of it', async () => {
  const onLogin = vi.fn(); // would make the cart wait for this very order
  context.auth.on('login', onLogin);
  open({ ...address, phone: '3331234567' });
  await page.getByText('Accedi', { exact: true }).click();
  await fill('shippingTaxCode', 'FRRGLI88E49F205K');
  await fill('signInEmail', 'luca+interrupted@example.com');
  await fill('signInPassword', 'Prova-1234');
  await tick('flagPrivacy');
  // Emptied so that the request to /profile found below belongs to this attempt.
  sent.length = 0;
  planFault('no connection', '/profile');
  await press('Continua');
  // The fault stays planned until the request has gone out; lifted sooner, it might not strike.
  await until(() => expect(sent.some(request => request.includes('/profile'))).toBe(true));
  planFault();
  expect(onEnd).not.toHaveBeenCalled();
  // Waits for the loading screen to go before pressing again.
  await until(() => expect(isCovered).toBe(false));
  const onNoticeOver = vi.fn();
  // Subscribed before the second press, because the event is expected as soon as that press is
  // done.
  pubsub.once('notify:over', onNoticeOver);
  await press('Continua');
  expect(onNoticeOver).toHaveBeenCalled();
  await until(() => expect(vi.mocked(onEnd).mock.calls).toEqual([[null, true]]));
  expect(order.get('shippingAddress')).toMatchObject({ email: 'luca+interrupted@example.com' });
  expect(onLogin).not.toHaveBeenCalled();
});

test('a shopper who has signed in only says where the invoice goes', async () => {
  await signIn('giulia@example.com');
  open(address);
  await tick('ckBillingAddress');
  await fill('billingVatCode', '01234567897');
  await tick('flagPrivacy');
  // Drops the requests of the sign-in, so the last check proves that completing this order sends
  // none.
  sent.length = 0;
  await press('Continua');
  await expect.element(page.getByText(/La PEC e.o il Codice destinatario/).first()).toBeVisible();
  // A VAT number alone isn't enough, and a refused form must leave the order without a billing
  // address.
  expect(order.has('billingAddress')).toBe(false);
  await fill('billingCodDestinatario', 'ABC1234');
  await press('Continua');
  await until(() => expect(onEnd).toHaveBeenCalledWith(null, true));
  expect(order.get('billingAddress')).toMatchObject({ vatCode: '01234567897', town: 'Bologna' });
  expect(sent).toEqual([]);
});
