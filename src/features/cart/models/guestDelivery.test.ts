import { beforeEach, expect, test } from 'vitest';
import { context, pubsub } from '#framework';
import { Product } from '../../catalogue/models/Product';
import { Districts } from '../../stores/models/Districts';
import type { Cart } from './Cart';
import { openCart } from './loadCart';
import { beginRun, connectShop, type Fault, faults, planFault, sent, signIn } from './shopFixture';

connectShop();
context.collections.districts = new Districts([{ code: 'MI', description: 'Milano' }]);

type Step = (cart: Cart) => Promise<unknown>;

const add = (code: string) => (cart: Cart) =>
  cart.add(new Product({ code, stockLevelStatus: 'inStock' }));
const collectAt = (code: string) => (cart: Cart) =>
  cart.chooseStore(cart.deliveryStores.add({ code, name: code }));

const addTv = add('NUB210154');
const addGame = add('LUD530133');
const addService: Step = cart => cart.addService(0, 'GAR3');
const collectTv = collectAt('450');
const collectGame = collectAt('194');
const collectBoth = collectAt('538');
const deliverHome: Step = cart => cart.deliverHome();

let shoppers = 0;
let username: string;
let notices: unknown[];

pubsub.on('notify', notice => void notices.push(notice));

/** Begins with somebody new. */
function welcomeGuest() {
  shoppers += 1;
  username = `luca+delivery${shoppers}@example.com`;
  localStorage.clear();
  context.auth?.logout({ silent: true });
  beginRun();
  notices = [];
  sent.length = 0;
}

beforeEach(welcomeGuest);

async function take(...steps: Step[]) {
  const cart = await openCart();
  for (const step of steps) await step(cart);
}

async function join() {
  await signIn(username);
  await (await openCart()).joinAccount();
  await new Promise(resolve => setTimeout(resolve)); // when notices of such kind come
}

const describeDelivery = ({ cart } = context) =>
  [cart!.getDeliveryMode('code'), cart!.deliveryStore.id].filter(Boolean).join(' ');

test.each<[string, { own?: Step[]; guest: Step[] }, string]>([
  ['a store', { guest: [addGame, collectBoth] }, 'RitiroInNegozio 538'],
  [
    'a store for both carts',
    { own: [addTv], guest: [addGame, collectBoth] },
    'RitiroInNegozio 538',
  ],
  [
    'another store',
    { own: [addTv, collectTv], guest: [addGame, collectBoth] },
    'RitiroInNegozio 538',
  ],
  [
    'the way home after all',
    { own: [addTv, collectTv], guest: [addGame, collectBoth, deliverHome] },
    'ConsegnaBase',
  ],
  ['nothing', { own: [addTv, collectTv], guest: [addGame] }, 'RitiroInNegozio 450'],
  [
    'nothing for the cart after the last one',
    {
      own: [addTv, collectTv],
      guest: [addGame, collectBoth, cart => cart.giveUp(), addGame],
    },
    'RitiroInNegozio 450',
  ],
])('a guest has chosen %s, which holds after the sign-in', async (_what, { own, guest }, way) => {
  if (own) {
    await signIn(username);
    await take(...own);
    context.auth.logout();
  }
  await take(...guest);
  await join();
  expect(describeDelivery()).toBe(way);
  expect(notices).toEqual([]);
  beginRun();
  await take(cart => cart.open());
  expect(describeDelivery()).toBe(way);
});

test.each<[string, Step[], string, string]>([
  ['lacks one of their products', [addTv], 'ConsegnaBase', 'arriva a casa'],
  [
    'lacks what another store has',
    [addTv, collectTv],
    'RitiroInNegozio 450',
    'si ritira nel negozio Abbiategrasso',
  ],
  ['performs none of their services', [addTv, addService], 'ConsegnaBase', 'arriva a casa'],
])(
  'a store that %s changes nothing in the account, and the shopper hears of it',
  async (...args) => {
    const [, own, way, notice] = args;
    await signIn(username);
    await take(...own);
    const services = context.cart!.entries.hasActiveServicesOverall();
    context.auth.logout();
    await take(addGame, services ? collectBoth : collectGame);
    await join();
    expect(describeDelivery()).toBe(way);
    expect(context.cart!.entries.hasActiveServicesOverall()).toBe(services);
    expect(notices).toEqual([expect.stringContaining(notice)]);
  },
);

test.each(Object.keys(faults) as Fault[])(
  'whatever request of the sign-in meets %s, the store holds or the shopper hears of it',
  async fault => {
    await take(addGame, collectBoth);
    const start = sent.length;
    await join();
    for (const [index, place] of [...sent].entries()) {
      if (index < start) continue;
      welcomeGuest();
      await take(addGame, collectBoth);
      planFault(fault, index);
      await join().catch(() => {});
      planFault();
      if (!context.auth.isLoggedIn()) await join();
      await take(cart => cart.readAgain()); // whatever the shopper does next
      const way = notices.length > 0 ? 'ConsegnaBase' : 'RitiroInNegozio 538';
      expect(describeDelivery(), place).toBe(way);
    }
  },
);
