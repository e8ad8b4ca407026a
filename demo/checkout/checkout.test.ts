/*
 * Plays whole purchases against the demo shop and checks what becomes of the order, the cart and
 * the money. In most tests buy fills a cart and orders it, pay goes through the provider's page,
 * and the proof it brings back is sent to the shop to authorise the payment. The server keeps its
 * state between requests, so the tests use shoppers of their own, such as giulia+hosted, to keep
 * carts, cards and coupons apart. Some also read the orders directly through findOrder.
 */
import { expect, test } from 'vitest';
import type { CartRecord } from '../../src/features/cart/models/CartRecord';
import type { StoreRecord } from '../../src/features/stores/models/Store';
import { payOrder } from '../orders/order.ts';
import { findOrder } from '../orders/orders.ts';
import { writePaper } from '../orders/papers.ts';
import { shop } from '../server.ts';
import { visit } from '../testShop.ts';

const tv = 'NUB210154';
/**
 * Ordering this one takes a consent of its own, acceptFGAS, besides the general conditions.
 */
const airConditioner = 'VEN730325';
const returnUrl = 'http://localhost/ingenico/hosted';

/** Fills a cart and orders it. */
async function buy(shopper: string, form: object, product = tv) {
  const ask = await visit(shopper);
  // The body is read whatever the status, so a test can look at the errors of a refusal.
  const send = async (path: string, body?: object) =>
    (await ask(`/users/${shopper}/${path}`, body)).json();
  const { code }: CartRecord = await send('carts', {});
  await send(`carts/${code}/entries`, { code: product, qty: 1 });
  // A function, so that a test can order the same cart again. The form is spread last and can
  // override the condition, as one of the refused orders does.
  const order = () =>
    send(`carts/${code}/checkout/placeorder`, { condition: true, returnUrl, ...form });
  const answer = await order();
  const { orderCode, paymentData } = answer;
  // Without arguments it gives back the cart of this purchase. The query can name an order, and
  // the second argument another cart to receive its content.
  const revert = (query = '', cart = code) =>
    send(`carts/${cart}/checkout/revertcart${query}`, { any: 'thing' });
  return { send, code, answer, orderCode, paymentData, order, revert };
}

/** Sends one form after the other on the provider's page, and gives what it tells the shop. */
async function pay(address: string, steps: Record<string, string>[]) {
  let location = '';
  for (const fields of steps) {
    const response = await shop.request(address, {
      method: 'POST',
      body: new URLSearchParams(fields),
    });
    // A step that does not redirect clears the address, so only the last step decides where the
    // shopper ends up.
    location = response.headers.get('Location') ?? '';
  }
  // Undefined means that the steps ran out before the provider sent the shopper back to the shop.
  if (!location.startsWith(returnUrl)) return undefined;
  const query = new URL(location).searchParams;
  // The provider writes RETURNMAC in capitals, while the routes of the shop are sent returnMac.
  return { hostedCheckoutId: query.get('hostedCheckoutId'), returnMac: query.get('RETURNMAC') };
}

/**
 * The number decides what happens on the provider's page: the one ending in 2228 pays at once,
 * 3331 asks for a code, 4446 has no money, and 6664 is refused in the end.
 */
const card = (number: string) => ({ number, expiration: '12/39', cvc: '123', owner: 'Ada Neri' });
/**
 * Leads back to the shop after a failure that keeps the shopper on the provider's page. The card
 * that is refused in the end needs no such step.
 */
const leave = { action: 'return' };
const [cardMode, paypalMode, instalmentsMode] = [
  'IngenicoCard',
  'IngenicoPaypal',
  'IngenicoKlarna',
].map(paymentModeCode => ({ paymentModeCode }));

