/*
 * Runs the wallet against a recorded platform instead of a phone. Before each test a sheet is
 * installed that first plays back the identifiers in `events` as choices of a delivery, and then
 * pays with the same fixed result. What the wallet asks of the platform ends up in `calls`, in
 * order, so the tests read the request from the first entry and the answers to the sheet from
 * later ones. A test that needs a choice must fill `events` before it asks for the payment.
 */
import { beforeEach, expect, test } from 'vitest';
import { Collection, call, env, Model } from '#framework';
import { recordPlatform, type WalletResult } from '#platform';
import type { Cart } from '../../cart/models/Cart';
import { CartDeliveryMethod } from '../../cart/models/CartDeliveryMethods';
import { type AgreedPayment, ApplePay } from './ApplePay';

const wallet = new ApplePay({ merchantIdentifier: 'merchant.example' });

/**
 * The spaces in the phone number and the lack of a billing street are both needed: later checks
 * expect "3331234567" and a street number of ".".
 */
const result: WalletResult = {
  transactionIdentifier: 'T1',
  paymentData: 'signed',
  shippingEmailAddress: 'ada@example.com',
  shippingPhone: '333 123 4567',
  shippingNameFirst: 'Ada',
  shippingNameLast: 'Neri',
  shippingAddressStreet: 'Via Roma 12',
  billingNameFirst: 'Ada',
  billingNameLast: 'Neri',
};

/** The shopper chooses another delivery, and pays. */
let events: string[] = [];
/**
 * Each entry holds the name of the platform's method, followed by its arguments.
 */
let calls: unknown[][];

beforeEach(() => {
  events = [];
  calls = recordPlatform({
    walletSheet: {
      canMakePayments: async () => ({ code: 'unsupported_cards' }),
      async makePaymentRequest(_request, onEvent) {
        // Nobody waits for `onEvent`, so the payment comes back while the cart may still be
        // changing its delivery.
        for (const identifier of events) onEvent({ event: 'ShippingMethodSelected', identifier });
        return result;
      },
      completeLastTransaction: async () => {},
      completeLastSelectShippingMethod: async () => {},
    },
  });
});

/**
 * Each amount is wrapped as `{ value }`, as the cart has it. `amounts` adds to the two defaults or
 * replaces them.
 */
function createCart(amounts: object = {}) {
  const money = Object.entries({ deliveryCost: 4.9, totalPrice: 194, ...amounts });
  const cart = new Model(Object.fromEntries(money.map(([name, value]) => [name, { value }])));
  const deliveryMethods = new Collection();
  const owner = { deliveryProductCost: { value: 4.9 } };
  Object.assign(deliveryMethods, { parent: { get: (name: 'deliveryProductCost') => owner[name] } });
  // The last one isn't valid, so the list expected on the sheet has two deliveries, not three.
  for (const [code, value, isValid] of [
    ['ConsegnaBase', 4.9, true],
    ['ConsegnaPiano', 20, true],
    ['RitiroInNegozio', 0, false],
  ] as const) {
    const record = { code, title: code, description: 'a casa', price: { value }, isValid };
    const collection = deliveryMethods as never;
    deliveryMethods.add(new CartDeliveryMethod(record as never, { parse: true, collection }));
  }
  const getBaseDeliveryMethod = () => deliveryMethods.get('ConsegnaBase');
  Object.assign(deliveryMethods, { getBaseDeliveryMethod });
  return Object.assign(cart, {
    deliveryMethods,
    // It names the base delivery whatever was chosen, so another identifier in the payment can
    // only come from the sheet.
    describeAgreement: () => ({ delivery: 'ConsegnaBase' }),
    // The total changes before the refusal, to show that the sheet gets the cart's present total
    // after a failure too.
    async chooseHomeDelivery(mode: Model) {
      cart.set({ totalPrice: { value: 214 } });
      if (mode.id !== 'ConsegnaPiano') throw new Error('refused');
    },
  }) as unknown as Cart;
}

const delivery = { label: 'Spese di spedizione', amount: 4.9 };
const total = { label: 'Zelvaro', amount: 194 };

