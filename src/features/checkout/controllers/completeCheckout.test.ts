/*
 * Runs whole checkouts against the demo shop and judges them by what the shop holds, what the cart
 * contains at the next start and what the shopper has read. Many tests take the same path:
 * openCheckout prepares the page, planFault or recordPlatform decides what goes wrong,
 * completeCheckout or pay runs the order, and look compares the end with an entry of `ends`.
 * Faults and phones must be set after openCheckout, which needs its own requests to succeed and
 * installs a phone with the good card.
 */
import { expect, test, vi } from 'vitest';
import { ask, call, context, pubsub } from '#framework';
import { recordPlatform } from '#platform';
import { NotificationCenterView, screens } from '#shell';
import { isConfirmed } from '../../../../demo/orders/order';
import { Cart } from '../../cart/models/Cart';
import { openCart } from '../../cart/models/loadCart';
import { beginRun, planFault, sent, signIn } from '../../cart/models/shopFixture';
import type { OrderActionName } from '../models/orderActions';
import { PlaceOrder } from '../models/PlaceOrder';
import { tellWayHome } from '../models/wayHome';
import {
  createPhone,
  findMadeOrder,
  goodCard,
  openCheckout,
  type Road,
  told,
  tv,
} from './checkoutFixture';
import { completeCheckout } from './completeCheckout';
import { pay } from './ingenico';

/** The bank agrees first, and then it doesn't. */
const badCard = '5100000055556664';

/** How it ended for the shop, and for the shopper when the app is opened again. */
async function look() {
  // The planned fault is lifted first, so that the next start shows how the earlier run ended and
  // doesn't fail by itself.
  planFault();
  beginRun();
  const cart = await openCart();
  await cart.open();
  // Looked up only after the cart has been opened, because a start may still finish an order that
  // was left halfway, as the test of the closed app shows.
  const order = findMadeOrder();
  const state = order && (isConfirmed(order) ? 'confirmed' : 'unpaid');
  const products = cart.entries.map(({ product }) => product.id);
  return { order: state, held: order?.money.held ?? 0, cart: products.join() };
}

/**
 * Held money is counted in hundredths: 19400 is the one television at 194, the revenue in the
 * purchase event further down. An order to be paid at the desk is confirmed with nothing held.
 */
const ends = {
  back: { order: undefined, held: 0, cart: 'NUB210154' },
  paid: { order: 'confirmed', held: 19400, cart: '' },
  reserved: { order: 'confirmed', held: 0, cart: '' },
  /** The shop never heard of the payment, but the app can't know that. */
  unclear: { order: 'unpaid', held: 0, cart: '' },
};

type End = keyof typeof ends;

// The three ends stand for a refusal, a request that doesn't get through and an answer that is
// lost. They differ for '/authorize': a refusal gives the cart back, an unsent request leaves an
// unpaid order and an empty cart, and after a lost answer the order is paid, since the shop did
// act. Once '/orderConfirmation' is reached, no fault undoes the order.
test.each<[Road, request: string, refused: End, unsent: End, unheard: End]>([
  ['IngenicoCard', '/placeorder', 'back', 'back', 'back'],
  ['IngenicoCard', '/verify', 'back', 'back', 'back'],
  ['IngenicoCard', '/authorize', 'back', 'unclear', 'paid'],
  ['IngenicoCard', '/orderConfirmation', 'paid', 'paid', 'paid'],
  ['ApplePay', '/register', 'back', 'back', 'back'],
  ['ApplePay', '/placeorder', 'back', 'back', 'back'],
  ['ApplePay', '/verify/applepay', 'back', 'back', 'back'],
  ['ApplePay', '/authorize/applepay', 'back', 'unclear', 'paid'],
  ['ApplePay', '/orderConfirmation', 'paid', 'paid', 'paid'],
  ['PagamentoCassa', '/register', 'back', 'back', 'back'],
  ['PagamentoCassa', '/placeorder', 'back', 'back', 'back'],
  ['PagamentoCassa', '/orderConfirmation', 'reserved', 'reserved', 'reserved'],
])('%s ends well when %s fails', async (road, request, refused, unsent, unheard) => {
  const faults = {
    'a refusal': refused,
    'no connection': unsent,
    'a broken server': unsent,
    'a lost answer': unheard,
  } as const;
  for (const [fault, end] of Object.entries(faults)) {
    // A new shopper for each fault, so that the four runs of a row share neither cart nor order.
    const page = await openCheckout(road);
    planFault(fault as keyof typeof faults, request);
    await completeCheckout(page);
    expect(await look(), fault).toEqual(ends[end]);

    const isReceiptLost = request === '/orderConfirmation';
    const text = end === 'back' ? /^(?!.*ordine 2)/ : /ordine 2\d+/;
    // A lost answer to '/authorize' ends as 'paid' and the shopper reads nothing, whereas a failed
    // '/orderConfirmation' brings a notice although the order stands. As look has already run,
    // notices from the next start are counted as well.
    const hasNotice = end === 'back' || end === 'unclear' || isReceiptLost;
    expect(told, fault).toEqual(hasNotice ? [expect.stringMatching(text)] : []);
  }
});

