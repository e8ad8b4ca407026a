/*
 * Runs `Cart` against the connected demo shop and checks what ends up in the cart and which
 * requests were sent. The tests cover beginning a cart, additions at the same time, the change
 * between anonymous and signed-in shopper, and two devices on one cart. A second `Cart` object
 * plays the second device, and `beginRun` plays a new start of the app. `call` turns the callback
 * methods into promises, and `describe` turns a cart into a short text such as "2 tv, 1 radio".
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { products } from '../../../demo/catalogue/assortment/catalogue';
import { beginRun, connectShop, sent, signIn } from '../../boot/shopFixture';
import { Product } from '../../catalogue/models/Product';
import { call, context, pubsub } from '../../framework';
import { openCart } from '../controllers/loadCart';
import { Cart } from './Cart';

connectShop();

/**
 * Needs at least three products in stock in the demo catalogue, or `phone` would be undefined.
 */
const [tv, radio, phone] = products
  .filter(({ stock }) => stock === 'inStock')
  .map(({ code, title }) => new Product({ code, title, stockLevelStatus: 'inStock' }));
const soldOut = new Product({ code: 'X', stockLevelStatus: 'outOfStock' });

const add = (cart: Cart, product?: Product) => call(done => cart.addProduct(product, 1, done));
const read = (cart: Cart) => call(done => cart.retrieveOrCreateRemoteCart(done));

const names = new Map([
  [tv, 'tv'],
  [radio, 'radio'],
  [phone, 'phone'],
]);

/**
 * Lines are matched by product id, since a line may hold another object than the one that was
 * added.
 */
function describe(cart: Cart) {
  const find = (id: unknown) => [...names].find(([product]) => product!.id === id)?.[1];
  return cart.entries.map(line => `${line.get('quantity')} ${find(line.product.id)}`).join(', ');
}

let shoppers = 0;
let username: string;

beforeEach(() => {
  shoppers += 1;
  username = `luca+cart${shoppers}@example.com`;
  localStorage.clear();
  beginRun();
  sent.length = 0;
});

afterEach(() => {
  // Both undo what only some tests do: a sign-in left open, and the faked clock of the last test.
  context.auth.logout({ silent: true });
  vi.useRealTimers();
});

