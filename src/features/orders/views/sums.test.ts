/*
 * Checks that the amounts a shopper reads add up, from the cart to the invoice. Each case fills a
 * cart through requests to the demo shop, compares the rows of cart, checkout and wallet with the
 * expected total, then places and pays the order and does the same with receipt, order page and
 * parcels. At last one parcel is cancelled, and the papers have to add up to what remains. Amounts
 * are read from the drawn text and compared as whole cents, so fractions can't spoil a comparison.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type BaseView, call, context, PageView, State, ViewStack } from '#framework';
import type { WalletLine } from '#platform';
import { payOrder } from '../../../../demo/orders/order';
import { findOrder } from '../../../../demo/orders/orders';
import { shop } from '../../../../demo/server';
import { visit } from '../../../../demo/testShop';
import type { Cart } from '../../cart/models/Cart';
import { openCart } from '../../cart/models/loadCart';
import { beginRun, connectShop, signIn } from '../../cart/models/shopFixture';
import { CartEntryView } from '../../cart/views/CartEntryView';
import { CartSummaryView } from '../../cart/views/CartSummaryView';
import { StickyCartButtonView } from '../../cart/views/StickyCartButtonView';
import { ApplePay } from '../../checkout/models/ApplePay';
import { PlaceOrder } from '../../checkout/models/PlaceOrder';
import { CheckoutResumeView } from '../../checkout/views/CheckoutResumeView';
import { CheckoutZelvaroCardView } from '../../checkout/views/CheckoutZelvaroCardView';
import { Order } from '../models/Order';
import { OrderConsignmentEntryView } from './OrderConsignmentEntryView';
import { OrderDetailPage } from './OrderDetailPage';

// The README of the demo shop tells what these show.
const tv = 'NUB210154';
const soundbar = 'CAV220109'; // costs less with the TV
const printer = 'TIR140116';
const cartridges = 'QUA140229'; // a gift with the printer
const game = 'LUD530133';
const cheapGame = 'PIX530150';
const washer = 'LAV610161';

interface Purchase {
  products: Record<string, number>;
  /** For the first product. */
  services?: Record<string, number>;
  coupons?: string[];
  points?: number;
  /** The standard one, unless given. */
  delivery?: 'ConsegnaEspressa' | 'store';
}

const viewstack = new ViewStack();
const state = new State({ viewstack });
/**
 * Gives each case an address of its own, so that no cart or order of an earlier one is found
 * again.
 */
let shoppers = 0;

beforeAll(connectShop);

/** Lets somebody with 4750 points choose all this. */
async function choose({ products, services = {}, coupons = [], points, delivery }: Purchase) {
  shoppers += 1;
  const shopper = `giulia+sums${shoppers}@example.com`;
  localStorage.clear();
  context.auth?.logout({ silent: true });
  beginRun();
  await signIn(shopper);
  const cart = await openCart();
  await cart.beginAnew();

  const visitor = await visit(shopper);
  const ask = async (path: string, body?: object) => {
    const response = await visitor(`/users/current/${path}`, body);
    expect(response.ok, path).toBe(true);
    return response;
  };
  const send = async (path: string, body: object) =>
    (await ask(`carts/${cart.get('code')}/${path}`, body)).json();
  // One after the other, because the services below go to entry 0, which has to be the first
  // product of the purchase.
  for (const [code, qty] of Object.entries(products)) await send('entries', { code, qty });
  for (const [code, quantity] of Object.entries(services)) {
    await send('services', { code, quantity, entryNumber: 0 });
  }
  for (const voucher of coupons) await send('voucher/add', { voucher });
  if (points) await send('checkout/setloyaltypoints', { points });
  if (delivery === 'store') await send('changeDeliveryMode', { type: 'store' });
  else if (delivery) await send('changeHomeDeliveryType', { deliveryModeCode: delivery });
  // The requests went past the cart model, which has to read again what they changed.
  await cart.readAgain();
  return { shopper, cart, ask, send };
}

function show(view: BaseView) {
  view.renderNow();
  return view.el;
}

/** The last amount in it that isn't crossed out, in cents. */
function readAmount(element: Element) {
  // Works on a copy, since removing the old prices would otherwise change the view that is being
  // checked.
  const copy = element.cloneNode(true) as Element;
  for (const old of copy.querySelectorAll('s')) old.remove();
  // The greedy start skips to the last amount: "€ 10,00 € 1.234,50" gives "1.234,50", and without
  // its separators 123450 cents. Text without an amount counts as 0.
  const amount = copy.textContent.match(/.*€\s*(-?[\d.]+,\d\d)/s)?.[1] ?? '0';
  return Number(amount.replace(/[.,]/g, ''));
}

