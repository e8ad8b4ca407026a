/*
 * Runs the whole checkout page in a browser against a prepared shop, from the choice of delivery
 * to the placing of an order. Each test signs in a new shopper, fills a cart, prepares an order
 * and pushes the page, which leaves the cart, the order and the stack in variables shared by the
 * file. The tests then act as a shopper would, or call a part of the page directly, and wait for
 * the visible text. Notices are gathered from pubsub, and failures of the server are planned in
 * advance and taken back afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type BaseView, context, pubsub, State, ViewStack } from '#framework';
import { type FieldError, StaticPages } from '#shell';
import type { Cart } from '../../cart/models/Cart';
import { openCart } from '../../cart/models/loadCart';
import { beginRun, connectShop, planFault, sent, signIn } from '../../cart/models/shopFixture';
import type { Money } from '../../catalogue/models/BaseProduct';
import { Product } from '../../catalogue/models/Product';
import type { PlaceOrder } from '../models/PlaceOrder';
import { CheckoutPage } from './CheckoutPage';

connectShop();

const tv = 'NUB210154';
const soundbar = 'CAV220109';

/**
 * Goes up with each call of openCheckout and is not reset between tests, so no two of them sign in
 * as the same shopper: the first gets "+page1" in the name, the next "+page2".
 */
let shoppers = 0;
let cart: Cart;
let order: PlaceOrder;
let viewstack: ViewStack;
let notices: unknown[];

beforeEach(() => {
  localStorage.clear();
  context.auth?.logout({ silent: true });
  beginRun();
  context.configuration.set({ digitalReceiptEnabled: true });
  notices = [];
  // Spreads the arguments of an event into one flat list. A message alone adds one entry, while a
  // message with options adds two, which matters wherever a test counts the notices.
  pubsub.on('notify error', (...notice) => void notices.push(...notice));
  viewstack = new ViewStack({ className: 'viewstack' });
  // A second stack, apart from the one that carries the checkout, for code that takes its stack
  // from the context. Both are put in the document so that their pages can be found and clicked.
  context.viewstack = new ViewStack();
  document.body.replaceChildren(viewstack.el, context.viewstack.el);
});

afterEach(() => {
  // Called without a fault, it takes the planned one back, so that it does not reach the next
  // test.
  planFault();
  viewstack.destroy();
  // The listener writes to the shared variable, not to one array, so a leftover one would enter
  // each notice of the next test twice.
  pubsub.off('notify error');
});

/** Brings a new shopper there: "giulia" has all her data, and "luca" none. */
async function openCheckout({ name = 'giulia', code = tv, store = '' } = {}) {
  // The steps below build on each other: the cart belongs to the shopper signed in, and a store
  // has to be chosen before the order is created and prepared. Only a page that has rendered is
  // handed back, so tests can press its buttons at once.
  shoppers += 1;
  await signIn(`${name}+page${shoppers}@example.com`);
  cart = await openCart();
  await cart.beginAnew();
  await cart.add(new Product({ code }));
  if (store) {
    // Adding gives back the store as a model of the collection, which is what chooseStore is
    // given. Its code serves as its name too.
    await cart.chooseStore(cart.deliveryStores.add({ code: store, name: store }));
  }
  order = await cart.createOrder();
  await cart.prepareOrder(order);
  const state = new State({ viewstack });
  const checkout = new CheckoutPage({
    state,
    viewstack,
    model: cart,
    order,
    animated: false,
    swipeBack: false,
  });
  viewstack.pushView(checkout);
  await vi.waitFor(() => expect(checkout.rendered).toBe(true));
  return checkout;
}

/**
 * Allows for several requests in a row, where the default wait of one second could be too short.
 */
const until = (check: () => void) => vi.waitFor(check, { timeout: 5000 });
const press = (text: string) => page.getByText(text, { exact: true }).first().click();
const isShown = (text: string) => expect.element(page.getByText(text).first()).toBeVisible();
/**
 * In the layout with one column the action is drawn before and after the summary, so the tests
 * expect each label twice. An empty list means that there is no way on at all.
 */
const readActions = () =>
  [...document.querySelectorAll<HTMLButtonElement>('.js-button-checkout')].map(
    ({ textContent, disabled }) => `${textContent.trim()}${disabled ? ' (closed)' : ''}`,
  );

test('a shopper without any address is asked for it, and can do nothing else', async () => {
  // This shopper has neither address, so the page offers the completion box and draws no action.
  // The notice comes as the page is pushed.
  await openCheckout({ name: 'luca' });
  await isShown('Completa i tuoi dati');
  expect(readActions()).toEqual([]);
  expect(notices).toEqual([expect.stringContaining('devi completare alcuni campi')]);
  await press('Inserisci i tuoi dati');
  await isShown('Spedisci ad un indirizzo differente');
});

