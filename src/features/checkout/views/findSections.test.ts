/*
 * Checks which sections the checkout shows for each kind of order. Every case changes a few
 * answers of one plain delivery, and the names of the sections shown are joined into a string to
 * compare.
 */
import { expect, test } from 'vitest';
import { type CheckoutSituation, findSections } from './findSections';

/** All is known, and nothing needs a section of its own. */
const plain: CheckoutSituation = {
  isPickUp: false,
  isPaidInStore: false,
  hasDigitalReceipts: false,
  maySpendPoints: false,
  lacksAddresses: false,
};
const rich = { hasDigitalReceipts: true, maySpendPoints: true };
const desk = { isPickUp: true, isPaidInStore: true };

// Name, changes to the plain order, sections expected. Lacking addresses matter for a delivery
// alone, and payment in a store counts just together with collection, as the last row shows.
test.each<[string, Partial<CheckoutSituation>, string]>([
  ['to a home', {}, 'deliveryDates addresses contact consents'],
  ['with all', rich, 'deliveryDates addresses contact receipt points consents'],
  ['to nobody knows where', { lacksAddresses: true }, 'deliveryDates completion consents'],
  ['collected, paid online', { isPickUp: true }, 'contact consents'],
  ['the same with all', { isPickUp: true, ...rich }, 'contact receipt points consents'],
  ['collected and paid there', { ...desk, ...rich }, 'contact'],
  ['collected by somebody new', { ...desk, lacksAddresses: true }, 'contact'],
  [
    'to a home, once to be paid in a store',
    { isPaidInStore: true, ...rich },
    'deliveryDates addresses contact receipt points consents',
  ],
])('the sections of an order %s', (_case, situation, expected) => {
  // The names come in the order of the returned object's keys, so moving a key there changes the
  // expected strings.
  const sections = Object.entries(findSections({ ...plain, ...situation }));
  expect(sections.flatMap(([name, isShown]) => (isShown ? name : [])).join(' ')).toBe(expected);
});
