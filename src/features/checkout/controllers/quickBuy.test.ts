/*
 * Follows quick purchases by PayPal and by the phone's wallet to their different ends, and checks
 * what is left in the cart, what was ordered and which notices the shopper got. `way` steers the
 * mocked PayPal dialogs and `planFault` the server's answers, so both are set before the purchase
 * starts. Afterwards `readCarts` looks at the cart on the screen and at the one that a new run of
 * the app finds, so a cart that is right only until the restart fails too.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { call, context } from '#framework';
import { recordPlatform, storage } from '#platform';
import { screens } from '#shell';
import { listOrders } from '../../../../demo/orders/orders';
import type { Cart } from '../../cart/models/Cart';
import { openCart, takeCartAlong } from '../../cart/models/loadCart';
import { beginRun, planFault, signIn } from '../../cart/models/shopFixture';
import { Product } from '../../catalogue/models/Product';
import { Districts } from '../../stores/models/Districts';
import { PlaceOrder } from '../models/PlaceOrder';
import { ExpressCheckoutModalView } from '../views/ExpressCheckoutModalView';
import { PayPalExpressWarningModal } from '../views/PayPalExpressWarningModal';
import { createPhone, openCheckout, told, tv } from './checkoutFixture';
import { payWithPayPalExpress } from './payWithPayPalExpress';
import { payWithWallet } from './payWithWallet';

context.collections.districts = new Districts([{ code: 'MI', description: 'Milano' }]);

/** What the shopper does on the way, after a tap on the button of PayPal. */
let way: { goesOn: boolean; confirms: boolean; username?: string };

beforeEach(() => {
  context.cache.set('APPLE_PAY_ENABLED', true);
  way = { goesOn: true, confirms: true };
  vi.spyOn(PayPalExpressWarningModal, 'show').mockImplementation(done => done!(null, way.goesOn));
  vi.spyOn(ExpressCheckoutModalView, 'open').mockImplementation(({ model }, done) => {
    const confirm = async () => {
      if (way.username) {
        // As the page does, for a cart that the order has taken.
        const isOrdered = model.parent === context.cart;
        // True when the order holds the very cart that the shopper sees. The purchase has to bring
        // the flag back to false, which the test of the guests checks.
        context.configuration.set('removeOldAnonymousCartFlag', isOrdered);
        await signIn(way.username, { silent: true });
      }
      const address = { ...model.get('shippingAddress'), countryIso: 'it' };
      // `payWithPayPalExpress` has set `condition` to false before it opened the page, so the
      // consent is given anew here. Who doesn't confirm changes nothing, and the order is voided.
      if (way.confirms) model.set({ condition: true, shippingAddress: address });
      done(null, way.confirms);
    };
    // Not awaited: the page opens at once and answers later through `done`, when a sign-in may
    // have come first.
    confirm();
    return undefined as never;
  });
});

/** What the shopper sees in the cart, and finds there the next time. */
async function readCarts(cart = context.cart!) {
  // Puts the coupon last: `[tv.id, 'V101']` for the whole cart, `[undefined]` for an empty one
  // without a coupon.
  const describe = ({ entries, attributes }: Cart) => [
    ...entries.map(({ product }) => product.id),
    attributes.voucher?.code,
  ];
  await call(done => cart.retrieveOrCreateRemoteCart(done));
  const shown = describe(cart);
  beginRun();
  const next = await openCart();
  await call(done => next.retrieveOrCreateRemoteCart(done));
  return [shown, describe(next)];
}

/** A coupon that was put into the cart, as the server calls it. */
const coupon = 'V101';
const addCoupon = (cart: Cart) => call(done => cart.addVoucher('BENVENUTO10', done));
const whole = [tv.id, coupon];

// The notices tell a choice from a failure. Who stops at the warning or leaves PayPal reads
// nothing, while a payment that is given up at the confirmation, or refused, is told once.
test.each<[where: string, change: () => void, notices: number]>([
  ['the warning', () => (way.goesOn = false), 0],
  ['the page of PayPal', () => recordPlatform(createPhone()), 0],
  ['the confirmation', () => (way.confirms = false), 1],
  ['the payment, which is refused', () => planFault('a refusal', '/authorize'), 1],
])('who ends PayPal at %s has the cart as it was', async (_where, change, notices) => {
  const { model: cart } = await openCheckout('IngenicoCard');
  await addCoupon(cart);
  change();
  const username = context.auth.userId!;
  const orders = listOrders(username).length;
  await payWithPayPalExpress({ cart });
  planFault();
  expect(told).toHaveLength(notices);
  expect(await readCarts()).toEqual([whole, whole]);
  expect(listOrders(username)).toHaveLength(orders);
});

/** Has a television in the cart, and signs in as somebody who has bought nothing yet. */
async function visitAsGuest(name: string) {
  await openCheckout('IngenicoCard');
  storage.clear();
  context.auth.logout({ silent: true });
  beginRun();
  context.auth.on('login', takeCartAlong);
  const cart = await openCart();
  await call(done => cart.addProduct(tv, 1, done));
  await addCoupon(cart);
  way.username = `luca+${name}@example.com`;
  return cart;
}

const game = new Product({ code: 'LUD530133', stockLevelStatus: 'inStock' });

