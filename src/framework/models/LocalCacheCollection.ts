import { type Duration, milliseconds } from 'date-fns';
import { platform } from '#platform';
import { ajax } from '../ajax';
import type { Backbone, Model } from '../backbone';
import { readRecord } from '../readRecord';
import { AppCollection, type FetchOptions } from './AppCollection';

export interface LocalCacheOptions extends Backbone.Parseable {
  /** How long a saved list counts. Without it, it always does. */
  ttl?: Duration;
  /** A list packaged with the app, for its first start: "assets/data/stores.json". */
  defaultAssetsPath?: string;
  /** Named after the class when not given: "stores.json". */
  cacheFileName?: string;
}

export interface LocalCacheFetchOptions extends FetchOptions {
  /** One of the modes below. (Backbone's types know a flag of this name.) */
  cache?: number | boolean;
  /** For how many milliseconds the server is left alone when there is a list to show. */
  delay?: number;
}

/** The form of the saved and of the packaged files. */
interface CacheFile {
  options: {
    created: string;
    ttl: Duration | null;
    defaultAssetsPath: string | null;
  };
  /** The server's answer as it arrived: the collection's parse makes the list of it. */
  models: object;
}

/**
 * A list that is there at once: it shows the server's last answer, saved on the device, or the list
 * packaged with the app, and meanwhile asks the server for a fresh one.
 */
export class LocalCacheCollection<Item extends Model = Model> extends AppCollection<Item> {
  /** Only the server; nothing is saved. */
  static readonly CACHE_DISABLED = 0;
  /** Only the file. */
  static readonly CACHE_READ_ONLY = 1;
  /** Only the server, whose answer is saved. */
  static readonly CACHE_UPDATE = 2;
  /** The file first, then the server, whose answer is saved. */
  static readonly CACHE_ENABLED = 3;

  private ttl: Duration | null;
  private defaultAssetsPath: string | null;
  private cacheFileName: string;
  /** The timer of a server fetch that waits for its delay. */
  private toFetch = 0;

  constructor(models?: object[], options: LocalCacheOptions = {}) {
    super(models, options);
    this.ttl = options.ttl ?? null;
    this.defaultAssetsPath = options.defaultAssetsPath ?? null;
    this.cacheFileName = options.cacheFileName ?? `${this.constructor.name.toLowerCase()}.json`;
  }

  /** Calls the success handler once, with (collection, options), as soon as there is a list. */
  fetch(options: LocalCacheFetchOptions = {}) {
    const { CACHE_DISABLED, CACHE_READ_ONLY, CACHE_UPDATE } = LocalCacheCollection;
    if (options.cache === CACHE_DISABLED) return super.fetch(options);
    if (options.cache === CACHE_READ_ONLY) this.fetchFromFile(options);
    else if (options.cache === CACHE_UPDATE) this.fetchFromServer(options, options.delay);
    else this.fetchFromBoth(options);
    return undefined as never; // Backbone's types ask for a request.
  }

  /** Applies the saved list, or else the packaged one. Answers whether there was any. */
  async cacheRead(options: LocalCacheFetchOptions = {}) {
    const isRead =
      this.applyFile(await this.readSavedFile(), options) ||
      this.applyFile(await this.readPackagedFile(), options);
    if (isRead && !options.silent) this.trigger('sync', this, null, options);
    return isRead;
  }

  /** Calls back with what a file of JSON holds, or with null when it is none. Agreed name. */
  readBinaryFile(file: Blob, callback: (error: unknown, content?: object | null) => void) {
    file.text().then(text => callback(null, readRecord(text) ?? null), callback);
  }

  isReadable(answer: unknown): boolean {
    return typeof answer === 'object' && answer !== null;
  }

  /** A file of another form, say from before an update of the app, counts as none. */
  private applyFile(file: CacheFile | undefined, options: LocalCacheFetchOptions) {
    if (!file?.options || !this.isReadable(file.models)) return false;
    const { created, ttl } = file.options;
    const isExpired = ttl && Date.now() > new Date(created).getTime() + milliseconds(ttl);
    const list = (isExpired ? [] : file.models) as object[];
    const setOptions = { ...options, parse: !isExpired };
    try {
      if (options.reset) {
        // "reset" tells of the server's list, unless there will be none.
        const silent = options.silent || options.cache !== LocalCacheCollection.CACHE_READ_ONLY;
        this.reset(list, { ...setOptions, silent });
      } else {
        this.set(list, setOptions);
      }
      return true;
    } catch (error) {
      console.warn(`${this.cacheFileName} can't be read`, error);
      return false;
    }
  }

  /** Saves an answer of the server, or its text, if the device keeps files. */
  async cacheSave(answer: object | string) {
    const { ttl, defaultAssetsPath, cacheFileName } = this;
    const options: CacheFile['options'] = {
      created: new Date().toISOString(),
      ttl,
      defaultAssetsPath,
    };
    const models = typeof answer === 'string' ? answer : JSON.stringify(answer);
    const file = `{"options":${JSON.stringify(options)},"models":${models}}`;
    await platform.files?.write(cacheFileName, file);
  }

  private async fetchFromFile(options: LocalCacheFetchOptions) {
    if (await this.cacheRead(options)) {
      this.callSuccess(options);
    } else {
      const error = new Error(`Error on read ${this.cacheFileName} cache file`);
      options.error?.call(options.context, this, error, options);
    }
  }

  private async fetchFromBoth(options: LocalCacheFetchOptions) {
    const isRead = await this.cacheRead(options);
    if (isRead) this.callSuccess(options);
    this.fetchFromServer(options, isRead ? options.delay : 0, isRead);
  }

  private fetchFromServer(options: LocalCacheFetchOptions, delay = 0, isAnswered = false) {
    let answer = '';
    const fetch = () =>
      super.fetch({
        ...options,
        // Kept as it arrived: parsing may change the records.
        dataFilter: text => {
          answer = text;
          return text;
        },
        success: () => {
          if (!isAnswered) this.callSuccess(options);
          this.cacheSave(answer).catch(() => {}); // The next answer is saved again.
        },
      });

    clearTimeout(this.toFetch);
    if (delay > 0) this.toFetch = window.setTimeout(fetch, delay);
    else fetch();
  }

  private callSuccess(options: LocalCacheFetchOptions) {
    const success: ((...args: unknown[]) => void) | undefined = options.success;
    success?.call(options.context, this, options);
  }

  private async readSavedFile(): Promise<CacheFile | undefined> {
    try {
      return JSON.parse((await platform.files?.read(this.cacheFileName)) ?? '');
    } catch {
      return undefined; // Missing or broken: the packaged list takes its place.
    }
  }

  private readPackagedFile() {
    const { defaultAssetsPath } = this;
    if (!defaultAssetsPath) return undefined;
    return new Promise<CacheFile | undefined>(resolve => {
      // It lies on the phone: when it doesn't come soon, the server is the better hope.
      const options = { timeout: 5000 };
      ajax<CacheFile>(defaultAssetsPath, null, options, (_error, file) => resolve(file));
    });
  }
}
