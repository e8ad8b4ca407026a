/*
 * Feeds hand-written records of the server to the cart and its lists, and checks what the models
 * make of them. `answer` parses a record into the whole cart, `fill` into a single list. Several
 * tests answer more than once on the same cart, because the point is what changes in place, what
 * goes, and which events are heard. The others put single values through a table. Each test has a
 * new cart, but the context, with its cache, is shared by all.
 */
import { addDays, format, subMonths } from 'date-fns';
import { beforeEach, expect, test, vi } from 'vitest';
import { type AppCollection, context } from '#framework';
import { listReferencePrices } from '../../catalogue/models/referencePrices';
import { AutomaticCoupon, AutomaticCoupons } from './AutomaticCoupons';
import { Cart } from './Cart';
import type { PromotionResult } from './CartDiscounts';
import { CartPaymentMethod } from './CartPaymentMethods';
import type { CartRecord } from './CartRecord';
import { CartVoucher } from './CartVouchers';
import { beginRun, connectShop } from './shopFixture';

connectShop();
let cart: Cart;

beforeEach(() => {
  // Goes before the cart, since it clears what an earlier run left on the context and gives it a
  // new auth.
  beginRun();
  cart = new Cart();
});

/** Lets the cart read an answer of the server. */
function answer(record: object) {
  // Nothing is cleared between two answers. So a field that the second one lacks shows whether
  // parse sees to its removal.
  cart.set(cart.parse(record as CartRecord));
}

/** Lets a list do so. */
function fill(list: AppCollection, record: object) {
  // With `parse` the list's own parse takes the record apart first. That is why an object may
  // stand where reset expects an array of models.
  list.reset(record as object[], { parse: true } as object);
}

const euro = (value: number) => ({
  currencyIso: 'EUR',
  formattedValue: `€ ${value}`,
  priceType: 'BUY',
  value,
});

test('a reload changes lines and services in place', () => {
  const product = { code: 'A1', title: 'TV', price: euro(499) };
  const warranty = { code: 'W1', name: 'Garanzia', priceValue: euro(49) };
  // A service that was bought is a line with its own number. additionalServiceCode ties it to the
  // offered service W1.
  const taken = {
    entryNumber: 2,
    quantity: 1,
    basePrice: euro(49),
    product: { additionalServiceCode: 'W1', name: 'Garanzia' },
  };
  const installation = { code: 'I1', name: 'Installazione', mandatory: true };
  // The mandatory one stands last on purpose, so that the sorting shows.
  const availableServices = [warranty, installation];
  answer({
    entries: [
      { entryNumber: 0, quantity: 1, product: { code: 'B1', title: 'Radio' } },
      { entryNumber: 1, quantity: 2, product, availableServices, accordionEntries: [{}] },
    ],
  });
  const [, line] = cart.entries.models;
  const [, service] = line!.services.models;
  expect(line!.services.pluck('code')).toEqual(['I1', 'W1']); // what is mandatory comes first
  const heard = vi.fn();
  // The cart passes on the events of its entries, so the radio's removal is heard here, with
  // cart.entries as the second argument.
  cart.on('add remove reset', heard);
  line!.services.on('add remove reset', heard);

  // Another device has taken the radio out: the TV has its number now.
  answer({
    entries: [{ entryNumber: 0, quantity: 3, product, availableServices, activeServices: [taken] }],
  });
  // The radio had number 0 and the TV number 1, and now the TV has 0. Matched by number, the
  // radio's model would have turned into a TV; it is the product that decides, and the model stays
  // the same one.
  expect(cart.entries.models).toEqual([line]);
  // One event in all, for the radio. Neither the TV nor its services were taken out and put back.
  expect(heard.mock.calls).toEqual([
    [expect.objectContaining({ id: 0 }), cart.entries, expect.anything()],
  ]);
  // The list finds the line under its new number, so its index has followed the change.
  expect(cart.entries.get(0)).toBe(line);
  // The second answer has no accordionEntries, and the old value must not survive that.
  expect(line!.attributes).toMatchObject({ quantity: 3, accordionEntries: undefined });
  expect(line!.services.get('W1')).toBe(service);
  // The offered service and the bought line have become one model: W1 keeps its place among the
  // services and takes quantity and number 2 from the line.
  expect(service!.attributes).toMatchObject({ active: true, quantity: 1, entryNumber: 2 });
  expect(service!.price.getSellingPrice()).toBe(49);
  expect(line!.activeServices.pluck('code')).toEqual(['W1']);

  // Without the two lists in the answer both must become empty, not stay as they were.
  answer({ entries: [{ entryNumber: 0, quantity: 3, product }] });
  expect([line!.services.length, line!.activeServices.length]).toEqual([0, 0]);
  answer({});
  expect(cart.isEmpty()).toBe(true);
});