/** What these rows name together. Discounts count against the others. */
function addUp(view: Element, rows: string, getPieces: (row: Element) => number = () => 1) {
  return [...view.querySelectorAll(rows)].reduce((sum, row) => {
    // The words decide the sign, not the amount: "Sconto € 5,00" and "Sconto € -5,00" both take
    // off 500.
    const sign = /scont|punti/i.test(row.textContent) ? -1 : 1;
    return sum + sign * Math.abs(readAmount(row)) * getPieces(row);
  }, 0);
}

/**
 * The first run of digits, or 0 where the element or the digits are missing.
 */
function readNumber(view: Element, selector: string) {
  return Number(view.querySelector(selector)?.textContent.match(/\d+/)?.[0] ?? 0);
}

/** What the rows name is what stands as their sum, and as much as it should be. */
function expectSum(view: Element, rows: string, sum: string, expected: number) {
  // The sum goes through addUp too, so its selector must match a single element, or several sums
  // would be added together.
  expect([addUp(view, rows), addUp(view, sum)]).toEqual([expected, expected]);
}

/** What a line of the cart says that it costs, and saves. */
function readLine(line: Element) {
  // A row that names its own count, such as "× 2", is multiplied by that, the others by the given
  // pieces.
  const read = (rows: string, pieces = 1) =>
    addUp(line, rows, row => Number(row.textContent.match(/× (\d+)/)?.[1] ?? pieces));
  // Messages count only in a line with added prices; in others they add nothing to the sum.
  const saving = line.querySelector('.added-prices') ? addUp(line, '.message') : 0;
  const services = addUp(line, '.cart-entry-service', row => readNumber(row, '.quantity'));
  const prices = read('.price-block > .price', readNumber(line, 'output'));
  return prices + read('.added-prices > b') + services + saving;
}

async function checkCart(cart: Cart, total: number) {
  const options = { model: cart, collection: cart.entries, state };
  const lines = cart.entries.map(model => show(new CartEntryView({ model, cart, state })));
  const summary = show(new CartSummaryView(options));
  const bar = show(new StickyCartButtonView({ model: cart, field: 'subtotal' }));
  const checkout = show(new CartSummaryView({ ...options, type: 'checkout' }));
  const lastBar = show(new StickyCartButtonView({ model: cart, field: 'total' }));
  const model = context.user!.zelvaroCard;
  const club = show(new CheckoutZelvaroCardView({ model, cart, order: await cart.createOrder() }));

  // Prices come as fractions of euros, and a product such as 19.9 * 100 can miss the whole number
  // by a hair, hence the rounding.
  const [goods, delivery, points] = (['subTotal', 'deliveryCost', 'loyaltyDiscount'] as const).map(
    name => Math.round(cart.get(name).value * 100),
  ) as [number, number, number];
  // Tried again until it passes, so views that draw late get the time to.
  await vi.waitFor(() => {
    expect(lines.reduce((sum, line) => sum + readLine(line), 0)).toBe(goods);
    // The cart's own summary stops short of the delivery, while the checkout's adds it.
    expectSum(summary, '.amount, dl > div', '.total > .price', total - delivery);
    expectSum(checkout, '.amount, dl > div:not(:last-child)', 'dl > div:last-child', total);
    expect([bar, lastBar].map(readAmount)).toEqual([total - delivery, total]);
    expect(readAmount(club.querySelector('b')!)).toBe(points);
  });

  // The wallet's sheet leaves out the goods.
  const wallet = new ApplePay({ merchantIdentifier: 'shop' });
  const sheet = await call<WalletLine[]>(done => wallet.createSummaryFromCart(cart, done));
  // The sheet ends with the delivery and then the total, so from behind they come first and the
  // discounts are left over. With goods of 5000, delivery of 499 and a discount of 1000 the total
  // has to be 4499.
  const [sum, cost, ...discounts] = sheet!.map(({ amount }) => Math.round(amount * 100)).reverse();
  expect(discounts.reduce((rest, discount) => rest - discount, goods + cost!)).toBe(total);
  expect(sum).toBe(total);
}

function checkReceipt(orderData: object, total: number) {
  const model = new PlaceOrder({ orderData }, { parent: {} as Cart });
  const summary = show(new CheckoutResumeView({ model })).querySelector('.summary')!;
  expectSum(summary, 'li p:last-child, dl > div:not(:last-child)', 'dl > div:last-child', total);
}

