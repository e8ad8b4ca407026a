import { Address } from '../../profile/models/Address';
import type { ServerCart } from './ServerCart';

/** Where the products of a cart are sent, or its invoice. */
export class CartAddress extends Address {
  /** The fiscal code that an order without an invoice may need all the same. */
  declare taxCode?: string;

  url() {
    return (this.parent as unknown as ServerCart).getResourceUrl(`${this.typeModel}address`);
  }

  /** Becomes a copy of another address. Nothing of the last one stays, such as a note for the courier. */
  copy({ attributes }: Address) {
    const last = Object.keys(this.attributes).map(name => [name, undefined]);
    return this.set({ ...Object.fromEntries(last), ...attributes });
  }
}
