/*
 * Buys things in the demo shop, which answers within this same page, and checks what is left
 * behind: the error, the order, the account and the shopper's own cart. connectShop puts the shop
 * behind the app's requests once, while each test gets a new run of the app, a new guest and an
 * empty `sent`. The one-click tests take a cart from createCart and hand its checkout a wallet
 * payment, at times with a part of it changed. planFault breaks a request on its way, and `sent`
 * tells which ones were made. The last test goes through praparePlaceOrder instead.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { call, context, env } from '#framework';
import { credentialStore } from '#platform';
import { products } from '../../../../demo/catalogue/assortment/catalogue';
import { Product } from '../../catalogue/models/Product';
import type { PlaceOrder } from '../../checkout/models/PlaceOrder';
import type { WalletPayment } from '../../checkout/models/walletPurchase';
import { Districts } from '../../stores/models/Districts';
import type { Cart } from './Cart';
import { CartOneClick } from './CartOneClick';
import { openCart, takeCartAlong } from './loadCart';
import { beginRun, connectShop, createTaxCode, planFault, sent, signIn } from './shopFixture';

connectShop();
// Has to follow connectShop, which sets context.collections to an empty object. beginRun leaves
// them alone, so once is enough.
context.collections.districts = new Districts([{ code: 'MI', description: 'Milano' }]);

/**
 * These are the first two products in stock, whatever the catalogue calls them. With fewer than
 * two, radio would be undefined.
 */
const [tv, radio] = products
  .filter(({ stock }) => stock === 'inStock')
  .map(({ code, title }) => new Product({ code, title, stockLevelStatus: 'inStock' }));
const soldOut = new Product({ code: 'X', stockLevelStatus: 'outOfStock' });

const place = {
  countryIso: 'it',
  district: 'MI',
  town: 'Milano',
  streetName: 'Via Torino',
  streetNumber: '21',
  postalCode: '20123',
};

let shoppers = 0;
let email: string;
let payment: WalletPayment;

beforeEach(() => {
  shoppers += 1;
  email = `ada${shoppers}@example.com`;
  payment = {
    paymentData: 'token',
    contact: { email, phone: '3331234567', isApplePay: true },
    shippingAddress: { ...place, firstName: 'Ada', lastName: 'Neri', phone: '3331234567' },
    billingAddress: { ...place, companyName: 'Ada Neri' },
    extraFields: { taxCode: createTaxCode() },
  };
  // beginRun keeps what the device has stored, so a test that shall start with nothing needs this.
  localStorage.clear();
  beginRun();
  // The cache outlives a run, and one of the tests below turns this off.
  context.cache.set('APPLE_PAY_ENABLED', true);
  // Emptied in place, because the transport in shopFixture pushes to this very array.
  sent.length = 0;
});

afterEach(() => {
  // The listeners go first: beginRun has hung leaveCart on the logout, and it shall not run for
  // this one.
  context.auth.off();
  context.auth.logout({ silent: true });
});

const add = (cart: Cart, product?: Product) => call(done => cart.addProduct(product, 1, done));

/**
 * A failure that reaches the callback resolves too, so that a test can look at error and cart side
 * by side. Only what is thrown at once rejects the promise.
 */
function createCart(product?: Product, code = env.PAYMENT_METHODS.APPLE_PAY) {
  return new Promise<[unknown, CartOneClick]>(resolve =>
    CartOneClick.createCartFromProductAndPayMethod(product, code, (error, cart) =>
      resolve([error, cart!]),
    ),
  );
}

/** The end of a step on the way to an order, which comes even after a failure. */
function finish(step: (done: (error?: unknown, order?: PlaceOrder) => void) => unknown) {
  return new Promise<[unknown, PlaceOrder | undefined]>(resolve =>
    step((error, order) => resolve([error, order])),
  );
}

