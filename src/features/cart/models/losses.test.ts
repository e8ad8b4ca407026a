/*
 * Checks which notices a shopper gets when a change costs them something they had chosen, and that
 * they get none for what they took away themselves. Each case fills the carts by steps, performs
 * one change or a sign-in, and compares `notices` with the expected lines. Small functions make
 * the steps from product codes and find their cart line only when they run, so they can be
 * combined freely. The last test repeats two losses of the sign-in with a fault at each request.
 */
import { beforeEach, expect, test } from 'vitest';
import { ask, context } from '#framework';
import { products } from '../../../../demo/catalogue/assortment/catalogue';
import type { Cart } from './Cart';
import { beginRun, type Fault, faults, planFault } from './shopFixture';
import {
  add,
  type Carts,
  collectAt,
  fillCarts,
  finishTurn,
  join,
  joinDespite,
  notices,
  type Step,
  take,
  takeService,
  welcomeShopper,
} from './stepsFixture';
import { warnOfServices } from './warnOfServices';

beforeEach(welcomeShopper);

const tv = 'NUB210154';
const soundbar = 'ARM220106';
const cheapSoundbar = 'CAV220109';
const washer = 'LAV610161';
const game = 'LUD530133';
const camera = 'VOL520110';
const memory = 'ORB150307'; // at half the price with the camera
const storeService = 'RARONEGOZIO';

/**
 * Titles come from the demo catalogue, so the expected texts follow it when a product is renamed
 * there.
 */
const getTitle = (code: string) => products.find(product => product.code === code)!.title;

const remove = (code: string) => (cart: Cart) =>
  cart.changeQuantity(cart.entries.getEntryByProductCode(code), -1);
/**
 * Minus infinity takes all pieces, however many the line has, where `remove` takes a single one.
 */
const deleteLine = (code: string) => (cart: Cart) =>
  cart.changeQuantity(cart.entries.getEntryByProductCode(code), -Infinity);
const takeCoupon = (code: string) => (cart: Cart) => cart.addCoupon(code);
const collect = collectAt('450');
/**
 * The modes have to be fetched first, or `get` would have none to give.
 */
const chooseHome = (mode: string) => async (cart: Cart) => {
  await ask(handlers => cart.deliveryMethods.fetch(handlers));
  await cart.chooseHomeDelivery(cart.deliveryMethods.get(mode));
};
/**
 * Not silent, so whatever listens to the configuration hears of it during the run.
 */
const endPickUp: Step = () => context.configuration.set('storePickupEnabled', false);

/**
 * The setting changes silently, so nothing reacts to it in the old run. The loss must be noticed
 * when the new run opens the cart.
 */
const startWithoutPickUp: Step = async () => {
  context.configuration.set('storePickupEnabled', false, { silent: true });
  beginRun();
  await take(cart => cart.open());
};

/**
 * This heading, the lines with a dash and the sentence about the delivery come in the order in
 * which `tellLosses` puts them together, joined by line breaks into one notice.
 */
const changed = 'Il tuo carrello è cambiato. Non ci trovi più:';
const guarantee = `– Garanzia Più: 3 anni in tutto (${getTitle(tv)})`;
const onlyAtHome = 'I servizi ci sono solo con la consegna a casa.';
const comesHomeWithout = (chosen: string) =>
  `Non abbiamo potuto mantenere ${chosen}: ora il tuo carrello arriva a casa con la consegna standard. Alla cassa puoi cambiare la consegna.`;

// The columns are the steps before, the change that costs something, and the lines of the one
// notice. What the change itself is about must not appear: whoever removes the game reads of the
// coupon, not of the game.
test.each<[string, Step[], Step, string[]]>([
  [
    'an express delivery that something heavy ends',
    [add(tv), chooseHome('ConsegnaEspressa')],
    add(washer),
    [comesHomeWithout('la modalità "Consegna espressa"')],
  ],
  [
    'a coupon for which the rest costs too little',
    [add(tv), add(game), takeCoupon('VENTI')],
    remove(game),
    [changed, '– sconto del coupon VENTI'],
  ],
  [
    'the same when no answer came to the change, nor to the question what has become of it',
    [add(tv), add(game), takeCoupon('VENTI')],
    async cart => {
      planFault('a lost answer', ''); // to whatever is asked
      await remove(game)(cart).catch(() => {});
      // The fault has to end first, because only a cart that can be read again shows what the
      // change has done to it.
      planFault();
      await cart.open();
    },
    [changed, '– sconto del coupon VENTI'],
  ],
  [
    'a price that only held together with another product',
    [add(tv), add(soundbar)],
    remove(tv),
    [changed, `– prezzo speciale di ${getTitle(soundbar)}`],
  ],
  [
    'one of two such prices',
    [add(tv), add(tv), add(soundbar), add(soundbar)],
    remove(tv),
    [changed, `– prezzo speciale di ${getTitle(soundbar)}: 1 di 2`],
  ],
  [
    'an offer for products that go together without a bundle',
    [add(camera), add(memory)],
    remove(camera),
    [changed, '– offerta "Memoria a metà prezzo"'],
  ],
  [
    'services that a store takes away without a warning',
    [add(tv), takeService('GAR3')],
    collect,
    [changed, guarantee, onlyAtHome],
  ],
  [
    'a store that has nothing of what is added',
    [add(tv), collect],
    add(washer),
    [comesHomeWithout('il ritiro nel negozio Abbiategrasso')],
  ],
  [
    'such a store where nobody pays at the desk',
    [add(tv), collectAt('304')],
    add(washer),
    [comesHomeWithout('il ritiro nel negozio Alcamo')],
  ],
  [
    'a store that was closed before the start',
    [add(tv), collect],
    startWithoutPickUp,
    [comesHomeWithout('il ritiro nel negozio Abbiategrasso')],
  ],
  [
    'a store that gives out nothing any longer, with what is sold only there',
    [add(tv), add(storeService), collect],
    endPickUp,
    [
      changed,
      `– ${getTitle(storeService)}`,
      comesHomeWithout('il ritiro nel negozio Abbiategrasso'),
    ],
  ],
])('a shopper reads of %s', async (_what, before, change, lines) => {
  await fillCarts({ own: before });
  await take(change);
  // `tellLosses` sends its notice from a timer, after the change is done, hence the polling. For
  // "1 di 2", two soundbars had the special price and one still has it: both pieces are in the
  // cart, so min(2, 2) - 1 = 1 is lost.
  await expect.poll(() => notices).toEqual([lines.join('\n')]);
});