test.each<[OrderActionName, End]>([
  ['place', 'back'],
  ['verify', 'back'],
  ['authorize', 'paid'],
])('the next start ends an order whose app was closed at "%s"', async (lastAction, end) => {
  const { order } = await openCheckout('IngenicoCard');
  const send = order.send.bind(order);
  const closed = new Promise<void>(resolve => {
    order.send = async (action, changes) => {
      // The action really reaches the shop. After the last one the promise never settles, so pay
      // stops there as if the app had been closed; earlier actions answer true and let it go on.
      await send(action, changes);
      if (action !== lastAction) return true;
      resolve();
      return new Promise(() => {}); // nobody is left to go on
    };
  });
  // This call can't finish, so the test waits for `closed`, which resolves once the last action
  // has been answered.
  pay({ order }, () => {});
  await closed;
  const shown: string[] = [];
  screens.showOrder = left => shown.push(left.get('orderCode')!);
  expect(await look()).toEqual(ends[end]);
  // An order that the next start completes is shown once; a cart that was given back has nothing
  // to show.
  expect(shown).toHaveLength(end === 'back' ? 0 : 1);
});

test.each<Road>(['IngenicoCard', 'ApplePay', 'PagamentoCassa'])(
  '%s buys nothing that would be collected nowhere',
  async road => {
    const page = await openCheckout(road);
    const { model: cart, order } = page;
    await cart.leaveStore({ reload: false });
    // On another device the choice of a store has ended halfway.
    const otherCart = new Cart();
    await otherCart.open();
    await call(done => otherCart.deliveryMethods.fetch({ success: () => done(), error: done }));
    // The second Cart belongs to the same signed-in shopper, so the choice reaches the shop while
    // `cart` still holds the earlier state.
    await otherCart.deliveryMethods.get('RitiroInNegozio').chooseStore();
    await completeCheckout(page); // shows what has changed
    await completeCheckout(page);
    // The first attempt ended at the changed cart. This one ends at the validation, before the
    // shop has made an order.
    expect(order.validationError[0]).toMatchObject({ field: 'deliveryStore' });
    expect(findMadeOrder()).toBeUndefined();
  },
);

test('no notice about the cart stays above the receipt', async () => {
  const page = await openCheckout('IngenicoCard');
  // The view has to exist before tellWayHome, so that there is a place where the notice could
  // appear.
  const center = new NotificationCenterView();
  document.body.append(center.el);
  tellWayHome();
  await completeCheckout(page);
  await vi.waitFor(() => expect(center.el.children).toHaveLength(0));
  center.destroy();
});

test('an unpaid order is taken back before anything else happens to the cart', async () => {
  const page = await openCheckout('IngenicoCard');
  recordPlatform(createPhone(badCard));
  const { model: cart } = page;
  await cart.addCoupon('BENVENUTO10');
  await cart.spendPoints(1000);
  const describeExtras = ({ attributes }: Cart) => [
    attributes.voucher,
    attributes.spentLoyaltyPoints,
  ];
  const extras = describeExtras(cart);
  // Taking the order back fails too and so remains due: cart.open() rejects while the fault is
  // planned, and the entry stays in the cart. look lifts the fault and then finds the cart
  // returned, with the same coupon and points as before the payment.
  planFault('no connection', '/revertcart');
  await completeCheckout(page);
  expect(told).toEqual(['Il pagamento è stato rifiutato\nNon hai speso nulla.']);
  await expect(cart.open()).rejects.toBeDefined();
  expect(cart.entries).toHaveLength(1);

  expect(await look()).toEqual(ends.back);
  expect(describeExtras(context.cart!)).toEqual(extras);
});

