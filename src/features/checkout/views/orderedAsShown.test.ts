/*
 * Checks in a browser, against the demo shop, that an order is made of just what the checkout
 * showed when the shopper confirmed it. Before each test a checkout is opened and drawn; helpers
 * then work it by its visible labels or change the same account as a second device would. Most
 * cases end in a purchase that compares screen, order and invoice paper; the others expect a
 * notice and no order. The stack, the cart and the order are shared by all helpers and replaced
 * whenever the checkout is reopened.
 */
import { subDays } from 'date-fns';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { context, State, ViewStack } from '#framework';
import { recordPlatform } from '#platform';
import { AppNavigationView, Enums } from '#shell';
import { writePaper } from '../../../../demo/orders/papers';
import { visit } from '../../../../demo/testShop';
import { ChangedCartError } from '../../cart/models/agreement';
import type { Cart } from '../../cart/models/Cart';
import { openCart } from '../../cart/models/loadCart';
import { beginRun, planFault, signIn } from '../../cart/models/shopFixture';
import { Product } from '../../catalogue/models/Product';
import type { AddressAttributes, AddressType } from '../../profile/models/Address';
import { Districts } from '../../stores/models/Districts';
import { agreeing, findMadeOrder, openCheckout, told } from '../controllers/checkoutFixture';
import { payWithWallet } from '../controllers/payWithWallet';
import type { PlaceOrder } from '../models/PlaceOrder';
import { CheckoutPage } from './CheckoutPage';

type Place = Partial<AddressAttributes>;

/**
 * Helpers read these when they are called, so after reopening they work on the new checkout. A
 * test must not hold on to an earlier cart or order.
 */
let viewstack: ViewStack;
let cart: Cart;
let order: PlaceOrder;

beforeEach(async () => {
  ({ model: cart, order } = await openCheckout('IngenicoCard'));
  context.configuration.set({ digitalReceiptEnabled: true });
  context.suggestionComponent = undefined!; // it lies on the last test's stack
  const districts = new Districts([
    { code: 'MI', description: 'Milano' },
    { code: 'MB', description: 'Monza e della Brianza' },
  ]);
  Object.assign(context.collections, { districts, genders: new Enums(), professions: new Enums() });
  show();
});

afterEach(() => {
  viewstack.destroy();
  vi.restoreAllMocks();
});

function show() {
  viewstack = new ViewStack({ className: 'viewstack' });
  viewstack.el.style.height = '800px'; // a list draws the rows that it has room for
  // The order of steps counts: the navigation is built from a state that already has the stack,
  // and is then put into that state before the page, which shares it, is pushed.
  const state = new State({ viewstack });
  const navigation = new AppNavigationView({ state });
  state.set({ navigation });
  // Replaces what the last test drew. The app's own stack is added too, because the question
  // before deleting an address opens there and not on the test's stack.
  document.body.replaceChildren(navigation.render().el, viewstack.el, context.viewstack.el);
  const options = { state, model: cart, order, animated: false, swipeBack: false };
  viewstack.pushView(new CheckoutPage(options));
}

/** As "Vai alla cassa" does, after the checkout has closed. */
async function reopen() {
  // Cart and order are loaded anew, so whatever the next checkout shows must have been kept
  // outside the old objects. The consent is set by hand, as the order is a new one.
  viewstack.destroy();
  cart = await openCart();
  await cart.open();
  order = await cart.createOrder();
  await cart.prepareOrder(order);
  order.set({ condition: true });
  show();
}

const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();
const tick = (name: string) => page.getByRole('radio', { name }).click();
const field = (label: string) => page.getByLabelText(label, { exact: true });
const card = (place: string) => page.getByRole('article').filter({ hasText: place });

/** Returns to the checkout from whatever one of its pencils has opened. */
const goBack = () => viewstack.popView(viewstack.getView());

/**
 * The home is shipping address 1 of the demo account and the office is address 3; the cases below
 * use these ids when they change an address directly.
 */
const home = 'Via Torino, 21';
const office = 'Via Volta, 412';
const toParcels = 'Modifica: Indirizzo di spedizione';
const toInvoices = /^Indirizzo di fatturazione/;

/**
 * The list closes by itself after a choice. Waiting until the card has gone makes sure that the
 * next step meets the checkout again.
 */
async function choose(place: string, pencil: string | RegExp = toParcels) {
  await press(pencil);
  await card(place).getByText(place).click();
  await expect.element(card(place)).not.toBeInTheDocument();
}

/**
 * Saving closes just the form and leaves the list of addresses open, so this has to go back by
 * itself, unlike a choice.
 */
async function correct(place: string, pencil: string | RegExp = toParcels) {
  await press(pencil);
  await card(place).getByRole('button', { name: 'Modifica' }).click();
  await save('Numero civico', '25');
  goBack();
}

