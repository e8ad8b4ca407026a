import { DeliveryStores } from '../../stores/models/DeliveryStores';
import type { Store } from '../../stores/models/Store';
import type { ServerCart } from './ServerCart';

/** Where a cart can be collected: the shopper's favourite store first, then the nearest. */
export class CartDeliveryStores extends DeliveryStores<ServerCart> {
  preinitialize(...args: Parameters<DeliveryStores<ServerCart>['preinitialize']>) {
    super.preinitialize(...args);
    this.nearbyNetwork = 'cart:stores';
  }

  url() {
    return this.parent.getResourceUrl('stores');
  }

  rank(store: Store) {
    return store.isFavourite() ? -1 : super.rank(store);
  }
}
