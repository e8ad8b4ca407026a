import type { Cart } from '../../cart/models/Cart';
import type { PageView } from '../../framework';
import type { AddressType } from '../../profile/models/Address';
import type { PlaceOrder } from '../models/PlaceOrder';

/** What the way from "Continua" to the order needs of the page on which it begins. */
export interface CheckoutScreen extends PageView<Cart> {
  model: Cart;
  order: PlaceOrder;
  /** The order will be collected in a store. */
  isPickUpStore: boolean;
  /** Reports the way to pay. */
  paymentMethodTrack(code: string): void;
  /** Scrolls to the shopper's data, of which something is missing. */
  showContactBox(): void;
}

/** After a tap on "Continua": checks the order, places it and has it paid. One runs at a time. */
export async function completeCheckout(_page: CheckoutScreen) {}

/**
 * Answers what the shopper decides about an address that nobody knows, for as long as the page
 * lives: the three events "checkout-page:...".
 */
export function followAddressChoices(_page: CheckoutScreen) {}

/** Lets the shopper write a new address, or choose one of theirs, for the cart. */
export function openAddressesPage(
  _page: CheckoutScreen,
  _type: AddressType,
  _options: { fromCheckout?: boolean } = {},
) {}