async function save(label: string, text: string) {
  await field(label).fill(text);
  await press('Salva');
  // The form leaves once it has been saved. Without this wait the next step could start while the
  // old value still counts.
  await expect.element(field(label)).not.toBeInTheDocument();
}

/** Where the shopper lives, from what it was. */
async function correctHome(from: string, to: string, label = 'Numero civico') {
  await press('Modifica: I tuoi dati');
  // Checks first that the form begins with the value kept last, so that several corrections in a
  // row prove each other.
  await expect.element(field(label)).toHaveValue(from);
  await save(label, to);
}

async function remove(place: string, pencil: string | RegExp = toParcels) {
  await press(pencil);
  await card(place).getByRole('button', { name: 'Elimina' }).click();
  await press('Confermo');
  await expect.element(card(place)).not.toBeInTheDocument();
  // The question has to be off the app's stack before the list is left.
  await vi.waitFor(() => expect(context.viewstack.size()).toBe(0));
  goBack();
}

/** The shopper's other device. */
async function elsewhere(path: string, body?: object, method?: string) {
  // Asks the server as the same user but past the app, whose models learn nothing of the change.
  const ask = await visit(context.auth.userId);
  return (await ask(`/users/${context.auth.userId}/${path}`, body, method)).json();
}

async function changeElsewhere(type: AddressType, id: string, changes: Place) {
  // The address is read first and sent back whole with the changes laid over it. With "new" as its
  // id it becomes a further address instead of replacing the old one.
  const { addresses } = await elsewhere(`addresses/${type}`);
  const address = addresses.find(({ addressId }: AddressAttributes) => addressId === id);
  return elsewhere(`${type}address`, { ...address, ...changes });
}

/**
 * The same text as the checkout's own, where the line break is read as a single space: "Via
 * Torino, 21", then postal code, town and district.
 */
const writePlace = ({ streetName, streetNumber, postalCode, town, district }: Place) =>
  `${streetName}, ${streetNumber} ${postalCode} - ${town} (${district})`;

/**
 * An element that isn't there reads as an empty string. The purchase below relies on this to tell
 * that no invoice was shown.
 */
const read = (selector: string) =>
  document.querySelector(selector)?.textContent.trim().replace(/\s+/g, ' ') ?? '';

/** Buys what the checkout shows. The order must have just that. */
async function buy(expected: string) {
  const readAddresses = () =>
    ['.checkout-send-to-home .row', '.checkout-select-type-receipt .detail'].map(read);
  // Waits until the expected text stands in either address, since a change may still be on its way
  // to the screen.
  await vi.waitFor(() => expect(readAddresses().join()).toContain(expected));
  // Read before the button is pressed: what counts is what the shopper saw when confirming.
  const [parcel, invoice] = readAddresses();
  await press('Continua');
  await vi.waitFor(() => expect(order.stage).toBe('paid'));

  const made = findMadeOrder()!;
  const { addresses, hasInvoice } = made;
  const { shipping, billing } = addresses;
  expect(parcel).toBe(`${shipping.firstName} ${shipping.lastName} ${writePlace(shipping)}`);
  // An invoice must be ordered exactly when one was shown.
  expect(hasInvoice).toBe(invoice !== '');
  const recipient = [billing.companyName, billing.taxCode, writePlace(billing)];
  // Without an invoice the list is empty and nothing is compared.
  for (const text of hasInvoice ? recipient : []) expect(invoice).toContain(text);
  made.created = subDays(made.created, 3); // by then the parcels have left
  // The paper is searched as text for the company name and the tax code. Both must be there with
  // an invoice and absent without one.
  const paper = new TextDecoder().decode(writePaper(made, 0));
  for (const text of [billing.companyName, billing.taxCode]) {
    expect(paper.includes(text!)).toBe(hasInvoice);
  }
  return addresses;
}

