/*
 * Checks that a payment which is left, refused or cut off gives the shopper back the cart and the
 * account they had. Most tests follow one path: chooseAll fills a checkout, look takes a picture
 * of cart and account, a phone and perhaps a fault are set up, one of the ways pays, and a new
 * picture is compared with the first. The phone, the planned fault, the requests sent and the
 * messages told are shared between the helpers, so a fault is planned after the first picture and
 * cleared before the next. beginRun stands for a new start of the app.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { ask, context } from '#framework';
import { type Platform, recordPlatform } from '#platform';
import { accounts } from '../../../../demo/account/accounts';
import { createCart, findCart } from '../../../../demo/cart/carts';
import { addProduct } from '../../../../demo/cart/changes';
import { findProduct } from '../../../../demo/catalogue/assortment/catalogue';
import { cards } from '../../../../demo/checkout/savedCards';
import { balances } from '../../../../demo/loyalty/points';
import { createOrder, listOrders, revertOrder } from '../../../../demo/orders/orders';
import type { Cart } from '../../cart/models/Cart';
import { CartOneClick } from '../../cart/models/CartOneClick';
import { openCart } from '../../cart/models/loadCart';
import {
  beginRun,
  type Fault,
  faults,
  planFault,
  sent,
  signIn,
} from '../../cart/models/shopFixture';
import { Product } from '../../catalogue/models/Product';
import { Districts } from '../../stores/models/Districts';
import type { OrderActionName } from '../models/orderActions';
import { PlaceOrder } from '../models/PlaceOrder';
import { ExpressCheckoutModalView } from '../views/ExpressCheckoutModalView';
import { PayPalExpressWarningModal } from '../views/PayPalExpressWarningModal';
import {
  agreeing,
  createPhone,
  goodCard,
  openCheckout,
  type Road,
  sheet,
  told,
  tv,
} from './checkoutFixture';
import { completeCheckout } from './completeCheckout';
import { payWithPayPalExpress } from './payWithPayPalExpress';
import { payWithWallet } from './payWithWallet';

context.collections.districts = new Districts([
  { code: 'MI', description: 'Milano' },
  { code: 'RM', description: 'Roma' },
]);

const soundbar = new Product({ code: 'CAV220109', stockLevelStatus: 'inStock' });
/**
 * Serves twice: as the one product that is bought at once, and as what another device puts into
 * the cart.
 */
const game = new Product({ code: 'LUD530133', stockLevelStatus: 'inStock' });
const airConditioner = new Product({ code: 'VEN730325' });

/**
 * For purchases that need no tax fields. A test that has some calls payWithWallet itself.
 */
const buyByWallet = (what: { cart: Cart } | { product: Product }) =>
  payWithWallet({ ...what, isComplete: true, readTaxFields: () => ({}) });

/**
 * One manner of paying. Without a road the checkout is prepared for a card, the default of
 * chooseAll.
 */
interface Way {
  /** How the checkout is prepared. */
  road?: Road;
  /** Any of these requests can be refused. */
  requests: string[];
  pay(page: Awaited<ReturnType<typeof openCheckout>>): Promise<unknown>;
}

/**
 * The last entry has a part of its own: where another device looks in, only that request is
 * refused, so that the order has been placed by then.
 */
const atProvider = ['/placeorder', '/verify', '/authorize'];
const byWallet = ['/placeorder', '/verify/applepay', '/authorize/applepay'];

/**
 * The names appear in the titles of the tests, and one test looks its ways up by them.
 */
const ways: Record<string, Way> = {
  'a saved card': {
    requests: atProvider,
    pay(page) {
      page.order.set({ creditCardToken: 'card-1' });
      return completeCheckout(page);
    },
  },
  'a new card': { requests: atProvider, pay: completeCheckout },
  PayPal: { road: 'IngenicoPaypal', requests: atProvider, pay: completeCheckout },
  instalments: { road: 'IngenicoKlarna', requests: atProvider, pay: completeCheckout },
  "the phone's wallet": { road: 'ApplePay', requests: byWallet, pay: completeCheckout },
  'the desk of a store': {
    road: 'PagamentoCassa',
    requests: ['/register', '/placeorder'],
    pay: completeCheckout,
  },
  'PayPal, at once': {
    requests: atProvider,
    pay: ({ model: cart }) => payWithPayPalExpress({ cart }),
  },
  'PayPal, for one product': {
    requests: atProvider,
    pay: () => payWithPayPalExpress({ product: game }),
  },
  "the phone's wallet, at once": {
    requests: byWallet,
    pay: ({ model: cart }) => buyByWallet({ cart }),
  },
  "the phone's wallet, for one product": {
    requests: byWallet,
    pay: () => buyByWallet({ product: game }),
  },
};

