import { beforeEach, expect, test } from 'vitest';
import { ask, context, pubsub } from '#framework';
import { products } from '../../../../demo/catalogue/assortment/catalogue';
import { Product } from '../../catalogue/models/Product';
import { Districts } from '../../stores/models/Districts';
import type { Cart } from './Cart';
import { openCart } from './loadCart';
import { beginRun, connectShop, type Fault, faults, planFault, sent, signIn } from './shopFixture';
import { warnOfServices } from './warnOfServices';

connectShop();
context.collections.districts = new Districts([{ code: 'MI', description: 'Milano' }]);

type Step = (cart: Cart) => unknown;

const [tv, soundbar, washer, game] = ['NUB210154', 'ARM220106', 'LAV610161', 'LUD530133'];
const storeService = 'RARONEGOZIO';

const getTitle = (code?: string) => products.find(product => product.code === code)!.title;

const add = (code?: string) => (cart: Cart) =>
  cart.add(new Product({ code, stockLevelStatus: 'inStock' }));
const remove = (code?: string) => (cart: Cart) =>
  cart.changeQuantity(cart.entries.getEntryByProductCode(code), -1);
const deleteLine = (code?: string) => (cart: Cart) =>
  cart.changeQuantity(cart.entries.getEntryByProductCode(code), -Infinity);
const takeService =
  (code: string, quantity = 1) =>
  (cart: Cart) =>
    cart.addService(0, code, quantity);
const takeCoupon = (code: string) => (cart: Cart) => cart.addCoupon(code);
const collectAt = (code: string) => (cart: Cart) =>
  cart.chooseStore(cart.deliveryStores.add({ code }));
const collect = collectAt('450');
const chooseHome = (mode: string) => async (cart: Cart) => {
  await ask(handlers => cart.deliveryMethods.fetch(handlers));
  await cart.chooseHomeDelivery(cart.deliveryMethods.get(mode));
};
const endPickUp: Step = () => context.configuration.set('storePickupEnabled', false);

const startWithoutPickUp: Step = async () => {
  context.configuration.set('storePickupEnabled', false, { silent: true });
  beginRun();
  await take(cart => cart.open());
};

const changed = 'Il tuo carrello è cambiato. Non ci trovi più:';
const guarantee = `– Garanzia Più: 3 anni in tutto (${getTitle(tv)})`;
const onlyAtHome = 'I servizi ci sono solo con la consegna a casa.';
const comesHome =
  'Non abbiamo potuto mantenere la consegna che avevi scelto: ora il tuo carrello arriva a casa con la consegna standard. Alla cassa puoi cambiarla.';

let shoppers = 0;
let username: string;
let notices: unknown[];

pubsub.on('notify', notice => void notices.push(notice));

function welcomeShopper() {
  shoppers += 1;
  username = `luca+losses${shoppers}@example.com`;
  localStorage.clear();
  context.auth?.logout({ silent: true });
  context.configuration.set('storePickupEnabled', true);
  context.servicesOverallChecked = false;
  beginRun();
  notices = [];
}

beforeEach(welcomeShopper);

async function take(...steps: Step[]) {
  const cart = await openCart();
  for (const step of steps) await step(cart);
}

/** Notices come after those of whoever has made the change. */
const finishTurn = () => new Promise(resolve => setTimeout(resolve));

test.each<[string, Step[], Step, string[]]>([
  [
    'an express delivery that something heavy ends',
    [add(tv), chooseHome('ConsegnaEspressa')],
    add(washer),
    [comesHome],
  ],
  [
    'a coupon for which the rest costs too little',
    [add(tv), add(game), takeCoupon('VENTI')],
    remove(game),
    [changed, '– sconto del coupon VENTI'],
  ],
  [
    'a price that only held together with another product',
    [add(tv), add(soundbar)],
    remove(tv),
    [changed, `– prezzo speciale di ${getTitle(soundbar)}`],
  ],
  [
    'services that a store takes away without a warning',
    [add(tv), takeService('GAR3')],
    collect,
    [changed, guarantee, onlyAtHome],
  ],
  ['a store that has nothing of what is added', [add(tv), collect], add(washer), [comesHome]],
  [
    'such a store where nobody pays at the desk',
    [add(tv), collectAt('304')],
    add(washer),
    [comesHome],
  ],
  ['a store that was closed before the start', [add(tv), collect], startWithoutPickUp, [comesHome]],
  [
    'a store that gives out nothing any longer, with what is sold only there',
    [add(tv), add(storeService), collect],
    endPickUp,
    [changed, `– ${getTitle(storeService)}`, comesHome],
  ],
])('a shopper reads of %s', async (_what, before, change, lines) => {
  await signIn(username);
  await take(...before);
  await finishTurn();
  notices = [];
  await take(change);
  await expect.poll(() => notices).toEqual([lines.join('\n')]);
});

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
])('whoever takes away %s reads nothing', async (_what, before, change) => {
  await signIn(username);
  await take(...before);
  await finishTurn();
  notices = [];
  await take(change);
  await finishTurn();
  expect(notices).toEqual([]);
});

/** Fills the cart of an account, and then that of a guest. */
async function fillBoth(own: Step[], guest: Step[]) {
  await signIn(username);
  await take(...own);
  context.auth.logout();
  await take(...guest);
  await finishTurn();
  notices = [];
  sent.length = 0;
}

async function join() {
  await signIn(username);
  await (await openCart()).joinAccount();
}

const lostService = {
  own: [add(game), collect],
  guest: [add(tv), takeService('GAR3')],
  lines: [changed, guarantee, onlyAtHome],
};

test.each<[string, { own: Step[]; guest: Step[]; lines: string[] }]>([
  ['a service that a store does not do', lostService],
  [
    'the service of a product that joins a bundle',
    {
      own: [add(tv)],
      guest: [add(soundbar), takeService('GAR3')],
      lines: [changed, `– Garanzia Più: 3 anni in tutto (${getTitle(soundbar)})`],
    },
  ],
])('a guest who loses %s by the sign-in reads so', async (_what, { own, guest, lines }) => {
  await fillBoth(own, guest);
  await join();
  await finishTurn();
  expect(notices).toEqual([lines.join('\n')]);
});

test('a guest who loses nothing by the sign-in reads nothing', async () => {
  await fillBoth([add(tv), takeService('GAR3')], [add(tv), takeCoupon('BENVENUTO10')]);
  await join();
  await finishTurn();
  expect(notices).toEqual([]);
});

test.each(Object.keys(faults) as Fault[])(
  'a guest reads of a lost service whatever request of the sign-in meets %s',
  async fault => {
    const { own, guest, lines } = lostService;
    await fillBoth(own, guest);
    await join();
    for (const [index, place] of [...sent].entries()) {
      welcomeShopper();
      await fillBoth(own, guest);
      planFault(fault, index);
      await join().catch(() => {});
      planFault();
      if (!context.auth.isLoggedIn()) await join();
      await take(cart => cart.readAgain()); // whatever the shopper does next
      await finishTurn();
      expect(notices, place).toContain(lines.join('\n'));
    }
  },
);