/** The page of an order, and the parcels that can be cancelled or sent back. */
async function checkOrder(record: object, total: number) {
  const model = new Order(record, { parse: true });
  const ordersPageInstance = new PageView({ state });
  const page = show(new OrderDetailPage({ state, model, classTitle: '', ordersPageInstance }));
  // Pieces ordered less pieces cancelled: 3 with 1 cancelled count as 2. Without a cancelled mark,
  // readNumber gives 0 and all of them count.
  const countKept = (price: Element) => {
    const product = price.closest('.product')!;
    return readNumber(product, 'p:last-child') - readNumber(product, '.cancelled');
  };
  await vi.waitFor(() => {
    const lines = addUp(page, '.order-entry .price', countKept) + addUp(page, '.order-entry li');
    // The kept pieces and the list items of the entries have to make the first row of the costs.
    expect(lines).toBe(addUp(page, '.costs > div:first-child'));
    expectSum(page, 'p.card, .costs > div:not(.total)', '.costs > .total', total);
  });
  // Cancelled parcels are left out, as the total of the order no longer holds them.
  const parcels = model.consignments.filter(parcel => parcel.get('status') !== 'CANCELLED');
  const parts = parcels.map(parcel => {
    const part = show(new OrderConsignmentEntryView({ model: parcel, actionType: 'selfCancel' }));
    expect(addUp(part, 'dl > div:not(.total)')).toBe(addUp(part, '.total'));
    return addUp(part, '.total');
  });
  expect(parts.reduce((sum, part) => sum + part, 0)).toBe(total);
}

/** What a receipt or an invoice names, and its total. */
function readPaper(pdf: string) {
  const amounts = [...pdf.matchAll(/\(\\200 (-?[\d.]+,\d\d)\)/g)].map(([, amount]) =>
    Number(amount!.replace(/[.,]/g, '')),
  );
  // The tax stands last and the total before it. Tax isn't added to the rows, so it has to lie
  // within them: 1000, 250, 1250, 225 passes because 1000 + 250 makes 1250.
  const [tax, total, ...rows] = amounts.reverse();
  expect(tax).toBeGreaterThanOrEqual(0);
  expect(rows.reduce((sum, amount) => sum + amount, 0)).toBe(total);
  return total!;
}

// Totals are in cents and include the delivery: 1898 means 18,98 euros.
test.each<[string, Purchase, total: number]>([
  ['services', { products: { [tv]: 2, [game]: 1 }, services: { GAR3: 2, INSTALLA: 1 } }, 52687],
  ['a product of a bundle', { products: { [tv]: 1, [soundbar]: 1 } }, 26300],
  ['bundles with some of the pieces', { products: { [tv]: 3, [soundbar]: 2 } }, 73000],
  ['more of a product than its bundle takes', { products: { [tv]: 1, [soundbar]: 3 } }, 46100],
  ['a gift', { products: { [printer]: 2, [cartridges]: 1 } }, 19498],
  ['three games for two', { products: { [game]: 1, [cheapGame]: 2 } }, 5298],
  ['coupons', { products: { [tv]: 1, [game]: 1 }, coupons: ['BENVENUTO10', 'VENTI'] }, 19369],
  ['points and a delivery', { products: { [game]: 1 }, points: 1000 }, 1898],
  ['an express delivery', { products: { [tv]: 1 }, delivery: 'ConsegnaEspressa' }, 19900],
  ['a store', { products: { [tv]: 1, [game]: 1 }, delivery: 'store' }, 23799],
  [
    'all at once',
    {
      products: { [tv]: 2, [soundbar]: 1, [washer]: 2, [game]: 3 },
      services: { GAR3: 1, INSTALLA: 2 },
      coupons: ['BENVENUTO10', 'VENTI'],
      points: 4600,
    },
    139337,
  ],
])('all that is named makes the sum: %s', async (_case, purchase, total) => {
  const { shopper, cart, ask, send } = await choose(purchase);
  await checkCart(cart, total);

  const form = { condition: true, paymentModeCode: 'IngenicoCard', returnUrl: location.href };
  const { orderCode: code } = await send('checkout/placeorder', form);
  // Pays in the demo shop directly, since no payment page is visited here.
  payOrder(findOrder(shopper, code)!);
  const readOrder = async () => (await ask(`orders/${code}?selfCancel=true`)).json();
  const { orderData } = await (await ask(`orders/${code}/orderConfirmation`)).json();
  checkReceipt(orderData, total);
  await checkOrder(await readOrder(), total);

  // Only the first parcel is cancelled, so an order may keep a rest or, with a single parcel, come
  // down to 0.
  const [parcel] = findOrder(shopper, code)!.parcels;
  const consignments = [{ number: parcel!.sequence, cancelReason: '200' }];
  await ask('orders/selfcancel', { orderCode: code, consignments });
  const body = JSON.stringify({ shopper, code, hours: 60 });
  await shop.request('/demo/orders', { method: 'POST', body });
  const record = await readOrder();
  const rest = Math.round(record.order.totalPrice.value * 100);
  // A cancellation without effect would leave the total as it was.
  expect(rest).toBeLessThan(total);
  if (rest > 0) await checkOrder(record, rest); // otherwise there is no sum
  const papers = record.orderInvoices.map(async (_number: string, index: number) =>
    readPaper(await (await ask(`orders/${code}/invoice/${index}`)).text()),
  );
  const sums: number[] = await Promise.all(papers);
  // Holds for a rest of 0 as well: then the papers must cancel each other out, or there must be
  // none.
  expect(sums.reduce((sum, amount) => sum + amount, 0)).toBe(rest);
});
