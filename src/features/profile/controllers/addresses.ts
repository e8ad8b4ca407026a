/*
 * Shows the address page with what the collection already holds, then fetches that same collection
 * again while the app is marked as busy.
 */
import { ask, type State } from '#framework';
import { openPage, whileBusy } from '#shell';
import type { Addresses } from '../models/Addresses';
import { AddressesPage } from '../views/AddressesPage';

/** Opens all addresses of a kind, and reads them anew. */
export function openAddressBook(collection: Addresses, state?: State) {
  const { type } = collection;
  const templateType = AddressesPage.TEMPLATE_STANDARD;
  openPage(place => new AddressesPage({ ...place, type, templateType, collection }), { state });
  // Any type but "billing", even an undefined one, reads the shipping addresses.
  const network = type === 'billing' ? 'user:billing-addresses' : 'user:billing-shippings';
  whileBusy(ask(handlers => collection.fetch({ network, ...handlers })));
}
