/*
 * Runs the cart page in a browser against the shop fixture. The tests put products in a cart, open
 * the page, use its buttons and wait for what the page or the cart then shows. They share the
 * cart, the view stacks and the collected notices, which are set up anew before each test, while
 * the log of requests is emptied within a test where its count matters. Faults are planned for the
 * requests that follow and taken back by planFault without an argument.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { context, pubsub, State, ViewStack } from '#framework';
import { Fingerprint, screens } from '#shell';
import { Product } from '../../catalogue/models/Product';
import { ChangedCartError } from '../models/agreement';
import { Cart } from '../models/Cart';
import { openCart } from '../models/loadCart';
import { beginRun, connectShop, planFault, sent, signIn } from '../models/shopFixture';
import { CartPage } from './CartPage';

connectShop();

const tv = 'NUB210154';
const soundbar = 'CAV220109'; // goes with the TV
const game = 'LUD530133'; // of three the cheapest is free
const washer = 'LAV610161';
const largeTv = 'SAM210247'; // goes with the same soundbars, and saves more with them

let cart: Cart;
let viewstack: ViewStack;
let notices: unknown[];

beforeEach(async () => {
  // Storage and sign-in are cleared before openCart below, so a test does not begin with the
  // shopper or the cart of the one before.
  localStorage.clear();
  context.auth?.logout({ silent: true });
  beginRun();
  context.vibrate = () => {};
  notices = [];
  // Collects the arguments of the event, not the calls, so a length of 1 means one notice that
  // carried one argument.
  pubsub.on('notify error', (...notice) => void notices.push(...notice));
  viewstack = new ViewStack({ className: 'viewstack' });
  // Dialogs such as the one for services are pushed on the stack in context, the page on the
  // other. Both are in the document so that queries find either.
  context.viewstack = new ViewStack();
  document.body.replaceChildren(viewstack.el, context.viewstack.el);
  cart = await openCart();
});

afterEach(() => {
  planFault();
  viewstack.destroy();
  // pubsub is shared by all tests, so the listener would go on collecting in the next ones.
  pubsub.off('notify error');
});

async function fillCart(...codes: string[]) {
  for (const code of codes) {
    // One after the other, so the products are added in the order of the codes. The same code
    // three times makes one line with a quantity of 3.
    await cart.add(new Product({ code }));
  }
}

function openPage() {
  const state = new State({ viewstack });
  const cartPage = new CartPage({ state, viewstack, animated: false, swipeBack: false });
  viewstack.pushView(cartPage);
  cartPage.onNavigate();
}

/** Some of it waits for the next tap, or for another answer. */
const until = (check: () => void) => vi.waitFor(check, { timeout: 5000 });
/** A tap as quick as two in a frame. */
const tap = (name: string) =>
  document.querySelector<HTMLElement>(`[aria-label="${name}"]`)!.click();
/**
 * Goes through the browser and waits for the button, so it is slower than tap. The exact name
 * keeps "Elimina" from matching "Elimina dal carrello".
 */
const press = (name: string) => page.getByRole('button', { name, exact: true }).first().click();
const readTitles = () =>
  [...document.querySelectorAll('.cart-page-item-wrapper h2')].map(title => title.textContent);
const readQuantity = () => document.querySelector('output')!.textContent;
const isShown = (text: string) => expect.element(page.getByText(text).first()).toBeVisible();

test('taps on the stepper show at once, and go to the server as one change', async () => {
  await fillCart(tv);
  openPage();
  await until(() => expect(readQuantity()).toBe('1'));
  sent.length = 0;
  // From 1 this goes to 2, 3, 2 and 3. The page must show 3 although no request has left yet,
  // because each tap restarts the pause.
  for (const name of ['Uno in più', 'Uno in più', 'Uno in meno', 'Uno in più']) tap(name);
  await until(() => expect(readQuantity()).toBe('3'));
  expect(sent).toEqual([]);
  await until(() => expect(cart.entries.first()!.get('quantity')).toBe(3));
  const countChanges = () => sent.filter(request => request.includes('/update')).length;
  expect(countChanges()).toBe(1);

  // Goes to 4 with a second request. The minus below then needs a third one, which brings the
  // quantity back to 3, and the answer to the second must not disturb that.
  tap('Uno in più');
  await until(() => expect(countChanges()).toBe(2));
  await press('Uno in meno'); // while the change is on its way
  await until(() => expect(countChanges()).toBe(3));
  await until(() => expect(cart.entries.first()!.get('quantity')).toBe(3));

  await cart.readAgain(); // ends after the change
  planFault('no connection');
  sent.length = 0;
  // Earlier notices are dropped, so the one awaited below comes from the failed tap.
  notices = [];
  tap('Uno in più');
  await until(() => expect(notices).toHaveLength(1));
  // The tap had shown 4. The failed request ends that expectation, and the model still says 3.
  await until(() => expect(readQuantity()).toBe('3'));
});