test('an offer that has ended leaves nothing on its line', () => {
  const product = { code: 'A1', title: 'TV', url: '/tv', price: euro(109) };
  const offer = {
    price: euro(99),
    isDiscounted: true,
    originalPrice: euro(109),
    originalPriceLabel: 'Prezzo di listino ',
    originalPriceDiscountPercentage: '-9%',
    chipLabel: 'Sconto 9%',
    potentialPromotions: [{ title: 'Tasso zero' }],
  };
  const read = (record: object) => answer({ entries: [{ entryNumber: 0, product: record }] });
  read({ ...product, ...offer });
  const [line] = cart.entries.models;
  // Set by the app and never sent by the server, so a reload has to leave it alone, while it
  // clears the fields of the offer.
  line!.product.set({ itemListName: 'search' });
  read(product);
  const { attributes, price } = line!.product;
  expect([attributes.chipLabel, attributes.potentialPromotions]).toEqual([undefined, []]);
  // With the offer gone no reference price is left, and the price is 109 again instead of 99.
  expect([listReferencePrices(attributes), price.getSellingPrice()]).toEqual([[], 109]);
  expect(attributes.itemListName).toBe('search');
});

const promotion = (code: string, rest: Partial<PromotionResult> = {}) => ({
  promotion: { code, title: code },
  ...rest,
});

// Promotions come in four lists: applied or potential, for the order or for products. The cart's
// discounts hold both applied kinds, but of the potential ones only those for the order: "other"
// is missing from what is available.
test('promotions follow the server, and tell each line its own', () => {
  const lines = [0, 1, 2].map(orderEntryNumber => ({ orderEntryNumber }));
  answer({
    appliedOrderPromotions: [promotion('order')],
    appliedProductPromotions: [promotion('product', { consumedEntries: lines })],
    potentialOrderPromotions: [promotion('near'), promotion('far')],
    potentialProductPromotions: [promotion('other', { consumedEntries: lines.slice(0, 1) })],
  });
  const { cartDiscounts, productDiscounts } = cart;
  const list = () =>
    [cartDiscounts.getActive(), cartDiscounts.getAvailable()].map(found =>
      found.map(({ id }) => id),
    );
  expect(list()).toEqual([
    ['order', 'product'],
    ['near', 'far'],
  ]);
  // The first line has only made it fire.
  const titles = [0, 1, 2].map(n =>
    productDiscounts.getActiveForEntryNumber(n).map(({ title }) => title),
  );
  expect(titles).toEqual([[], ['product'], ['product']]);
  // For a promotion that is only within reach the first line does count, unlike for an applied
  // one.
  expect(productDiscounts.getAvailableForEntryNumber(0)).toHaveLength(1);

  // The same two codes change sides, so a model that was available must become active and the
  // other way round. "product" and "far" are in neither list any more.
  answer({
    appliedOrderPromotions: [promotion('near')],
    potentialOrderPromotions: [promotion('order')],
  });
  expect(list()).toEqual([['near'], ['order']]);
  answer({});
  expect(list()).toEqual([[], []]);
});

// The description comes first, then the first of couldFireMessages. A description that is only the
// server's report of a missing text counts as none.
test.each([
  [{ description: 'Hai lo sconto' }, 'Hai lo sconto'],
  [{ promotion: { code: 'P', couldFireMessages: ['Manca poco'] } }, 'Manca poco'],
  [{ description: 'Error, message not found: x' }, ''],
  [{}, ''],
])('the promotion %j says %j', (result, expected) => {
  // The spread is shallow: the second row replaces the whole promotion, and so has to repeat the
  // code P by which it is looked up.
  answer({ potentialOrderPromotions: [{ ...promotion('P'), ...result }] });
  expect(cart.cartDiscounts.get('P').get('fireMessage')).toBe(expected);
});

test('what is sold together belongs to no line', () => {
  const promotionType = 'Pacchetto promozionale TV';
  const consumedEntries = [{ orderEntryNumber: 0 }];
  answer({
    appliedProductPromotions: [{ promotion: { code: 'P', promotionType }, consumedEntries }],
  });
  // The list still holds the promotion, as the next line shows. Only the question by line number
  // leaves it out.
  expect(cart.productDiscounts.getActiveForEntryNumber(0)).toEqual([]);
  expect(cart.productDiscounts.length).toBe(1);
});

