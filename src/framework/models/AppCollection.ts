import { calledOff } from '../ask';
import { type Backbone, Collection, type Model } from '../backbone';
import { composeBaseURL, markFetching } from './AppModel';

export interface FetchOptions extends Omit<Backbone.CollectionFetchOptions, 'cache' | 'data'> {
  data?: Record<string, unknown>;
  /** A further page, not a new list. */
  loadMore?: boolean;
}

export interface LoadMoreOptions extends FetchOptions {
  /** The page size, 20 when not given. */
  limit?: number;
}

/** Called with an error, or with whether there is more, how many came and how many were there. */
export type LoadMoreCallback = (
  error: unknown,
  moreToLoad?: boolean,
  received?: number,
  previousLength?: number,
) => void;

/** Backbone's collection, typed so that a class writes `url` and `comparator` as methods. */
interface TypedCollection<Item extends Model> extends Backbone.Collection<Item> {
  modelId(record: object, idAttribute?: string): string;
  url(): string;
  comparator(item: Item, other?: Item): number | string;
  fetch(options?: FetchOptions): JQuery.jqXHR;
  sync(method: string, collection: object, options: object): JQuery.jqXHR;
  _reset(): void;
  _byId: Record<string, Item>;
}

/** How Backbone hears of the answer. */
interface SyncOptions extends FetchOptions {
  success(answer: unknown): void;
  error(failure: unknown): void;
}

const TypedCollection = Collection as unknown as new <Item extends Model>(
  models?: object[],
  options?: object,
) => TypedCollection<Item>;

let collections = 0;

/**
 * The base of the commerce server's lists. What a list holds must be known before its constructor
 * fills it: `preinitialize() { this.model = Store; }`.
 */
export class AppCollection<Item extends Model = Model> extends TypedCollection<Item> {
  /** Tells the collections apart, as Backbone does with models and views. */
  cid = `c${++collections}`;
  fetching = false;
  /** Whether the server may have a further page. */
  moreToLoad = true;
  /** What the current list was asked for with, a record of its own: further pages ask for the same. */
  previousFetchData: Record<string, unknown> = {};

  composeBaseURL() {
    return composeBaseURL();
  }

  /** Backbone looks past the `idAttribute` that a model class sets in `preinitialize`. */
  modelId(record: object, idAttribute?: string) {
    return super.modelId(record, idAttribute ?? readIdAttribute(this.model.prototype));
  }

  /** Backbone looks ids up in a plain record, which knows a "constructor" without any model. */
  _reset() {
    super._reset();
    this._byId = Object.create(null);
  }

  fetch(options: FetchOptions = {}) {
    if (!options.loadMore) {
      this.moreToLoad = true;
      this.previousFetchData = { ...options.data };
    }
    return super.fetch(markFetching(this, options));
  }

  /** Hook: whether `parse` can read an answer. The list stays as it is when it can't. */
  isReadable(_answer: unknown) {
    return true;
  }

  sync(method: string, collection: object, options: object) {
    const { loadMore, success, error } = options as SyncOptions;
    const list = this.previousFetchData;
    const takeAnswer = (answer: unknown) => {
      const isOfOlderList = loadMore && list !== this.previousFetchData;
      if (isOfOlderList) error(calledOff);
      else if (!this.isReadable(answer)) error(new Error('Unreadable answer'));
      else success(answer);
    };
    return super.sync(method, collection, { ...options, success: takeAnswer });
  }

  /** Asks for the next page and adds it. */
  loadMore(callback?: LoadMoreCallback): void;
  loadMore(options: LoadMoreOptions, callback?: LoadMoreCallback): void;
  loadMore(first?: LoadMoreOptions | LoadMoreCallback, second: LoadMoreCallback = () => {}) {
    const callback = typeof first === 'function' ? first : second;
    const { limit = 20, ...options }: LoadMoreOptions = typeof first === 'object' ? first : {};
    if (!this.moreToLoad) {
      setTimeout(() => callback(null, false, 0));
      return;
    }

    const previousLength = this.length;
    this.fetch({
      ...options,
      loadMore: true,
      reset: previousLength === 0,
      remove: false,
      data: {
        ...this.previousFetchData,
        ...options.data,
        currentPage: Math.floor(previousLength / limit),
        pageSize: limit,
      },
      success: () => {
        const received = this.length - previousLength;
        this.moreToLoad = received === limit;
        callback(null, this.moreToLoad, received, previousLength);
      },
      error: (_collection, response) => callback(response),
    });
  }

  /** Empties the list and loads all its pages, one after the other. Agreed name. */
  fetchAll(callback: (error?: unknown) => void) {
    this.moreToLoad = true;
    this.reset();
    const loadNext: LoadMoreCallback = (error, moreToLoad) => {
      if (error) callback(error);
      else if (moreToLoad) this.loadMore(loadNext);
      else callback();
    };
    loadNext(null, true);
  }
}

function readIdAttribute(prototype: Model) {
  const model: Model = Object.create(prototype);
  model.preinitialize({}, {});
  return model.idAttribute;
}
