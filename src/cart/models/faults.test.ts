/*
 * Runs a cart operation once undisturbed to learn from `sent` what it sends, then repeats it for
 * fresh shoppers with every kind of fault at every one of those places. What the next run of the
 * app finds in the cart must fit what the shopper was told. The last test does the same with a
 * guest's cart that joins an account. `sent` and the planned fault are shared by all steps, so a
 * cart is filled before a fault is planned, and the fault is withdrawn before the cart is read.
 */
import { expect, test } from 'vitest';
import { products } from '../../../demo/catalogue/assortment/catalogue';
import {
  beginRun,
  connectShop,
  type Fault,
  faults,
  planFault,
  sent,
  signIn,
} from '../../boot/demoRun';
import { Product } from '../../catalogue/models/Product';
import { call, context } from '../../framework';
import { openCart } from '../controllers/loadCart';
import type { Cart } from './Cart';

connectShop();

const [tv, radio, phone] = products
  .filter(({ stock }) => stock === 'inStock')
  .map(({ code, title }) => new Product({ code, title, stockLevelStatus: 'inStock' }));

const add = (cart: Cart, product: Product | undefined, quantity: number) =>
  call(done => cart.addProduct(product, quantity, done));

const read = (cart: Cart) => call(done => cart.retrieveOrCreateRemoteCart(done));

/**
 * Writes lines as text, such as "2 A, 1 B", so the order of the lines counts too. An empty cart
 * gives the empty text that the last operation expects.
 */
function describe(lines: [product: Product | undefined, quantity: number][]) {
  return lines.map(([product, quantity]) => `${quantity} ${product!.get('code')}`).join(', ');
}

const before = describe([
  [tv, 2],
  [radio, 1],
]);

let shoppers = 0;

/** Lets a new shopper fill a cart. */
async function fillCart({ isSignedIn }: { isSignedIn: boolean }) {
  shoppers += 1;
  const username = `luca+${shoppers}@example.com`;
  localStorage.clear();
  context.auth?.logout({ silent: true });
  beginRun();
  if (isSignedIn) await signIn(username);
  const cart = await openCart();
  await add(cart, tv, 2);
  await add(cart, radio, 1);
  // Emptied in place, since the array is shared by import. Index 0 is then the first thing that
  // the tested operation sends, not something from the filling.
  sent.length = 0;
  return { cart, username };
}

/** What the next run of the app finds in the cart. */
async function findLines(username?: string) {
  beginRun();
  if (username && !context.auth.isLoggedIn()) await signIn(username);
  const cart = await openCart();
  await read(cart);
  return describe(cart.entries.map(line => [line.product, line.get('quantity')]));
}

/** What a shopper does, and what is in the cart then. */
const operations: [name: string, run: (cart: Cart) => Promise<unknown>, after: string][] = [
  ['a look', read, before],
  ['another product', cart => add(cart, phone, 2), `${before}, ${describe([[phone, 2]])}`],
  [
    'another quantity',
    cart => call(done => cart.addQuantityToEntry(0, 3, done)),
    describe([
      [tv, 5],
      [radio, 1],
    ]),
  ],
  [
    'a line less',
    cart => call(done => cart.addQuantityToEntry(0, -2, done)),
    describe([[radio, 1]]),
  ],
  ['the end of it', cart => call(done => cart.delete(done)), ''],
];

test.each(operations)('%s survives every failure', async (name, run, after) => {
  for (const isSignedIn of [false, true]) {
    const { cart } = await fillCart({ isSignedIn });
    await run(cart);
    // A copy, because `fillCart` empties `sent` again for every case below.
    const places = [...sent];
    for (const fault of Object.keys(faults) as Fault[]) {
      for (const index of places.keys()) {
        const { cart, username } = await fillCart({ isSignedIn });
        planFault(fault, index);
        const told = await run(cart).then(
          () => 'done',
          () => 'failed',
        );
        planFault();
        const lines = await findLines(isSignedIn ? username : undefined);

        // A shopper who is told that a product didn't get into the cart puts it there again.
        const mayHaveHappened = told === 'failed' && name !== 'another product';
        // If another quantity fails, both 2 and 5 of the first product will do; if it is reported
        // as done, only 5 will.
        const allowed = told === 'done' ? [after] : mayHaveHappened ? [before, after] : [before];
        expect(allowed, `${fault} at ${places[index]}, ${told}`).toContain(lines);
      }
    }
  }
});

test('what a guest has in the cart survives a sign-in that fails anywhere', async () => {
  const join = async (cart: Cart, username: string) => {
    // This comes after `fillCart` has emptied `sent`, so whatever the sign-in sends is a place for
    // a fault as well.
    await signIn(username);
    await call(done => cart.migrateCartFromAnonymousToLoggedUser(done));
  };
  const { cart, username } = await fillCart({ isSignedIn: false });
  await join(cart, username);
  const places = [...sent];
  expect(await findLines(username)).toBe(before);

  for (const fault of Object.keys(faults) as Fault[]) {
    for (const index of places.keys()) {
      const { cart, username } = await fillCart({ isSignedIn: false });
      planFault(fault, index);
      // Whether the joining fails doesn't matter here. `findLines` signs in again if need be, and
      // the lines must be there either way.
      await join(cart, username).catch(() => {});
      planFault();
      expect(await findLines(username), `${fault} at ${places[index]}`).toBe(before);
    }
  }
});
