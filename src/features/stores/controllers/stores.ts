import { ask, type Context, type Next, PageView, type State } from '#framework';
import { openPage, whileBusy } from '#shell';
import { fetchStoresWithCallback } from '../models/loadStores';
import type { Store } from '../models/Store';
import { hasTwoPanes } from '../views/panes';
import { StoresListDetailPage } from '../views/StoresListDetailPage';

/** Opens the store that the route names, if there is one. */
export function storeDetailPage(context: Context, next: Next) {
  const [code] = context.params;
  fetchStoresWithCallback(context, () => {
    const store = context.collections.stores.get(code!);
    if (store) openStoreDetailPage(store);
    next();
  });
}

/** Shows what a list knows of the store at once. The rest follows. */
export function openStoreDetailPage(store: Store, state?: State) {
  // Beside the map it only takes the place of the list.
  const pageAnimation = hasTwoPanes() ? PageView.ANIMATION_FADE_UP : undefined;
  openPage(place => new StoresListDetailPage({ ...place, model: store, pageAnimation }), { state });
  whileBusy(ask(options => store.fetch({ ...options, network: 'stores:detail' })));
}