test('a guest buys one product by the wallet; their own cart follows them untouched', async () => {
  const own = await openCart();
  await add(own, radio);
  const { guid } = own.attributes;
  const [failure, cart] = await createCart(tv);
  expect(failure).toBeNull();
  // The one-click cart has a place of its own: the device still remembers the guest's cart under
  // the same guid.
  expect([own.get('guid'), context.settings.get('cart:guid')]).toEqual([guid, guid]);

  // Has to listen before the checkout begins, as that signs the guest in on its way. Resolving
  // with the promise of takeCartAlong makes `joined` wait until the carts are joined, not just
  // until the login.
  const joined = new Promise(resolve => context.auth.on('login', () => resolve(takeCartAlong())));
  const [error, order] = await finish(done => cart.checkout(payment, done));
  expect(error).toBeUndefined();
  expect(order?.toAnalytics().purchase).toMatchObject({
    actionField: { affiliation: 'ApplePay', totalItems: 1, shippingMethod: 'ConsegnaBase' },
    products: [{ id: tv!.id, quantity: 1 }],
  });
  expect(order?.get('successfulAuthorization')).toBe(true);
  expect(credentialStore.get('user_temp_password')).toMatch(/^[a-z\d]{8}$/i);
  expect(context.user?.shippingAddress.get('streetName')).toBe('Via Torino');

  // Without this the reload could overtake the joining, and show the account's cart before the
  // radio is in it.
  await joined;
  await call(done => own.reload(done));
  expect(own.entries.map(({ product }) => product.id)).toEqual([radio!.id]);
});

// Each row replaces whole fields of the good payment. In the second, postalCode stands behind the
// spread of `place` and so wins over 20123.
test.each<[string, Partial<WalletPayment>, object]>([
  ['without an address', { shippingAddress: undefined }, { message: 'Shipping address' }],
  [
    'with a wrong postal code',
    { billingAddress: { ...place, companyName: 'Ada Neri', postalCode: '1' } },
    { message: 'Billing address', details: 'CAP: Lunghezza del campo diversa da 5' },
  ],
  ['without a contact', { contact: undefined }, { message: 'Contact info' }],
  [
    'with a wrong e-mail address',
    { contact: { email: 'ada', phone: '3331234567', isApplePay: true } },
    { message: 'Contact info', details: 'La email non è valida' },
  ],
])('a payment %s makes no account', async (_case, change, expected) => {
  const cart = new CartOneClick();
  const [error] = await finish(done => cart.checkout({ ...payment, ...change }, done));
  expect(error).toMatchObject(expected);
  // Stronger than the title: the payment is checked before anything at all is sent, so a cart that
  // the server has never seen will do here.
  expect(sent).toEqual([]);
});

test('a guest with nothing but a VAT number gets an invoice', async () => {
  const [, cart] = await createCart(tv);
  // Replaces extraFields as a whole, so the generated tax code is gone and the eleven digits stand
  // in both fields.
  const extraFields = { taxCode: '12345678903', vatCode: '12345678903' };
  const [error] = await finish(done => cart.checkout({ ...payment, extraFields }, done));
  expect(error).toBeUndefined();
  expect(context.user?.billingAddress.attributes).toMatchObject({
    vatCode: '12345678903',
    codDestinatario: '0000000',
  });
});

test('an account that was made without an answer is found again', async () => {
  const [, cart] = await createCart(tv);
  // The shop does carry out this request, but the app sees status 0 and a timeout. So the account
  // exists while the app believes that making it has failed.
  planFault('a lost answer', '/users');
  const [error, order] = await finish(done => cart.checkout(payment, done));
  // A planned fault isn't used up by the request it meets, and beginRun doesn't lift it either.
  // Left in place it would go on into the next test.
  planFault();
  expect(error).toBeUndefined();
  expect(order?.get('successfulAuthorization')).toBe(true);
});

test.each(['/update-profile', '/shippingaddress'])(
  'a connection that breaks at "%s" marks nothing as wrong',
  async request => {
    const [, cart] = await createCart(tv);
    planFault('no connection', request);
    const [error] = await finish(done => cart.checkout(payment, done));
    planFault();
    // Status 0 is that of the broken request itself. The shopper must not be told that an address
    // is wrong when only the connection was.
    expect(error).toMatchObject({ status: 0 });
  },
);

