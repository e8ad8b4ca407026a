/*
 * Fetches from the product's address plus `/neareststores` and leaves the rest of the request to
 * the base class. `url()` follows the parent.
 */
import type { Product } from '../../catalogue/models/Product';
import { DeliveryStores } from './DeliveryStores';

/** Where a product can be collected, the nearest store first. */
export class ProductDeliveryStores extends DeliveryStores<Product> {
  preinitialize(...args: Parameters<DeliveryStores<Product>['preinitialize']>) {
    super.preinitialize(...args);
    this.nearbyNetwork = 'product:stores';
  }

  url() {
    return this.parent.url();
  }

  sync(method: string, stores: this, options: object) {
    // The address comes after the spread, so it wins over one in `options`.
    return super.sync(method, stores, { ...options, url: `${this.url()}/neareststores` });
  }
}