// The last column is a part of the address that the checkout must show and order. After changes on
// another device this is still the home as it was, even if it has been deleted there: the order
// follows the screen.
test.each<[change: string, make: () => Promise<unknown>, expected: string]>([
  ['corrects the address', () => correct(home), 'Via Torino, 25'],
  [
    'has chosen another one, and corrects it',
    async () => {
      await choose(office);
      await correct(office);
    },
    'Via Volta, 25',
  ],
  [
    'has chosen another one, and deletes the preferred one',
    async () => {
      // Adds a copy of the home with number 7 that isn't the preferred one, so that deleting the
      // preferred address leaves the chosen one in place.
      const another = { addressId: 'new', streetNumber: '7', defaultAddress: false };
      await changeElsewhere('shipping', '1', another);
      await choose('Via Torino, 7');
      await remove(home);
    },
    'Via Torino, 7',
  ],
  [
    'corrects it after the checkout has closed',
    async () => {
      await choose(office);
      viewstack.destroy();
      // Both addresses become copies of the office, with number 1 under id 1 and number 25 under
      // id 3. Just a checkout that remembers the chosen id shows 25.
      await cart.replaceAddress('1', cart.shippingAddress.clone().set({ streetNumber: '1' }));
      await cart.replaceAddress('3', cart.shippingAddress.clone().set({ streetNumber: '25' }));
      await reopen();
    },
    'Via Volta, 25',
  ],
  ['deletes the address', () => remove(home), office],
  ['corrects where they live', () => correctHome('21', '25'), 'Via Torino, 25'],
  [
    'prefers another one elsewhere',
    () => changeElsewhere('shipping', '3', { defaultAddress: true }),
    home,
  ],
  [
    'corrects the address elsewhere',
    () => changeElsewhere('shipping', '1', { streetNumber: '25' }),
    home,
  ],
  ['deletes the address elsewhere', () => elsewhere('removeAddress', { addressId: '1' }), home],
])(
  'the parcel goes where the checkout says when its shopper %s',
  async (_change, make, expected) => {
    await make();
    await buy(expected);
  },
);

test.each<[change: string, make: () => Promise<unknown>, expected: string]>([
  ['corrects the address', () => correct(home, toInvoices), 'Via Torino, 25'],
  [
    'has chosen another one, and deletes it',
    async () => {
      await choose('Studio Ferretti', toInvoices);
      await remove('Studio Ferretti', toInvoices);
    },
    'C.F. FRRGLI88E49F205K',
  ],
  [
    'prefers another one elsewhere',
    () => changeElsewhere('billing', '4', { defaultAddress: true }),
    'C.F. FRRGLI88E49F205K',
  ],
])(
  'the invoice is for whom the checkout says when its shopper %s',
  async (_change, make, expected) => {
    // Comes first, since an invoice has to be asked for before its address can be chosen.
    await tick('Richiedi fattura');
    await make();
    await buy(expected);
  },
);

test.each<[end: string, go: () => Promise<unknown>]>([
  ['has paid', () => buy('Via Torino, 25')],
  [
    'is refused by the wallet',
    async () => {
      viewstack.destroy();
      recordPlatform(agreeing);
      planFault('a refusal', '/placeorder');
      // The planned fault makes placing the order fail, and the call without arguments after it
      // ends the fault. The missing order proves that the refusal took place.
      await payWithWallet({ cart, isComplete: true, readTaxFields: () => ({}) });
      planFault();
      expect(findMadeOrder()).toBeUndefined();
    },
  ],
  [
    "has paid, after what the address service doubts, doesn't know or writes otherwise",
    async () => {
      // Each correction starts from the value left by the one before: a doubtful number, an
      // unknown street, then a short spelling. With number 25 restored, the street must read "Via
      // Torino" again.
      await correctHome('25', '999');
      await correctHome('Via Torino', 'Via Zeta', 'Indirizzo');
      await correctHome('Via Zeta', 'v. torino', 'Indirizzo');
      await correctHome('999', '25');
      await buy('Via Torino, 25');
    },
  ],
])('where they live stays corrected when its shopper %s', async (_end, go) => {
  await correctHome('21', '25');
  await go();
  await reopen();
  const { addresses } = await elsewhere('addresses/shipping');
  // Looks at both the reopened cart and the server's list, so that a correction kept in just one
  // of them fails.
  for (const address of [cart.shippingAddress.attributes, addresses[0]]) {
    expect(address).toMatchObject({ streetNumber: '25', normalizeStatus: 'NORMALIZED' });
  }
});

test('who corrects where they live in vain reads so, and sees where the cart goes', async () => {
  // Just the request for the shipping address fails. The shopper must be told to check it, and the
  // parcel still goes to number 21, as shown.
  planFault('a broken server', '/addresses/shipping');
  await correctHome('21', '25');
  await vi.waitFor(() => expect(told.at(-1)).toContain("\nControlla l'indirizzo di spedizione."));
  planFault();
  await buy('Via Torino, 21');
});

test('nothing of an address stays that was chosen before another one', async () => {
  await tick('Richiedi fattura');
  await choose(office);
  await choose(home);
  await choose('Studio Ferretti', toInvoices);
  await choose('Giulia Ferretti', toInvoices);
  const { shipping, billing } = await buy('C.F. FRRGLI88E49F205K');
  // The addresses chosen on the way may have fields that the last ones lack. Such a field has to
  // be absent from the order and not be left over.
  expect(shipping).not.toHaveProperty('note');
  expect(billing).not.toHaveProperty('codDestinatario');
});

const inCart = (path: string, body: object) => elsewhere(`carts/${cart.getCode()}/${path}`, body);