test('a request that the browser repeats by itself makes no order that nobody pays', async () => {
  const page = await openCheckout('IngenicoCard');
  const send = page.order.send.bind(page.order);
  page.order.send = async (action, changes) => {
    // The shop receives 'place' twice and the caller sees the second answer only. Other actions go
    // out once.
    if (action === 'place') await send(action, changes);
    return send(action, changes);
  };
  await completeCheckout(page);
  expect(told).toEqual([expect.stringContaining('Il collegamento si è interrotto')]);
  expect(await look()).toEqual(ends.back);
});

test.each(['/placeorder', '/verify', '/authorize'])(
  'whoever is signed out at "%s" reads that the cart waits, and has it back at the next sign-in',
  async request => {
    const page = await openCheckout('IngenicoCard');
    // Read before the checkout, because the expired token signs the shopper out and the later
    // sign-in needs this name.
    const username = context.auth.userId!;
    planFault('a token that has run out', request);
    await completeCheckout(page);
    planFault();
    expect(told[0]).toContain('per ritrovare il tuo carrello');
    // A missing order counts as unpaid, so one expectation serves all three requests.
    expect([context.auth.isLoggedIn(), findMadeOrder()?.isPaid ?? false]).toEqual([false, false]);
    await signIn(username);
    expect(await look()).toEqual(ends.back);
  },
);

test('a shopper who leaves the payment page reads nothing, and can pay the next time', async () => {
  const page = await openCheckout('IngenicoCard');
  recordPlatform(createPhone());
  await completeCheckout(page);
  // The stage is undefined again, and the same page and order go through a second payment below.
  expect([told, page.order.stage]).toEqual([[], undefined]);
  recordPlatform(createPhone(goodCard));
  await completeCheckout(page);
  expect(await look()).toEqual(ends.paid);
});

test('while an order is on its way there is no second one, and the cart waits', async () => {
  const page = await openCheckout('IngenicoCard');
  // The 200 milliseconds keep the payment page open long enough for a second attempt and a read of
  // the cart to fall into the first order.
  recordPlatform(createPhone(goodCard, 200));
  const first = completeCheckout(page);
  await completeCheckout(page);
  await vi.waitFor(() => expect(page.order.stage).toBe('placed'));
  const read = page.model.open();
  // The token counts as expired from here on, in the middle of the payment. No request to
  // '/users/anonymous' may follow: the shopper must not be continued as a guest.
  context.auth.authTokenExpiresIn = new Date(0); // the bank has taken its time
  await Promise.all([first, read]);
  const count = (path: string) => sent.filter(request => request.includes(path)).length;
  expect([count('/placeorder'), count('/users/anonymous')]).toEqual([1, 0]);
  // The read began while the order was 'placed', yet it leaves no entries: what was being paid for
  // doesn't come back into the cart.
  expect(page.model.entries).toHaveLength(0);
  expect(await look()).toEqual(ends.paid);
});

test('a cart that has changed elsewhere is shown before it is ordered', async () => {
  const page = await openCheckout('IngenicoCard');
  const { Cart } = await import('../../cart/models/Cart');
  // A separate Cart adds a second television without the page's knowledge. The first attempt then
  // only shows the difference and leaves the stage undefined; the second one orders.
  await new Cart().add(tv);
  await completeCheckout(page);
  expect(told).toEqual([expect.stringContaining('Il tuo carrello è cambiato')]);
  expect(page.order.stage).toBeUndefined();
  await completeCheckout(page);
  expect(page.order.stage).toBe('paid');
});

