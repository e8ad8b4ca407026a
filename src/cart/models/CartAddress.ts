import { Address } from '../../profile/models/Address';
import type { ServerCart } from './ServerCart';

/** Where the products of a cart are sent, or its invoice. */
export class CartAddress extends Address {
  url() {
    return (this.parent as unknown as ServerCart).getResourceUrl(`${this.typeModel}address`);
  }
}
