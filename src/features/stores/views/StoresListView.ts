import { type ListItemViewOptions, ListView, type ListViewOptions } from '#framework';
import type { Store } from '../models/Store';
import { StoresListItemView } from './StoresListItemView';

/** The stores one below the other. Triggers "storeSelected" (store) when the page of one opens. */
export class StoresListView extends ListView<Store> {
  constructor(options: Partial<ListViewOptions<Store>>) {
    super({ itemClass: 'stores-list-item', itemHeight: 250, ...options });
  }

  addClass() {
    return 'store-list';
  }

  getListItemViewAtIndexWithOptions(_index: number, options: ListItemViewOptions<Store>) {
    return new StoresListItemView(options);
  }
}