test.each(['the checkout', 'the wallet'])(
  'an order is registered with the address that was chosen last, in %s',
  async place => {
    const page = await openCheckout('ApplePay');
    const { model: cart } = page;
    const book = context.user!.shippingAddresses;
    await ask(handlers => book.fetch(handlers));
    // An address other than the default one, so that falling back to the default would make the
    // test fail.
    const { attributes } = book.find(address => !address.isDefault())!;
    const send = vi.spyOn(PlaceOrder.prototype, 'send');
    let registered: object | undefined;
    // Each action throws, so no order is placed. The address is noted for the register action
    // alone.
    send.mockImplementation(async function (this: PlaceOrder, action) {
      if (action === 'checkoutRegisterUser') registered = this.get('shippingAddress');
      throw new Error('That is all');
    });
    if (place === 'the checkout') {
      await cart.changeAddress('shipping', book.get(attributes.addressId!)!);
      await completeCheckout(page);
    } else {
      cart.choosePaymentMethod('ApplePay');
      const payment = { paymentData: 'signed', shippingAddress: attributes as never };
      await cart.buyByWallet(payment).catch(() => {});
    }
    // Restored before the expectation, since the mock sits on the shared prototype and a failed
    // expectation would leave it there.
    send.mockRestore();
    const { streetName, streetNumber } = attributes;
    expect(registered).toMatchObject({ streetName, streetNumber });
  },
);

test('what was ordered leaves the screen even when the next cart fails', async () => {
  const page = await openCheckout('PagamentoCassa');
  planFault('no connection', '/carts');
  await completeCheckout(page);
  const { model: cart } = page;
  // The cart is emptied without waiting for its successor, so at first it is empty and unread. It
  // counts as unreadable only when the request to '/carts' has failed, hence the wait below.
  expect([cart.isEmpty(), cart.isRead()]).toEqual([true, false]);
  await vi.waitFor(() => expect(cart.isUnreadable()).toBe(true));
  planFault();
});

test('the trackers hear of each step before the payment, and of the purchase after it', async () => {
  const { order } = await openCheckout('IngenicoCard');
  const heard: [name: string, payload: object][] = [];
  pubsub.on('analytics', (payload, name) => heard.push([name, payload]));
  await call(done => pay({ order, ignoreStep1: true, spentLoyaltyPoints: 1000 }, done));
  // Of several events with one name the last payload remains. That does for 'purchase', which
  // comes once, while 'checkoutStep2' comes twice.
  const payloads = Object.fromEntries(heard);
  expect(heard.map(([name]) => name)).toEqual([
    'checkoutStep2',
    'checkoutStep2',
    'checkoutStep3',
    'purchase',
  ]);
  expect(payloads.purchase).toMatchObject({
    event: 'track_ecommerce',
    ecommerce: {
      purchase: { actionField: { id: order.get('orderCode'), revenue: 194 } },
      shippingType: 'consegna_a_domicilio',
      invoiceType: 'invoice2',
    },
    data: { spentLoyaltyPoints: '1000' },
  });
});

test('the trackers hear of a collected order also where it could not be paid at the desk', async () => {
  const page = await openCheckout('IngenicoCard');
  const { model: cart, order } = page;
  const onlyOnline = cart.deliveryStores.add({ code: '304', name: '304' });
  await call(done => cart.changeStoreDeliveryMethod(onlyOnline, done));
  // The order was prepared for home delivery, so it is prepared again after the change to a store.
  // The way to pay is still the card.
  await call(done => cart.praparePlaceOrder({ order }, done));
  const heard: Record<string, object> = {};
  pubsub.on('analytics', (payload, name) => {
    heard[name] = payload;
  });
  await completeCheckout(page);
  expect(heard).toMatchObject({
    press_continue_in_checkout: { data: { shippingType: 'ritira_in_negozio' } },
    purchase: { ecommerce: { shippingType: 'ritira_in_negozio' } },
  });
});

test.each([
  ['cart', { cart: undefined }, 'without a cart'],
  ['order', {}, 'without an order'],
  ['way to pay', { order: { get: () => '' } }, 'without a valid cart.paymentModeCode'],
  ['known way to pay', { order: { get: () => 'Bitcoin' } }, 'Invalid payment method'],
])('no payment begins without a %s', (_missing, options, message) => {
  // Only the first row has the key `cart`, so there the context has none. The other rows get an
  // empty object, which is enough to reach the check they are about.
  context.cart = 'cart' in options ? undefined : ({} as Cart);
  // pay throws at once and doesn't report these mistakes through its callback, so the call is
  // wrapped in a function.
  expect(() => pay(options as never, () => {})).toThrow(message);
  delete context.cart;
});
