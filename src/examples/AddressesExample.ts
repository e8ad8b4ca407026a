/*
 * Opens the shipping or billing address book after sign-in; context.user is read inside the
 * callback, since there may be no user before openSignIn calls it.
 */
import { context } from '../framework';
import { openAddressBook } from '../profile';
import { openSignIn } from '../shell';
import type { ScreenExample } from './Example';

/** Opened from the profile tab. */
export const shippingAddressesExample: ScreenExample = {
  title: 'AddressesPage',
  open: () => openSignIn(() => openAddressBook(context.user!.shippingAddresses)),
};

export const billingAddressesExample: ScreenExample = {
  title: 'BillingAddressesPage',
  open: () => openSignIn(() => openAddressBook(context.user!.billingAddresses)),
};
