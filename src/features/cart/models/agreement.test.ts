/*
 * Checks which changes to a cart break what its shopper agreed to. Each row replaces parts of one
 * sample cart, and the result is held against the agreement drawn from the unchanged sample.
 */
import { expect, test } from 'vitest';
import { isAsAgreed } from './agreement';
import { Cart } from './Cart';
import type { CartRecord } from './CartRecord';
import { beginRun, connectShop } from './shopFixture';

connectShop();
beginRun();

const warranty = { quantity: 1, product: { additionalServiceCode: 'W1' } };
/**
 * Has an extra of both kinds, a service and an accordion entry, so that a row can take away either
 * one alone.
 */
const tv = {
  entryNumber: 0,
  quantity: 2,
  product: { code: 'TV' },
  activeServices: [warranty],
  accordionEntries: [{ entryNumber: 2, quantity: 1, product: { code: 'SOUNDBAR' } }],
};
const radio = { entryNumber: 3, quantity: 1, product: { code: 'RADIO' } };
const seen = {
  entries: [tv, radio],
  deliveryMode: { code: 'RitiroInNegozio' },
  deliveryStore: { code: '450' },
  totalPrice: { value: 500 },
};

function createCart(changes: object = {}) {
  const cart = new Cart();
  // The spread replaces whole keys: a row that changes entries must repeat the lines it keeps, and
  // undefined takes a value away.
  return cart.set(cart.parse({ ...seen, ...changes } as CartRecord));
}

// Only the total may differ, and only downwards: 490 passes against 500, while 500.01 fails. With
// 1000 points spent even 470 fails, because points must be equal.
test.each<[what: string, isKept: boolean, changes: object]>([
  ['the same', true, {}],
  ['the same in another order', true, { entries: [radio, tv] }],
  ['a lower sum', true, { totalPrice: { value: 490 } }],
  ['more points spent', false, { spentLoyaltyPoints: 1000, totalPrice: { value: 470 } }],
  ['a higher sum', false, { totalPrice: { value: 500.01 } }],
  ['another product', false, { entries: [tv, { ...radio, product: { code: 'PHONE' } }] }],
  ['one product less', false, { entries: [tv] }],
  ['one piece more', false, { entries: [{ ...tv, quantity: 3 }, radio] }],
  ['no warranty', false, { entries: [{ ...tv, activeServices: [] }, radio] }],
  ['nothing chosen with it', false, { entries: [{ ...tv, accordionEntries: undefined }, radio] }],
  ['another way', false, { deliveryMode: { code: 'ConsegnaBase' }, deliveryStore: undefined }],
  ['another store', false, { deliveryStore: { code: '451' } }],
  ['no store', false, { deliveryStore: undefined }],
])('a cart with %s is as agreed: %s', (_what, isKept, changes) => {
  expect(isAsAgreed(createCart(changes), createCart().describeAgreement())).toBe(isKept);
});
