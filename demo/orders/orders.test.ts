/*
 * Plays whole journeys of a shopper against the demo shop: requests go in as the app would send
 * them, and the answers are compared. Each test enters under a name of its own, because orders,
 * points and coupons are kept in memory and would otherwise mix. Time passes by posting hours to
 * /demo/orders. Two tests also take the order itself from the store, to pay it or to look at its
 * money.
 */
import { expect, test } from 'vitest';
import { paths } from '../../config/paths.ts';
import { shop } from '../server.ts';
import { visit } from '../testShop.ts';
import { payOrder } from './order.ts';
import { findOrder as findRecord } from './orders.ts';

/**
 * The function that enter resolves to: it sends a request as that shopper and reads the answer as
 * JSON.
 */
type Shopper = Awaited<ReturnType<typeof enter>>;
/**
 * Just the part of a tracking answer that is read here; the latest step comes first.
 */
type Shipment = { data: { steps: { msg: string }[] }[] };

/** Whoever comes here for the first time starts with the orders of Giulia. */
async function enter(name: string) {
  const ask = await visit(`giulia+${name}@example.com`);
  // Each answer is parsed as JSON, so the PDF of a label has to be fetched with shop.request
  // instead.
  return async (...request: Parameters<typeof ask>) => (await ask(...request)).json();
}

async function createCart(ask: Shopper, ...products: string[]) {
  const { code } = await ask('/users/current/carts', {});
  const send = (path: string, body: object) => ask(`/users/current/carts/${code}/${path}`, body);
  // One after the other, so that the entries keep the order of the arguments. Tests rely on it
  // when they name entry 0.
  for (const product of products) await send('entries', { code: product, qty: 1 });
  return { code, send };
}

async function findOrder(ask: Shopper, state: string) {
  const { orders } = await ask('/users/current/orders');
  // Takes the first order with these words. If there is none, the next line throws and the test
  // fails there.
  const wanted = orders.find(
    (order: Record<string, string>) => order.customerStatusDisplay === state,
  );
  return (await ask(`/users/current/orders/${wanted.code}?selfReturnable=true`)).order;
}

test('an order goes on its way as time passes', async () => {
  const ask = await enter('time');
  const { code } = await findOrder(ask, 'In attesa di conferma');
  const states = [];
  // The hours add up: the order is looked at 0, 5, 25, 49 and 73 hours further on. That is why the
  // same 24 can lead to two different states.
  for (const hours of [0, 5, 20, 24, 24]) {
    const body = JSON.stringify({ shopper: 'giulia+time@example.com', code, hours });
    const answer = await shop.request('/demo/orders', { method: 'POST', body });
    const { customerStatusDisplay, orderInvoices } = await answer.json();
    const { trackingOrderList } = await ask(`/users/current/tracking/${code}`);
    const [latest] = trackingOrderList[0].data[0].steps;
    states.push([customerStatusDisplay, latest.msg, orderInvoices.length]);
  }
  // The receipt appears together with 'Spedito', since listPapers counts only parcels that have
  // set off.
  expect(states).toEqual([
    ['In attesa di conferma', 'Acquisizione ordine', 0],
    ['Confermato', 'Conferma ordine', 0],
    ['Spedito', "Spedito dal magazzino centrale verso l'hub locale", 1],
    ['Spedito', 'Consegna programmata<br/>fra le 9 e le 13', 1],
    ['Consegnato', 'Consegna eseguita', 1],
  ]);
});