beforeEach(() => {
  context.cache.set('APPLE_PAY_ENABLED', true);
  // Takes back what the test before has replaced. It must come before the spies below, or it would
  // remove them too.
  vi.restoreAllMocks();
  vi.spyOn(PayPalExpressWarningModal, 'show').mockImplementation(done => done!(null, true));
  // Stands for a shopper who agrees to the conditions and confirms. The address is copied before
  // the country is added, so the former object stays unchanged.
  vi.spyOn(ExpressCheckoutModalView, 'open').mockImplementation(({ model }, done) => {
    const address = { ...model.get('shippingAddress'), countryIso: 'it' };
    model.set({ condition: true, shippingAddress: address });
    done(null, true);
    return undefined as never;
  });
});

/** Brings a shopper to the checkout whose cart has some of all that can be chosen. */
async function chooseAll(road: Road = 'IngenicoCard') {
  const page = await openCheckout(road);
  const { model: cart } = page;
  const user = context.user!;
  await cart.add(soundbar);
  await cart.addCoupon('BENVENUTO10');
  await cart.spendPoints(1000);
  // An order that is paid at the desk of a store gets no service and no home delivery.
  if (!page.order.isPaidInStore()) {
    await cart.addService(0, 'GAR3');
    await ask(handlers => cart.deliveryMethods.fetch(handlers));
    await cart.chooseHomeDelivery(cart.deliveryMethods.get('ConsegnaEspressa'));
  }
  for (const type of ['shipping', 'billing'] as const) {
    const book = user[`${type}Addresses`];
    await ask(handlers => book.fetch(handlers));
    // Takes an address that is not the default one. If the choice were lost and the default came
    // back, the pictures would differ.
    await cart.changeAddress(type, book.find(address => !address.isDefault())!);
  }
  // Comes last, so the order is prepared with all that was chosen above.
  await cart.prepareOrder(page.order);
  return page;
}

/** All that the shopper finds in the cart and in the account. */
async function look() {
  const cart = await openCart();
  await cart.open();
  const user = context.user!;
  const addresses = [cart.shippingAddress, cart.billingAddress];
  const books = [user.shippingAddresses, user.billingAddresses];
  // Everything is fetched again, so the picture shows what the server knows and not what an open
  // page still holds.
  for (const record of [user, ...addresses, ...books]) {
    await ask(handlers => record.fetch(handlers));
  }
  const uid = user.get('uid');
  // The cards are cloned, because the record of the demo may change later and the earlier picture
  // would change with it.
  return {
    ...cart.describeAgreement(),
    paymentMethod: cart.paymentMethodCode,
    coupons: cart.vouchers.map(coupon => coupon.get('voucherCode')),
    points: [cart.get('spentLoyaltyPoints'), balances.get(uid)],
    addresses: addresses.map(address => address.getTypedText()),
    books: books.map(book => book.map(entry => [entry.getTypedText(), entry.isDefault()])),
    cards: structuredClone(cards.get(uid)),
    profile: user.attributes,
  };
}

/** Now, and when the app is opened again. */
async function lookTwice() {
  // The first picture has to be taken before the new start, which might put right what was still
  // wrong.
  const now = await look();
  beginRun();
  return [now, await look()];
}

/** Lets something happen when the server has answered a request of the order. */
function onSent(name: OrderActionName, act: () => unknown) {
  // The real method is kept before the spy takes its place, and called with the order as "this".
  // If it fails, act doesn't run.
  const { send } = PlaceOrder.prototype;
  vi.spyOn(PlaceOrder.prototype, 'send').mockImplementation(async function (
    this: PlaceOrder,
    action,
    changes,
  ) {
    await send.call(this, action, changes);
    // The payment waits for act. One that never ends therefore stops it right after this answer.
    if (action === name) await act();
    return true;
  });
}

const phone = createPhone(goodCard);
const leaving: Platform = {
  ...createPhone(),
  walletSheet: {
    ...phone.walletSheet!,
    // The sheet of the wallet fails as it does when it is closed without paying.
    makePaymentRequest: async () => {
      throw new Error('Payment not completed.');
    },
  },
};

/** At the desk nobody pays before the order stands. */
const waysInApp = Object.entries(ways).filter(([, { road }]) => road !== 'PagamentoCassa');

test.each(waysInApp)(
  'who wants to pay by %s, and leaves, has all as before',
  async (_name, way) => {
    const page = await chooseAll(way.road);
    const before = await look();
    recordPlatform(leaving);
    await way.pay(page);
    expect(await lookTwice()).toEqual([before, before]);
  },
);