test('a reload leaves alone what is the same', async () => {
  await fillCart(tv, washer);
  openPage();
  await until(() => expect(readTitles()).toHaveLength(2));
  const [first, second] = document.querySelectorAll('.cart-page-item-wrapper');

  let changesCount = 0;
  const observer = new MutationObserver(changes => {
    changesCount += changes.length;
  });
  // Watches nodes and text but not attributes, so a reload passes only if it neither adds, removes
  // nor rewrites any content.
  observer.observe(viewstack.el, { subtree: true, childList: true, characterData: true });
  const reload = async () => {
    changesCount = 0;
    await cart.readAgain();
    // Leaves time for renders that follow the answer, which would otherwise escape the count.
    await new Promise(resolve => setTimeout(resolve, 100));
    return changesCount;
  };
  await vi.waitUntil(async () => (await reload()) === 0, { timeout: 3000 }); // pictures still come

  // Takes the only piece of the first line, so that line goes.
  await cart.changeQuantity(0, -1);
  await until(() => expect(first!.isConnected).toBe(false));
  // The very same element, not just an equal one: the second line was kept and not built again.
  expect(document.querySelector('.cart-page-item-wrapper')).toBe(second);
});

test('while a promotion has fired for a line its quantity stays', async () => {
  await fillCart(game, game, game);
  openPage();
  await isShown('Offerte attive');
  tap('Uno in più');
  tap('Uno in meno');
  // A tap that was wrongly accepted would show by the next frame.
  await new Promise(requestAnimationFrame);
  expect(readQuantity()).toBe('3');
  // On another device they can.
  await cart.changeQuantity(0, -1);
  await until(() => expect(document.body).not.toHaveTextContent('Offerte attive'));
  // The change from outside left 2 pieces and ended the promotion, so the stepper works again and
  // this tap makes it 1.
  tap('Uno in meno');
  await until(() => expect(readQuantity()).toBe('1'));
});

test('the sum and its button stay at hand until the page shows its own', async () => {
  await fillCart(tv, washer, game);
  openPage();
  await until(() => expect(readTitles()).toHaveLength(3));
  // A live collection, so bar[0] is looked up afresh at each check.
  const bar = document.getElementsByClassName('sticky-cart-button');
  await until(() => expect(bar[0]).toHaveProperty('inert', false));
  expect(bar[0]!.textContent).toMatch(/€ [\d.]+,\d\d.*Accedi/s);
  const scroller = document.querySelector('.scroller')!;
  scroller.scrollTo(0, 500);
  // That something stays as it is cannot be waited for, so a fixed pause gives a change the time
  // to show.
  await new Promise(resolve => setTimeout(resolve, 100));
  expect(bar[0]).toHaveProperty('inert', false);
  scroller.scrollTo(0, scroller.scrollHeight);
  await until(() => expect(bar[0]).toHaveProperty('inert', true));
});

test('only a cart that was read is empty', async () => {
  // The failed read must lead to the error message, not to the text for an empty cart. That text
  // may come only after the retry has succeeded.
  planFault('a broken server');
  sent.length = 0;
  openPage();
  await isShown('Non siamo riusciti a leggere il tuo carrello');
  planFault();
  await press('Riprova');
  await isShown('Il tuo carrello è vuoto');
});

test('what was chosen with the last line may stay: the page waits for it', async () => {
  await fillCart(tv, soundbar);
  openPage();
  // Two products but one title, since the soundbar was taken into the line of the TV.
  await until(() => expect(readTitles()).toHaveLength(1));
  await cart.open();
  const read = cart.read.bind(cart);
  // Holds back one read until the loading status is visible, which proves that the page waits
  // instead of calling the cart empty.
  vi.spyOn(cart, 'read').mockImplementationOnce(async () => {
    await expect.element(page.getByRole('status', { name: 'Caricamento in corso' })).toBeVisible();
    return read();
  });
  // With the TV gone, the soundbar turns up as a line of its own.
  await cart.changeQuantity(0, -Infinity);
  await until(() => expect(readTitles()).toEqual([expect.stringContaining('Soundbar')]));
});