test('a cart is begun once, and found again by the next run', async () => {
  const heard = vi.fn();
  pubsub.on('cart:reload', heard);
  const cart = await openCart();
  await read(cart);
  pubsub.off('cart:reload', heard);
  const { guid } = cart.attributes;
  // Shortens a request to its method and last part: the query goes, and the path from `/b2c` to
  // its last slash becomes a space. With the space already there, that makes two.
  const list = () => sent.map(request => request.replace(/\?.*/, '').replace(/\/b2c.*\//, ' '));
  expect(list()).toEqual(['POST  token', 'POST  carts', `GET  ${guid}`]);
  // Once for the answer that created the cart, and once for the one that read it.
  expect(heard).toHaveBeenCalledTimes(2);

  beginRun();
  sent.length = 0;
  const sameCart = await openCart();
  expect(sameCart).not.toBe(cart);
  await read(sameCart);
  // No `POST  carts` this time: the new run has found the old guid and only reads.
  expect(list()).toEqual(['POST  token', `GET  ${guid}`]);
});

test('two taps at once put two pieces into one cart', async () => {
  const cart = await openCart();
  // All three start before any cart exists. They have to share one creation, or the pieces would
  // be spread over several carts.
  await Promise.all([add(cart, tv), add(cart, tv), add(cart, radio)]);
  expect(describe(cart)).toBe('2 tv, 1 radio');
  expect(sent.filter(request => /POST .*\/carts\?/.test(request))).toHaveLength(1);
});

test('what another device adds at the same time stays', async () => {
  await signIn(username);
  const [phoneCart, tabletCart] = [new Cart(), new Cart()];
  await add(phoneCart, tv);
  // Taken before the spy replaces it, so that the mock can still call the real method. It hides
  // the `read` helper within this test.
  const { read } = phoneCart;
  vi.spyOn(phoneCart, 'read').mockImplementation(async options => {
    // Slips the tablet's addition in between the phone's own addition and the reading after it. So
    // 1 piece from before, 1 from the phone and 1 from the tablet make 3.
    if (sent.at(-1)!.includes('/entries')) await add(tabletCart, tv);
    return read.call(phoneCart, options);
  });
  await add(phoneCart, tv);
  expect(describe(phoneCart)).toBe('3 tv');
});

test('the page of a product that goes into the cart keeps its record', async () => {
  const product = new Product({ code: 'NUB210154' });
  await call(done => product.fetch({ success: () => done(), error: done }));
  const describePage = () =>
    JSON.stringify([product, product.images, product.bundles, product.energyLabelImages]);
  const before = describePage();
  // Makes sure there are bundles to lose; with none, the comparison below would prove less.
  expect(product.bundles.length).toBeGreaterThan(0);
  await add(await openCart(), product);
  expect(describePage()).toBe(before);
});

test.each([
  ['without a product', undefined, 'Il prodotto non è stato trovato'],
  ['with one that is sold out', soldOut, 'InsufficientStockError'],
])('an addition %s fails before anything is sent', async (_case, product, message) => {
  const cart = await openCart();
  await expect(add(cart, product)).rejects.toThrow(message);
  expect(sent.filter(request => request.startsWith('POST'))).toEqual([]);
});

// The first `tv` goes into the shopper's own cart, the second `tv` and the `radio` into an
// anonymous one. Joined, that makes 1 + 1 tv and 1 radio.
test('what was chosen before the sign-in joins the own cart, which stays after the sign-out', async () => {
  await signIn(username);
  const cart = await openCart();
  await add(cart, tv);
  context.auth.logout();
  expect(describe(cart)).toBe('');
  await add(cart, tv);
  await add(cart, radio);

  await signIn(username);
  await call(done => cart.migrateCartFromAnonymousToLoggedUser(done));
  expect(describe(cart)).toBe('2 tv, 1 radio');
  // The anonymous cart has been used up, so its guid must not be found again.
  expect(localStorage.getItem('cart:guid')).toBeNull();

  context.auth.logout();
  await read(cart);
  expect(describe(cart)).toBe('');
  await signIn(username);
  await call(done => cart.migrateCartFromAnonymousToLoggedUser(done));
  // The same numbers as before: a second migration, with nothing chosen in between, must not add
  // the pieces twice.
  expect(describe(cart)).toBe('2 tv, 1 radio');
});

test('a line is still the same one after a sign-in', async () => {
  await signIn(username);
  const cart = await openCart();
  await add(cart, radio);
  context.auth.logout();
  await add(cart, tv);
  // The line of the anonymous cart, which holds the TV. After the sign-in the cart also has the
  // radio, so the position alone would no longer tell which line is meant.
  const line = cart.entries.get(0);
  await signIn(username);
  // Not awaited, so the change below is asked for while the migration is still under way.
  cart.migrateCartFromAnonymousToLoggedUser();
  // Taking away without limit removes the line, however many pieces it has. A second removal of
  // the same line then has to fail.
  await call(done => cart.addQuantityToEntry(line, -Infinity, done));
  expect(describe(cart)).toBe('1 radio');
  await expect(call(done => cart.removeEntry(line, done))).rejects.toThrow(
    'Si è verificato un errore durante la cancellazione',
  );
});

test('what was begun for one shopper changes nothing in the cart of the next', async () => {
  await signIn(username);
  const cart = await openCart();
  await add(cart, tv);
  sent.length = 0;
  const addition = add(cart, radio);
  const reading = read(cart);
  // Waits until the addition is on its way and signs out in the middle of it. The short interval
  // keeps the test from missing that moment.
  await vi.waitUntil(() => sent.some(request => request.includes('/entries')), { interval: 1 });
  context.auth.logout();
  // Either of the two may fail after the sign-out; what counts is the state of the next cart.
  await Promise.allSettled([addition, reading]);
  await read(cart);
  expect(describe(cart)).toBe('');
  expect(cart.getUserId()).toBe('anonymous');
});

test('two devices of one shopper go on with one cart', async () => {
  await signIn(username);
  const [phoneCart, tabletCart] = [new Cart(), new Cart()];
  await add(phoneCart, tv);
  await add(phoneCart, radio);
  await read(tabletCart);
  const takeTime = () => vi.setSystemTime(Date.now() + 3000);
  // Only `Date` is faked: real timers go on, so requests and their answers still come.
  vi.useFakeTimers({ toFake: ['Date'] });

  // The radio becomes the first line, which was the TV.
  await call(done => phoneCart.addQuantityToEntry(0, -1, done));
  takeTime();
  await call(done => tabletCart.addQuantityToEntry(1, 1, done));
  expect(describe(tabletCart)).toBe('2 radio');
  await expect(call(done => tabletCart.addQuantityToEntry(1, 1, done))).rejects.toThrow(
    'Il prodotto non è più nel carrello',
  );

  // The cart is ordered, and the next one begun.
  await call(done => phoneCart.delete(done));
  await add(phoneCart, phone);
  takeTime();
  await add(tabletCart, tv);
  // The tablet has to leave the deleted cart and join the one that the phone began, where the
  // phone already is.
  expect(describe(tabletCart)).toBe('1 phone, 1 tv');
});