test('a product that was chosen with another one tells too when it comes', async () => {
  await openCheckout();
  await cart.add(new Product({ code: soundbar }));
  // The second product does not become an entry of its own, yet both places must give two dates:
  // counting entries would miss one.
  expect(cart.entries).toHaveLength(1);
  const readDates = (place: string) =>
    [...document.querySelectorAll(`${place} b`)].map(date => date.textContent);
  const dates = [1, 2].map(() => expect.stringMatching(/^\d\d\/.* - \d\d\//));
  await until(() => expect(readDates('.checkout-delivery-date')).toEqual(dates));
  expect(readDates('.delivery-estimate')).toEqual(dates);
});

test('without an address for the invoice the way on is closed until there is one', async () => {
  await openCheckout();
  await press('Richiedi fattura');
  await isShown('C.F. FRRGLI88E49F205K');
  expect(readActions()).toEqual(['Continua', 'Continua']);
  // Emptied in the browser only. With an invoice wanted, an invalid billing address is enough to
  // close both buttons; choosing a stored address fills it again.
  cart.billingAddress.set({ companyName: '' });
  await until(() => expect(readActions()).toEqual(['Continua (closed)', 'Continua (closed)']));
  await press('Seleziona un indirizzo');
  await press('Giulia Ferretti, FRRGLI88E49F205K');
  await until(() => expect(readActions()).toEqual(['Continua', 'Continua']));
});

/**
 * Codes of stores that differ in how an order is paid: with the first two the tests expect a
 * reservation paid at the desk, with the third a payment online.
 */
const both = '450';
const onlyDesk = '482';
const onlyOnline = '304';

test.each([
  ['paid at the desk of its store', both, true, 'Conferma la prenotazione'],
  ['collected while there are no digital receipts', onlyOnline, false, 'Continua'],
])('an order that is %s asks for no invoice', async (_case, store, hasReceipts, action) => {
  // Set before the page opens, since its sections are chosen from this setting while it draws.
  context.configuration.set({ digitalReceiptEnabled: hasReceipts });
  await openCheckout({ store });
  order.set({ condition: true }).setInvoice(true); // wanted before the store was chosen
  // Invalid on purpose: without an invoice this address must not close the way on.
  cart.billingAddress.set({ companyName: '' });
  await until(() => expect(readActions()).toEqual([action, action]));
  expect(order.hasInvoice()).toBe(false);
  await cart.leaveStore();
  await cart.prepareOrder(order);
  // The wish for an invoice was only held back while the store was chosen. It counts again once
  // the cart has left the store.
  expect(order.hasInvoice()).toBe(true);
});

test.each([
  // What was chosen before makes no difference.
  [both, '', 'Conferma la prenotazione', 'PagamentoCassa'],
  [both, both, 'Conferma la prenotazione', 'PagamentoCassa'],
  [both, onlyOnline, 'Conferma la prenotazione', 'PagamentoCassa'],
  [onlyDesk, '', 'Conferma la prenotazione', 'PagamentoCassa'],
  [onlyOnline, both, 'Continua', 'IngenicoCard'],
  [onlyOnline, onlyDesk, 'Continua', 'IngenicoCard'],
])('the store %s after "%s" leads to "%s"', async (store, before, action, paymentModeCode) => {
  const checkout = await openCheckout({ store: before });
  order.set({ paymentModeCode: 'IngenicoPaypal' }); // is chosen anew: by the favourite card
  const changes: boolean[] = [];
  checkout.parts.checkoutDeliveryMethods.on('delivery-change', change => changes.push(change));
  checkout.parts.checkoutDeliveryMethods.onPickUp();
  // The chooser is on top of the stack as soon as onPickUp returns. Its event is triggered by hand
  // here, in place of a tap on a store.
  const chooser = viewstack.getView() as unknown as BaseView;
  // The store has to be added after onPickUp, which empties this collection.
  chooser.trigger('storeSelected', cart.deliveryStores.add({ code: store, name: store }));
  await until(() => expect(viewstack.getView()).toBe(checkout));
  await until(() => expect(readActions()).toEqual([action, action]));
  await until(() => expect(order.get('paymentModeCode')).toBe(paymentModeCode));
  // One event for one choice, whatever store came before: true for the two that take payment at
  // the desk, false for the other.
  expect(changes).toEqual([store !== onlyOnline]);
  const dates = page.getByRole('heading', { name: 'Consegna a domicilio stimata' });
  // The section is still in the page but has the hidden attribute, and a search by role passes
  // over hidden elements.
  await expect.element(dates).not.toBeInTheDocument();
});

test('a store that was chosen halfway is known when the shopper goes on', async () => {
  const checkout = await openCheckout();
  order.set({ condition: true });
  checkout.parts.checkoutDeliveryMethods.onPickUp();
  const chooser = viewstack.getView() as unknown as BaseView;
  // Fails only once, and after the cart has taken the store. The page must therefore know the way
  // to pay from the store itself, and the later attempt to go on finds prepareOrder working again.
  vi.spyOn(cart, 'prepareOrder').mockRejectedValueOnce(new Error('no connection'));
  chooser.trigger('storeSelected', cart.deliveryStores.add({ code: onlyDesk, name: onlyDesk }));
  await until(() => expect(notices).toHaveLength(1));
  // A failed change leaves the chooser open, so the test closes it itself, as the shopper would by
  // going back.
  viewstack.popView(viewstack.getView());
  await press('Conferma la prenotazione');
  await isShown('NUMERO ORDINE');
});

test('ways to pay that could not be read come when the shopper goes on', async () => {
  const checkout = await openCheckout({ store: onlyDesk });
  await checkout.parts.checkoutDeliveryMethods.onHomeDelivery();
  // Limited to the one request that reads the ways to pay, so the choice of the delivery itself
  // can still succeed.
  planFault('a broken server', '/getsupportedpaymentmodes');
  await press('Consegna a domicilio nella data stimata');
  await until(() => expect(notices).toHaveLength(1));
  planFault();
  viewstack.popView(viewstack.getView());
  const card = page.getByRole('radio', { name: 'Carta di credito' });
  await expect.element(card).not.toBeInTheDocument();
  // Going on prepares what is lacking: the card, absent a moment ago, is offered now.
  await press('Continua');
  await expect.element(card).toBeVisible();
});

test('a store that was chosen on another device is paid as it wants', async () => {
  await openCheckout({ store: onlyDesk });
  // Imported here as a value, since the import at the top brings only the type. A second cart of
  // the same shopper plays the other device, and the open page hears nothing of its choice.
  const { Cart } = await import('../../cart/models/Cart');
  const elsewhere = new Cart();
  const store = elsewhere.deliveryStores.add({ code: onlyOnline, name: onlyOnline });
  await elsewhere.chooseStore(store);
  // The button still has the label of the old store. Pressing it brings a notice instead of an
  // order, and then the page shows what the new store asks for.
  await press('Conferma la prenotazione');
  await until(() => expect(notices).toHaveLength(1));
  await until(() => expect(readActions()).toEqual(['Continua', 'Continua']));
  await expect.element(page.getByRole('radio', { name: 'Visa' })).toBeChecked();
});

test('a way to a home that the server refuses leaves the choice open', async () => {
  const checkout = await openCheckout();
  await checkout.parts.checkoutDeliveryMethods.onHomeDelivery();
  sent.length = 0;
  // Planned only after the chooser is open, since fetching its list would fail too.
  planFault('a broken server');
  await press('Consegna espressa entro due giorni lavorativi');
  await until(() => expect(notices).toHaveLength(1));
  expect(viewstack.getView()).not.toBe(checkout);
  planFault();
  await press('Consegna espressa entro due giorni lavorativi');
  await until(() => expect(viewstack.getView()).toBe(checkout));
  await isShown('€ 5,00');
});

test('what the delivery costs, and when each product arrives', async () => {
  const checkout = await openCheckout();
  const { checkoutDeliveryMethods, checkoutDeliveryDate } = checkout.parts;
  // With a single value the second cost is undefined, which tests the fallback to zero. Rendering
  // at once lets the text be read in the same step, with no waiting.
  const writeCosts = (...values: number[]) => {
    const [deliveryProductCost, deliveryServicesCost] = values.map(value => ({ value }) as Money);
    cart.set({ deliveryProductCost, deliveryServicesCost });
    checkoutDeliveryMethods.renderNow();
    return checkoutDeliveryMethods.el.querySelector('.detail')!.textContent;
  };
  expect(writeCosts(4.9, 10)).toContain('€ 4,90 + € 10,00');
  expect(writeCosts(4.9, 0)).toMatch(/€ 4,90\s*$/);
  expect(writeCosts(0, 15)).not.toContain('+');
  expect(writeCosts(0)).toContain('€ 0,00');

  const line = cart.entries.first()!;
  // The line's lead times are cleared before each case, but what is set on the product stays. In
  // the third case only leadTimeMin is taken away while the leadTimeMax of April remains, so half
  // a period on the product is not shown either.
  const writeDates = (ofLine: object, ofProduct: object) => {
    line.set({ leadTimeMin: undefined, leadTimeMax: undefined, ...ofLine }, { silent: true });
    line.product.set(ofProduct, { silent: true });
    checkoutDeliveryDate.renderNow();
    return checkoutDeliveryDate.el.querySelector('li')!.textContent.trim().replace(/\s+/g, ' ');
  };
  const march = { leadTimeMin: '2027-03-04', leadTimeMax: '2027-03-07' };
  const april = { leadTimeMin: '2027-04-01', leadTimeMax: '2027-04-02' };
  expect(writeDates(march, april)).toBe('04/03/2027 - 07/03/2027');
  // Half a period on the line does not count, and none of it is mixed in: both dates come from the
  // product.
  expect(writeDates({ leadTimeMax: '2027-03-07' }, april)).toBe('01/04/2027 - 02/04/2027');
  expect(writeDates({}, { leadTimeMin: undefined })).toBe('La data ti sarà comunicata');
  // A date far ahead keeps the pre-order open whenever the test runs. With one in 2020 the dates
  // of the line are shown again.
  const late = { preOrder: true, preOrderUntil: '2999-05-01' };
  expect(writeDates(march, late)).toBe('Disponibile alla spedizione a partire dal 01/05/2999');
  expect(writeDates(march, { ...late, preOrderUntil: '2020-05-01' })).toMatch(/^04\/03/);
  const message = '<b>In arrivo</b>';
  const own = { showPersonalisedMessageForPreOrder: true, personalisedMessageForPreOrder: message };
  // Equal to the message with its tags, so they are shown as text and not turned into markup.
  expect(writeDates(march, { ...late, ...own })).toBe(message);
});

// Without a connection the old address stays. With a lost answer the server has taken the new one
// although the browser was not told, so the page has to show what the server has.
test.each([
  [undefined, 'Via Volta, 412'],
  ['no connection', 'Via Torino, 21'],
  ['a lost answer', 'Via Volta, 412'],
] as const)('parcels to another address after %s: all sections know', async (fault, expected) => {
  const checkout = await openCheckout();
  await page.getByRole('button', { name: 'Modifica: Indirizzo di spedizione' }).click();
  const other = page.getByText('Via Volta, 412').first();
  await expect.element(other).toBeVisible();
  sent.length = 0;
  planFault(fault);
  await other.click();
  await until(() => expect(viewstack.getView()).toBe(checkout));
  expect(notices).toHaveLength(fault ? 1 : 0);
  // Two sections show the address, and both must agree.
  await until(() => expect(page.getByText(expected).elements()).toHaveLength(2));
});

test('the terms must be accepted; their link only opens them', async () => {
  context.collections.staticPages = new StaticPages();
  await openCheckout();
  const terms = page.getByRole('checkbox', { name: /condizioni generali/ });
  expect(order.isValid()).toBe(false);
  await isShown('È necessario accettare le condizioni generali di vendita');
  // The link is part of the checkbox's label text, so the test makes sure that following it opens
  // a page without ticking the box.
  await press('condizioni generali di vendita');
  await until(() => expect(viewstack.size()).toBe(2));
  viewstack.popView(viewstack.getView());
  await expect.element(terms).not.toBeChecked();
  await terms.click();
  await expect.element(terms).toBeChecked();
  expect(document.body).not.toHaveTextContent('È necessario accettare');
});

/** Whether the shopper must correct this before anything is ordered. */
const holdsUp = (name: string) =>
  !order.isValid() && order.validationError.some(({ field }: FieldError) => field === name);

/**
 * A product for which the checkout asks the shopper's fiscal code.
 */
const airConditioner = 'ARI730317';

// An empty field shows its message but does not hold up the order: code and problem together give
// an empty string, hence false. Fifteen characters or a wrong last letter do hold it up, and small
// letters are accepted as typed.
test.each([
  ['', 'Campo obbligatorio'],
  ['FRRGLI88E49F205', 'Lunghezza 16 caratteri'],
  ['FRRGLI88E49F205A', 'Codice fiscale errato'],
  ['frrgli88e49f205k', ''],
])('the fiscal code "%s" with an appliance to be installed: "%s"', async (code, problem) => {
  // Left over from an earlier order on purpose: opening the page must clear it.
  context.fiscalCodeValue = 'of another order';
  await openCheckout({ code: airConditioner });
  expect(context.fiscalCodeValue).toBe('');
  const field = page.getByLabelText('Codice Fiscale*');
  await field.fill(code);
  // The click puts the cursor in the field, and pressing a text elsewhere then takes it out, which
  // is when the value is checked. Only a valid code reaches the context.
  await field.click();
  await press('Dettaglio spesa');
  await until(() => expect(context.fiscalCodeValue).toBe(problem ? '' : code));
  await expect.element(field).toHaveAccessibleDescription(problem);
  expect(holdsUp('fiscalCode')).toBe(Boolean(code && problem));
  // With an invoice the field disappears, and a wrong code left in it no longer stands in the way.
  await press('Richiedi fattura');
  await expect.element(field).not.toBeVisible();
  expect(holdsUp('fiscalCode')).toBe(false);
});
