/*
 * Puts a cart through a list of changes while one request of each goes wrong, and checks what a
 * fresh run of the app then finds. A first, undisturbed run of a change leaves its requests in
 * `sent`; the change is then repeated with a new shopper for each fault at each of these
 * positions. `planFault` with arguments sets up the fault, and without them it ends it, which has
 * to happen before the cart is looked at. The later tests do the same with repeated requests, the
 * choice of a store and the sign-in of a guest.
 */
import { expect, test } from 'vitest';
import { call, context } from '#framework';
import { Product } from '../../catalogue/models/Product';
import type { Cart } from './Cart';
import { openCart } from './loadCart';
import { beginRun, connectShop, type Fault, faults, planFault, sent, signIn } from './shopFixture';

connectShop();

const [tv, game, camera] = ['NUB210154', 'LUD530133', 'VOL520110'].map(
  code => new Product({ code, stockLevelStatus: 'inStock' }),
);

/**
 * Destructuring the mapped codes gives `Product | undefined`, which is why the parameter admits
 * both. `call` turns the callback into a promise, so a failed change rejects.
 */
const add = (cart: Cart, product: Product | undefined, quantity: number) =>
  call(done => cart.addProduct(product, quantity, done));

const read = (cart: Cart) => call(done => cart.retrieveOrCreateRemoteCart(done));

/**
 * Goes on counting through all tests of the file, so no two carts share an account.
 */
let shoppers = 0;

/** Lets a new shopper fill a cart. */
async function fillCart({ isSignedIn }: { isSignedIn: boolean }) {
  shoppers += 1;
  const username = `luca+faults${shoppers}@example.com`;
  localStorage.clear();
  // The first shopper may come before any run has made an `auth`; `look` can do without the `?.`
  // because it begins a run first.
  context.auth?.logout({ silent: true });
  beginRun();
  if (isSignedIn) await signIn(username);
  const cart = await openCart();
  await add(cart, tv, 2);
  await add(cart, game, 1);
  // Empties the shared array in place. The requests that filled the cart drop out, so index 0 is
  // the first request of the change under test.
  sent.length = 0;
  return { cart, username };
}

/** What the next run of the app finds in the cart. */
async function look(username?: string) {
  beginRun();
  // A run that still has its session keeps it; a guest passes no username and stays a guest.
  if (username && !context.auth.isLoggedIn()) await signIn(username);
  const cart = await openCart();
  await read(cart);
  // Two pieces with the service GAR3 read "2 NUB210154 with GAR3". Coupons follow the lines and
  // the delivery mode comes last, so an empty cart reads just "ConsegnaBase".
  const lines = cart.entries.map(line => {
    const services = line.activeServices.map(({ id }) => `with ${id}`);
    return [line.get('quantity'), line.product.id, ...services].join(' ');
  });
  const coupons = cart.vouchers.map(coupon => coupon.get('voucherCode'));
  return [...lines, ...coupons, cart.getDeliveryMode('code')].join(', ');
}

/** The shopper hears of its failure also when only the cart couldn't be read afterwards. */
const collection = 'a collection in a store';

const before = '2 NUB210154, 1 LUD530133, ConsegnaBase';

/** What a shopper does, and what the cart is like then. */
const operations: [name: string, run: (cart: Cart) => Promise<unknown>, after: string][] = [
  ['a look', read, before],
  [
    'another product',
    cart => add(cart, camera, 2),
    '2 NUB210154, 1 LUD530133, 2 VOL520110, ConsegnaBase',
  ],
  [
    'a bundle',
    cart => call(done => cart.addBundle('B-NUB210154-CAV220109', done)),
    '3 NUB210154, 1 LUD530133, ConsegnaBase',
  ],
  [
    'another quantity',
    cart => call(done => cart.addQuantityToEntry(0, 3, done)),
    '5 NUB210154, 1 LUD530133, ConsegnaBase',
  ],
  [
    'a line less',
    cart => call(done => cart.addQuantityToEntry(0, -2, done)),
    '1 LUD530133, ConsegnaBase',
  ],
  [
    'a service',
    cart => call(done => cart.addServiceToEntry(0, 'GAR3', 1, done)),
    '2 NUB210154 with GAR3, 1 LUD530133, ConsegnaBase',
  ],
  [
    'a coupon',
    cart => call(done => cart.addVoucher('BENVENUTO10', done)),
    '2 NUB210154, 1 LUD530133, BENVENUTO10, ConsegnaBase',
  ],
  [
    collection,
    async cart => {
      const store = cart.deliveryStores.add({ code: '450', name: '450' });
      await call(done => cart.changeStoreDeliveryMethod(store, done));
    },
    '2 NUB210154, 1 LUD530133, RitiroInNegozio',
  ],
  ['the end of it', cart => call(done => cart.delete(done)), 'ConsegnaBase'],
];