test.each(Object.entries(ways))(
  'who wants to pay by %s, and is refused, has all as before',
  async (_name, way) => {
    // Each request is refused in a checkout of its own: for a card first "/placeorder", then
    // "/verify", then "/authorize". So one refusal can't hide the effect of the next.
    for (const request of way.requests) {
      const page = await chooseAll(way.road);
      const before = await look();
      recordPlatform(agreeing);
      // Planned only now, since the requests of chooseAll and look must succeed.
      planFault('a refusal', request);
      await way.pay(page);
      planFault();
      expect(await lookTwice(), request).toEqual([before, before]);
    }
  },
);

/**
 * Another device of the shopper opens the cart while the first one pays. If it finds none, it begins a
 * new one. The shopper may put something in there.
 */
function openElsewhere(username: string, product?: Product) {
  // The cart that the account remembers may have become an order. Then none is found and a new one
  // begins.
  const cart = findCart(username, recallCart(username)) ?? createCart(username);
  rememberCart(username, cart);
  if (product) addProduct(cart, findProduct(product.id as string)!, 1);
  return cart;
}

/**
 * The account keeps its preferences as a JSON text, and the code of the present cart is in there.
 */
const recallCart = (username: string) => JSON.parse(accounts.get(username)!.preferences!).cartCode;

/**
 * Writes the preferences anew with the code of the cart alone. Others that were in there are gone
 * afterwards.
 */
function rememberCart(username: string, { code: cartCode }: ReturnType<typeof createCart>) {
  accounts.get(username)!.preferences = JSON.stringify({ cartCode });
}

/** What the first device finds then, if that is what it had before. */
const addTo = <Sight extends Awaited<ReturnType<typeof look>>>(before: Sight, product?: Product) =>
  product
    ? { ...before, contents: `1 ${product.id},${before.contents}`, total: expect.any(Number) }
    : before;

/**
 * Makes two cases of each way: the other device only looks, or it also adds the game.
 */
const visits = waysInApp.flatMap(([name, way]) => [
  [name, 'looks in', way, undefined] as const,
  [name, 'takes a game', way, game] as const,
]);

test.each(visits)(
  'who pays by %s in vain, while another device %s, finds one cart on both',
  async (_name, _visit, way, product) => {
    const page = await chooseAll(way.road);
    const username = context.auth.userId!;
    const before = await look();
    let other: ReturnType<typeof createCart>;
    // Happens when the order has been placed and its last request is still to be refused, so the
    // cart is away at that moment.
    onSent('place', () => {
      other = openElsewhere(username, product);
    });
    recordPlatform(agreeing);
    planFault('a refusal', way.requests.at(-1));
    await way.pay(page);
    planFault();
    // If the game was added, the contents must begin with "1 LUD530133," and go on with the former
    // ones. The total may then be any number.
    const after = addTo(before, product);
    expect(await lookTwice()).toEqual([after, after]);
    // The other device asks the account again when its cart has gone.
    expect([undefined, recallCart(username)]).toContain(findCart(username, other!.code)?.code);
  },
);

/** Of two devices either one may be slower. */
test('a cart that comes back while another device begins a new one is found by both', async () => {
  const page = await chooseAll();
  const { model: cart } = page;
  const username = context.auth.userId!;
  const before = await look();
  // The account remembers a new cart just after the old one has come back, as if the other device
  // had been the slower one.
  onSent('revertCart', () => rememberCart(username, createCart(username)));
  recordPlatform(leaving);
  await completeCheckout(page);
  expect(await look()).toEqual(before);

  // The second half turns the order around. An order is made of the cart directly at the demo's
  // server, and it is taken back only when this device is about to begin a new cart.
  const code = cart.get('code')!;
  const payment = { paymentModeCode: 'IngenicoPaypal', hasInvoice: false };
  const order = createOrder(username, findCart(username, code)!, payment);
  const { begin } = cart;
  // Replaces one call only. The cart returns just before the real method runs, and later calls go
  // straight to that method.
  vi.spyOn(cart, 'begin').mockImplementationOnce(() => {
    revertOrder(username, order, code);
    return begin.call(cart);
  });
  expect(await lookTwice()).toEqual([before, before]);
});

