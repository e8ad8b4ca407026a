/*
 * Checks what a tap on the cart button does and which texts it shows. The cart is a mock, and the
 * events of the bus and the view, like the vibration, go into one list, so that their order can be
 * compared too.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Context, context, pubsub } from '#framework';
import type { Cart } from '../features/cart/models/Cart';
import type { CartEntry } from '../features/cart/models/CartEntries';
import { BaseProduct } from '../features/catalogue/models/BaseProduct';
import { ButtonCartView, type ButtonCartViewOptions } from './ButtonCartView';

const product = new BaseProduct({ code: 'A1', title: 'Radio' });
const add = vi.fn<Cart['add']>();
const onTapAround = vi.fn();
let heard: unknown[];

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  heard = [];
  // These listeners look up the list when an event comes, so they fill the new array of each test.
  // Without the clean-up after each test, old listeners would write every event twice.
  pubsub.on('notify', (payload, options) => heard.push('notify', payload, options));
  pubsub.on('error', payload => heard.push('error', payload));
  const vibrate = () => heard.push('vibrate');
  Object.assign(context, { cart: { add }, vibrate } as object as Context);
  document.body.onclick = onTapAround;
});

afterEach(() => {
  pubsub.off();
  vi.useRealTimers();
});

function show(options: ButtonCartViewOptions = {}) {
  // The options come last, so a row of the table below can bring its own product. The "all"
  // listener is added after drawing, so only later events are recorded.
  const view = new ButtonCartView({ model: product, ...options });
  document.body.replaceChildren(view.el);
  view.renderNow();
  view.on('all', (name: string) => heard.push(name));
  return view.el;
}

test('hasty taps add one piece, and are none on what lies around the button', async () => {
  const button = show({ analyticsScreenName: 'home', clickable: false });
  add.mockResolvedValue({} as CartEntry);
  // The taps fall at 0, 400, 800 and 1400 ms, and only two additions result. A guard of 500 ms
  // counted from the last accepted tap would let three through.
  for (const pause of [0, 400, 400, 600]) {
    vi.advanceTimersByTime(pause);
    button.click();
  }
  await vi.advanceTimersToNextTimerAsync();
  // The button also passes an undefined itemListName, which toEqual ignores.
  const circumstances = { screenName: 'home', fromAR: false };
  expect(add.mock.calls).toEqual([
    [product, 1, circumstances],
    [product, 1, circumstances],
  ]);
  expect(onTapAround).not.toHaveBeenCalled();
  const success = ['add', 'notify', product, { clickable: false }, 'cart:add', 'vibrate'];
  expect(heard).toEqual([...success, ...success]);
});

test('a product that does not get into the cart', async () => {
  const failure = new Error('InsufficientStockError');
  add.mockRejectedValue(failure);
  show().click();
  await vi.advanceTimersToNextTimerAsync();
  // The error is reported first, and "add" follows although nothing was added. There is no notice,
  // no "cart:add" and no vibration.
  expect(heard).toEqual(['error', failure, 'add']);
});

test.each([
  ['a small one', {}, '', 'Aggiungi al carrello'],
  ['a small one with a label', { label: 'Compra' }, '', 'Compra'],
  ['a big one', { type: 'big', label: 'Compra' }, 'Compra', 'Compra'],
  [
    'for a pre-order',
    { type: 'big', label: 'Compra', model: new BaseProduct({ preOrder: true }) },
    'Prenotalo subito',
    'Prenotalo subito',
  ],
  [
    'for a pre-order that has ended',
    {
      type: 'big',
      label: 'Compra',
      model: new BaseProduct({ preOrder: true, preOrderUntil: '2020-01-01' }),
    },
    'Compra',
    'Compra',
  ],
] as const)('the text of the cart button: %s', (_case, options, text, name) => {
  const button = show(options);
  expect([button.textContent.trim(), button.ariaLabel]).toEqual([text, name]);
});
