/*
 * Sends a card order to Bologna with one or two address fields varied, and reads off the resulting
 * status, the page the shopper is left with and whether the order was paid. sendTo saves the
 * address without validation and calls followAddressChoices before any checkout begins, so that a
 * choice triggered later on pubsub lets the same order go on.
 */
import { expect, test, vi } from 'vitest';
import { ask, context, pubsub } from '#framework';
import { findMadeOrder, openCheckout, told } from './checkoutFixture';
import { completeCheckout, followAddressChoices } from './completeCheckout';

const bologna = {
  district: 'BO',
  districtName: 'Bologna',
  town: 'Bologna',
  streetName: 'Via Roma',
  streetNumber: '5',
  postalCode: '40121',
  normalizeStatus: undefined,
};

/** Opens the checkout of an order that goes to this place. */
async function sendTo(place: object) {
  const page = await openCheckout('IngenicoCard');
  const address = page.order.shippingAddress!;
  address.set({ ...bologna, ...place });
  await ask(handlers => address.save(null, { ...handlers, validate: false }));
  followAddressChoices(page);
  return { page, address, getPage: () => page.viewstack.getView()?.constructor.name };
}

test.each([
  ['is known', {}, 'NORMALIZED', undefined],
  ['is written otherwise', { streetName: 'v. roma' }, 'NORMALIZED', undefined],
  ['has an odd number', { streetNumber: '999' }, 'NOT_NORMALIZED', undefined],
  ['is unknown', { streetName: 'Via Zeta' }, 'NOT_NORMALIZED', 'EgonAddressesSuggestionsPage'],
  ['is impossible', { districtName: 'Milano' }, undefined, 'AddressesPage'],
  ['meets a service out of order', { streetName: 'Via Guasta' }, 'ERROR', undefined],
])('an address that %s', async (_case, place, status, asks) => {
  const { page, address, getPage } = await sendTo(place);
  let checked = address;
  address.once('change:normalizeStatus', () => {
    checked = address.clone(); // the order takes the cart's own along
  });
  await completeCheckout(page);
  expect([checked.get('normalizeStatus'), getPage()]).toEqual([status, asks]);
  // An outage doesn't hold up the sale: 'Via Guasta' ends as 'ERROR', yet no page opens and the
  // order is paid.
  expect(page.order.stage).toBe(asks ? undefined : 'paid');
  expect(findMadeOrder()?.addresses.shipping.streetName).toBe(
    asks ? undefined : checked.get('streetName'),
  );
  expect(told).toEqual([]);
});

test.each([
  ['insists on', 'saveCurrentAddress', {}, 'Via Zeta'],
  ['picks a suggestion for', 'saveSuggestionAddress', { streetName: 'Via Roma' }, 'Via Roma'],
] as const)(
  'the order goes on when the shopper %s an address',
  async (_case, choice, pick, street) => {
    const { page, address } = await sendTo({ streetName: 'Via Zeta' });
    await completeCheckout(page);
    address.set(pick);
    pubsub.trigger(`checkout-page:${choice}`, address);
    // The trigger gives back no promise, so the stage is polled.
    await vi.waitFor(() => expect(page.order.stage).toBe('paid'));
    const { shippingAddresses: book } = context.user!;
    await ask(handlers => book.fetch(handlers));
    // The book was fetched anew, so these are the shop's records. Their number counts too: a
    // further record for the chosen place would add a third name.
    expect(book.map(entry => entry.get('streetName'))).toEqual([street, 'Via Volta']);
  },
);