// The last column is the part of the notice that names what has changed. The total is named with
// whatever alters the price; a deleted card alters the payment alone.
test.each<[change: string, make: () => Promise<unknown>, parts: string]>([
  [
    'adds a product',
    () => inCart('entries', { code: 'LUD530133', qty: 1 }),
    'i prodotti e il totale',
  ],
  [
    'spends points',
    () => inCart('checkout/setloyaltypoints', { points: 1000 }),
    'i punti e il totale',
  ],
  ['takes a coupon off', () => inCart('voucher/remove', { voucher: 'GRAZIE5' }), 'il totale'],
  [
    'wants it sooner',
    () => inCart('changeHomeDeliveryType', { deliveryModeCode: 'ConsegnaEspressa' }),
    'la consegna e il totale',
  ],
  [
    'deletes the card',
    async () => {
      // The card has to be the chosen one, or its deletion would not concern this order.
      await tick('Mastercard');
      await elsewhere('payment-info/card-2', undefined, 'DELETE');
    },
    'il pagamento',
  ],
])(
  'nothing is ordered when another device %s, and the notice says so',
  async (_change, make, parts) => {
    await make();
    await press('Continua');
    // Compares the whole list of notices, so a second one would fail as well.
    await vi.waitFor(() =>
      expect(told).toEqual([expect.stringContaining(`Controlla ${parts}, poi`)]),
    );
    expect(findMadeOrder()).toBeUndefined();
  },
);

test('the way to the checkout ends where another device has ordered the cart', async () => {
  await inCart('checkout/placeorder', { condition: true, paymentModeCode: 'ApplePay' });
  await expect(cart.prepareOrder(order)).rejects.toBeInstanceOf(ChangedCartError);
  expect(cart.isEmpty()).toBe(true);
});

test('nothing is ordered that has changed while the shopper decides about an address', async () => {
  // An unknown street without a status makes the checkout ask about the address, which holds the
  // purchase open long enough for the cart to change.
  cart.shippingAddress.set({ streetName: 'Via Zeta', normalizeStatus: undefined });
  await press('Continua');
  await expect.element(page.getByText('Indirizzo non riconosciuto')).toBeVisible();
  await inCart('entries', { code: 'LUD530133', qty: 1 });
  // Now the app's cart knows the added product too. The purchase must still be measured by what
  // was shown when the button was pressed, not by the cart as it is after the question.
  await cart.open(); // the app was in the background
  await press('Prosegui con quello inserito');
  await vi.waitFor(() =>
    expect(told).toEqual([expect.stringContaining('Controlla i prodotti e il totale, poi')]),
  );
  expect(findMadeOrder()).toBeUndefined();
});

const fiscalCode = 'FRRGLI88E49F205K';

/** What the checkout begins with. */
const describeChoices = () => ({
  invoice: order.hasInvoice(),
  card: order.get('creditCardToken') || undefined,
  fiscalCode: context.fiscalCodeValue,
});

test('each checkout for a cart begins with what was chosen for it, also after the next start', async () => {
  const airConditioner = new Product({ code: 'VEN730325' });
  await cart.add(airConditioner);
  await reopen();
  // The defaults, taken before anything is chosen, against which the other shopper and the fresh
  // cart are compared below.
  const atFirst = describeChoices();
  await field('Codice Fiscale*').fill(fiscalCode);
  await tick('Mastercard');
  await tick('Richiedi fattura');
  await reopen();
  const chosen = { invoice: true, card: 'card-2', fiscalCode };
  expect(describeChoices()).toEqual(chosen);

  const username = context.auth.userId!;
  // Stands for the next start of the app: signs out, begins a new run, signs in under the given
  // name and opens a checkout with the same product.
  const start = async (name: string) => {
    context.auth.logout({ silent: true });
    beginRun();
    await signIn(name);
    await (await openCart()).add(airConditioner);
    await reopen();
  };
  // Another shopper on the same device must get the defaults, and the first one must then find the
  // earlier choices again.
  await start(username.replace('@', '-too@'));
  expect(describeChoices()).toEqual(atFirst);
  await start(username);
  expect(describeChoices()).toEqual(chosen);
  // Changing from invoice to receipt must not lose the tax code that was typed in.
  await tick('Scontrino digitale');
  await expect.element(field('Codice Fiscale*')).toHaveValue(fiscalCode);

  // The choices belong to the cart: once it begins anew, the same shopper with the same product
  // starts from the defaults.
  await cart.beginAnew();
  await cart.add(airConditioner);
  await reopen();
  expect(describeChoices()).toEqual(atFirst);
});

test('what was chosen after a long pause is kept as well', async () => {
  context.auth.authTokenExpiresIn = new Date(0); // the next request renews the token
  await tick('Richiedi fattura');
  await reopen();
  expect(order.hasInvoice()).toBe(true);
});
