import { ask, type Context, type Next, pubsub } from '#framework';
import type { Collections } from '#shell';
import type { Store } from './Store';
import { Stores } from './Stores';

/** The one load of this run. */
let loading: Promise<unknown> | undefined;

/** Makes the lists of stores. They are filled when the first screen stands, or when one needs them. */
export function loadStores(context: Context, next: Next) {
  createLists(context);
  setTimeout(() => fetchStoresWithCallback(context), 3000);
  next();
}

export { loadStores as fetchStores, loadStores as load };

/** Goes on when the stores are there, or can't be had. */
export function fetchStoresAndWait(context: Context, next: Next) {
  fetchStoresWithCallback(context, () => next());
}

/** Calls back as soon as the lists are full, or with what kept them empty. */
export function fetchStoresWithCallback(context: Context, callback: Next = () => {}) {
  createLists(context);
  loading ??= fillLists(context.collections);
  loading.then(
    () => callback(),
    error => {
      loading = undefined; // the next one tries again
      callback(error);
    },
  );
}

function createLists({ collections, geolocation }: Context) {
  if (collections.stores) return;
  loading = undefined;
  collections.stores = new Stores([], {
    defaultAssetsPath: 'assets/data/stores.json',
    cacheFileName: 'stores.json',
  });
  collections.storesFiltered = new Stores();
  collections.stores.setGeolocation(geolocation);
  collections.storesFiltered.setGeolocation(geolocation);
  announceFavourites(collections.stores);
}

async function fillLists({ stores, storesFiltered }: Collections) {
  const find = () => stores.search(storesFiltered.searched);
  // The answer of the server renews the list where the shopper has scrolled it.
  stores.once('reset', () => storesFiltered.set(find()));
  storesFiltered.fetching = true; // or its list would say that there is no store
  try {
    await ask(options =>
      // There are more urgent requests.
      stores.fetch({ ...options, network: 'stores', reset: true, delay: 8000 }),
    );
  } finally {
    storesFiltered.fetching = false;
  }
  storesFiltered.reset(find());
}

/** The search of the device finds the favourite store, once the shopper has settled on one. */
function announceFavourites(stores: Stores) {
  let timer = 0;
  stores.on('change:favourite', (store: Store) => {
    clearTimeout(timer);
    timer = window.setTimeout(() => pubsub.trigger('spotlight:change', 'stores', store), 1000);
  });
}
