import { expect, test } from 'vitest';
import { context, env } from '#framework';
import { loadConfiguration } from '#shell';
import type { Cart } from '../../cart/models/Cart';
import { findOrderAction } from './orderActions';
import { PlaceOrder } from './PlaceOrder';
import type { PlaceOrderAttributes } from './PlaceOrderRecord';

loadConfiguration();
context.cache = new Map() as never;
/**
 * An order can't be made without a parent. This one finds no problem with the delivery, so the
 * expected messages come from the order alone.
 */
const parent = { getCode: () => 'C1', findDeliveryProblem() {} } as unknown as Cart;

/**
 * `isPickUpStore` is a field and not an attribute, so it is set once the order exists. Payment at
 * the desk needs it together with `inStorePay`, which is true by default.
 */
function createOrder(attributes: Partial<PlaceOrderAttributes> = {}, isPickUpStore = false) {
  return Object.assign(new PlaceOrder(attributes, { parent }), { isPickUpStore });
}

/**
 * Expected twice when both consents are missing, since it is reported for each of the two fields.
 */
const both = "È necessario accettare le condizioni generali di vendita e per l'installazione";

test.each<[string, Partial<PlaceOrderAttributes>, isPickUp: boolean, expected: string[]]>([
  [
    'nothing is chosen yet',
    { containsFGASProduct: true },
    false,
    ["Per poter procedere con l'acquisto devi selezionare un metodo di pagamento", both, both],
  ],
  [
    'only the installation is missing',
    { paymentModeCode: 'ApplePay', condition: true, containsFGASProduct: true },
    false,
    ["È necessario accettare le condizioni per l'installazione"],
  ],
  ['it is paid at the desk', { paymentModeCode: 'P', containsFGASProduct: true }, true, []],
  [
    'it is collected, but paid in the app',
    { paymentModeCode: 'ApplePay', inStorePay: false },
    true,
    ['È necessario accettare le condizioni generali di vendita'],
  ],
])('an order is checked when %s', (_case, attributes, isPickUp, expected) => {
  const order = createOrder(attributes, isPickUp);
  const problems = order.validate(order.attributes) ?? [];
  expect(problems.map(({ message }) => message)).toEqual(expected);
  // The same incomplete order passes here, because an action on an order that was already placed
  // skips the checks.
  expect(order.validate(order.attributes, { customAction: 'voidPaypal' })).toBeUndefined();
});

// The list of parameters becomes plain fields beside `postUrl`. Answers that can't be used do no
// harm: a text counts as an empty record, "abc" as 0 points, and JSON that breaks off as an empty
// object.
test.each<[customAction: string, answer: unknown, taken: object, flags?: object]>([
  [
    'place',
    { orderCode: '7', paymentData: { postUrl: 'u', parameters: [{ key: 'A', value: '1' }] } },
    { orderCode: '7', paymentData: { postUrl: 'u', A: '1' } },
  ],
  [
    'verify',
    { paypalVerifyResponse: { email: 'a' }, paymentId: '9' },
    { email: 'a', paymentId: '9' },
  ],
  ['verify', { paymentId: '9' }, {}],
  ['checkDeliveryPayment', { response: '1' }, {}, { checkDeliveryPayment: true }],
  ['checkDeliveryPayment', 'Internal error', {}, { checkDeliveryPayment: false }],
  ['maySpendLoyaltyPoints', { value: '12.5' }, { maxSpendLoyaltyPointsForCart: 12.5 }],
  ['maySpendLoyaltyPoints', { value: 'abc' }, { maxSpendLoyaltyPointsForCart: 0 }],
  ['verifyApplePay', { value: '{"a' }, { verifyApplePayData: {} }, { verifyApplePay: false }],
  ['unknown', { orderCode: '7' }, {}],
])('takes from the answer to "%s" what it needs', (customAction, answer, taken, flags = {}) => {
  const order = createOrder();
  // `parse` returns the attributes without setting them, but writes the flags on the order itself,
  // hence the two checks.
  expect(order.parse(answer, { customAction })).toEqual(taken);
  expect(order).toMatchObject(flags);
});

test('tells the payment gateway a payment by wallet to the cent', () => {
  const order = createOrder();
  expect(order.prepareDataForVerifyByAdyen()).toBeUndefined();
  const transaction = { currency: 'EUR', amount: 0.1, reference: '7', paymentData: 'adyenjs_1' };
  order.set({ AdyenTransaction: transaction });
  // 0.1 euros become "10" cents, as a string. The null leaves the merchant to the environment,
  // false leaves out the browser's data, and the start "adyen" of the payment data selects the
  // name `card.encrypted.json`.
  expect(order.prepareDataForVerifyByAdyen(null, false)).toEqual({
    amount: { currency: 'EUR', value: '10' },
    merchantAccount: env.ADYEN_MERCHANT_ACCOUNT,
    reference: '7',
    additionalData: { 'card.encrypted.json': 'adyenjs_1' },
  });
});

// A saved card is named only when the order is paid by card: "card-1" is dropped for the wallet,
// and null becomes undefined.
test.each([
  ['IngenicoCard', 'card-1', 'card-1'],
  ['IngenicoCard', null, undefined],
  ['ApplePay', 'card-1', undefined],
  ['ApplePay', '', ''],
])('an order paid with %s names the saved card %s as %s', (paymentModeCode, card, expected) => {
  const order = createOrder({ paymentModeCode, creditCardToken: card });
  expect(findOrderAction('place')!.createBody!(order)).toMatchObject({ creditCardToken: expected });
});