// The last column is "paid" or the type of the error that the shop gives on authorising.
test.each<[how: string, form: object, steps: Record<string, string>[], ends: string]>([
  ['a new card', cardMode!, [card('4123 0000 1111 2228')], 'paid'],
  [
    'a card whose bank asks for a code',
    cardMode!,
    [card('5100 0000 2222 3331'), { code: '111111' }, { code: '123456' }],
    'paid',
  ],
  ['a saved card', { ...cardMode, creditCardToken: 'card-1' }, [{ cvc: '123' }], 'paid'],
  ['PayPal', paypalMode!, [{ email: 'giulia@example.com' }], 'paid'],
  ['instalments', instalmentsMode!, [{ phone: '333 123 4567' }, { code: '123456' }], 'paid'],
  ['a card without money', cardMode!, [card('4123 0000 3333 4446'), leave], 'PaymentError'],
  [
    'a second card after that',
    cardMode!,
    [card('4123 0000 3333 4446'), { action: 'retry' }, card('4123 0000 1111 2228')],
    'paid',
  ],
  [
    'a code that is wrong three times',
    cardMode!,
    [card('5100 0000 2222 3331'), { code: '1' }, { code: '2' }, { code: '3' }, leave],
    'PaymentError',
  ],
  ['a card that is refused in the end', cardMode!, [card('5100 0000 5555 6664')], 'PaymentError'],
  ['nothing: the shopper gives up', cardMode!, [{ action: 'cancel' }], 'CANCEL'],
])('pays on the page of the provider with %s', async (_how, form, steps, ends) => {
  const shopper = 'giulia+hosted@example.com';
  const { send, orderCode, paymentData, revert } = await buy(shopper, form);
  // Failed and cancelled payments bring back a proof as well, so the rest of the test is the same
  // for all rows.
  const proof = await pay(paymentData.postUrl, steps);
  expect(proof).toBeDefined();
  const verified = await send(`orders/${orderCode}/ingenico/verify`, proof);
  const { paymentId } = verified;
  const authorized = await send(`orders/${orderCode}/ingenico/authorize`, { ...proof, paymentId });
  // Asked even after a refusal: the confirmation must agree with the outcome of authorising.
  const { successfulAuthorization } = await send(`orders/${orderCode}/orderConfirmation`);
  const { money } = findOrder(shopper, orderCode)!;
  const isPaid = ends === 'paid';
  // Amounts are in cents. 19400 is the whole order, and a payment that fails must hold nothing.
  expect([successfulAuthorization, money.held]).toEqual([isPaid, isPaid ? 19400 : 0]);
  expect(authorized.errors?.[0].type).toBe(isPaid ? undefined : ends);

  // Tried in both cases: a paid order refuses and stays, while an unpaid one is given back and can
  // no longer be found.
  const { errors } = await revert(`?orderCode=${orderCode}`);
  expect(errors?.[0].message).toBe(isPaid ? "L'ordine è già pagato" : undefined);
  expect(findOrder(shopper, orderCode) !== undefined).toBe(isPaid);
});

test('keeps a new card when the shopper wants it, once the order is paid', async () => {
  const luca = 'luca+cards@example.com';
  const { send, code, orderCode, paymentData } = await buy(luca, cardMode!);
  const proof = await pay(paymentData.postUrl, [{ ...card('4123 0000 1111 2228'), save: 'on' }]);
  await send(`orders/${orderCode}/ingenico/authorize`, proof!);
  // Once paid, the cart can not be opened any more, so the saved cards are read through a new one.
  expect((await send(`carts/${code}`)).errors[0].type).toBe('CartError');
  const { code: next } = await send('carts', {});
  const { savedCards } = await send(`carts/${next}/checkout/getsupportedpaymentmodes`);
  // The lengths of the lists must match too, so this is the only saved card. Just the last four
  // digits of its number are shown.
  expect(savedCards).toMatchObject([
    { type: 'visa', message: 'XXXXXXXXXXXX2228', expiration: '12/39', defaultPayment: true },
  ]);
});

test('authorises only the payment that belongs to the order', async () => {
  const luca = 'luca+others@example.com';
  // Both orders belong to the same shopper, so a refusal can only come from the payment being that
  // of the other order.
  const [mine, other] = [await buy(luca, cardMode!), await buy(luca, cardMode!)];
  const proof = await pay(other.paymentData.postUrl, [card('4123 0000 1111 2228')]);
  for (const action of ['verify', 'authorize']) {
    const { errors } = await mine.send(`orders/${mine.orderCode}/ingenico/${action}`, proof!);
    expect(errors[0].type).toBe('PaymentError');
  }
});

