import { __, ask, context } from '#framework';
import { addDetails } from '#shell';
import type { Cart } from '../../cart/models/Cart';
import { Address, type AddressAttributes } from '../../profile/models/Address';
import { isSameAddress } from '../models/describeCart';
import { changeAddress } from './addressPicker';

type Resident = Partial<AddressAttributes>;

const unsaved = "Controlla l'indirizzo di spedizione.";

/**
 * The shopper has corrected who they are, or where they live. If the cart goes there, their address book
 * has it corrected as well, and the cart follows.
 */
export async function correctHome(cart: Cart, before: Resident, now: Resident) {
  const { shippingAddress } = cart;
  const corrections = Object.entries(now).filter(
    ([name, value]) => value !== before[name as 'town'],
  );
  const isSentHome = isSameAddress(shippingAddress, shippingAddress.clone().set(before));
  if (!isSentHome || corrections.length === 0) return;
  try {
    const { shippingAddresses } = context.user!;
    const saved = await shippingAddresses.findSaved(shippingAddress.getTypedText());
    const address = new Address(saved ?? shippingAddress.getPlace(), { type: 'shipping' });
    address.set({ ...Object.fromEntries(corrections), normalizeStatus: undefined });
    await ask(handlers => address.save(null, { ...handlers, validate: false }));
    await changeAddress(cart, 'shipping', address);
  } catch (failure) {
    throw addDetails(failure, __(unsaved));
  }
}