test.each(Object.keys(faults) as Fault[])(
  'whatever request of the way back meets %s, the next start finds everything',
  async fault => {
    // Without an index this run meets no fault and tells which requests followed the order. With
    // an index the same run is repeated, and the request at that place fails.
    const leavePayPal = async (product?: Product, index?: number) => {
      const page = await chooseAll();
      const username = context.auth.userId!;
      const before = await look();
      let start = 0;
      onSent('place', () => {
        openElsewhere(username, product);
        // Counted when the order has been placed, so index 0 is the first request of the way back.
        // With 12 requests sent before and an index of 2, the fault is planned for place 14.
        start = sent.length;
        if (index !== undefined) planFault(fault, start + index);
      });
      recordPlatform(leaving);
      await completeCheckout(page);
      planFault();
      // The rounds share one test, so beforeEach doesn't clean up between them. Otherwise the next
      // onSent would wrap this spy, and both would act.
      vi.mocked(PlaceOrder.prototype.send).mockRestore();
      const requests = sent.slice(start);
      // A fault may have cost the shopper the session, and the account can only be looked at when
      // signed in.
      if (!context.auth.isLoggedIn()) await signIn(username);
      beginRun();
      expect(await look(), requests[index ?? 0]).toEqual(addTo(before, product));
      return requests.keys();
    };
    for (const product of [undefined, game]) {
      // The run without a fault happens once, to give the indices. If it sent three requests,
      // three more runs follow with the faults at 0, 1 and 2.
      for (const index of await leavePayPal(product)) await leavePayPal(product, index);
    }
  },
);

/** Nobody is left to go on after this request. */
async function payUntil(action: OrderActionName, pay: () => unknown) {
  recordPlatform(agreeing);
  await new Promise<void>(resolve => {
    // The promise that is returned never settles, so the payment stays where it is, as in an app
    // that was closed.
    onSent(action, () => {
      resolve();
      return new Promise(() => {});
    });
    // Not awaited, because it would never end. The promise around it settles as soon as the action
    // has been answered.
    pay();
  });
  beginRun();
}

test.each<[way: string, ...actions: OrderActionName[]]>([
  ['PayPal, at once', 'place', 'verify'],
  ['PayPal, for one product', 'place', 'verify'],
  ["the phone's wallet, at once", 'checkoutRegisterUser', 'place', 'verifyApplePay'],
  ["the phone's wallet, for one product", 'checkoutRegisterUser', 'place', 'verifyApplePay'],
])('who pays by %s, and closes the app, has all as before', async (name, ...actions) => {
  // An app can be closed after each of these steps, and each leaves the order in another state, so
  // each begins with a new checkout.
  for (const action of actions) {
    const page = await chooseAll();
    const before = await look();
    await payUntil(action, () => ways[name]!.pay(page));
    expect(await look(), action).toEqual(before);
    // This spy would hold up the next round at the same action.
    vi.mocked(PlaceOrder.prototype.send).mockRestore();
  }
});

// The third entry is what the message begins with. It is empty where the shopper reads only about
// the delivery.
test.each<[end: string, prepare: (pay: () => Promise<unknown>) => unknown, notice: string]>([
  ['leaves PayPal', pay => pay(), ''],
  [
    'confirms nothing',
    pay => {
      recordPlatform(agreeing);
      // Takes the place of the answer from beforeEach: here the shopper says no.
      vi.mocked(ExpressCheckoutModalView.open).mockImplementation((_options, done) => {
        done(null, false);
        return undefined as never;
      });
      return pay();
    },
    'Pagamento annullato\nNon hai speso nulla.\n',
  ],
  ['closes the app there', pay => payUntil('place', pay), ''],
  [
    'loses the connection',
    async pay => {
      // The cart can't be taken back during the payment, so that is left to the next time the cart
      // is opened.
      planFault('no connection', '/revertcart');
      await pay();
      planFault();
    },
    '',
  ],
])('who wanted to collect their cart, and %s, reads that it comes home', async (...args) => {
  const [, end, notice] = args;
  const { model: cart } = await openCheckout('PagamentoCassa');
  recordPlatform(leaving);
  await end(() => payWithPayPalExpress({ cart }));
  // The cart is opened again before the messages are compared, so those that come up while opening
  // it count too.
  expect([(await look()).delivery, told]).toEqual([
    'ConsegnaBase',
    [expect.stringMatching(`^${notice}Con .* arrivano a casa, .* scegliere di nuovo il negozio`)],
  ]);
});

test('a guest who closes the app at PayPal finds the cart at the next start, and reads the same', async () => {
  await openCheckout('PagamentoCassa');
  // The checkout was opened by a shopper with an account. From here on nobody is signed in.
  context.auth.logout({ silent: true });
  beginRun();
  const cart = await openCart();
  await cart.add(tv);
  await cart.chooseStore(cart.deliveryStores.add({ code: '450', name: '450' }));
  // Forgets the messages of the preparation, so that only those of the payment and of the next
  // start are compared.
  told.length = 0;
  await payUntil('place', () => payWithPayPalExpress({ cart }));
  const next = await openCart();
  await next.open();
  expect([next.entries.map(({ product }) => product.id), told]).toEqual([
    [tv.id],
    [expect.stringContaining('arrivano a casa')],
  ]);
});

