import { ask, context, type State } from '#framework';
import { coverApp, whileBusy } from '#shell';
import type { Cart } from '../../cart/models/Cart';
import { AddressesPage } from '../../profile';
import type { Address, AddressType } from '../../profile/models/Address';
import { normalizeAddress } from '../../profile/models/normalizeAddress';
import { openDetailPage } from './openDetailPage';

interface AddressPicker {
  type: AddressType;
  /** That of the checkout. */
  state: State;
  /** Begins with the form for a new address. */
  createNew?: boolean;
  fromCheckout?: boolean;
  /** Why an invoice for the products in the cart needs a fiscal code. */
  fgasTooltipText?: string;
  /** Takes the chosen address over. The book closes then, and the shopper is told of a failure. */
  onChoose(address: Address): Promise<unknown>;
}

/** Lets the shopper choose one of their addresses, or write a new one. */
export function openAddressPicker({ type, state, onChoose, ...options }: AddressPicker) {
  const collection = context.user![`${type}Addresses`];
  openDetailPage(state, place => {
    const page = new AddressesPage({
      ...place,
      ...options,
      type,
      collection,
      inCheckoutStep: true,
    });
    page.once('selectItem', async (address: Address, done: () => void) => {
      await whileBusy(onChoose(address));
      page.viewstack.popViewToInstance(page, { animated: true });
      done();
    });
    return page;
  });
  const reading = ask(handlers => collection.fetch({ network: `user:${type}`, ...handlers }));
  coverApp(reading).catch(() => {}); // the book shows what it has
}

/** Sends the cart, or its invoice, to an address. The service gets to know a new one before. */
export async function changeAddress(cart: Cart, type: AddressType, address: Address) {
  if (!address.has('normalizeStatus')) {
    const { changes } = await normalizeAddress(address.attributes);
    if (Object.keys(changes).length > 0) address.set(changes).save(null, { validate: false });
  }
  await cart.changeAddress(type, address);
}