test('what the warehouse has not packed yet can be cancelled, also by whoever asks again', async () => {
  const ask = await enter('cancel');
  // Asks for the first parcel alone, so the rest of the order has to go on as before.
  const cancel = (orderCode: string) =>
    ask('/users/current/orders/selfcancel', {
      orderCode,
      consignments: [{ number: 1, cancelReason: '200' }],
    });
  const { code } = await findOrder(ask, 'Confermato');
  const packed = await findOrder(ask, 'In preparazione');
  // The awaits run in turn, so the second request meets a parcel that is being cancelled already.
  // It is answered like the first, while the packed order is refused.
  const answers = [await cancel(code), await cancel(code), await cancel(packed.code)];
  expect(answers.map(({ messages }) => messages[0].type)).toEqual(['INFO', 'INFO', 'ERROR']);

  // The state of the order, the status of each parcel, and the latest step of each shipment.
  const read = async () => {
    const { order } = await ask(`/users/current/orders/${code}?selfCancel=true`);
    const { trackingOrderList } = await ask(`/users/current/tracking/${code}`);
    return [
      order.customerStatusDisplay,
      order.consignments.map((parcel: Record<string, string>) => parcel.status),
      trackingOrderList.map(({ data }: Shipment) => data[0]!.steps[0]!.msg),
    ];
  };
  // The order has three parcels. The cancelled one still has its own shipment while its money is
  // on the way back.
  expect(await read()).toEqual([
    'Annullamento parziale in corso',
    ['REQUESTFORCANCELLATION', 'READY', 'READY'],
    ['Annullamento in corso', 'Conferma ordine', 'Conferma ordine'],
  ]);
  // Just enough: isCancelled holds from 24 hours after the cancellation on.
  const body = JSON.stringify({ shopper: 'giulia+cancel@example.com', code, hours: 24 });
  await shop.request('/demo/orders', { method: 'POST', body });
  const sent = "Spedito dal magazzino centrale verso l'hub locale";
  // The first parcel has lost its shipment, so two are left, and the state of the order follows
  // them again.
  expect(await read()).toEqual(['Spedito', ['CANCELLED', 'READY', 'READY'], [sent, sent]]);
});

test('coupons that work once come back when their order is cancelled as a whole', async () => {
  const ask = await enter('coupons');
  // Two products make two parcels, so the order can be cancelled first in part and then as a
  // whole.
  const fillCart = () => createCart(ask, 'NUB210154', 'LUD530133');
  const coupons = ['APPY', 'ULTIMO', 'CLUB5'];
  const { send } = await fillCart();
  for (const voucher of coupons) await send('voucher/add', { voucher });
  const form = { condition: true, paymentModeCode: 'ApplePay' };
  const { orderCode } = await send('checkout/placeorder', form);
  // The store hands out the order itself and not a copy, so paying it here changes what later
  // requests see.
  payOrder(findRecord('giulia+coupons@example.com', orderCode)!);

  const cancel = (number: number) =>
    ask('/users/current/orders/selfcancel', {
      orderCode,
      consignments: [{ number, cancelReason: '200' }],
    });
  /** What the cart refuses, what the app is told of it, and whether the club still offers its own. */
  const listSpent = async () => {
    // A new cart for each look. It is never ordered, so the coupons that it accepts don't count as
    // used.
    const { send: sendNext } = await fillCart();
    const refused: string[] = [];
    for (const voucher of coupons) {
      const { errors } = await sendNext('voucher/add', { voucher });
      if (errors) refused.push(voucher);
    }
    const { coupons: known } = await ask(`/users/current/${paths.oneTimeCoupons}`);
    const { cardNumber } = await ask('/users/current/zelvaro-card');
    const { message } = await ask(`/users/current/games?card=${cardNumber}`);
    return [refused, known.length, message.includes('CLUB5')];
  };
  await cancel(1);
  // One parcel still stands, and so does the order: all three coupons are refused, and the app is
  // told of two.
  expect(await listSpent()).toEqual([coupons, 2, false]);
  await cancel(2);
  // The coupons are free again at once, without the day that the money takes.
  expect(await listSpent()).toEqual([[], 0, true]);
});

