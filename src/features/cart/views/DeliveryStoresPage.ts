/*
 * Shows the stores of a collection it is given under a bar with the province's name. It doesn't
 * read the stores itself: whoever opens the page fills the collection, and a choice in the list is
 * passed on as the page's own event.
 */
import { __, PageView, type PageViewOptions } from '#framework';
import { createPageBar } from '#shell';
import type { DeliveryStores } from '../../stores/models/DeliveryStores';
import type { Store } from '../../stores/models/Store';
import { DeliveryStoresListView } from './DeliveryStoresListView';

interface DeliveryStoresPageOptions extends PageViewOptions {
  /** The name of the province. */
  title: string;
  collection: DeliveryStores<unknown>;
}

/** The stores of one province. Triggers "storeSelected" (store). */
export class DeliveryStoresPage extends PageView {
  private list: DeliveryStoresListView;

  constructor(options: DeliveryStoresPageOptions) {
    super(options);
    const { collection, title } = options;
    this.list = new DeliveryStoresListView({
      state: this.state,
      collection,
      emptyText: __('Nessun negozio in questa provincia'),
    });
    this.addSubView('navigationBar', createPageBar(this, { center: title }));
    this.addSubView('deliveryStoresList', this.list);
    // Whoever opened the page listens to the page and not to the list inside it, so the event is
    // repeated.
    this.listenTo(this.list, 'storeSelected', (store: Store) =>
      this.trigger('storeSelected', store),
    );
  }

  addClass() {
    return 'delivery-stores-page';
  }

  onRender(rendered: boolean) {
    // The list is appended on the first pass only.
    if (!rendered) this.el.append(this.list.render().el);
  }
}
