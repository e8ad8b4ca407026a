/*
 * Drives the payment section in a browser page, with a signed-in shopper, a cart and an order from
 * the shop fixture. The setup ends once the section has chosen card-1 by itself, so the tests
 * start from that choice. They then tap tiles, change the order or edit the saved cards, and read
 * the outcome from the order's payment code and token as well as from the page.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { context, pubsub, State, ViewStack } from '#framework';
import { openCart } from '../../cart/models/loadCart';
import { beginRun, connectShop, planFault, sent, signIn } from '../../cart/models/shopFixture';
import type { PlaceOrder } from '../models/PlaceOrder';
import { CheckoutPaymentMethodsView } from './CheckoutPaymentMethodsView';

connectShop();

let order: PlaceOrder;
let section: CheckoutPaymentMethodsView;
/**
 * Goes up with every test, so the shoppers are giulia+methods0, giulia+methods1 and so on, and no
 * two tests of a run share an account.
 */
let shoppersCount = 0;

beforeEach(async () => {
  localStorage.clear();
  context.auth?.logout({ silent: true });
  beginRun();
  await signIn(`giulia+methods${shoppersCount++}@example.com`);
  const cart = await openCart();
  order = await cart.createOrder();
  await cart.prepareOrder(order);
  const viewstack = new ViewStack({ className: 'viewstack' });
  viewstack.el.style.height = '800px';
  context.viewstack = new ViewStack();
  const state = new State({ viewstack });
  section = new CheckoutPaymentMethodsView({
    state,
    model: order,
    collection: cart.paymentMethods,
  });
  document.body.replaceChildren(section.render().el, viewstack.el, context.viewstack.el);
  await vi.waitFor(() => expect(getChoice()).toEqual(['IngenicoCard', 'card-1']));
});

afterEach(() => {
  planFault();
  section.destroy();
});

function getChoice() {
  return [order.get('paymentModeCode'), order.get('creditCardToken')];
}

const tile = (name: string) => page.getByRole('radio', { name });
/**
 * The element's own click runs its listeners before it returns, so the order can be read on the
 * next line without waiting.
 */
const tap = (name: string) => (tile(name).element() as HTMLElement).click();
const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();

test('the shopper chooses a card or another way, and what is expired stays unchosen', async () => {
  const onChange = vi.fn();
  section.on('paymentMethodChange', onChange);
  // American Express has expired: its tap leaves the PayPal choice of the row before, yet the
  // event still fires with the card code. That is why four taps give four calls though the third
  // changes nothing.
  for (const [name, mode, token] of [
    ['Mastercard', 'IngenicoCard', 'card-2'],
    ['PayPal', 'IngenicoPaypal', null],
    ['American Express', 'IngenicoPaypal', null],
    ['Carta di credito', 'IngenicoCard', null],
  ] as const) {
    tap(name);
    expect(getChoice()).toEqual([mode, token]);
  }
  expect(onChange.mock.calls.flat()).toEqual([
    'IngenicoCard',
    'IngenicoPaypal',
    'IngenicoCard',
    'IngenicoCard',
  ]);
  await expect.element(tile('Carta di credito')).toBeChecked();
  await expect.element(tile('Visa')).not.toBeChecked();

  // Whatever else changes, the choice stays.
  section.render();
  await new Promise(requestAnimationFrame);
  expect(getChoice()).toEqual(['IngenicoCard', null]);
});

test('at the desk of the store there is nothing to choose, and online the card is back', async () => {
  const cart = order.parent;
  cart.paymentMethods.add({ code: 'PagamentoCassa', type: 'PagamentoCassa' });
  cart.set({ deliveryMode: { code: 'RitiroInNegozio', group: 'STORE' } });
  // At this change the section finds that its visibility no longer fits the order, so it renders,
  // hides and picks the desk without being asked to.
  order.set({ inStorePay: true, webStorePay: false });
  await vi.waitFor(() => expect(section.el.hidden).toBe(true));
  expect(getChoice()).toEqual(['PagamentoCassa', null]);

  order.set({ inStorePay: false, webStorePay: true });
  section.render();
  await vi.waitFor(() => expect(getChoice()).toEqual(['IngenicoCard', 'card-1']));
  expect(section.el.hidden).toBe(false);
  expect(document.body).not.toHaveTextContent('Pagamento in negozio');
});

test('an order without a way to pay says so until there is one', async () => {
  section.clearPaymentMethod();
  // With the code gone, validation reports the payment field and the section shows its message;
  // the tap on Klarna takes it away.
  order.isValid();
  await expect.element(page.getByRole('alert')).toHaveTextContent('selezionare un metodo');
  tap('Klarna');
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
});

test('the choice follows the favourite card, and a deleted card is not chosen any more', async () => {
  const onError = vi.fn();
  pubsub.once('error', onError);
  section.onEdit();
  // A list draws the rows that it has room for.
  document.querySelector<HTMLElement>('.payment-methods-page')!.style.height = '800px';
  await expect.element(page.getByRole('article').nth(2)).toBeInTheDocument();

  planFault('a broken server', sent.length);
  await press('Imposta preferita');
  await vi.waitFor(() => expect(onError).toHaveBeenCalledOnce());
  // A favourite that the server refused must not move the choice.
  expect(getChoice()).toEqual(['IngenicoCard', 'card-1']);

  planFault();
  await new Promise(resolve => setTimeout(resolve, 500)); // a quicker tap would be a nervous one
  await press('Imposta preferita');
  await vi.waitFor(() => expect(getChoice()).toEqual(['IngenicoCard', 'card-2']));
  const favourites = page.getByRole('button', { name: 'Carta preferita' });
  await vi.waitFor(() => expect(favourites.elements()).toHaveLength(1));

  // Mastercard is now both the favourite and the choice. Deleting it leaves two cards and no
  // favourite, so nothing is chosen in its place.
  await press('Elimina Mastercard');
  await press(/^Elimina$/);
  await vi.waitFor(() => expect(getChoice()).toEqual([null, null]));
  expect(section.collection.getTokensCount()).toBe(2);
});
