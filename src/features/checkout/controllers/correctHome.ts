import { __, ask } from '#framework';
import { addDetails } from '#shell';
import type { Cart } from '../../cart/models/Cart';
import { Address, type AddressAttributes } from '../../profile/models/Address';
import { isSameAddress } from '../models/describeCart';
import { askService, findOrigin, readAddressBook } from './checkDeliveryAddress';

type Resident = Partial<AddressAttributes>;

const unsaved = "Controlla l'indirizzo di spedizione.";

/**
 * The shopper has corrected who they are, or where they live. If the cart goes there, their address book
 * has it corrected as well, and the cart follows. A place that the address service doesn't know waits
 * for their decision on the way to the order.
 */
export async function correctHome(cart: Cart, before: Resident, now: Resident) {
  const isCorrected = Object.entries(now).some(([name, value]) => value !== before[name as 'town']);
  if (!isCorrected || !(await isHome(cart.shippingAddress, before))) return;
  try {
    await readAddressBook();
    const address = copyEntry(cart.shippingAddress);
    const { phone } = address.attributes;
    address.set({ ...now, normalizeStatus: undefined });
    if (phone !== before.phone) address.set({ phone }); // it has one of its own
    const { next, changes } = await askService(address);
    if (next === 'use') {
      await ask(handlers => address.save(changes, { ...handlers, validate: false }));
    }
    await cart.changeAddress('shipping', address);
  } catch (failure) {
    throw addDetails(failure, __(unsaved));
  }
}

/** The service may have written the address otherwise than the profile has it. */
async function isHome(address: Address, resident: Resident) {
  const home = address.clone().set(resident);
  if (isSameAddress(address, home)) return true;
  const { changes } = await askService(home);
  return isSameAddress(address, home.set(changes));
}

function copyEntry(address: Address) {
  const place = { ...address.getPlace(), shippingAddress: true };
  return findOrigin(address)?.clone() ?? new Address(place, { type: 'shipping' });
}