test.each([
  ['complete', undefined],
  ['foreign', 'La spedizione è possibile solo in Italia'],
])(
  'a guest buys by PayPal to a %s address, and signs in before they pay',
  async (address, problem) => {
    // The first visit has no shopper, and luca comes in only for authorising. The kind of address
    // is part of the name, so the two runs do not share an account.
    const [ask, luca] = [await visit(), `luca+${address}@example.com`];
    // The cart of a guest is addressed by its guid, not by its code as in buy.
    const { guid }: CartRecord = await (await ask('/users/anonymous/carts', {})).json();
    const ofCart = `/users/anonymous/carts/${guid}`;
    await ask(`${ofCart}/entries`, { code: tv, qty: 1 });
    const form = { condition: true, returnUrl, paymentModeCode: 'IngenicoPaypalExpress' };
    const { orderCode, paymentData } = await (
      await ask(`${ofCart}/checkout/placeorder`, form)
    ).json();
    const proof = await pay(paymentData.postUrl, [{ email: 'marta@example.com', address }]);
    const verified = await ask(`/users/anonymous/orders/${orderCode}/ingenico/verify`, proof!);
    const { paypalVerifyResponse, paymentId } = await verified.json();
    expect(paypalVerifyResponse).toMatchObject({
      shippingAddress: { firstName: 'Marta', email: 'marta@example.com' },
      emailExists: false,
    });

    // Authorises as luca an order that was placed by a guest, and sends back the details that
    // PayPal gave. The argument comes after the spread, so it replaces the returnMac of the proof.
    const authorize = async (returnMac?: string | null) => {
      const path = `/users/${luca}/orders/${orderCode}/ingenico/authorize`;
      const confirmed = { ...proof, returnMac, paypalExpressInfo: paypalVerifyResponse };
      return (await (await visit(luca))(path, confirmed)).json();
    };
    // The wrong value goes first: it must be refused without spoiling the attempt with the right
    // one.
    expect((await authorize('guessed')).errors[0].type).toBe('PaymentError');
    expect((await authorize(proof!.returnMac)).errors?.[0].message).toBe(problem);
    // An order that is not among luca's gives undefined here, not false. So after the foreign
    // address it must not have passed to the account, though the payment itself has an id.
    expect([findOrder(luca, orderCode)?.isPaid, paymentId === undefined]).toEqual([
      problem ? undefined : true,
      false,
    ]);
  },
);

// The third column is what the shopper adds to the details from PayPal; undefined stands for the
// wallet. The names are texts that must appear on the paper.
test.each<[how: string, product: string, info: object | undefined, names: string[]]>([
  [
    'PayPal, with an invoice',
    tv,
    { billingAddress: { companyName: 'Ditta Sala', vatCode: '12345678903' } },
    ['Fattura', 'Ditta Sala', 'P.IVA 12345678903'],
  ],
  ['PayPal', airConditioner, {}, ['Scontrino digitale', 'C.F. SLAMRT90A41F205X']],
  ['the wallet', airConditioner, undefined, ['Scontrino digitale', 'C.F. FRRGLI88E49F205K']],
])('names the buyer on paper who pays at once by %s', async (_how, product, info, names) => {
  const shopper = 'giulia+paper@example.com';
  const paymentModeCode = info ? 'IngenicoPaypalExpress' : 'ApplePay';
  const form = { paymentModeCode, acceptFGAS: true };
  const { send, orderCode: code, paymentData } = await buy(shopper, form, product);
  const order = findOrder(shopper, code)!;
  // PayPal goes through the provider's page and the route for authorising. For the wallet,
  // payOrder pays the order directly, without a request.
  if (info) {
    const payer = { email: 'giulia@example.com', address: 'complete' };
    const proof = await pay(paymentData.postUrl, [payer]);
    const shippingAddress = { countryIso: 'it', taxCode: 'SLAMRT90A41F205X' };
    // The tax code is sent in both PayPal cases, but a billing address with a VAT code leads to an
    // invoice in place of the receipt.
    const paypalExpressInfo = { shippingAddress, ...info };
    await send(`orders/${code}/ingenico/authorize`, { ...proof, paypalExpressInfo });
  } else payOrder(order);
  const { orderData } = await send(`orders/${code}/orderConfirmation`);
  expect(orderData.digitalReceipt).toBe(names[0] !== 'Fattura');
  await shop.request('/demo/orders', {
    method: 'POST',
    body: JSON.stringify({ shopper, code, hours: 72 }),
  });
  // This encoding gives one character for each byte and never fails, so plain text can be found in
  // a file that is not valid UTF-8.
  const paper = new TextDecoder('latin1').decode(writePaper(order, 0));
  for (const name of names) expect(paper).toContain(name);
});

test('gives an unpaid cart back whole, by any name, and only once', async () => {
  const giulia = 'giulia+back@example.com';
  // The shop does not take this way to pay, so the cart is filled but stays unordered, and can
  // still get a voucher and points.
  const { send, code, order, revert } = await buy(giulia, { paymentModeCode: 'Bitcoin' });
  await send(`carts/${code}/voucher/add`, { voucher: 'BENVENUTO10' });
  await send(`carts/${code}/checkout/setloyaltypoints`, { points: 1000 });
  const before = await send(`carts/${code}`);
  const placeOrder = () =>
    send(`carts/${code}/checkout/placeorder`, { ...cardMode, condition: true, returnUrl });

  await placeOrder();
  // This order still asks for Bitcoin, so the message shows that an ordered cart is noticed before
  // the payment mode.
  expect((await order()).errors[0].message).toBe('Hai già ordinato questo carrello');
  // The second call finds nothing left to give back and still succeeds. The comparison below would
  // reveal entries or points that were returned twice.
  for (const _time of ['first', 'second']) expect(await revert()).toEqual({});
  expect(await send(`carts/${code}`)).toEqual(before);

  const { orderCode } = await placeOrder();
  const newer = await send('carts', {});
  // The path names the newer cart and the query the order, so the content moves into a cart that
  // did not place it.
  await revert(`?orderCode=${orderCode}`, newer.code);
  // The newer cart has a code of its own, so these fields are compared and not the whole record.
  const { totalPrice, appliedVouchers, spentLoyaltyPoints } = await send(`carts/${newer.code}`);
  expect({ totalPrice, appliedVouchers, spentLoyaltyPoints }).toEqual({
    totalPrice: before.totalPrice,
    appliedVouchers: before.appliedVouchers,
    spentLoyaltyPoints: 1000,
  });
});