test('whoever is signed in, even with an old token, gets no second account', async () => {
  await signIn('giulia+wallet@example.com');
  const [, cart] = await createCart(tv);
  // A moment in 1970, so the app takes its token for one that has run out, though the session is
  // there.
  context.auth.authTokenExpiresIn = new Date(0);
  sent.length = 0;
  const [error] = await finish(done => cart.checkout(payment, done));
  expect(error).toBeUndefined();
  // The question mark right behind the path picks the request that makes an account; those for
  // something below /users/ don't match.
  expect(sent.filter(request => /POST .*\/users\?/.test(request))).toEqual([]);
});

test.each([
  ['token', []],
  ['declined', ['known']],
])('the payment "%s" leaves the known orders %j', async (paymentData, expected) => {
  await signIn(`giulia+orders+${paymentData}@example.com`);
  const { orders } = context.user!;
  // A mark that only this device knows: it is gone once a purchase has emptied the list, and stays
  // when the payment was declined.
  orders.add({ code: 'known' });
  const [, cart] = await createCart(tv);
  await finish(done => cart.checkout({ ...payment, paymentData }, done));
  expect(orders.pluck('code')).toEqual(expected);
});

test('a declined payment leaves an order that gives the cart back', async () => {
  await signIn('giulia+declined@example.com');
  const [, cart] = await createCart(tv);
  const [error, order] = await finish(done =>
    cart.checkout({ ...payment, paymentData: 'declined' }, done),
  );
  expect(error).toMatchObject({ status: 400 });
  // success is wrapped so that its arguments don't reach done, which would take the first one for
  // an error.
  await call(done =>
    order!.save(null, { customAction: 'revertCart', success: () => done(), error: done }),
  );
  await call(done => cart.reload(done));
  expect(cart.entries).toHaveLength(1);
});

test('nobody buys what has no price, also where only its code was known', async () => {
  const unpriced = new Product({ code: 'RAROPREZZO' });
  const refusal = { message: expect.stringContaining('non ha ancora un prezzo') };
  await expect((await openCart()).add(unpriced)).rejects.toMatchObject(refusal);
  // `sent` holds methods and paths, not bodies. Just one path has named the product so far, though
  // the model knew nothing but its code.
  expect(sent.filter(request => request.includes('RAROPREZZO'))).toHaveLength(1);
  expect((await createCart(unpriced))[0]).toMatchObject(refusal);
});

test('one click buys nothing that is sold out, or can not be paid in that way', async () => {
  expect((await createCart(soldOut))[0]).toMatchObject({ message: 'InsufficientStockError' });
  context.cache.set('APPLE_PAY_ENABLED', false);
  expect((await createCart(tv))[0]).toMatchObject({
    message: 'Il metodo di pagamento non è abilitato per questo carrello',
  });
  // Here the promise itself rejects, as the call throws before it could use its callback.
  await expect(createCart(tv, '')).rejects.toThrow('The payment method is required');
});

test('the checkout gets an order with the addresses of the shopper', async () => {
  const cart = await openCart();
  const [refusal] = await finish(done => cart.praparePlaceOrder(done));
  expect(refusal).toMatchObject({ message: 'Devi essere loggato per procedere.' });
  await signIn('giulia+prepare@example.com');
  const [error, order] = await finish(done => cart.praparePlaceOrder(done));
  expect(error).toBeNull();
  expect(order).toMatchObject({ isPickUpStore: false, checkDeliveryPayment: true });
  // checkPaymentMethod in prepareOrder sets null unless there is exactly one way to pay, so with
  // several the shopper has to choose.
  expect(order!.attributes).toMatchObject({ invoice: true, paymentModeCode: null });
  expect(order!.shippingAddress!.get('town')).toBe('Milano');
});
