import {
  type ListItemViewOptions,
  type ListSelection,
  ListView,
  type ListViewOptions,
} from '#framework';
import type { Store } from '../../stores/models/Store';
import { DeliveryStoresListItemView } from './DeliveryStoresListItemView';

/** A nervous finger chooses once. */
const PAUSE_BETWEEN_CHOICES = 500;

/**
 * The stores where something can be collected, with those that lack it. Triggers "storeSelected"
 * (store) when the shopper chooses one that has it.
 */
export class DeliveryStoresListView extends ListView<Store> {
  constructor(options: Partial<ListViewOptions<Store>>) {
    super({ itemClass: 'delivery-list-item', itemHeight: 132, ...options });
  }

  addClass() {
    return 'delivery-stores-list';
  }

  getListItemViewAtIndexWithOptions(_index: number, options: ListItemViewOptions<Store>) {
    return new DeliveryStoresListItemView(options);
  }

  onSelectItem({ view: { model: store } }: ListSelection<Store>, done: () => void) {
    if (!store?.get('flagExpert')) return done();
    setTimeout(done, PAUSE_BETWEEN_CHOICES);
    this.trigger('storeSelected', store);
  }
}