test('takes a coupon of the club once', async () => {
  // As above, the refused payment mode leaves a filled cart that is not ordered yet.
  const { send, code } = await buy('giulia+club@example.com', { paymentModeCode: 'Bitcoin' });
  const addTo = async (cart: CartRecord['code']) =>
    (await send(`carts/${cart}/voucher/add`, { voucher: 'CLUB5' })).errors?.[0].message;
  expect(await addTo(code)).toBeUndefined();
  // Nothing is paid here: placing the order is enough to use up the coupon.
  await send(`carts/${code}/checkout/placeorder`, { ...cardMode, condition: true, returnUrl });
  const { code: next } = await send('carts', {});
  expect(await addTo(next)).toBe('Hai già usato questo coupon');
});

// The last two rows send acceptFGAS, or the missing consent would stop them before the check they
// are about. The first row lacks it too, so its message shows that the general conditions are
// checked earlier.
test.each([
  ['without the conditions', { ...cardMode, condition: false }, 'condizioni generali'],
  ['an installation without its consent', cardMode!, "condizioni per l'installazione"],
  ['with an expired card', { ...cardMode, creditCardToken: 'card-3', acceptFGAS: true }, 'scaduta'],
  ['at the desk of no store', { paymentModeCode: 'PagamentoCassa', acceptFGAS: true }, 'metodo'],
])('takes no order %s', async (_case, form, message) => {
  const { answer } = await buy('giulia+refused@example.com', form, airConditioner);
  expect(answer.errors[0].message).toContain(message);
});

test('takes no order that its store can not hand out', async () => {
  const { send, code, revert } = await buy('giulia+collect@example.com', cardMode!);
  // The order is given back so that its cart can be changed again.
  await revert();
  await send(`carts/${code}/changeDeliveryMode`, { type: 'store' });
  const { pos }: { pos: StoreRecord[] } = await send(`carts/${code}/stores?district=MI`);
  // Picks a store whose flagExpert has the given value and orders there. The district must have a
  // store of each sort.
  const order = async (hasAll: boolean) => {
    const { code: store } = pos.find(({ flagExpert }) => flagExpert === hasAll)!;
    await send(`carts/${code}/setstore`, { store });
    return send(`carts/${code}/checkout/placeorder`, { ...cardMode, condition: true, returnUrl });
  };
  // The refusal must leave the cart as it is, since the next line orders it again from another
  // store.
  expect((await order(false)).errors[0].message).toContain('Scegline un altro');
  expect(await order(true)).toHaveProperty('orderCode');
});

test.each([
  ['the right amount', 19400, 'token', true],
  ['another amount', 100, 'token', false],
  ['a declined payment', 19400, 'declined', false],
  ['no payment', 19400, '', false],
])('the wallet pays with %s: %s cents, "%s"', async (_case, cents, token, isPaid) => {
  const { send, orderCode } = await buy('giulia+wallet@example.com', {
    paymentModeCode: 'ApplePay',
  });
  const request = {
    amount: { value: String(cents) },
    reference: orderCode,
    additionalData: { 'payment.token': token },
  };
  // The request travels as JSON text inside a JSON body, and the answer comes back the same way,
  // so both are converted twice.
  const { value } = await send('checkout/verify/applepay', { value: JSON.stringify(request) });
  const { pspReference, resultCode } = JSON.parse(value);
  const paymentAmount = String(cents);
  // Sent after a refusal as well, so that authorising must not turn a declined or wrong payment
  // into a paid order.
  await send('checkout/authorize/applepay', { orderCode, pspReference, paymentAmount });
  const { successfulAuthorization } = await send(`orders/${orderCode}/orderConfirmation`);
  expect([resultCode === 'Authorised', successfulAuthorization]).toEqual([isPaid, isPaid]);
});
