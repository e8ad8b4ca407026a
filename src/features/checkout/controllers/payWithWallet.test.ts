/*
 * Buys through `payWithWallet` with a fake sheet in place of the phone's, and compares what was
 * ordered and paid with the sum that the sheet showed last. `openWallet` sets up the sheet and has
 * to run before `buy`; what it is given happens between the first sum and the shopper's consent.
 * `shown` and `results` carry what the sheet was told over to the checks, and a guest's orders are
 * looked up by the `email` that the sheet gives.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { ask, call, context } from '#framework';
import { recordPlatform, storage, type WalletLine } from '#platform';
import { getTotal } from '../../../../demo/orders/order';
import { listOrders } from '../../../../demo/orders/orders';
import { ChangeTempPasswordModalView } from '../../account';
import { Cart } from '../../cart/models/Cart';
import { openCart, takeCartAlong } from '../../cart/models/loadCart';
import { beginRun, createTaxCode } from '../../cart/models/shopFixture';
import { Districts } from '../../stores/models/Districts';
import { createPhone, openCheckout, told, tv } from './checkoutFixture';
import { payWithWallet } from './payWithWallet';

context.collections.districts = new Districts([{ code: 'MI', description: 'Milano' }]);

const person = { NameFirst: 'Ada', NameLast: 'Neri', Country: 'Italia', ISOCountryCode: 'IT' };
const place = {
  AddressState: 'MI',
  AddressStreet: 'Via Torino 21',
  AddressCity: 'Milano',
  PostalCode: '20123',
};
const fields = Object.entries({ ...person, ...place });

// `payWithWallet` waits for this dialog before it shows the order, so the dialog has to answer by
// itself or the purchase would never end.
vi.spyOn(ChangeTempPasswordModalView, 'open').mockImplementation((_options, done) => {
  done!(true);
  return undefined;
});

/** The sum that the sheet has shown last. */
let shown: number;
let results: string[];
let guests = 0;
let email: string;

beforeEach(async () => {
  context.cache.set('APPLE_PAY_ENABLED', true);
  await openCheckout('ApplePay');
  results = [];
});

/** Lets the shopper agree, after what happens while the sheet is open. */
function openWallet(meanwhile: (choose: (mode: string) => void) => unknown = () => {}) {
  const show = (items: WalletLine[]) => {
    shown = items.at(-1)!.amount;
  };
  recordPlatform({
    walletSheet: {
      ...createPhone().walletSheet!,
      async makePaymentRequest({ items }, onEvent) {
        show(items);
        // Awaited before the payment is given, so the cart can change, or a delivery be chosen,
        // while the first sum is already on the sheet.
        await meanwhile(identifier => onEvent({ event: 'ShippingMethodSelected', identifier }));
        return {
          paymentData: 'signed',
          shippingEmailAddress: email,
          shippingPhone: '+39 333 123 4567',
          ...Object.fromEntries(
            fields.flatMap(([name, value]) => [
              [`shipping${name}`, value],
              [`billing${name}`, value],
            ]),
          ),
        };
      },
      completeLastSelectShippingMethod: async (_status, items) => show(items),
      completeLastTransaction: async result => results.push(result),
    },
  });
}

async function visitAsGuest() {
  storage.clear();
  context.auth.logout({ silent: true });
  beginRun();
  // The guest gets an account in the middle of the purchase, and this listener takes the cart
  // along at that login.
  context.auth.on('login', takeCartAlong);
  guests += 1;
  email = `ada+wallet${guests}@example.com`;
  const cart = await openCart();
  await call(done => cart.addProduct(tv, 1, done));
  return cart;
}

const buy = (purchase: { cart: Cart } | { product: typeof tv }) =>
  payWithWallet({
    ...purchase,
    isComplete: false,
    readTaxFields: () => ({ taxCode: createTaxCode() }),
  });

/** What was ordered and paid, how it comes, and for how much. */
const describeOrders = (username: string) =>
  listOrders(username)
    .filter(({ isPaid }) => isPaid)
    .map(order => [
      ...order.cart.lines.map(({ product, quantity }) => `${quantity} ${product.code}`),
      order.cart.store?.code ?? order.cart.deliveryMode,
      getTotal(order) / 100,
    ]);

async function chooseExpress(cart: Cart) {
  const { deliveryMethods } = cart;
  await ask(handlers => deliveryMethods.fetch(handlers));
  await call(done => cart.changeHomeDeliveryMethod(deliveryMethods.get('ConsegnaEspressa'), done));
}

const chooseStore = (cart: Cart) =>
  call(done => cart.changeStoreDeliveryMethod(cart.deliveryStores.add({ code: '450' }), done));

test.each([
  ['store', chooseStore, '450'],
  ['way', chooseExpress, 'ConsegnaEspressa'],
])(
  'a guest who gets an account keeps the %s that the sheet was for',
  async (_what, choose, way) => {
    const cart = await visitAsGuest();
    await choose(cart);
    openWallet();
    await buy({ cart });
    expect(told).toEqual([]);
    expect(describeOrders(email)).toEqual([[`1 ${tv.id}`, way, shown]]);
  },
);

test('a guest gets a product in the way that was chosen on the sheet', async () => {
  await visitAsGuest();
  openWallet(async choose => {
    const before = shown;
    choose('ConsegnaEspressa');
    // The dearer delivery reaches the sheet through `completeLastSelectShippingMethod`, some time
    // after the choice. Consent before that would be for the old sum.
    await vi.waitFor(() => expect(shown).toBeGreaterThan(before));
  });
  await buy({ product: tv });
  expect(describeOrders(email)).toEqual([[`1 ${tv.id}`, 'ConsegnaEspressa', shown]]);
});

test('what another device adds is shown before it is paid', async () => {
  const cart = context.cart!;
  const username = context.auth.userId!;
  const before = describeOrders(username).length;
  // A second `Cart` stands for the other device: it changes what the server holds without going
  // through `cart`.
  const addElsewhere = () => call(done => new Cart().addProduct(tv, 1, done));
  await addElsewhere();
  openWallet(addElsewhere);
  await buy({ cart });
  // One television, one added before the sheet and one while it is open make 3, but the sheet
  // showed a sum from before the last one. So the payment is refused, and the shopper reads once
  // that the cart has changed.
  expect([results, told]).toEqual([['failure'], [expect.stringContaining('è cambiato')]]);
  expect(cart.entries.at(0)!.get('quantity')).toBe(3);
  expect(describeOrders(username)).toHaveLength(before);

  // Nothing happens during this sheet, so its sum covers all 3 and the purchase goes through.
  openWallet();
  await buy({ cart });
  expect(describeOrders(username).at(-1)).toEqual([`3 ${tv.id}`, 'ConsegnaBase', shown]);
});