test('what was ordered has gone, and the page waits for the next cart', async () => {
  await fillCart(tv);
  openPage();
  await until(() => expect(readTitles()).toHaveLength(1));
  let answer = () => {};
  // Keeps the order open: it ends only when answer is called further down.
  cart.becomeOrder(() => new Promise<void>(resolve => (answer = resolve)));
  cart.handOver();
  await expect.element(page.getByRole('status', { name: 'Caricamento in corso' })).toBeVisible();
  expect(readTitles()).toEqual([]);
  // Planned before the order ends, so the read of the next cart is the one that fails.
  planFault('a broken server');
  sent.length = 0;
  answer();
  await isShown('Non siamo riusciti a leggere il tuo carrello');
});

test('a cart that was emptied on another device leads to no checkout', async () => {
  await signIn('luca+emptied@example.com');
  // Answers at once, so no sign-in screen comes between the button and the checkout.
  screens.requestSignIn = (_options, callback) => void callback(true, true);
  context.fingerprint = new Fingerprint();
  await fillCart(tv);
  openPage();
  await until(() => expect(readTitles()).toHaveLength(1));
  // A second cart of the same shopper. It empties the cart on the server while the one behind the
  // page still holds the TV.
  const tabletCart = new Cart();
  await tabletCart.open();
  await tabletCart.removeLine(0);
  await press('Vai alla cassa');
  await until(() => expect(notices).toEqual([expect.any(ChangedCartError)]));
  await isShown('Il tuo carrello è vuoto');
});

test('a product moves to the wish list of a shopper who signs in for it', async () => {
  const username = 'luca+moves@example.com';
  await signIn(username);
  await fillCart(tv, washer);
  // The account keeps its cart with the TV and the washer, and the shopper goes on as a guest
  // whose cart gets a TV of its own.
  context.auth.logout({ silent: true });
  await cart.open();
  await fillCart(tv);
  openPage();
  // Signs in to that account when the wish list asks for it, and calls back only once this is
  // done.
  screens.requestSignIn = (_options, callback) => {
    signIn(username).then(() => callback(true, false));
    return undefined;
  };
  await press('Elimina dal carrello');
  await press('Salva nella mia lista dei desideri');
  // The page now shows the cart of the account, where the TV has gone and the washer is left.
  await until(() => expect(readTitles()).toEqual([expect.stringContaining('Lavatrice')]));
  await until(() => expect(context.user!.wishList.pluck('productCode')).toEqual([tv]));
});

test.each([
  ['refused', undefined, ''],
  ['lost', 'no connection', 'NATALE'],
] as const)('the code of a coupon that was %s', async (_case, fault, expected) => {
  await fillCart(tv);
  openPage();
  await press('Ho un codice coupon');
  const field = page.getByLabelText('Codice coupon');
  await field.fill('NATALE');
  sent.length = 0;
  // With undefined no fault is planned and the shop itself refuses the code. After a lost
  // connection the field still holds the code, ready to be sent again.
  planFault(fault);
  await press('Applica');
  await until(() => expect(notices).toHaveLength(1));
  await expect.element(field).toHaveValue(expected);
});

test('a service is taken in the dialog, and its line tells', async () => {
  const reported: string[] = [];
  pubsub.on('analytics', (_payload, name) => reported.push(name));
  await fillCart(tv);
  openPage();
  await press('Ci sono 3 servizi disponibili');
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: 'AGGIUNGI' }).first().click();
  const summary = page.getByRole('listitem').filter({ hasText: 'Garanzia Più' });
  // Read from the line behind the dialog, whose row has "MODIFICA" where the dialog has a stepper.
  await expect.element(summary.first()).toHaveTextContent('1 Quantità MODIFICA € 19,99');
  expect(document.activeElement).toHaveAccessibleName('Uno in meno'); // where "AGGIUNGI" was
  await dialog.getByRole('button', { name: 'Uno in meno' }).click();
  await until(() => expect(cart.entries.hasActiveServicesOverall()).toBe(false));
  await expect.element(dialog.getByRole('button', { name: 'AGGIUNGI' }).first()).toBeVisible();
  // Other events may be reported as well, so only the presence of these two is checked, not their
  // order.
  expect(reported).toEqual(expect.arrayContaining(['addGuaranteeToCart', 'removeGuaranteeToCart']));
  pubsub.off('analytics');
});

