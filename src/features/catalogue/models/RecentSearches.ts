import { AppCollection, AppModel, readRecord } from '#framework';
import { storage } from '#platform';

declare module '../../../shell/collections' {
  interface Collections {
    recentSearchesCollection: RecentSearches;
  }
}

interface RecentSearchAttributes {
  /** In small letters. */
  query: string;
  /** When it was last searched for, such as "2026-03-04T18:30:00.000Z". */
  created: string;
}

const storageKey = 'recentSearches';

/** Words that the shopper has searched for on this device. */
export class RecentSearch extends AppModel<RecentSearchAttributes> {
  preinitialize() {
    this.idAttribute = 'query';
  }

  defaults() {
    return { created: new Date().toISOString() };
  }

  /** The list stores itself. */
  sync(_method: string, _search: this, { success }: { success(): void }) {
    success();
    return undefined as never; // Backbone's types ask for a request.
  }

  toString() {
    return this.get('query');
  }
}

/** The newest first. They outlive the run. */
export class RecentSearches extends AppCollection<RecentSearch> {
  preinitialize() {
    this.model = RecentSearch;
  }

  constructor() {
    super();
    this.on('update reset change', this.store);
  }

  comparator(search: RecentSearch) {
    return -Date.parse(search.get('created'));
  }

  sync(_method: string, _collection: object, { success }: { success(searches: object): void }) {
    success(readRecord(storage.get(storageKey)) ?? []);
    return undefined as never;
  }

  /** Keeps what is being searched for. The list follows when its panel is out of sight. */
  remember(query: string) {
    const known = this.get(query);
    if (known) known.save({ created: new Date().toISOString() });
    else this.create({ query });
    setTimeout(() => this.sort(), 500);
  }

  private store() {
    storage.set(storageKey, JSON.stringify(this));
  }
}