test('an order takes only the points that it uses, and gives them back with its money', async () => {
  const shopper = 'giulia+points@example.com';
  const ask = await enter('points');
  // Two pieces of the same game, so that money and points have to be split over two parcels later.
  const { code: cart, send } = await createCart(ask, 'NUB210154', 'LUD530133', 'LUD530133');
  const countPoints = async () =>
    (await ask('/users/current/zelvaro-card')).userLoyaltyPoints as number;
  // More points than the games will need once the first product is gone.
  await send('checkout/setloyaltypoints', { points: 4600 });
  await send('update', { entryNumber: 0 }); // the games alone cost 82,98 € with their coupon
  const { spentLoyaltyPoints, loyaltyDiscount } = await ask(`/users/current/carts/${cart}`);
  // The 2600 points take 78 € off 82,98 €, which leaves 4,98 €, the 498 cents that are held below.
  expect([spentLoyaltyPoints, loyaltyDiscount.value]).toEqual([2600, 78]);

  const form = { condition: true, paymentModeCode: 'ApplePay' };
  const { orderCode } = await send('checkout/placeorder', form);
  const order = findRecord(shopper, orderCode)!;
  payOrder(order);
  // Only the points in use have left the balance: 4750 - 2600 = 2150.
  expect([await countPoints(), order.money]).toEqual([2150, { held: 498, taken: 0, givenBack: 0 }]);
  const cancel = (request: object) =>
    ask('/users/current/orders/selfcancel', { orderCode, ...request });
  await cancel({ consignments: [{ number: 1, cancelReason: '200' }] });
  // Half of each comes back with one of two equal parcels: 2150 + 1300 = 3450 points, and 249 of
  // 498 cents.
  expect([await countPoints(), order.money.givenBack]).toEqual([3450, 249]);
  // A reason for the whole order, without a list of parcels, cancels what is left. The first
  // parcel is not paid back twice: the total is 498, and not 747. The shop had taken nothing yet,
  // so all of it comes out of held.
  await cancel({ orderCancelReason: '200' });
  expect([await countPoints(), order.money]).toEqual([4750, { held: 0, taken: 0, givenBack: 498 }]);
});

test('a product is sent back when all is told that its reason needs', async () => {
  const ask = await enter('return');
  const { code: orderCode } = await findOrder(ask, 'Ritirato'); // a single product
  const request = { orderCode, lineNumber: 1, selfReturnReason: 'DAMAGED_PRODUCT' };
  // The answer brings the code that the completion must name, and the ways to send the product
  // back.
  const { selfReturnRequest, selfReturnModes } = await ask('/returns/create', request);
  const photo = { filename: 'danno.png', contentType: 'image/png', file: 'iVBORw0KGgo=' };
  const completion = {
    ...request,
    selfReturnRequestCode: selfReturnRequest.code,
    returnType: 'EXCHANGE',
    returnSelfMethod: selfReturnModes[1].code,
    description: 'Lo schermo è rotto',
  };
  // All is told but the photo, which damage needs. The refusal leaves the request open, so the
  // same code works on the next line.
  const refused = await ask('/returns/update', { ...completion, attachments: [] }, 'PATCH');
  const accepted = await ask('/returns/update', { ...completion, attachments: [photo] }, 'PATCH');
  expect([refused, accepted].map(({ messages }) => messages[0].type)).toEqual(['ERROR', 'INFO']);

  const { order } = await ask(`/users/current/orders/${orderCode}`);
  const [parcel] = order.consignments;
  expect(parcel).toMatchObject({ selfReturnable: false, selfReturnStatus: 'Reso già richiesto' });
  const label = await shop.request(parcel.selfReturnLabelUrl);
  // The s flag lets the dot run over line breaks between the head of the PDF and the title of the
  // label.
  expect(await label.text()).toMatch(/^%PDF-.*Etichetta di reso/s);

  expect(order.selfReturnable).toBe(true); // there the label is
  // Three days later the parcel is on its way back and needs no label any more, so nothing is left
  // to do for this order.
  const body = JSON.stringify({ shopper: 'giulia+return@example.com', code: orderCode, hours: 72 });
  const laterOrder = await shop.request('/demo/orders', { method: 'POST', body });
  expect(await laterOrder.json()).toMatchObject({ selfReturnable: false });
  const { order: sentBack } = await ask(`/users/current/orders/${orderCode}`);
  expect(sentBack.consignments[0].selfReturnStatus).toContain('la sostituzione è in arrivo');
});
