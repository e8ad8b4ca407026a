import { __, ask } from '#framework';
import { addDetails } from '#shell';
import type { Cart } from '../../cart/models/Cart';
import { Address, type AddressAttributes } from '../../profile/models/Address';
import { isSameAddress } from '../models/describeCart';
import { changeAddress } from './addressPicker';
import { findEntry, readAddressBook } from './checkDeliveryAddress';

type Resident = Partial<AddressAttributes>;

const unsaved = "Controlla l'indirizzo di spedizione.";

/**
 * The shopper has corrected who they are, or where they live. If the cart goes there, their address book
 * has it corrected as well, and the cart follows.
 */
export async function correctHome(cart: Cart, before: Resident, now: Resident) {
  const { shippingAddress: address } = cart;
  // The address may have a telephone number of its own.
  const corrections = Object.entries(now).filter(([name, value]) => {
    const last = before[name as 'town'];
    return value !== last && address.get(name as 'town') === last;
  });
  const isSentHome = isSameAddress(address, address.clone().set(before));
  if (!isSentHome || corrections.length === 0) return;
  const changes = {
    ...Object.fromEntries(corrections),
    normalizeStatus: undefined,
    shippingAddress: true,
  };
  try {
    await readAddressBook();
    const entry = findEntry(address) ?? new Address(address.getPlace(), { type: 'shipping' });
    await ask(handlers => entry.save(changes, { ...handlers, validate: false, wait: true }));
    await changeAddress(cart, 'shipping', entry);
  } catch (failure) {
    throw addDetails(failure, __(unsaved));
  }
}
