/*
 * Runs payWithPayPal against a fake payment service and a fake server, and checks both the answer
 * and the order of the steps. The fakes and the mocked question push what they were asked into the
 * shared list of steps, which is emptied before each test. The service has to be installed before
 * pay is called, because payWithPayPal looks it up in the context when it starts.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Cache, context, Model } from '#framework';
import { ConfirmDeleteCommonModal, loadConfiguration } from '#shell';
import { type PayPalOptions, payWithPayPal } from './paypal';

/** What was paid, asked and reverted, in this order. */
let steps: unknown[];

beforeEach(() => {
  loadConfiguration();
  context.cache = new Cache();
  steps = [];
});

/** The service refuses the payment as often as told. */
function installPayPal(refusals: number) {
  context.paypal = {
    authorizePay({ items, subtotal, total }, callback) {
      steps.push(['pay', items[0]!.price, subtotal, total]);
      // With 1 the first call leaves 0 and is refused, the second leaves -1 and is approved.
      refusals -= 1;
      if (refusals >= 0) callback(new Error('refused'));
      else callback(null, { response: { id: 'PAY-1' } });
    },
  };
}

function pay(options: PayPalOptions = {}) {
  const cart = new Model({ totalPrice: { value: 0 } });
  const order = new Model({ orderCode: '17' });
  // Stands in for the request behind save and reports a failure, so the tests that still get their
  // answer after revertCart also show that a failed revert holds nothing up.
  order.sync = (_method, _order, options) => {
    steps.push(options.customAction);
    options.error();
    return {} as JQueryXHR;
  };
  return new Promise(resolve =>
    payWithPayPal(cart, order, options, (error, paymentId) => resolve(error?.message ?? paymentId)),
  );
}

/**
 * The cart's total is 0, for which payWithPayPal asks 0.01 as price, subtotal and total.
 */
const payment = ['pay', 0.01, 0.01, 0.01];

test.each([
  ['approved', 0, {}, [payment], 'PAY-1'],
  ['refused', 1, {}, [payment, 'revertCart'], 'Pagamento annullato'],
  ['refused, for another one', 1, { changePayment: true }, [payment, 'revertCart'], null],
])('a payment of nothing that is %s', async (_case, refusals, options, expected, answer) => {
  installPayPal(refusals);
  expect(await pay(options)).toBe(answer);
  expect(steps).toEqual(expected);
});

test.each([
  ['tries again', true, [payment, 'ask', payment], 'PAY-1'],
  ['gives up', false, [payment, 'ask', 'revertCart'], null],
])('a shopper who %s after a refusal', async (_case, isConfirmed, expected, answer) => {
  vi.spyOn(ConfirmDeleteCommonModal, 'show').mockImplementation((...args: unknown[]) => {
    steps.push('ask');
    (args[1] as (error: null, isConfirmed: boolean) => void)(null, isConfirmed);
  });
  installPayPal(1);
  expect(await pay({ tryAgain: true })).toBe(answer);
  expect(steps).toEqual(expected);
});

test('without the service the order becomes a cart again', async () => {
  delete context.paypal;
  expect(await pay()).toBe('Il pagamento non è andato a buon fine');
  expect(steps).toEqual(['revertCart']);
});