test.each(operations)('%s survives every failure', async (name, run, after) => {
  for (const isSignedIn of [false, true]) {
    const { cart, username } = await fillCart({ isSignedIn });
    await run(cart);
    // A copy, because the next `fillCart` empties `sent` itself.
    const places = [...sent];
    expect(await look(isSignedIn ? username : undefined)).toBe(after);

    for (const fault of Object.keys(faults) as Fault[]) {
      for (const index of places.keys()) {
        // A new cart for each position, or the effects of one fault would add up with those of the
        // next.
        const { cart, username } = await fillCart({ isSignedIn });
        planFault(fault, index);
        // A rejection is a valid outcome here, so it becomes a word to compare instead of ending
        // the test.
        const told = await run(cart).then(
          () => 'done',
          () => 'failed',
        );
        planFault();
        const state = await look(isSignedIn ? username : undefined);

        // A change that reports success must be there, and one that reports failure must have left
        // nothing. Only the collection in a store may fail and still be there. For the other
        // changes the second element is `false`, which no described cart equals.
        const allowed = [told === 'done' ? after : before, name === collection && after];
        expect(allowed, `${fault} at ${places[index]}, ${told}`).toContain(state);
      }
    }
  }
});

/** The server knows a line by its number alone, which the next one has when the first is deleted. */
const repeatable = operations.filter(([name]) => name !== 'a line less');

test.each(repeatable)(
  '%s is done once, also when the browser repeats a request',
  async (_name, run, after) => {
    // This first cart only serves to learn which requests the change makes; the loop works on a
    // copy of the list, as each new cart empties it.
    const { cart } = await fillCart({ isSignedIn: false });
    await run(cart);
    for (const [index, place] of [...sent].entries()) {
      const { cart } = await fillCart({ isSignedIn: false });
      planFault('a repetition', index);
      await run(cart);
      planFault();
      expect(await look(), place).toBe(after);
    }
  },
);

test('of an addition that the browser has sent twice, the piece stays that saves more', async () => {
  const { cart } = await fillCart({ isSignedIn: false });
  // The expectation below counts on two lines alone, so what `fillCart` has put in must go first.
  await cart.giveUp();
  const [dearTv, soundbar] = ['SAM210247', 'CAV220109'].map(
    code => new Product({ code, stockLevelStatus: 'inStock' }),
  );
  await add(cart, dearTv, 1); // saves 130 € with the soundbar
  await add(cart, tv, 1); // saves 30 €
  planFault('a repetition', '/entries');
  await add(cart, soundbar, 1);
  planFault();
  // The one soundbar belongs to the first television, where it saves 130 € instead of 30 €, and
  // the second has nothing chosen with it.
  expect(cart.entries.map(line => line.listChosen().length)).toEqual([1, 0]);
});

const ownStore = 'RitiroInNegozio 450';
const noStore = 'Scegli il negozio in cui ritirare i prodotti.';

// The last two columns are what remains when the failure meets a cart with express delivery, and
// one that is collected in store 450. Only a lost answer leaves the new store 482, since the
// server had already carried out the request. The blank after "ConsegnaEspressa" stands before a
// store id that is missing.
test.each([
  ['no connection', 'ConsegnaEspressa ', ownStore],
  ['a broken server', 'ConsegnaEspressa ', ownStore],
  ['a lost answer', 'RitiroInNegozio 482', 'RitiroInNegozio 482'],
  // Whoever is signed out finds it so afterwards. No order can be made of it.
  ['a token that has run out', noStore, ownStore],
] as const)('a store that meets %s leaves the cart "%s" or "%s"', async (fault, home, store) => {
  const { cart, username } = await fillCart({ isSignedIn: true });
  // A problem with the delivery takes precedence over mode and store, so the case of the lost
  // session can expect the message itself.
  const describeDelivery = () =>
    cart.findDeliveryProblem() ?? `${cart.getDeliveryMode('code')} ${cart.deliveryStore.id ?? ''}`;
  const choose = (code: string) => {
    const store = cart.deliveryStores.add({ code, name: code });
    return call(done => cart.changeStoreDeliveryMethod(store, done));
  };
  const fail = async () => {
    planFault(fault, '/setstore');
    await choose('482').catch(() => {});
    planFault();
    // The fault may have ended the session, and the cart of the account can only be read with a
    // new one.
    if (!context.auth.isLoggedIn()) await signIn(username);
    await read(cart);
  };

  // `get` finds a mode only once the modes have been fetched. This method takes two handlers
  // instead of one callback, so both lead to `done`.
  await call(done => cart.deliveryMethods.fetch({ success: () => done(), error: done }));
  const express = cart.deliveryMethods.get('ConsegnaEspressa');
  await call(done => cart.changeHomeDeliveryMethod(express, done));
  await fail();
  expect(describeDelivery()).toBe(home);
  await choose('450');
  await fail();
  expect(describeDelivery()).toBe(store);
});

test.each(Object.keys(faults) as Fault[])(
  'what a guest has in the cart survives a sign-in with %s',
  async fault => {
    // The order matters: the cart can only move to an account that is signed in.
    const join = async (cart: Cart, username: string) => {
      await signIn(username);
      await call(done => cart.migrateCartFromAnonymousToLoggedUser(done));
    };
    const { cart, username } = await fillCart({ isSignedIn: false });
    await join(cart, username);
    const places = [...sent];
    expect(await look(username)).toBe(before);

    for (const index of places.keys()) {
      const { cart, username } = await fillCart({ isSignedIn: false });
      planFault(fault, index);
      await join(cart, username).catch(() => {});
      // Checked while the fault still holds. A cart that isn't read yet is acceptable, but one
      // that counts as read and is empty would tell the shopper that everything is gone.
      expect(cart.isRead() && cart.isEmpty(), `seems empty after ${places[index]}`).toBe(false);
      planFault();
      // Even when the move failed, the next run must find the guest's products in the account.
      expect(await look(username), places[index]).toBe(before);
    }
  },
);
