import { credentialStore } from '#platform';
import { createOwnKey } from '../../account/models/createOwnKey';
import type { Cart } from '../../cart/models/Cart';
import type { PlaceOrderAttributes } from './PlaceOrderRecord';

/** What a shopper has chosen at the checkout. The server hears of it with the order alone. */
interface CheckoutChoices
  extends Partial<Pick<PlaceOrderAttributes, 'invoice' | 'paymentModeCode' | 'creditCardToken'>> {
  /** For certain appliances, unless there is an invoice. */
  fiscalCode?: string;
}

/**
 * The checkout closes when a payment has failed, and when another tab is opened. The next one begins
 * with what was chosen for the same cart. A fiscal code is nothing for open storage.
 */
export const checkoutChoices = {
  get(cart: Cart): CheckoutChoices {
    const { code, ...choices } = JSON.parse(credentialStore.get(getKey(cart)) ?? '{}');
    return code === cart.get('code') ? choices : {};
  },

  add(cart: Cart, changes: CheckoutChoices) {
    const choices = { ...checkoutChoices.get(cart), ...changes, code: cart.get('code') };
    credentialStore.set({ [getKey(cart)]: JSON.stringify(choices) });
  },
};

/** Each shopper of the device has their own, also while their token has run out. */
const getKey = ({ auth }: Cart) => createOwnKey('checkout', auth.userId);
