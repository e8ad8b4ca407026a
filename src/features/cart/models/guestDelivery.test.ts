/*
 * Checks how a cart is delivered after a guest with products of their own has signed in. Each case
 * lists the steps for the account's cart (`own`) and for the guest's (`guest`); `fillCarts`
 * performs them, `join` brings the two together, and the resulting mode and store are compared. A
 * choice the guest made for the present cart wins over the account's, unless the store can't serve
 * the joint cart, which the shopper must then be told.
 */
import { beforeEach, expect, test } from 'vitest';
import { context } from '#framework';
import { beginRun, type Fault, faults } from './shopFixture';
import {
  add,
  type Carts,
  collectAt,
  fillCarts,
  join,
  joinDespite,
  notices,
  type Step,
  take,
  takeService,
  welcomeShopper,
} from './stepsFixture';

beforeEach(welcomeShopper);

const addTv = add('NUB210154');
const addGame = add('LUD530133');
const addService = takeService('GAR3');
const collectTv = collectAt('450');
const collectGame = collectAt('194');
const collectBoth = collectAt('538');
const deliverHome: Step = cart => cart.deliverHome();

/**
 * The default is evaluated at each call, so it finds the cart of the current run. Without a store
 * only the mode remains, as in "ConsegnaBase".
 */
const describeDelivery = ({ cart } = context) =>
  [cart!.getDeliveryMode('code'), cart!.deliveryStore.id].filter(Boolean).join(' ');

test.each<[string, Carts, string]>([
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
])('a guest has chosen %s, which holds after the sign-in', async (_what, carts, way) => {
  await fillCarts(carts);
  await join();
  expect(describeDelivery()).toBe(way);
  expect(notices).toEqual([]);
  // Opening the cart in a new run shows that the choice outlasts the run of the sign-in.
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
    // `includes` compares by identity, which works because the table uses the very constant
    // `addService`. With a service the guest takes store 538, which has both products, so that
    // only the service stands in the way.
    const services = own.includes(addService);
    await fillCarts({ own, guest: [addGame, services ? collectBoth : collectGame] });
    await join();
    expect(describeDelivery()).toBe(way);
    expect(context.cart!.entries.hasActiveServicesOverall()).toBe(services);
    expect(notices).toEqual([expect.stringContaining(notice)]);
  },
);

test.each(Object.keys(faults) as Fault[])(
  'whatever request of the sign-in meets %s, the store holds or the shopper hears of it',
  fault =>
    joinDespite(fault, { guest: [addGame, collectBoth] }, place => {
      // Either outcome is fine as long as they match: standard delivery needs a notice, and
      // silence needs store 538. A store that is lost without a word fails.
      const way = notices.length > 0 ? 'ConsegnaBase' : 'RitiroInNegozio 538';
      expect(describeDelivery(), place).toBe(way);
    }),
);
