/*
 * Checks how a cart is begun, filled, carried over a sign-in or sign-out, and shared by two
 * devices. Each test acts on a cart and then looks at its lines, which `describe` turns into text
 * such as "2 tv, 1 radio", or at the requests listed in `sent`. That list is shared, so it is
 * emptied before each test, together with the local storage. A second device is a second `Cart`
 * used by the same signed-in shopper.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { call, context, pubsub } from '#framework';
import { products } from '../../../../demo/catalogue/assortment/catalogue';
import { Product } from '../../catalogue/models/Product';
import { Cart } from './Cart';
import type { CartEntry } from './CartEntries';
import { openCart } from './loadCart';
import { beginRun, connectShop, sent, signIn } from './shopFixture';

connectShop();

/**
 * The tests need three different products that can be bought, so the first three in stock are
 * taken.
 */
const [tv, radio, phone] = products
  .filter(({ stock }) => stock === 'inStock')
  .map(({ code, title }) => new Product({ code, title, stockLevelStatus: 'inStock' }));
const soldOut = new Product({ code: 'X', stockLevelStatus: 'outOfStock' });

const names = new Map([
  [tv, 'tv'],
  [radio, 'radio'],
  [phone, 'phone'],
]);

function describe(cart: Cart) {
  // Compares ids and not objects, so a line counts as the TV even when it holds a `Product` of its
  // own. An unknown product would read "1 undefined" and fail the comparison.
  const find = (id: unknown) => [...names].find(([product]) => product!.id === id)?.[1];
  return cart.entries.map(line => `${line.get('quantity')} ${find(line.product.id)}`).join(', ');
}

let shoppers = 0;
let username: string;

beforeEach(() => {
  // The counter goes up before every test, so no two tests sign in with the same account and its
  // cart.
  shoppers += 1;
  username = `luca+cart${shoppers}@example.com`;
  localStorage.clear();
  beginRun();
  // Emptied in place, because an imported binding can't be assigned and the fixture goes on
  // filling this same array.
  sent.length = 0;
});

afterEach(() => {
  context.auth.logout({ silent: true });
  // Stands here and not in the test that fakes the clock, so that the real one also returns when
  // that test fails.
  vi.useRealTimers();
});