test('coupons keep their row, with the latest value, as long as the server lists them', () => {
  const typed = { code: 'L1', voucherCode: 'ESTATE', valueFormatted: '-5%' };
  answer({
    appliedVouchers: [typed],
    responsysVouchers: [{ code: 'R1' }],
    voucher: { code: 'L1' },
  });
  const heard = vi.fn();
  cart.vouchers.on('add remove', coupon => heard(coupon.get('code')));
  // L1 comes again with another value and R1 is missing. So R1 is the only one to be heard, and
  // the row of L1 changes without being taken out.
  answer({ appliedVouchers: [{ ...typed, valueFormatted: '-10%' }] });
  expect(heard.mock.calls).toEqual([['R1']]);
  expect(cart.vouchers.map(coupon => coupon.getFormattedValue())).toEqual(['-10%']);
  // An answer without a voucher gives null, not the one from before.
  expect(cart.get('voucher')).toBeNull();
});

// A point alone marks the decimals, so 10.5 becomes 10,50, but before a comma it parts the
// thousands, as in 1.000,00. Percentages stay as they are, and a text without a number only loses
// its currency.
test.each([
  ['-15%', '-15%'],
  ['€ 20', '€ 20,00'],
  ['10.5 EUR', '€ 10,50'],
  ['10,50 €', '€ 10,50'],
  ['1.000,00 €', '€ 1.000,00'],
  [' EUR gratis', 'gratis'],
  ['', ''],
])('a coupon worth %j shows %j', (valueFormatted, expected) => {
  expect(new CartVoucher({ valueFormatted }).getFormattedValue()).toBe(expected);
});

test('the ways to pay stand in their order, with the saved cards behind', () => {
  const read = (isApplePayEnabled: boolean) => {
    // Set before the list is filled, as the flag decides whether ApplePay gets into it.
    context.cache.set('APPLE_PAY_ENABLED', isApplePayEnabled);
    const paymentModes = ['IngenicoCard', 'ApplePay', 'PagamentoCassa', 'Bitcoin'].map(code => ({
      code,
    }));
    const savedCards = [{ code: 'T1', type: 'visa', message: 'XXXXXXXXXXXX1234' }];
    fill(cart.paymentMethods as AppCollection, { paymentModes, savedCards });
    return cart.paymentMethods.pluck('code');
  };
  expect(read(false)).toEqual(['IngenicoCard', 'PagamentoCassa', 'T1']);
  // ApplePay comes first though the server names it second. Bitcoin never gets in, and the saved
  // card T1 stays behind the others.
  expect(read(true)).toEqual(['ApplePay', 'IngenicoCard', 'PagamentoCassa', 'T1']);
  const [card] = cart.paymentMethods.getTokens().models;
  expect([card!.getName(), cart.paymentMethods.getTokensCount()]).toEqual(['Visa  **** 1234', 1]);
  card!.destroy();
  // Nothing is awaited in between: the card leaves the list at once, before a server could have
  // answered.
  expect(cart.paymentMethods.has('T1')).toBe(false);
});

// A card is good until its month is over, so the current month still passes and the last one
// doesn't. Of the two-digit years 99 is read as 1999 and 68 as 2068. What can't be read as a date
// never counts as run out.
test.each([
  [format(new Date(), 'MM/yy'), false],
  [format(subMonths(new Date(), 1), 'MM/yy'), true],
  ['12/99', true],
  ['12/68', false],
  ['soon', false],
  [undefined, false],
])('a card that ends in %s has run out: %s', (expiration, expected) => {
  expect(new CartPaymentMethod({ expiration }).isExpired()).toBe(expected);
});

test("the standard delivery costs what the server has worked out for the cart's products", () => {
  answer({ deliveryProductCost: euro(9.9), deliveryMode: { code: 'ConsegnaBase' } });
  // The list itself says 0 for ConsegnaBase. The 9.9 of the cart's answer has to win there, while
  // ConsegnaEspressa keeps its 4.9.
  const deliveryModes = [0, 4.9].map((value, index) => ({
    code: ['ConsegnaBase', 'ConsegnaEspressa'][index]!,
    price: { currencyIso: 'EUR', value },
  }));
  fill(cart.deliveryMethods as AppCollection, { deliveryModes });
  expect(
    cart.deliveryMethods.map(mode => [mode.price.getSellingPrice(), mode.get('selected')]),
  ).toEqual([
    [9.9, true],
    [4.9, false],
  ]);
});

