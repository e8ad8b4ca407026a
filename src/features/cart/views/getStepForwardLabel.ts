import { __ } from '#framework';
import type { Cart } from '../models/Cart';

/** Whoever collects the order in a store may pay it there. */
export function getStepForwardLabel(cart: Cart) {
  return cart.isDeliveryModePickUpStoreSync() ? __('Prosegui') : __('Vai alla cassa');
}