test.each([
  ['nothing is reduced', {}, [delivery, total]],
  [
    'points and coupons reduce it',
    { loyaltyDiscount: 5, totalDiscounts: 10 },
    [{ label: 'Sconto loyalty', amount: 5 }, { label: 'Sconti', amount: 10 }, delivery, total],
  ],
])('shows what the cart costs when %s', async (_case, amounts, items) => {
  await call(done => wallet.makePaymentRequest(createCart(amounts), done));
  // The base delivery keeps its 4.9, while the other one is shown as 20 + 4.9 = 24.9.
  expect(calls[0]![1]).toMatchObject({
    merchantIdentifier: 'merchant.example',
    currencyCode: 'EUR',
    items,
    shippingMethods: [
      { identifier: 'ConsegnaBase', label: 'ConsegnaBase a casa', amount: 4.9 },
      { identifier: 'ConsegnaPiano', amount: 24.9 },
    ],
  });
});

// The base delivery is refused by the cart, after its total has become 214. "Drone" isn't among
// the cart's deliveries, so the cart is never asked and its total stays 194.
test.each([
  ['ConsegnaPiano', 'success', 214],
  ['ConsegnaBase', 'failure', 214],
  ['Drone', 'failure', 194],
])('a choice of %s on the sheet is a %s', async (identifier, status, amount) => {
  events = [identifier];
  const answer = await call<AgreedPayment>(done => wallet.makePaymentRequest(createCart(), done));
  // The payment names the choice at once, even one that fails a moment later.
  expect(answer!.payment.agreement!.delivery).toBe(identifier);
  // The answer to the sheet can come after the payment, hence the polling.
  await expect
    .poll(() => calls[1])
    .toEqual([
      'walletSheet.completeLastSelectShippingMethod',
      status,
      [delivery, { ...total, amount }],
    ]);
});

test.each([
  ['all', ['billingAddress', 'shippingAddress']],
  ['allbutcontact', ['billingAddress', 'shippingAddress']],
  ['none', []],
])('keeps the addresses that it was asked for: %s', async (requirement, addresses) => {
  const options = {
    billingAddressRequirement: requirement,
    shippingAddressRequirement: requirement,
  };
  const answer = await call<AgreedPayment>(done =>
    wallet.makePaymentRequest(createCart(), options, done),
  );
  const { payment, complete } = answer!;
  expect(payment).toMatchObject({
    paymentData: 'signed',
    contact: { email: 'ada@example.com', phone: '3331234567' },
  });
  // An address that wasn't asked for has no key at all, whereas the contact is there in each case.
  expect(Object.keys(payment).filter(name => name.endsWith('Address'))).toEqual(addresses);
  if (addresses.length > 0) {
    expect(payment.shippingAddress).toMatchObject({ streetName: 'Via Roma', phone: '3331234567' });
    expect(payment.billingAddress).toMatchObject({ companyName: 'Ada Neri', streetNumber: '.' });
  }
  await call(done => complete('success', done));
  expect(calls.at(-1)).toEqual(['walletSheet.completeLastTransaction', 'success']);
});

// A suffix such as "bis" or "/A" belongs to the number. With a second number, as in "12/14", the
// street stays whole and the number becomes ".".
test.each([
  ['Via Roma 12', 'Via Roma', '12'],
  ['Via Roma 12 bis', 'Via Roma', '12 bis'],
  ['Via Roma 12/A', 'Via Roma', '12/A'],
  ['Via 4 Novembre', 'Via', '4 Novembre'],
  ['Via Roma 12/14', 'Via Roma 12/14', '.'],
  ['Corso Italia', 'Corso Italia', '.'],
  [undefined, undefined, '.'],
])('finds the number of the house in %s', (street, name, number) => {
  expect(wallet.extractFromStreetAddress(street)).toBe(name);
  expect(wallet.extractFromStreetAddress(street, 'number')).toBe(number);
});

test('without a wallet nobody pays, and a trial build offers it all the same', async () => {
  recordPlatform({});
  // This callback gets the answer as its first argument, without an error before it, so the
  // promise is made by hand rather than with `call`.
  const ask = () => new Promise(resolve => wallet.canMakePayments(resolve));
  env.APP_ENV = 'development';
  expect(await ask()).toEqual({ code: 'available' });
  env.APP_ENV = 'production';
  expect(await ask()).toEqual({ code: 'not_supported' });
  const payment = call(done => wallet.makePaymentRequest(createCart(), done));
  await expect(payment).rejects.toThrow('non è supportato');
});