test('the trackers hear of each line, and of its services behind it', () => {
  const service = {
    entryNumber: 1,
    quantity: 1,
    product: { additionalServiceCode: 'W1', name: 'Garanzia' },
  };
  answer({
    entries: [
      {
        entryNumber: 0,
        quantity: 2,
        leadTimeMax: '2026-05-01',
        product: { code: 'A1', title: 'TV', price: euro(499) },
        activeServices: [service],
      },
    ],
    productEntryNumber: 1,
    productSubTotal: euro(998),
    totalPriceForCart: euro(1008),
    deliveryCost: euro(10),
    deliveryMode: { code: 'RitiroInNegozio', group: 'STORE' },
    deliveryStore: { code: null },
    voucher: { code: 'L1' },
  });
  const { event, ecommerce } = cart.toAnalytics(1, 'cart');
  expect(event).toBe('checkout');
  // totalPrice is the 998 of the products, 2 × 499, with the delivery apart. One line gives two
  // products here, as its service follows it, with its name in small letters as the category. The
  // store has no code and becomes N/A.
  expect(ecommerce.checkout).toMatchObject({
    actionField: { step: 1, shippingMethod: 'RitiroInNegozio', option: 'cart', coupon: 'L1' },
    totalPrice: 998,
    shippingAmount: 10,
    products: [
      { id: 'A1', quantity: 2, updatedLeadTimeMax: '2026-05-01', selectedStoreCode: 'N/A' },
      { id: 'W1', firstLevelCategory: 'garanzia' },
    ],
  });
  // This time the total is the cart's own: 998 and 10 for the delivery make 1008.
  const secondStep = cart.toAnalytics(2, 'checkout', true, 3);
  expect([secondStep.event, secondStep.ecommerce.checkout.totalPrice]).toEqual([
    'checkout_option',
    1008,
  ]);
});

/**
 * Counted from today, so that the table below stays true on whatever day it runs.
 */
const day = (days: number) => format(addDays(new Date(), days), 'yyyy-MM-dd');

// Both days belong to the period: a coupon that starts and ends today is valid. Without dates
// there is no limit, and the third error is still forgiven, the fourth isn't.
test.each([
  [{ startDate: day(1) }, 'Too early'],
  [{ startDate: day(0), endDate: day(0) }, undefined],
  [{ endDate: day(-1) }, 'Too late'],
  [{ errors: 3 }, undefined],
  [{ errors: 4 }, 'Too many errors'],
])('the coupon %j is refused as %s', (attributes, expected) => {
  expect(new AutomaticCoupon(attributes).validate()).toBe(expected);
});

test("the app's own coupon comes on the cart and goes with its worth", () => {
  const coupon = {
    code: 'L64',
    value: 'APPY',
    startPrice: 100,
    oneTimeCoupon: false,
    title: 'Sconto',
  };
  context.automaticCoupons = new AutomaticCoupons([coupon]);
  const automatic = context.automaticCoupons.get('L64');
  const calls: string[] = [];
  vi.spyOn(cart, 'addCoupon').mockImplementation(async code => calls.push(`add ${code}`));
  vi.spyOn(cart, 'removeCoupon').mockImplementation(async code => calls.push(`remove ${code}`));

  const check = (subTotal: number, voucher?: string) => {
    answer({ subTotal: euro(subTotal), voucher: voucher && { code: voucher } });
    return automatic.check(cart);
  };
  // 100 just reaches startPrice, and the coupon is added. When it is on the cart already, nothing
  // more is asked. With 99.99 it is removed, and where another coupon is in use, 200 doesn't help.
  expect([check(100), check(100, 'L64'), check(99.99, 'L64'), check(200, 'OTHER')]).toEqual([
    true,
    true,
    false,
    false,
  ]);
  // It is added by its value but removed by its code, the name under which the server lists it.
  expect(calls).toEqual(['add APPY', 'remove L64']);
  answer({ voucher: { code: 'L64' } });
  expect(cart.cartDiscounts.getActive().map(({ id }) => id)).toEqual(['L64']);
  // beginRun doesn't clear this, so it would stay on the context for whatever runs next.
  context.automaticCoupons = undefined;
});