type Answer = Parameters<typeof planFault>[0];

// `ordered` lists the products of paid orders, `left` what stays in the cart, both on the screen
// and after a restart. A lost answer ends like a success: the order is paid and the cart is empty.
// Buying a single product leaves the guest's own cart whole, whether the payment succeeds or is
// refused.
test.each<[what: string, answer: Answer, ordered: unknown[], left: unknown[]]>([
  ['cart', undefined, [tv.id], [undefined]],
  ['cart', 'a lost answer', [tv.id], [undefined]],
  ['cart', 'a refusal', [], whole],
  ['product', undefined, [game.id], whole],
  ['product', 'a refusal', [], whole],
])('a guest buys a %s by PayPal, and the payment gets %s', async (what, answer, ordered, left) => {
  const cart = await visitAsGuest(`${what}-${answer?.replaceAll(' ', '-')}`);
  planFault(answer, '/authorize');
  await payWithPayPalExpress(what === 'cart' ? { cart } : { product: game });
  planFault();
  expect(await readCarts()).toEqual([left, left]);
  expect(context.configuration.get('removeOldAnonymousCartFlag')).toBe(false); // the next cart stays
  const products = listOrders(way.username!).flatMap(({ isPaid, cart: { lines } }) =>
    isPaid ? lines.map(({ product }) => product.code) : [],
  );
  expect(products).toEqual(ordered);
});

test('a guest whose session ends after the payment reads of nothing that has failed', async () => {
  const cart = await visitAsGuest('ended');
  planFault('a token that has run out', '/setmobileappinfo'); // on the way to the next cart
  await payWithPayPalExpress({ cart });
  // The sign-out may come after the purchase has ended, so it is waited for before the notices are
  // read.
  await vi.waitFor(() => expect(context.auth.isLoggedIn()).toBe(false));
  await cart.becomeOrder(async () => {});
  planFault();
  expect(told.join()).toContain('La tua sessione è scaduta.');
  expect(told.join()).not.toContain('non è andato a buon fine');
});

test('a guest whose app was closed while they paid finds the order at the next start', async () => {
  const cart = await visitAsGuest('closed');
  const { send } = PlaceOrder.prototype;
  const closed = new Promise<void>(resolve => {
    vi.spyOn(PlaceOrder.prototype, 'send').mockImplementation(async function (
      this: PlaceOrder,
      action,
      changes,
    ) {
      await send.call(this, action, changes);
      if (action !== 'authorize') return true;
      // The real `send` has come back, so the server knows of the payment. This is the moment at
      // which the app is closed.
      resolve();
      return new Promise(() => {}); // nobody is left to go on
    });
  });
  // Can't be awaited, as its last `send` never settles; `closed` tells when to go on.
  payWithPayPalExpress({ cart });
  await closed;
  vi.mocked(PlaceOrder.prototype.send).mockRestore();

  beginRun();
  const found = new Promise<PlaceOrder>(resolve => {
    // Has to be in place before the cart is opened below, as that is when the paid order turns up.
    screens.showOrder = resolve;
  });
  expect(await readCarts(await openCart())).toEqual([[undefined], [undefined]]);
  const order = await found;
  await order.readReceipt();
  expect(order.get('successfulAuthorization')).toBe(true);
});

/**
 * Has no billing address, because a purchase with `isComplete` doesn't ask for one.
 */
const sheet = {
  paymentData: 'signed',
  shippingNameFirst: 'Ada',
  shippingNameLast: 'Neri',
  shippingPhone: '333 123 4567',
  shippingISOCountryCode: 'it',
  shippingAddressState: 'MI',
  shippingAddressStreet: 'Via Torino 21',
  shippingAddressCity: 'Milano',
  shippingPostalCode: '20123',
};

// Without a `status` the sheet is not completed at all, since closing it leaves no payment to
// finish. A missing postal code has a status of its own, by which the sheet can say what to
// correct.
test.each<[what: string, answer: object | undefined, status: string | undefined, left: unknown[]]>([
  ['agrees', sheet, 'success', [undefined]],
  ['closes it', undefined, undefined, whole],
  ['has no money', { ...sheet, paymentData: 'declined' }, 'failure', whole],
  ['has no address', { ...sheet, shippingPostalCode: '' }, 'invalid-shipping-address', whole],
])(
  'the sheet of the wallet ends rightly when the shopper %s',
  async (_what, answer, status, left) => {
    const { model: cart } = await openCheckout('ApplePay');
    await addCoupon(cart);
    const completed: string[] = [];
    const { walletSheet } = createPhone();
    recordPlatform({
      walletSheet: {
        ...walletSheet!,
        async makePaymentRequest() {
          // Must be word for word what `askForPayment` takes for a dismissal. With another text
          // the shopper would get a notice of an error.
          if (!answer) throw new Error('Payment not completed.');
          return answer;
        },
        completeLastTransaction: async result => completed.push(result),
      },
    });
    await payWithWallet({ cart, isComplete: true, readTaxFields: () => ({}) });
    expect([completed, told.length]).toEqual([
      status ? [status] : [],
      status && status !== 'success' ? 1 : 0,
    ]);
    expect(await readCarts()).toEqual([left, left]);
  },
);