test('a cart is begun once, and found again by the next run', async () => {
  const heard = vi.fn();
  pubsub.on('cart:reload', heard);
  const cart = await openCart();
  await cart.open();
  pubsub.off('cart:reload', heard);
  const { guid } = cart.attributes;
  // Drops the query, then puts a space for the path from "/b2c" to its last slash. The space after
  // the method stays, hence the two in "POST  token".
  const list = () => sent.map(request => request.replace(/\?.*/, '').replace(/\/b2c.*\//, ' '));
  expect(list()).toEqual(['POST  token', 'POST  carts', `GET  ${guid}`]);
  expect(heard).toHaveBeenCalledTimes(2);

  beginRun();
  sent.length = 0;
  const sameCart = await openCart();
  expect(sameCart).not.toBe(cart);
  await sameCart.open();
  expect(list()).toEqual(['POST  token', `GET  ${guid}`]);
});

test('two taps at once put two pieces into one cart', async () => {
  const cart = await openCart();
  await Promise.all([cart.add(tv), cart.add(tv), cart.add(radio)]);
  expect(describe(cart)).toBe('2 tv, 1 radio');
  // The question mark right after "carts" leaves out requests below a cart, such as those for its
  // entries. So this counts the carts begun: one for three additions at once.
  expect(sent.filter(request => /POST .*\/carts\?/.test(request))).toHaveLength(1);
});

test('what another device adds at the same time stays', async () => {
  await signIn(username);
  const [phoneCart, tabletCart] = [new Cart(), new Cart()];
  await phoneCart.add(tv);
  const { read } = phoneCart;
  vi.spyOn(phoneCart, 'read').mockImplementation(async options => {
    // The tablet steps in after the phone has sent its entry and before it reads the cart again.
    // One piece from before, one from the tablet and one from the phone make three.
    if (sent.at(-1)!.includes('/entries')) await tabletCart.add(tv);
    return read.call(phoneCart, options);
  });
  await phoneCart.add(tv);
  expect(describe(phoneCart)).toBe('3 tv');
});

test('the page of a product that goes into the cart keeps its record', async () => {
  const product = new Product({ code: 'NUB210154' });
  await call(done => product.fetch({ success: () => done(), error: done }));
  const describePage = () =>
    JSON.stringify([product, product.images, product.bundles, product.energyLabelImages]);
  // A string and not the objects, since a change to those would show on both sides of the
  // comparison.
  const before = describePage();
  // Without bundles the comparison below would prove little.
  expect(product.bundles.length).toBeGreaterThan(0);
  await (await openCart()).add(product);
  expect(describePage()).toBe(before);
});

test.each([
  ['without a product', undefined, 'Il prodotto non è stato trovato'],
  ['with one that is sold out', soldOut, 'InsufficientStockError'],
])('an addition %s fails before anything is sent', async (_case, product, message) => {
  const cart = await openCart();
  await expect(cart.add(product)).rejects.toThrow(message);
  // Not even the POST for a token may go out, with which a run otherwise starts.
  expect(sent.filter(request => request.startsWith('POST'))).toEqual([]);
});

test('what was chosen before the sign-in joins the own cart, which stays after the sign-out', async () => {
  await signIn(username);
  const cart = await openCart();
  await cart.add(tv);
  context.auth.logout();
  expect(describe(cart)).toBe('');
  await cart.add(tv);
  await cart.add(radio);

  await signIn(username);
  await cart.joinAccount();
  // One TV from the account's cart and one from the guest's make two; the radio comes from the
  // guest's alone.
  expect(describe(cart)).toBe('2 tv, 1 radio');
  expect(localStorage.getItem('cart:guid')).toBeNull();

  context.auth.logout();
  await cart.open();
  expect(describe(cart)).toBe('');
  await signIn(username);
  await cart.joinAccount();
  // Joining again without a new guest cart adds nothing: still two, not four.
  expect(describe(cart)).toBe('2 tv, 1 radio');
});

test('a line is still the same one after a sign-in', async () => {
  await signIn(username);
  const cart = await openCart();
  await cart.add(radio);
  context.auth.logout();
  await cart.add(tv);
  const line = cart.entries.get(0);
  await signIn(username);
  // Deliberately not awaited: the change below must cope with a join that is still under way, and
  // find the line of the guest's cart in the joined one.
  cart.joinAccount();
  // Minus infinity takes the line away however many pieces it has.
  await cart.changeQuantity(line, -Infinity);
  expect(describe(cart)).toBe('1 radio');
  await expect(cart.removeLine(line)).rejects.toThrow(
    'Si è verificato un errore durante la cancellazione',
  );
});

test('what was begun for one shopper changes nothing in the cart of the next', async () => {
  await signIn(username);
  const cart = await openCart();
  await cart.add(tv);
  // The addition of the TV has left a request for "/entries" here, which would end the wait below
  // at once.
  sent.length = 0;
  const addition = cart.add(radio);
  const reading = cart.open();
  await vi.waitUntil(() => sent.some(request => request.includes('/entries')), { interval: 1 });
  context.auth.logout();
  // Either of the two may fail once the shopper is gone; only what the cart shows afterwards
  // counts.
  await Promise.allSettled([addition, reading]);
  await cart.open();
  expect(describe(cart)).toBe('');
  expect(cart.getUserId()).toBe('anonymous');
});

test('who adds a product by its given name may leave out what stands before the callback', async () => {
  const cart = await openCart();
  const add = vi.spyOn(cart, 'add').mockResolvedValue({} as CartEntry);
  await call(done => cart.addProduct(tv, 1, done));
  await call(done => cart.addProduct(tv, 2, 'home', done));
  await call(done => cart.addProduct(tv, 3, 'home', true, done, 'offers'));
  // `toEqual` passes over properties that are undefined, so `{}` also matches options whose three
  // names are there without values.
  expect(add.mock.calls).toEqual([
    [tv, 1, {}],
    [tv, 2, { screenName: 'home' }],
    [tv, 3, { screenName: 'home', fromAR: true, itemListName: 'offers' }],
  ]);
});

test('who changes a quantity by its given name and tells no number adds one piece', async () => {
  const cart = await openCart();
  await cart.add(tv);
  await call(done => cart.entries.at(0).addQuantity(done));
  await call(done => cart.addQuantityToEntry(0, done));
  await call(done => cart.addQuantityToEntry(0, undefined, done));
  expect(describe(cart)).toBe('4 tv');
});

test('two devices of one shopper go on with one cart', async () => {
  await signIn(username);
  const [phoneCart, tabletCart] = [new Cart(), new Cart()];
  await phoneCart.add(tv);
  await phoneCart.add(radio);
  await tabletCart.open();
  const takeTime = () => vi.setSystemTime(Date.now() + 3000);
  // Only `Date` is faked. Timers still run, so requests can finish, while the clock stands still
  // until `takeTime` moves it on by three seconds.
  vi.useFakeTimers({ toFake: ['Date'] });

  // The radio becomes the first line, which was the TV.
  await phoneCart.changeQuantity(0, -1);
  takeTime();
  await tabletCart.changeQuantity(1, 1);
  expect(describe(tabletCart)).toBe('2 radio');
  await expect(tabletCart.changeQuantity(1, 1)).rejects.toThrow(
    'Il prodotto non è più nel carrello',
  );

  // The cart is ordered, and the next one begun.
  await phoneCart.giveUp();
  await phoneCart.add(phone);
  takeTime();
  // The tablet last saw the cart that was given up, yet its TV must join the phone in the new one.
  await tabletCart.add(tv);
  expect(describe(tabletCart)).toBe('1 phone, 1 tv');
});
