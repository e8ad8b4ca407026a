/*
 * Drives a shopper's orders from request to models: the history and its open part, the rules by
 * date and state, and the reading of one order. Requests are held until a test answers them by
 * hand, so it can look at the models between two answers. The list of requests, the signed-in
 * account and the user are shared by the tests and set up anew before each.
 */
import { subDays } from 'date-fns';
import { beforeEach, expect, test, vi } from 'vitest';
import { context, env } from '#framework';
import { holdRequests } from '../../../framework/requestsFixture';
import type { HybrisAuth } from '../../account/models/HybrisAuth';
import { User } from '../../account/models/User';
import { Order, type OrderAttributes } from './Order';

const requests = holdRequests();
const daysAgo = (days: number) => subDays(new Date(), days).toISOString();
/**
 * Keeps what follows "/users/" and drops the query, so that tests compare only the encoded user
 * and the resource.
 */
const paths = () => requests.map(({ url }) => url.replace(/^.*\/users\//, '').split('?')[0]);

let user: User;

beforeEach(() => {
  // Emptied in place, because `requests` is the very array that holdRequests() returned; indexes
  // in each test then start at 0.
  requests.length = 0;
  env.AR_STATIC_MODELS = {};
  // The slash in the id and the blank in the token would change an address if they were not
  // encoded.
  context.auth = {
    isLoggedIn: () => true,
    userId: 'eva/1@example.com',
    authToken: 'a b',
  } as HybrisAuth;
  user = new User({ uid: 'eva/1@example.com' });
});

test('the history comes newest first, and keeps what is still open up to date', () => {
  // It is missing from the answer, so it must be gone from the open orders afterwards.
  user.openOrders.add({ code: 'old' });
  const lengths: number[] = [];
  // Notes the length at the time of the call, which shows that the open orders are filled before
  // success runs.
  user.orders.fetch({ reset: true, success: () => lengths.push(user.openOrders.length) });
  const customerStatus = 'SHIPPED_TO_HOME';
  requests[0]!.answer({
    orders: [
      { code: 'undated' },
      { code: 'unpaid', created: daysAgo(6) },
      { code: 'older', placed: daysAgo(5), created: daysAgo(5), customerStatus },
      { code: 'newer', placed: daysAgo(4), created: daysAgo(4), customerStatus },
      { code: 'long ago', placed: daysAgo(40), created: daysAgo(40), customerStatus },
    ],
  });
  expect(paths()).toEqual(['eva%2F1@example.com/orders']);
  // Dates sort by negative seconds, so the undated order with its 99,999,999 comes last. The
  // unpaid one is placed by its creation, six days ago.
  expect(user.orders.pluck('code')).toEqual(['newer', 'older', 'unpaid', 'long ago', 'undated']);
  // Open orders run oldest first. The one of 40 days ago is past its 10 days, and those without a
  // customer status have no limit to be measured by, so they are left out.
  expect(user.openOrders.pluck('code')).toEqual(['older', 'newer']);
  expect(lengths).toEqual([2]);

  user.clear();
  expect([user.orders.length, user.openOrders.length]).toEqual([0, 0]);
});

// Waiting for confirmation stays open for 3 days, the other listed states for 10. A state without
// a limit is closed even after one day, while an order without a date never counts as too old.
test.each([
  ['WAITING_CONFIRMATION', 2, true],
  ['WAITING_CONFIRMATION', 4, false],
  ['SHIPPED_TO_HOME', 9, true],
  ['SHIPPED_TO_HOME', 11, false],
  ['PARTIALLY_SHIPPED', 1, false],
  ['READY_FOR_PICKUP', undefined, true],
])('%s since %s days is open: %s', (customerStatus, days, isOpen) => {
  user.orders.add({ code: '1', customerStatus, created: days && daysAgo(days) });
  expect(user.orders.getOpen()).toHaveLength(isOpen ? 1 : 0);
});

// Each row changes the order below, which meets every condition, and a field set to undefined
// takes it away. Without a delivery mode the status decides, whatever its case.
test.each<[string, Partial<OrderAttributes>, boolean]>([
  ['paid online', {}, true],
  ['shipped to the store', { deliveryMode: undefined, status: 'shipped_to_store' }, true],
  ['paid at the desk', { paymentMode: { code: 'PagamentoCassa' } }, false],
  ['without a payment', { paymentMode: undefined }, false],
  ['on its way', { customerStatus: 'SHIPPED_TO_PICKUP_POINT' }, false],
  ['delivered at home', { deliveryMode: { code: 'ConsegnaBase' } }, false],
  ['at another store', { deliveryStore: { features: [{ key: 'WebPayment' }] } }, false],
])('an order %s can be brought to the car: %s', (_case, attributes, isPossible) => {
  env.PAYMENT_METHODS = { IN_STORE: 'PagamentoCassa' } as typeof env.PAYMENT_METHODS;
  const order = new Order({
    code: '1',
    customerStatus: 'READY_FOR_PICKUP',
    deliveryMode: { code: 'RitiroInNegozio' },
    paymentMode: { code: 'IngenicoCard' },
    deliveryStore: { features: [{ key: 'ClickAndDrive' }] },
    ...attributes,
  });
  expect(order.enableForClickAndDrive()).toBe(isPossible);
});

/**
 * The three prices differ, 99, 120 and 150, so the result tells which one was taken.
 */
const line = {
  entryNumber: 0,
  quantity: 2,
  singleProductPrice: { currencyIso: 'EUR', value: 99 },
  basePrice: { currencyIso: 'EUR', value: 120 },
  product: { code: '700', title: 'Radio', isDiscounted: true, price: { value: 150 } },
};

test('an order is read with its parcels, and tells of its change once', () => {
  // Added to the user's list rather than made alone, because the trackings get their user from the
  // parent of the order's collection.
  const order = user.orders.add({ code: 'A/1' });
  const onChange = vi.fn();
  const onError = vi.fn();
  order.on('change', onChange);
  order.fetch({ selfCancel: true, error: onError });
  expect(requests[0]!.url).toContain('selfCancel=true');
  requests[0]!.answer({
    order: { code: 'A/1', totalPrice: { value: 198 }, entries: [line], consignments: [] },
    selfCancelReasons: [{ key: '1', value: 'Ho cambiato idea' }],
    orderInvoices: ['F1', 'F2'],
  });
  // The order has been read silently by now; the change waits for the answer about the parcels.
  expect(onChange).not.toHaveBeenCalled();
  // Even when the parcels can't be read, the change is told, once, and the failure goes to the
  // caller.
  requests[1]!.answer({}, 500);
  expect(onChange).toHaveBeenCalledOnce();
  expect(onError).toHaveBeenCalledWith(order, expect.objectContaining({ status: 500 }), {
    ...onError.mock.calls[0]![2],
  });
  expect(paths()).toEqual([
    'eva%2F1@example.com/orders/A%2F1',
    'eva%2F1@example.com/tracking/A%2F1',
  ]);

  expect(order.price.get('discountedValue')).toBe(198);
  expect(order.selfCancelReasons).toHaveLength(1);
  expect(order.entries.first()!.product!.price.attributes).toMatchObject({
    isDiscounted: false,
    originalValue: 99,
  });
  // The id is the place in orderInvoices: 1 stands for 'F2', and ends up in the address as
  // /invoice/1.
  const invoice = order.invoices.get(1)!;
  expect(invoice.openOpenPDFUrl()).toMatch(
    /\/users\/eva%2F1@example.com\/orders\/A%2F1\/invoice\/1\?access_token=a%20b$/,
  );
  expect([order.getFileName(), invoice.getFileName()]).toEqual(['a-1.pdf', 'a-1-f2.pdf']);
});

test('a further reading updates lines and parcels in place', () => {
  const order = new Order({ code: '1' });
  // Does what a fetch does with an answer: parse() fills the lists, and set() takes the attributes
  // it returns.
  const read = (record: object) => order.set(order.parse(record));
  const parcel = { code: 'c1', sequence: 1, toShow: true };
  read({ entries: [line], consignments: [parcel, { ...parcel, code: 'c2' }] });
  const [entry] = order.entries.models;
  const [consignment] = order.consignments.models;
  // The line now comes in a wrapper, and the first parcel has gained a tracking code. It is still
  // found by its own code, since the known one has none yet.
  read({
    entries: [{ entry: { ...line, quantity: 1 } }],
    consignments: [
      { ...parcel, trackingCode: 'T1', status: 'SHIPPED' },
      { ...parcel, code: 'c2' },
    ],
  });
  // Only the tracking code links this to the first parcel now. Parcels left out of an answer stay,
  // but an answer without entries empties the lines.
  read({ consignments: [{ ...parcel, trackingCode: 'T1', status: 'CANCELLED' }] });
  expect(entry!.get('quantity')).toBe(1);
  expect(consignment!.get('status')).toBe('CANCELLED');
  expect(order.consignments.pluck('code')).toEqual(['c1', 'c2']);
  expect(order.entries).toHaveLength(0);
});
