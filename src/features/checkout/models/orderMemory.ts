import { context } from '#framework';
import type { AddressType } from '../../profile/models/Address';

/**
 * How far an order has come:
 *
 * - `placing`: the server may have made it. When the app is interrupted, it is taken back.
 * - `placed`: nobody has paid yet. It is taken back as well, unless it is paid in a store.
 * - `paying`: the money may be on its way. From here on only a clear refusal takes it back.
 * - `paid`: it stands, whatever fails afterwards.
 */
export type OrderStage = 'placing' | 'placed' | 'paying' | 'paid';

/** What the shopper's own cart was like before the way to pay has changed it. */
export interface FormerCart {
  /** Where it went, as the address book names that place. It goes there again unless the order stands. */
  addresses?: Partial<Record<AddressType, string | null>>;
  /** It was to be collected. As it has come home for good, the shopper reads so. */
  hasLeftStore?: boolean;
}

/** What the device knows of an order until it has ended, also when the app is closed meanwhile. */
export interface OpenOrder {
  stage: OrderStage;
  /** By the name that the server knows for its shopper. */
  cart: string | null;
  orderCode?: string;
  /** Missing for a cart that was made for a single purchase. */
  formerCart?: FormerCart;
}

/** There is one for each shopper. */
export const orderMemory = {
  get: (user: string) => context.settings.get<OpenOrder>(getKey(user)),
  set: (user: string, order: OpenOrder) => context.settings.set(getKey(user), order),
  remove: (user: string) => context.settings.remove(getKey(user)),
};

function getKey(user: string) {
  return `order:${user}`;
}
