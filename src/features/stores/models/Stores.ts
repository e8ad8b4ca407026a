import { type Backbone, context, LocalCacheCollection, pubsub, search } from '#framework';
import { GeoCollection } from './GeoCollection';
import { Store, type StoreRecord } from './Store';

declare module '../../../shell/collections' {
  interface Collections {
    /** Every store. */
    stores: Stores;
    /** What the store tab shows: all stores, or those that a search has found. */
    storesFiltered: Stores;
  }
}

interface StoreRecords {
  stores: (StoreRecord & { favourite?: boolean })[];
}

const STORES_IN_A_FRAME = 50;

/** Stores, with the shopper's favourite first and the others by their distance. */
export class Stores extends GeoCollection(LocalCacheCollection<Store>) {
  /** What the shopper has typed, in the list that shows what was found. */
  searched = '';

  preinitialize() {
    this.model = Store;
    this._comparatorType = 'distance';
  }

  constructor(...args: ConstructorParameters<typeof LocalCacheCollection<Store>>) {
    super(...args);
    this.on('change:favourite', this.onFavouriteStoreChange);
    this.listenTo(pubsub, 'user:fetch', this.onUserFetch);
    this.listenTo(pubsub, 'logout', this.onLogout);
  }

  url() {
    return `${this.composeBaseURL()}/stores`;
  }

  rank(store: Store) {
    return store.isFavourite() ? -1 : super.rank(store);
  }

  parse(answer: StoreRecords | StoreRecord[]) {
    if (Array.isArray(answer)) return answer;
    const favouriteId = getFavouriteStoreId();
    const favourite = answer.stores.find(({ code }) => String(code) === favouriteId);
    if (favourite) favourite.favourite = true;
    return answer.stores;
  }

  /** Renews the stores that it knows in place: a page may be showing one of them. */
  reset(answer?: object, options: Backbone.Silenceable & Backbone.Parseable = {}) {
    if (!options.parse || this.length === 0) return super.reset(answer as Store[], options);
    this.renewAll(this.parse(answer as StoreRecords), options);
    return this.models;
  }

  /** All stores are sorted on the device, so they come in one page. */
  params() {
    return { fields: 'FULL', pageSize: 1000, currentPage: 0 };
  }

  search(text: string) {
    return this.filter(store => search.typedWords(text, store.toSearchString()));
  }

  /** Finds a store by its part of the address on the web site. */
  getByURL(url: string) {
    return this.findWhere({ url });
  }

  getFavouriteStore() {
    return this.find(store => store.isFavourite()) ?? null;
  }

  /** Marks the store that the shopper has chosen, maybe on another device. */
  flagFavouriteStore() {
    const id = getFavouriteStoreId();
    if (id) this.get(id)?.set('favourite', true);
  }

  /** Without an id there is none. */
  setFavouriteStore(id = '') {
    const store = this.get(id);
    if (store) store.set('favourite', true);
    else this.getFavouriteStore()?.set('favourite', false);
  }

  /** There is one favourite at most. */
  onFavouriteStoreChange(changed: Store) {
    if (changed.isFavourite()) {
      const others = this.where({ favourite: true }).filter(store => store !== changed);
      for (const store of others) store.set('favourite', false);
    }
    this.sort();
  }

  onUserFetch() {
    this.flagFavouriteStore();
  }

  onLogout() {
    this.setFavouriteStore();
  }

  /** Some at a time, as the map may be moving. */
  private async renewAll(records: StoreRecord[], options: Backbone.Silenceable) {
    const stores: object[] = [];
    for (const [index, record] of records.entries()) {
      if (index % STORES_IN_A_FRAME === 0) await new Promise(requestAnimationFrame);
      stores.push(this.renew(record));
    }
    super.reset(stores, options);
  }

  private renew(record: StoreRecord) {
    const store = this.get(record.code);
    if (!store) return record;
    // A list has no photos: those that the store's page has loaded stay.
    return store.set(store.parse({ images: store.get('images'), ...record }));
  }
}

function getFavouriteStoreId() {
  const id = context.user?.getFavouriteStoreId();
  return id ? String(id) : undefined;
}
