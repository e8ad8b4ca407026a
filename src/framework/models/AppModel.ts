import { type Backbone, Model } from '../backbone';
import { env } from '../env';
import { Price, type PriceSource } from './Price';

declare module 'backbone' {
  interface PersistenceOptions {
    /** Query parameters of this call, over the model's own `params`. */
    params?: Record<string, unknown>;
    /** False for a request that goes elsewhere than to the commerce server: it gets no token. */
    hybris?: boolean;
    /** Another endpoint of the same model, which its `url` or `sync` knows by this name. */
    customAction?: string;
  }
}

/** Backbone's model, typed so that a class writes `url` as a method and reads attributes as given. */
interface TypedModel<Attributes extends object> extends Backbone.Model<Attributes> {
  get<Name extends keyof Attributes & string>(name: Name): Attributes[Name];
  /** Nobody can call it, but without it no view could take the model. */
  get(name: never): unknown;
  url(): string;
}

const TypedModel = Model as new <Attributes extends object>(
  attributes?: Partial<Attributes>,
  options?: object,
) => TypedModel<Attributes>;

/** The base of the commerce server's records: `class Store extends AppModel<StoreAttributes>`. */
export class AppModel<
  Attributes extends object = Backbone.ObjectHash,
> extends TypedModel<Attributes> {
  /** Made by `initPrice`. A model that always has one narrows it: `declare price: Price`. */
  price?: Price;
  fetching = false;

  constructor(attributes?: Partial<Attributes>, options: object = {}) {
    super(attributes, options);
    this.onInit(options);
  }

  /**
   * Makes the models that this one owns, each only while it is missing: it runs at the end of the
   * constructor and before every parse, the first of which comes earlier than that.
   */
  onInit(_options: object) {}

  parse(response: unknown, options: object = {}) {
    this.onInit(options);
    return super.parse(response, options);
  }

  /** Abort it through its channel: there is no request yet while it waits for a token. */
  fetch(options: Backbone.ModelFetchOptions = {}) {
    return super.fetch(markFetching(this, options));
  }

  /** Agreed name. */
  isFetching() {
    return this.fetching;
  }

  composeBaseURL() {
    return composeBaseURL();
  }

  /** Reads the price from the record of the given kind. Later calls refill the same `Price`. */
  initPrice(record?: object | null, source?: PriceSource) {
    this.price ??= new Price();
    this.price.clear({ silent: true });
    this.price.set(this.price.parse(record, { source }));
    return this;
  }

  /** The text that lists and select fields show. */
  toString() {
    return String(this.id ?? '');
  }

  /** The text that the search of a list looks in. */
  toSearchString() {
    return this.toString();
  }

  /** The fields to mark when the address check refuses the address. */
  blockerError() {
    return ['shippingPostalCode', 'shippingDistrictName', 'shippingTown'].map(field => ({
      field,
      message: '',
    }));
  }
}

/** The address of the commerce server, on which the path of every resource follows. */
export function composeBaseURL() {
  const { API_URL, API_BASE_SITE, API_BASE_SITE_VERSION, API_BASE_SITE_ID } = env;
  return [API_URL, API_BASE_SITE, API_BASE_SITE_VERSION, API_BASE_SITE_ID].join('/');
}

type Handler = (...args: unknown[]) => void;

/**
 * Sets `fetching` until the answer or the failure, just before the caller's handler. While a newer
 * fetch runs the flag stays: on a shared channel it is the newer one that ends this one.
 */
export function markFetching<Options extends Backbone.PersistenceOptions>(
  owner: { fetching: boolean; newestFetch?: object },
  options: Options,
) {
  const unmarkBefore = (handler?: Handler): Handler => {
    return (...args) => {
      if (owner.newestFetch === marked) owner.fetching = false;
      handler?.apply(options.context, args);
    };
  };
  const marked = {
    ...options,
    success: unmarkBefore(options.success),
    error: unmarkBefore(options.error),
  };
  owner.newestFetch = marked;
  owner.fetching = true;
  return marked;
}
