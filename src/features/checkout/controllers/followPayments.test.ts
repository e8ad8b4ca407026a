/*
 * Tests how a payment whose outcome is unknown gets settled: when the shopper is told, what is
 * reported as a purchase and how often the server is asked. Each test leaves such a payment open
 * through orderInDoubt, then lets payOrder, the clock or another user change the situation before
 * checkPayments runs. The arrays told, purchases and sent gather what happened, so they are
 * emptied in place before the part that counts.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { context, pubsub } from '#framework';
import { payOrder } from '../../../../demo/orders/order';
import { planFault, sent, signIn } from '../../cart/models/shopFixture';
import { seeThrough } from '../models/openOrder';
import { findMadeOrder, openCheckout, type Road, told } from './checkoutFixture';
import { completeCheckout } from './completeCheckout';
import { checkPayments, followPayments } from './followPayments';

const purchases: unknown[] = [];
pubsub.on('analytics', (payload, name) => name === 'purchase' && purchases.push(payload));

beforeEach(() => {
  purchases.length = 0;
});

afterEach(() => {
  // Also runs after a failed test, so that neither a planned fault nor a faked clock reaches the
  // next one.
  planFault();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** Orders a television. The shop never hears that it should be paid, and the app can't know that. */
async function orderInDoubt(road: Road, request: string) {
  const page = await openCheckout(road);
  planFault('no connection', request);
  await completeCheckout(page);
  planFault();
  expect(told).toEqual([expect.stringContaining('non sappiamo ancora')]);
  told.length = 0;
  return findMadeOrder()!;
}

const passTime = (minutes: number) => vi.setSystemTime(Date.now() + minutes * 60_000);

test.each<[Road, string]>([
  ['IngenicoCard', '/authorize'],
  ['ApplePay', '/authorize/applepay'],
])('whoever has paid by %s reads so once the shop knows it', async (road, request) => {
  const order = await orderInDoubt(road, request);
  await checkPayments();
  expect([told, purchases]).toEqual([[], []]);
  payOrder(order);
  // The second call stops while the first is reading the receipt; the third finds the payment
  // already removed. So there is one message and one purchase.
  await Promise.all([checkPayments(), checkPayments()]);
  await checkPayments();
  expect(told).toEqual([
    `Il tuo ordine ${order.code} è confermato. Trovi il riepilogo fra i tuoi ordini.`,
  ]);
  expect(purchases).toMatchObject([
    { ecommerce: { purchase: { actionField: { id: order.code, affiliation: road } } } },
  ]);
});

test('an order that nobody has paid is called so after an hour, if the server says it', async () => {
  const { code } = await orderInDoubt('IngenicoCard', '/authorize');
  vi.useFakeTimers({ toFake: ['Date'] });
  passTime(59);
  await checkPayments();
  passTime(2);
  // At 61 minutes the hour is over, but without an answer the payment stays open.
  planFault('a broken server', '/orderConfirmation');
  await checkPayments();
  planFault();
  expect(told).toEqual([]);
  await checkPayments();
  await checkPayments();
  expect(told).toEqual([expect.stringContaining(`${code} non risulta pagato`)]);
  expect(purchases).toEqual([]);
});

test('whoever is just buying something else reads it afterwards: the receipt would take it away', async () => {
  payOrder(await orderInDoubt('IngenicoCard', '/authorize'));
  // While context.order is set, checkPayments neither tells nor closes anything, so the payment is
  // still listed for the next call.
  await seeThrough(await context.cart!.createOrder(), checkPayments);
  expect(told).toEqual([]);
  await checkPayments();
  expect(told).toEqual([expect.stringContaining('confermato')]);
});

test('nobody else hears of it on the same device', async () => {
  const order = await orderInDoubt('IngenicoCard', '/authorize');
  payOrder(order);
  const username = context.auth.userId!;
  context.auth.logout();
  await checkPayments();
  await signIn('luca+neighbour@example.com');
  // Drops the requests of signing in, so that any left would come from the check.
  sent.length = 0;
  await checkPayments();
  expect([told, sent]).toEqual([[], []]);
  await signIn(username);
  await checkPayments();
  expect(told).toEqual([expect.stringContaining('confermato')]);
});

test('the app asks by itself, more and more seldom, and never in the background', async () => {
  await orderInDoubt('IngenicoCard', '/authorize');
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] });
  followPayments();
  sent.length = 0;
  const nextFrame = () => new Promise(requestAnimationFrame);
  const countAfter = async (minutes: number) => {
    for (let half = 0; half < 2 * minutes; half += 1) {
      vi.advanceTimersByTime(30_000);
      // Frames stay real: the answer must arrive and set the next timer before the faked clock
      // moves on.
      do await nextFrame();
      while (context.network.exists('order'));
    }
    return sent.filter(request => request.includes('/orderConfirmation')).length;
  };
  expect(await countAfter(1)).toBeGreaterThan(0);
  const count = await countAfter(40);
  // Each pause is as long as the payment is old, so its age about doubles: checks near 0.5, 1, 2,
  // 4, 8, 16 and 32 minutes.
  expect(count).toBeGreaterThan(4);
  expect(count).toBeLessThan(9);
  // The timer still fires and sets itself again, but no request goes out.
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  expect(await countAfter(60)).toBe(count);
});
