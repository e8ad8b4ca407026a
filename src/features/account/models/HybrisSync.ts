import { $, Backbone, type Context, calledOff, encodeSegment, env, type Step } from '#framework';
import type { AuthError } from './HybrisAuth';

declare module '../../../framework/context' {
  interface Context {
    hybrisSync: HybrisSync;
  }
}

declare module '../../../framework/env' {
  interface Env {
    /** Sends every request without a token. */
    APP_DEMO?: boolean;
  }
}

type Query = Record<string, unknown>;

type Resource = (Backbone.Model | Backbone.Collection) & {
  /** Query parameters of all its requests. */
  params?: Query | (() => Query);
  /** Set by those that don't live on the commerce server. */
  local?: boolean;
  localStorage?: unknown;
};

interface SyncOptions extends Omit<JQuery.AjaxSettings, 'success' | 'error' | 'url'> {
  /** A method works it out when the token is there. */
  url?: string | (() => string);
  hybris?: boolean;
  params?: Query;
  /** Sent in place of what the resource holds. */
  attrs?: object;
  success?(answer: unknown): void;
  error?(failure: AuthError | JQuery.jqXHR): void;
}

/** Gives every request of a model or collection the token that the commerce server asks for. */
export class HybrisSync {
  /** Query parameters of every request. */
  customParams: Query = {};
  private previousSync = Backbone.sync;

  static middleware(): Step {
    return (context, next) => {
      context.hybrisSync = new HybrisSync(context).inject();
      next();
    };
  }

  constructor(private context: Context) {}

  /** From now on all requests of models and collections pass through here. */
  inject() {
    this.previousSync = Backbone.sync;
    Object.assign(Backbone, { sync: this.sync.bind(this) });
    return this;
  }

  /** Ends that. Agreed name. */
  extract() {
    Object.assign(Backbone, { sync: this.previousSync });
    return this;
  }

  /** Asks the server for texts in a language: "it_IT" and "it-IT" give "it". Agreed name. */
  setLang(locale: string) {
    this.customParams.lang = locale.split(/[-_]/)[0]!.toLowerCase();
    return this;
  }

  /** Answers the request only when it needs no token: any other may have to wait for one. */
  sync(method: string, resource: Resource, options: SyncOptions = {}) {
    const isElsewhere = resource.local || resource.localStorage || options.hybris === false;
    if (isElsewhere || env.APP_DEMO) {
      return this.previousSync(method, resource, options as JQuery.AjaxSettings);
    }
    // What a record holds back until the server agrees stands in it only now, not when a token comes.
    const attrs = options.attrs ?? (method === 'read' ? undefined : resource.toJSON(options));
    this.sendWithToken(method, resource, { ...options, attrs });
  }

  private sendWithToken(
    method: string,
    resource: Resource,
    options: SyncOptions,
    isRepeated = false,
  ) {
    const { auth } = this.context;
    const { userId } = auth;
    const params = evaluate(resource, resource.params);
    const query = { ...this.customParams, ...params, ...options.params };

    auth.getToken((tokenError, token) => {
      if (!token) return options.error?.(tokenError!);
      const url = evaluate(resource, options.url ?? resource.url);
      const isAnonymous = token !== auth.authToken;
      const isOwn = userId && url?.includes(`/users/${encodeSegment(userId)}/`);
      // What is asked for a shopper counts for nothing once they have been signed out.
      const hasLeft = () => isOwn && auth.userId !== userId;
      const isLate = () => method === 'read' && hasLeft();
      this.previousSync(method, resource, {
        ...options,
        url: addQuery(url, { ...query, access_token: token }),
        success: (answer: unknown) =>
          isLate() ? options.error?.(calledOff) : options.success?.(answer),
        error: (failure: JQuery.jqXHR) => {
          if (isLate()) return options.error?.(calledOff);
          // Nobody is told, but the status says whether a change was refused.
          if (hasLeft()) return options.error?.({ ...failure, statusText: calledOff.statusText });
          if (failure.status === 401 && isAnonymous) {
            auth.forgetAnonymousToken(token);
            if (!isRepeated) return this.sendWithToken(method, resource, options, true);
          } else if (failure.status === 401 && token === auth.authToken) {
            auth.endSession(); // A token that was replaced meanwhile says nothing about the new one.
          }
          options.error?.(failure);
        },
      });
    });
  }
}

function addQuery(address: string | undefined, query: Query) {
  if (!address) throw new Error('A "url" property or function must be specified');
  return `${address}${address.includes('?') ? '&' : '?'}${$.param(query)}`;
}

/** Some models hold the value itself, others a method that works it out. */
function evaluate<Value>(resource: Resource, value: Value | (() => Value)) {
  return value instanceof Function ? value.call(resource) : value;
}
