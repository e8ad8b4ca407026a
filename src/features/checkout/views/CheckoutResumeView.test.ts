/*
 * Checks the summary of a placed order in a browser: which texts appear for different kinds of
 * order, what remains of the server's HTML, and where closing leads. A shared order is varied by
 * spreading it, and a helper builds the model with an empty object for its cart. The last test
 * opens the modal on a view stack and records the calls on the tabs.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { context, ViewStack } from '#framework';
import { loadConfiguration } from '#shell';
import type { Cart } from '../../cart/models/Cart';
import { PlaceOrder } from '../models/PlaceOrder';
import type { OrderData, PlaceOrderAttributes } from '../models/PlaceOrderRecord';
import { CheckoutResumeModalView } from './CheckoutResumeModalView';
import { CheckoutResumeView } from './CheckoutResumeView';

loadConfiguration();
context.cache = new Map() as never;

const euros = (value: number) => ({ value, currencyIso: 'EUR' }) as OrderData['totalPrice'];

/**
 * Two entries of one product, with quantities 1 and 2, so the summary has to merge them: one list
 * item, quantity 3 and services of 10 + 10 = 20 euros. The services price counts per entry;
 * multiplied by quantity it would come to 30.
 */
const order: OrderData = {
  code: '2000017',
  created: '2027-03-05T10:00:00Z',
  user: { name: 'Ada Neri', uid: 'ada@example.com' },
  deliveryMode: { code: 'ConsegnaBase' },
  deliveryAddress: {
    firstName: 'Ada',
    lastName: 'Neri',
    line1: 'Via Roma',
    line2: '5',
    postalCode: '40121',
    town: 'Bologna',
    district: 'BO',
  },
  paymentAddress: { company: 'Studio Neri' },
  entries: [1, 2].map(quantity => ({
    product: { code: 'TV1', title: 'Televisore' },
    quantity,
    totalServicesPrice: euros(10),
  })),
  totalPrice: euros(419.9),
};

/**
 * The rest is spread after the defaults and can replace them. An undefined orderData stands for an
 * order that the server has told nothing about.
 */
function createOrder(orderData: OrderData | undefined, rest: Partial<PlaceOrderAttributes> = {}) {
  const attributes = { paymentModeCode: 'IngenicoToken', thankYouPageSubject: 'Fatto', ...rest };
  const parent = {} as Cart;
  return new PlaceOrder({ ...attributes, orderData }, { parent });
}

async function show(orderData?: OrderData, rest?: Partial<PlaceOrderAttributes>) {
  const view = new CheckoutResumeView({ model: createOrder(orderData, rest) });
  document.body.replaceChildren(view.render().el);
  // Either thanks will do: the usual subject "Fatto", or the preorder sentence that takes its
  // place.
  await expect.element(page.getByText(/Fatto|preorder/)).toBeInTheDocument();
  return view.el;
}

const store = { code: '7', description: 'Zelvaro Bologna' } as OrderData['deliveryStore'];

test.each<[string, OrderData | undefined, shown: string[], hidden: string[]]>([
  [
    'goes home',
    order,
    [
      '2000017',
      '5 marzo 2027',
      'Consegna presso',
      'Ada Neri',
      'Via Roma, 5',
      'Quantità 3',
      'servizi aggiuntivi € 20,00',
      'Spese di spedizione € 0,00',
      'Carta di Credito',
      'Fatturato a Studio Neri',
    ],
    ['Sconti', 'punti'],
  ],
  [
    'waits in a store, with a digital receipt',
    {
      ...order,
      deliveryMode: { code: 'RitiroInNegozio' },
      deliveryStore: store,
      digitalReceipt: true,
    },
    ['Ritiro presso Zelvaro Bologna', 'Attendi la mail'],
    ['Fatturato a', 'scritto dal server'],
  ],
  [
    'only comes out later',
    { ...order, onlyPreorderEntries: true, orderDiscounts: euros(5) },
    ['Il tuo preorder è stato completato', 'sarà spedito', 'Sconti € 5,00'],
    ['Fatto'],
  ],
  ['is not told', undefined, ['Fatto'], ['NUMERO ORDINE', 'Totale']],
])('an order that %s', async (_case, orderData, shown, hidden) => {
  // Every case gets the server's email text, and the one with a digital receipt must show its own
  // sentence instead.
  const el = await show(orderData, { thankYouPageEmailText: 'scritto dal server' });
  await vi.waitFor(() => {
    // Line breaks and indentation from the templates could split the expected phrases, so a run of
    // white space, no-break spaces included, becomes one plain space.
    const text = el.textContent.replace(/\s+/g, ' ');
    for (const part of shown) expect(text).toContain(part);
    for (const part of hidden) expect(text).not.toContain(part);
  });
  expect(el.querySelectorAll('li')).toHaveLength(orderData ? 1 : 0);
});

test("the server's thanks keep their links and nothing that runs", async () => {
  const thankYouPageText =
    '<p>Leggi le <a href="#" class="js-general-condition-ty" onclick="run()">condizioni</a><img src="x" onerror="run()"></p>';
  const el = await show(order, { thankYouPageText });
  await expect.element(page.getByRole('link', { name: 'condizioni' })).toBeInTheDocument();
  expect(el.querySelector('.text')!.innerHTML).not.toMatch(/run\(\)|<img/);
});

test.each([
  [
    'its button',
    () => page.getByRole('button', { name: 'Continua con i tuoi acquisti' }).first().click(),
  ],
  ['the back key', () => context.viewstack.popView({ animated: true })],
])('whoever closes it by %s goes on shopping from the home page', async (_way, close) => {
  const opened: string[] = [];
  const clearChildViews = (tab: string) => void opened.push(`clear ${tab}`);
  const navigate = (tab: string) => void opened.push(tab);
  // Set anew for each way of closing: the tabs write into opened, so the order of the calls can be
  // compared, and the new stack holds just the modal.
  Object.assign(context, { tabs: { clearChildViews, navigate }, viewstack: new ViewStack() });
  document.body.replaceChildren(context.viewstack.el);
  context.viewstack.el.style.height = '800px';
  context.viewstack.pushView(new CheckoutResumeModalView({ model: createOrder(order) }));
  await close();
  // Both ways must lead home exactly once; a second run would list the three calls twice.
  expect(opened).toEqual(['clear home', 'clear search', 'home']);
  expect(context.viewstack.size()).toBe(0);
});