test('who had no address, and is refused by the wallet, reads that its own is in their profile', async () => {
  await openCheckout('IngenicoCard');
  context.auth.logout({ silent: true });
  beginRun();
  await signIn('luca+wallet@example.com');
  const cart = await openCart();
  await cart.add(tv);
  // Builds an address for the invoice from the one for delivery, by changing "shipping" to
  // "billing" in the names. Names without that word stay as they are.
  const invoice = Object.entries(sheet).map(([name, value]) => [
    name.replace('shipping', 'billing'),
    value,
  ]);
  const makePaymentRequest = async () => ({ ...sheet, ...Object.fromEntries(invoice) });
  recordPlatform({ ...phone, walletSheet: { ...phone.walletSheet!, makePaymentRequest } });
  // Runs twice with the same shopper. The first attempt fills in the profile and says so; the
  // second finds it filled in and must not say it again.
  const buy = async () => {
    told.length = 0;
    planFault('a refusal', '/authorize/applepay');
    const readTaxFields = () => ({ taxCode: 'RSSMRA85T10A562S' });
    await payWithWallet({ cart, isComplete: false, readTaxFields });
    planFault();
    return told;
  };
  expect(await buy()).toEqual([expect.stringMatching(/Non hai speso nulla.*nel tuo profilo/s)]);
  expect(await buy()).toEqual([expect.not.stringContaining('nel tuo profilo')]);
});

test('whose profile the wallet has not filled in reads nothing of that', async () => {
  const { model: cart } = await openCheckout('IngenicoCard');
  // Changes the record in memory only, and nothing is saved.
  context.user!.set({ town: '' });
  recordPlatform(agreeing);
  planFault('a refusal', '/authorize/applepay');
  await buyByWallet({ cart });
  planFault();
  expect(told).toEqual([expect.stringMatching(/Non hai speso nulla\.$/)]);
});

test('a fiscal code belongs to the order for which it was typed, and to no later one', async () => {
  const page = await openCheckout('IngenicoPaypal');
  const { model: cart, order } = page;
  context.configuration.set({ digitalReceiptEnabled: true });
  await cart.add(airConditioner);
  await cart.prepareOrder(order);
  order.set({ acceptFGAS: true, invoice: false });
  // The code is kept in the context and not in the order, so it could outlive the order for which
  // it was typed.
  context.fiscalCodeValue = 'FRRGLI88E49F205K';
  recordPlatform(leaving);
  await completeCheckout(page);
  // Proves that an order was placed and taken back, so the code had been in use before the next
  // shopper comes.
  expect(sent.filter(request => request.includes('/revertcart'))).toHaveLength(1);

  context.auth.logout();
  await signIn('giulia+next@example.com');
  // The same cart object goes on with the next shopper, which is where a code left behind would
  // show.
  await cart.beginAnew();
  await cart.add(tv);
  recordPlatform(agreeing);
  await buyByWallet({ cart });
  expect(listOrders('giulia+next@example.com').at(-1)).toMatchObject({
    isPaid: true,
    taxCode: undefined,
  });
});

test('a phone that refuses the wallet says why', async () => {
  const page = await openCheckout('ApplePay');
  // Rejects with a plain text and not with an Error. That text must become the first line of the
  // message.
  const makePaymentRequest = () => Promise.reject('Il telefono è bloccato');
  recordPlatform({ ...phone, walletSheet: { ...phone.walletSheet!, makePaymentRequest } });
  await completeCheckout(page);
  expect(told).toEqual(['Il telefono è bloccato\nNon hai speso nulla.']);
});

test('an order that was left behind is taken back once, whatever cart is needed first', async () => {
  const { model: cart } = await openCheckout('IngenicoCard');
  await payUntil('place', () => payWithPayPalExpress({ cart }));
  // The spy of payUntil would otherwise still be in place for the requests below.
  vi.mocked(PlaceOrder.prototype.send).mockRestore();
  sent.length = 0;
  const [ownCart, oneClick] = [await openCart(), new CartOneClick()];
  // Both carts are asked for at the same time, and either may come upon the order that was left
  // behind. It must be taken back only once between them, and without a message.
  await Promise.all([ownCart.open(), oneClick.fill(game, 'ApplePay')]);
  expect(sent.filter(request => request.includes('/revertcart'))).toHaveLength(1);
  expect(told).toEqual([]);
});
