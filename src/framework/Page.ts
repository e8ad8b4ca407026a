import { openWithInAppBrowser } from '#platform';
import { Backbone, Router, WithEvents } from './backbone';
import { type Context, context, type Step } from './context';
import { runInSeries } from './steps';
import { __ } from './translate';

declare module './context' {
  interface Context {
    page: Page;
    /** The route's path parameters, decoded, then its query text as it came, or null. */
    params: RouteParameters;
    /** The pairs of the query text, undecoded. */
    queryParams: Record<string, string>;
  }
}

type RouteParameters = (string | null)[];

/** The steps of a route; a list stands for the steps in it. */
type Chain = (Step | Step[])[];

export interface RouteOptions {
  /** Such as "product/:code" or "online/*path"; "*" stands for the steps before every route. */
  url: string;
  name?: string;
  /** False leaves out the steps before every route. */
  concatMiddleware?: boolean;
}

interface RouteHandler {
  route: RegExp;
  callback(fragment: string): void;
}

// Backbone remembers the address that it set decoded, but reads it back encoded: it would take its
// own change for the shopper's and run the route again. It would also fail at a "%" in a query text.
Backbone.history.decodeFragment = fragment => new URL(`#${fragment}`, location.href).hash.slice(1);

/** Addresses also come as people write them: a path like "sconto-50%" counts as it stands. */
class AddressRouter extends Router {
  protected _extractParameters(route: RegExp, fragment: string) {
    try {
      return super._extractParameters(route, fragment);
    } catch {
      const encoded = fragment.replace(/^[^?]*/, path => path.replaceAll('%', '%25'));
      return super._extractParameters(route, encoded);
    }
  }
}

/**
 * The router. Runs the boot chain, then a chain of steps for every address that is opened.
 * Triggers "error" (error, context) when a chain ends with an error.
 */
export class Page extends WithEvents {
  _middleware: Step[] = [];
  _urlMiddleware: Step[] = [];
  context = context;
  routes: Record<string, Chain> = {};
  router = new AddressRouter();
  /** True once the boot chain has ended well. */
  initialized = false;
  /** The name of the last route; empty when it has none. */
  currentRoute?: string;
  private latestParams?: RouteParameters;

  // Agreed names for `start` and `url`:
  run = this.start;
  route = this.url;

  constructor() {
    super();
    context.page = this;
    this.router.on('route', this.onRoute, this);
    this.init();
  }

  /** For specialisations: the last thing that the constructor does. */
  init() {}

  /** Adds a step to the boot chain. */
  use(step: Step) {
    if (!step) throw new Error('Middleware cannot be null or undefined');
    this._middleware.push(step);
    return this;
  }

  /** Runs the boot chain, then the route of the current address. */
  start(pushState = false) {
    runInSeries(this._middleware, this.context, error => {
      if (error) return this.onRouteError(error, this.context);
      this.initialized = true;
      Backbone.history.start({ pushState });
    });
    return this;
  }

  /**
   * Registers a route; of two that match an address the newer one runs. The steps of "*" run before
   * every route that is registered after them.
   */
  url(route: string | RouteOptions, ...steps: Chain) {
    if (route == null) throw new Error('No route passed');
    const options: RouteOptions = typeof route === 'string' ? { url: route } : route;
    const { url, name = '', concatMiddleware = true } = options;

    if (url === '*') {
      this._urlMiddleware.push(...steps.filter(step => typeof step === 'function'));
      return this;
    }
    const chain = concatMiddleware ? [...this._urlMiddleware, ...steps] : steps;
    this.routes[url] = chain;
    this.router.route(url, name, (...params: RouteParameters) => this.runRoute(chain, params));
    return this;
  }

  /** Changes the address. With `trigger` its route runs too, even when the address was the same. */
  navigate(fragment: string, { trigger = false, replace = false } = {}) {
    Backbone.history.navigate(fragment, { replace: trigger || replace });
    if (trigger) this.loadFragment(fragment);
    return this;
  }

  /**
   * Opens a web page beside the app, and returns it, or runs the route of an app address. Some
   * callers ask for that with `trigger`, as `navigate` needs it.
   */
  openUrl(url: string, _options?: { trigger?: boolean }) {
    if (!url) return this;
    if (/^http/i.test(url)) {
      const options = `location=no,closebuttoncaption=${__('Chiudi')}`;
      return openWithInAppBrowser(url, '_blank', options);
    }
    this.loadFragment(url);
    return null;
  }

  /** Leaves the app's page. */
  redirect(url: string) {
    window.location.assign(url);
  }

  /** Agreed name. */
  back() {
    window.history.back();
  }

  /** The newest first, which is also the order in which they are tried. */
  getRoutes(): RouteHandler[] {
    return Backbone.history.handlers;
  }

  /** Whether an address of the app leads anywhere. */
  hasRoute(url: string) {
    return Boolean(this.findRoute(url));
  }

  /** Whether no other route has started since the one with these arguments. */
  isLatest(params: RouteParameters) {
    return params === this.latestParams;
  }

  onRoute(name: string) {
    this.currentRoute = name;
  }

  /** For specialisations: a route has run to its end. */
  onCompleteRoute(_context: Context) {}

  onRouteError(error: unknown, context: Context) {
    this.trigger('error', error, context);
  }

  /** Runs the route of a fragment and leaves the address alone. */
  private loadFragment(url: string) {
    if (!Backbone.History.started) return; // No route runs before the boot chain has ended.
    this.findRoute(url)?.callback(Backbone.history.getFragment(url));
  }

  private findRoute(url: string) {
    const fragment = Backbone.history.getFragment(url);
    return this.getRoutes().find(({ route }) => route.test(fragment));
  }

  private runRoute(chain: Chain, params: RouteParameters) {
    this.latestParams = params;
    // Another route may start while this one waits: every step finds the arguments of its own.
    const own = { params, queryParams: parseQueryParams(params) };
    const steps = listSteps(chain).map<Step>(
      step => (context, next) => step(Object.assign(context, own), next),
    );
    runInSeries(steps, this.context, error => {
      if (error) this.onRouteError(error, this.context);
      else this.onCompleteRoute(this.context);
    });
  }
}

function listSteps(chain: Chain) {
  return chain.flatMap(element => {
    if (!element) throw new Error('Middleware is undefined');
    return Array.isArray(element) ? element.filter(step => typeof step === 'function') : element;
  });
}

function parseQueryParams(params: RouteParameters): Record<string, string> {
  const pairs = params.flatMap(param => (param?.includes('=') ? param.split('&') : []));
  return Object.fromEntries(
    pairs.map(pair => {
      const [key, ...value] = pair.split('=');
      return [key, value.join('=')];
    }),
  );
}
