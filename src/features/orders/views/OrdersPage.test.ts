/*
 * Runs the list of orders in a real browser while its requests are held back, so that each test
 * decides when and how the server answers. Opening the page in beforeEach already sends a first
 * request, which is why the tests begin by taking one. Between a request and its answer they can
 * look at what the shopper sees while waiting. The order of take() calls has to match the order in
 * which the pages send their requests.
 */
import { subDays } from 'date-fns';
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Cache, type Context, context, env, Network, PageView, State, ViewStack } from '#framework';
import { loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import type { HybrisAuth } from '../../account/models/HybrisAuth';
import { forgetOrders } from '../../account/models/loadUser';
import { User } from '../../account/models/User';
import type { OrderAttributes } from '../models/Order';
import { OrdersPage } from './OrdersPage';

const requests = holdRequests();
/**
 * Polls until a request is there and removes the oldest one, so each call yields the next request.
 */
const take = () => vi.waitUntil(() => requests.shift());
const emptyText = page.getByText('Il riepilogo dei tuoi ordini è vuoto');
let viewstack: ViewStack;
let state: State;

beforeEach(() => {
  loadConfiguration();
  env.AR_STATIC_MODELS = {};
  // The array is shared by all tests, so requests left over from the one before must not be taken
  // for new ones.
  requests.length = 0;
  // A new cache and a new user for each test, so no orders are known at the start.
  Object.assign(context, {
    auth: { isLoggedIn: () => true, userId: 'eva@example.com' } as HybrisAuth,
    cache: new Cache(),
    network: new Network({} as Context),
    user: new User({ uid: 'eva@example.com' }),
  });
  viewstack = new ViewStack({ className: 'viewstack' });
  // Without a fixed height the list would have no reason to scroll, and the test about keeping its
  // place depends on that.
  viewstack.el.style.height = '800px';
  document.body.replaceChildren(viewstack.el);
  state = new State({ viewstack });
  openPage();
});

/**
 * A second call opens another page on the same collection, which by then holds known orders. The
 * element is returned so that a test can search this page alone: the earlier one is still in the
 * stack.
 */
function openPage() {
  const orders = new OrdersPage({ state, collection: context.user!.orders, animated: false });
  viewstack.pushView(orders);
  return orders.el;
}

test('what could not be read is read again by a tap', async () => {
  (await take()).answer({}, 500);
  const retry = page.getByRole('button', { name: 'Riprova' });
  await retry.click();
  // The second request has no answer yet. A list that wasn't read must not pass for an empty one.
  await expect.element(emptyText).not.toBeInTheDocument();
  (await take()).answer({ orders: [] });
  await expect.element(emptyText).toBeVisible();
  await expect.element(retry).not.toBeInTheDocument();
});

test('known orders that could not be read again are said to be old until they are read', async () => {
  const known = { code: '17', customerStatusDisplay: 'Confermato' };
  (await take()).answer({ orders: [known] });
  await expect.element(page.getByText('Confermato')).toBeVisible();
  const list = openPage();
  (await take()).answer({}, 500);
  // The text is looked for in the second page's element, as the first page lists the same order.
  await vi.waitFor(() => expect(list.textContent).toContain('può essere cambiato'));
  expect(list.textContent).toContain('Confermato');
  await page.getByRole('button', { name: 'Riprova' }).click();
  (await take()).answer({ orders: [{ ...known, customerStatusDisplay: 'Spedito' }] });
  await vi.waitFor(() => expect(list.textContent).toContain('Spedito'));
  await vi.waitFor(() => expect(list.textContent).not.toContain('può essere cambiato'));
});

test('orders that were made in another tab are there when the shopper comes back to the list', async () => {
  (await take()).answer({ orders: [{ code: '17' }] });
  // This local page hides the imported one, so the test reads text from the viewstack's element.
  const page = new PageView({ state, animated: false });
  viewstack.pushView(page);
  state.trigger('reopened');
  // While another page covers the list, coming back to the app sends nothing. The reading starts
  // when that page is popped.
  expect(requests).toEqual([]);
  viewstack.popView(page);
  (await take()).answer({ orders: [{ code: '18' }, { code: '17' }] });
  await vi.waitFor(() => expect(viewstack.el.textContent).toContain('18'));
});

test('once an order has changed, nothing shows before all are read again', async () => {
  (await take()).answer({ orders: [{ code: '17', customerStatusDisplay: 'Confermato' }] });
  await expect.element(page.getByText('Confermato')).toBeVisible();
  forgetOrders();
  await expect.element(page.getByText('Confermato')).not.toBeInTheDocument();
  state.trigger('reopened');
  const request = await take();
  // The request is out but not answered: the old row is gone, and the list must not claim that
  // nothing was ordered.
  await expect.element(emptyText).not.toBeInTheDocument();
  request.answer({ orders: [{ code: '17', customerStatusDisplay: 'Annullato' }] });
  await expect.element(page.getByText('Annullato')).toBeVisible();
});

test('known orders show at once, and keep their place when a newer one comes', async () => {
  const orders = Array.from({ length: 20 }, (_, index) => ({ code: `A${index}` }));
  (await take()).answer({ orders });
  await expect.element(page.getByText('A19')).toBeInTheDocument();
  const list = openPage();
  // Searches by part of the text, so the code must be unique in that sense: 'A1' would also find
  // A10 to A19, while 'A9' finds one row.
  const findRow = (code: string) =>
    [...list.querySelectorAll('li')].find(row => row.textContent.includes(code))!;
  await vi.waitFor(() => expect(findRow('A19')).toBeDefined());
  // The place is kept only when the page is scrolled; at the very top a new order would push the
  // rows down.
  list.scrollTop = 700;
  const row = findRow('A9');
  const { top } = row.getBoundingClientRect();
  (await take()).answer({ orders: [{ code: 'NEW' }, ...orders] });
  await vi.waitFor(() => expect(findRow('NEW')).toBeDefined());
  // It must be the same element and not an equal one: rows are moved, not built again.
  expect(findRow('A9')).toBe(row);
  // With 0 digits the two positions may differ by less than half a pixel.
  expect(row.getBoundingClientRect().top).toBeCloseTo(top, 0);
});

/**
 * Counted back from the present, because the time an order may wait in the store runs up to now.
 */
const daysAgo = (days: number) => subDays(new Date(), days).toISOString();
/**
 * An order that can be brought to the car. One case below adds a bookingLink to it, and then the
 * server's own text wins.
 */
const waiting: Partial<OrderAttributes> = {
  customerStatus: 'READY_FOR_PICKUP',
  deliveryMode: { code: 'RitiroInNegozio' },
  deliveryStore: { features: [{ key: 'ClickAndDrive' }] },
  paymentMode: { code: 'IngenicoCard' },
};

// The last value is the text expected in the mark, and null means that there must be no mark. The
// cases of 9 and 11 days lie on either side of the time limit.
test.each<[string, Partial<OrderAttributes>, string | null]>([
  ['on its way', { customerStatusDisplay: 'Spedito' }, 'Spedito'],
  ['without a text', {}, null],
  [
    'that waits in the store',
    { customerStatusDisplay: 'In negozio', status: 'SHIPPED_TO_STORE', created: daysAgo(9) },
    'In negozio',
  ],
  [
    'that waits there for too long',
    { customerStatusDisplay: 'In negozio', status: 'SHIPPED_TO_STORE', created: daysAgo(11) },
    null,
  ],
  ['that can be brought to the car', waiting, 'Disponibile con Pickovia'],
  [
    'whose collection can be booked',
    { ...waiting, bookingLink: 'https://book', customerStatusDisplay: 'Pronto' },
    'Pronto',
  ],
])('an order %s is marked so', async (_case, record, text) => {
  (await take()).answer({ orders: [{ code: '17', ...record }] });
  // Waits for the row first, since querySelector below looks just once.
  await expect.element(page.getByText('17')).toBeVisible();
  expect(viewstack.el.querySelector('.order-status')?.textContent.trim() ?? null).toBe(text);
});

test('a tap opens the order, which shows its products once they are read', async () => {
  const order = {
    code: '17',
    placed: '2026-12-24T09:00:00',
    orderInvoices: ['F1', 'F2'],
    productImages: ['/1.png', '/2.png', '/3.png', '/4.png'],
  };
  (await take()).answer({ orders: [order] });
  await expect.element(page.getByText('Fattura n. F2')).toBeVisible();
  expect(viewstack.el.querySelectorAll('img')).toHaveLength(3);
  // Two quick taps have to open one page, so the stack holds two: the list and the order.
  await page.getByText('17').dblClick();
  expect(viewstack.size()).toBe(2);

  const entry = { entryNumber: 0, quantity: 3, product: { code: '700', title: 'Radio' } };
  // Two of the three radios are cancelled. The other cancelled consignment names no product, so
  // its quantity of 1 must not be added: the page says 2 of 3.
  const cancelled = { quantity: 2, orderEntry: { product: { code: '700' } } };
  (await take()).answer({
    ...order,
    subTotal: { value: 90 },
    total: { value: 90 },
    deliveryMode: { code: 'ConsegnaBase', title: 'Consegna a domicilio' },
    deliveryCost: { value: 0 },
    entries: [entry, { ...entry, entryNumber: 1, product: { code: '800', title: 'TV' } }],
    consignments: [
      { code: 'c1', status: 'CANCELLED', entries: [cancelled] },
      { code: 'c2', status: 'CANCELLED', entries: [{ quantity: 1, orderEntry: {} }] },
    ],
    deliveryAddress: null,
    loyaltyDiscount: null,
  });
  // Opening the order sends a second request, for tracking. Its one record names product 700, so
  // of the two products a single one gets a tracking bar.
  (await take()).answer({ trackingOrderList: [{ data: [{ id: 1, codice_art: '700' }] }] });
  await expect.element(page.getByRole('heading', { name: 'Radio' })).toBeVisible();
  await expect.element(page.getByText('Prodotti annullati: 2 di 3')).toBeVisible();
  await expect.element(page.getByText('Ordine del 24/12/2026')).toBeVisible();
  // A cost of 0 is a value to show, not a missing one.
  await expect.element(page.getByText('Spese di spedizione€ 0,00')).toBeVisible();
  await expect.element(page.getByRole('button', { name: 'Annulla' })).not.toBeInTheDocument();
  expect(viewstack.el.querySelectorAll('.consignment-tracking-bar')).toHaveLength(1);
  await page.getByRole('button', { name: 'Prodotto successivo' }).click();
  await expect.element(page.getByText('2/2')).toBeVisible();
});
