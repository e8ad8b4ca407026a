import { ask, type Context, type Next, pubsub } from '../../framework';
import type { Store } from '../models/Store';
import { Stores } from '../models/Stores';

/** The one load of this run. */
let loading: Promise<unknown>;

/** Begins to load the stores. Nobody waits for them. */
export function load(context: Context, next: Next) {
  fetchStoresWithCallback(context);
  next();
}

/** Goes on when the stores are there, or can't be had. */
export function fetchStoresAndWait(context: Context, next: Next) {
  fetchStoresWithCallback(context, () => next());
}

/**
 * Makes the lists of stores, and fills them at the first call. Calls back as soon as they are full,
 * or with what kept them empty.
 */
export function fetchStoresWithCallback(context: Context, callback: Next = () => {}) {
  if (!context.collections.stores) loading = loadStores(context);
  loading.then(() => callback(), callback);
}

async function loadStores({ collections, geolocation }: Context) {
  const stores = new Stores([], {
    defaultAssetsPath: 'assets/data/stores.json',
    cacheFileName: 'stores.json',
  });
  const storesFiltered = new Stores();
  for (const list of [stores, storesFiltered]) list.setGeolocation(geolocation);
  Object.assign(collections, { stores, storesFiltered });

  const showAll = () => storesFiltered.reset(stores.models);
  stores.once('reset', showAll); // the answer of the server
  announceFavourites(stores);
  await ask(options =>
    // The start of the app has more urgent requests.
    stores.fetch({ ...options, network: 'stores', reset: true, delay: 8000 }),
  );
  showAll();
}

/** The search of the device finds the favourite store, once the shopper has settled on one. */
function announceFavourites(stores: Stores) {
  let timer = 0;
  stores.on('change:favourite', (store: Store) => {
    clearTimeout(timer);
    timer = window.setTimeout(() => pubsub.trigger('spotlight:change', 'stores', store), 1000);
  });
}