test('a product of a bundle costs less as long as it is in the cart', async () => {
  await fillCart(tv);
  openPage();
  // Runs of whitespace become one space, since the markup breaks prices over several lines.
  const readPrices = () =>
    [...document.querySelectorAll('.cart-page-item-wrapper .price')].map(price =>
      price.textContent.trim().replace(/\s+/g, ' '),
    );
  await press('Aggiungi un prodotto: insieme conviene');
  await page
    .getByRole('button', { name: /^Aggiungi .*Soundbar/ })
    .first()
    .click();
  // The first two prices are those of the TV and of the soundbar chosen with it, both at the
  // bundle rate.
  await until(() =>
    expect(readPrices().slice(0, 2)).toEqual(['Insieme € 179,10', 'Insieme € 88,90']),
  );
  expect(document.querySelector('.chip')).toBeNull(); // it belongs to the other price
  const summary = page.getByRole('listitem').filter({ hasText: 'Consegna a domicilio' }).last();
  // The summary goes on listing the ordinary prices, 199,00 and 99,00, while the line shows 179,10
  // and 88,90.
  await expect.element(summary).toHaveTextContent(/TV.*€ 199,00.*Soundbar.*€ 99,00/);
  // The second delete button belongs to the soundbar, the first to the TV.
  await page.getByRole('button', { name: 'Elimina dal carrello' }).nth(1).click();
  await press('Elimina');
  await until(() => expect(readPrices()[0]).toBe('€ 199,00'));
  expect(document.querySelector('.chip')).not.toBeNull();
});

test.each([
  ['', undefined],
  [', also by a lost answer', 'a lost answer'],
] as const)('who chooses from a bundle reads which line has taken it%s', async (_case, fault) => {
  await fillCart(tv, largeTv);
  openPage();
  const line = page.getByRole('listitem').filter({ hasText: '24 pollici' }).first();
  await line.getByRole('button', { name: /insieme conviene/ }).click();
  const choose = () =>
    line
      .getByRole('button', { name: /^Aggiungi .*Soundbar/ })
      .first()
      .click();
  const countChosen = () => cart.entries.map(entry => entry.listChosen().length);

  // Only requests with this path are hit, so the rest of the page goes on working.
  planFault(fault, '/entries');
  await choose();
  const title = cart.entries.last()!.product.get('title');
  // The choice was made in the first line, but the other TV has taken the soundbar, so the notice
  // names that one.
  await until(() => expect(notices).toEqual([`Prodotto aggiunto insieme a ${title}`]));
  planFault();
  expect(countChosen()).toEqual([0, 1]);

  // The same one again, for this line.
  await new Promise(resolve => setTimeout(resolve, 500)); // the guard against double taps
  await choose();
  await expect.element(line).toHaveTextContent('Insieme € 88,90');
  // Still the notice from before: this time the soundbar went to the line where it was chosen, so
  // there was nothing to tell.
  expect(notices).toHaveLength(1);
  expect(countChosen()).toEqual([1, 1]);

  // The last delete button within the line is that of the soundbar. Removing it must leave the one
  // of the other TV alone.
  await line.getByRole('button', { name: 'Elimina dal carrello' }).last().click();
  await press('Elimina');
  await until(() => expect(countChosen()).toEqual([0, 1]));
});

test('a promotion proposes products, and says when it has fired', async () => {
  await fillCart('VOL520110');
  openPage();
  // Cart lines are list items too and can contain the same text, so the last match is taken to get
  // the promotion itself.
  const promotion = page.getByRole('listitem').filter({ hasText: 'Memoria a metà prezzo' }).last();
  await expect.element(promotion).toHaveTextContent(/una memoria a metà prezzo/);
  await promotion.getByRole('button', { name: 'Aggiungi' }).first().click();
  await expect.element(promotion).toHaveTextContent(/paghi metà prezzo/);
  // The proposed product has become a line of its own.
  expect(cart.entries).toHaveLength(2);
});