// The counterpart of the table above: here everything that goes belongs to what the shopper
// wanted, such as the service of a removed product, or was announced by a warning.
test.each<[string, Step[], Step]>([
  ['a product with its service', [add(tv), add(game), takeService('GAR3')], remove(tv)],
  ['one of two pieces', [add(tv), add(tv), takeService('GAR3', 2)], remove(tv)],
  ['a coupon', [add(tv), takeCoupon('BENVENUTO10')], cart => cart.removeCoupon('BENVENUTO10')],
  ['a line, of whose offer the question before tells', [add(tv), add(soundbar)], deleteLine(tv)],
  ['all there is', [add(tv), takeCoupon('BENVENUTO10')], remove(tv)],
  ['a service', [add(tv), takeService('GAR3')], takeService('GAR3', 0)],
  ['services, after a warning', [add(tv), takeService('GAR3'), warnOfServices], collect],
  ['a store', [add(tv), collect], chooseHome('ConsegnaEspressa')],
  ['what only a store does', [add(tv), add(storeService), collect], chooseHome('ConsegnaBase')],
  [
    'a product just when their session ends',
    [add(tv), add(game)],
    async cart => {
      planFault('a token that has run out', '/update');
      await remove(game)(cart).catch(() => {});
      planFault();
      await cart.open();
    },
  ],
  [
    'a store that closes meanwhile',
    [add(tv), collect],
    cart => {
      const express = cart.deliveryMethods.get('ConsegnaEspressa');
      // Neither call waits for the other, so the store closes while the shopper is already
      // changing to home delivery. That change is their own will and needs no notice.
      return Promise.all([cart.chooseHomeDelivery(express), cart.leaveStoreIfChosen()]);
    },
  ],
])('whoever takes away %s reads nothing', async (_what, before, change) => {
  await fillCarts({ own: before });
  await take(change);
  // A notice would come from a timer, so without this wait the list would be empty even if one
  // were on its way.
  await finishTurn();
  expect(notices).toEqual([]);
});

test('nobody misses a coupon of an empty cart beside what is too cheap for it', async () => {
  const products = [add(tv), add(game)];
  // These `products` are steps and hide the imported catalogue. The coupon is taken while both
  // products are there; then both lines go, and the game comes back alone, which is too cheap for
  // it.
  await fillCarts({ own: [...products, takeCoupon('VENTI'), deleteLine(tv), deleteLine(game)] });
  await take(add(game));
  await finishTurn();
  expect(notices).toEqual([]);
});

/**
 * Used by the table below and by the test with faults. The account's store doesn't perform the
 * guest's service, and the guest's washer ends the account's express delivery, as it does in the
 * first table.
 */
const lostService = { own: [add(game), collect], guest: [add(tv), takeService('GAR3')] };
const lostExpress = { own: [add(tv), chooseHome('ConsegnaEspressa')], guest: [add(washer)] };
const comesLater = comesHomeWithout('la modalità "Consegna espressa"');

test.each<[string, Carts, string[]]>([
  ['a service that a store does not do', lostService, [changed, guarantee, onlyAtHome]],
  ['the express delivery of their account', lostExpress, [comesLater]],
])('a guest who loses %s by the sign-in reads so', async (_what, carts, lines) => {
  await fillCarts(carts);
  await join();
  // No polling here, so `join` must not resolve before the notices are there.
  expect(notices).toEqual([lines.join('\n')]);
});

// In the last case the special price moves from one soundbar to another. One offer before and one
// after means that `tellLosses` treats offers as replaced and stays silent.
test.each<[string, Carts]>([
  [
    'a service and a coupon',
    { own: [add(tv), takeService('GAR3')], guest: [add(tv), takeCoupon('BENVENUTO10')] },
  ],
  [
    'the service of a product that could join a bundle',
    { own: [add(tv)], guest: [add(soundbar), takeService('GAR3')] },
  ],
  [
    'a special price, which another product has now',
    { own: [add(tv), add(cheapSoundbar)], guest: [add(soundbar)] },
  ],
])('a guest who keeps %s at the sign-in reads nothing', async (_what, carts) => {
  await fillCarts(carts);
  await join();
  expect(notices).toEqual([]);
});

// Two cases for each fault, one for each kind of loss.
test.each(
  (Object.keys(faults) as Fault[]).flatMap(fault => [
    { fault, loss: 'service', carts: lostService, lines: [changed, guarantee, onlyAtHome] },
    { fault, loss: 'delivery', carts: lostExpress, lines: [comesLater] },
  ]),
)(
  'a guest reads of a lost $loss whatever request of the sign-in meets $fault',
  ({ fault, carts, lines }) =>
    joinDespite(fault, carts, place => expect(notices, place).toContain(lines.join('\n'))),
);
