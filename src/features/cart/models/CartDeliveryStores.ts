import { context } from '#framework';
import { DeliveryStores, type NearbyCallback } from '../../stores/models/DeliveryStores';
import type { Store } from '../../stores/models/Store';
import type { ServerCart } from './ServerCart';

interface ReadOptions {
  /** A province by its letters, or a place. */
  data?: { district: string } | { latitude: number; longitude: number };
}

/** Where a cart can be collected: the shopper's favourite store first, then the nearest. */
export class CartDeliveryStores extends DeliveryStores<ServerCart> {
  preinitialize(...args: Parameters<DeliveryStores<ServerCart>['preinitialize']>) {
    super.preinitialize(...args);
    this.nearbyNetwork = 'cart:stores';
  }

  url() {
    return this.parent.getResourceUrl('stores');
  }

  sync(method: string, stores: this, options: ReadOptions) {
    const isNearby = options.data && 'latitude' in options.data;
    // Worked out when there is a token: only then is it clear whose cart it is.
    const url = () => this.parent.getResourceUrl(isNearby ? 'neareststores' : 'stores');
    return super.sync(method, stores, { ...options, url });
  }

  rank(store: Store) {
    return store.isFavourite() ? -1 : super.rank(store);
  }

  fetchByCurrentPosition(callback: NearbyCallback) {
    const favourite = context.user?.getFavouriteStoreId();
    super.fetchByCurrentPosition(error => {
      this.fetching = false;
      if (favourite) this.get(favourite)?.set({ favourite: true });
      this.sort();
      callback(error);
    });
  }
}
