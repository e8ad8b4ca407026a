import { $, Backbone, WithEvents } from './backbone';
import type { Context, Step } from './context';

declare module './context' {
  interface Context {
    network: Network;
    online: boolean;
  }
}

declare module 'backbone' {
  interface PersistenceOptions {
    /** The channel of this request, such as "order:place". */
    network?: string;
    /** Times this request even while the others are not timed. */
    performanceEnabled?: boolean;
  }
}

export interface NetworkOptions {
  /** Notes how long each model request takes. */
  performanceEnabled?: boolean;
  /** What `add` does on a busy channel: abort the new request, or (the default) the live ones. */
  abortNewRequests?: boolean;
}

/** How long one request took, with times in milliseconds since 1970. */
export interface TimingEntry {
  id: number;
  name: string;
  method: string;
  category: string;
  startTime: number;
  responseEnd: number;
  duration: number;
}

type RequestSettings = JQuery.AjaxSettings & {
  network?: string;
  performanceEnabled?: boolean;
  performanceId?: number;
};

/** Nobody has to take the timings, so only the newest are held. */
const MAX_TIMINGS = 200;

/**
 * All requests of models and collections pass through here. A request on a named channel aborts the
 * live requests of that channel and of the channels below it, when it starts and when it ends: one
 * on "user" aborts those on "user:billing".
 *
 * Triggers "online" and "offline".
 */
export class Network extends WithEvents {
  /** The live requests that have a channel. */
  private cache = new Map<JQuery.jqXHR, string>();
  private performances = new Map<number, TimingEntry>();
  private preformancesIds = 0;
  /** What the browser knows about the newest requests. Its own list ends at 250, pictures included. */
  private resources: PerformanceResourceTiming[] = [];
  private observer = new PerformanceObserver(list => this.noteResources(list.getEntries()));
  private replacedSync = Backbone.sync;
  private replacedAjax = Backbone.ajax;

  static middleware(options?: NetworkOptions): Step {
    return (context, next) => {
      context.network = new Network(context, options);
      next();
    };
  }

  constructor(
    private context: Context,
    private options: NetworkOptions = {},
  ) {
    super();
    context.online = navigator.onLine;
    // A browser tells the window, a phone's shell the document: capturing hears both.
    window.addEventListener('online', () => this.onOnline(), { capture: true });
    window.addEventListener('offline', () => this.onOffline(), { capture: true });

    this.observer.observe({ type: 'resource' });

    Object.assign(Backbone, { sync: this.sync.bind(this), ajax: this.ajax.bind(this) });
    $.ajaxPrefilter((settings, _options, request) => this.follow(request, settings));
  }

  /** Sends the request of a model and files it under the channel that the options name. */
  sync(method: string, model: Backbone.Model | Backbone.Collection, options: RequestSettings = {}) {
    const request: JQuery.jqXHR = this.replacedSync(method, model, options);
    if (options.network) this.add(options.network, request);
    return request;
  }

  ajax(settings: RequestSettings) {
    const isTimed = this.options.performanceEnabled || settings.performanceEnabled;
    const request: RequestSettings = {
      // Whoever saves or removes something may get an empty answer, which is no JSON.
      dataFilter: settings.type === 'GET' ? undefined : text => text || 'null',
      ...settings,
      performanceId: isTimed ? ++this.preformancesIds : undefined,
    };
    return this.replacedAjax(request);
  }

  /** Files a request under a channel. Answers nothing when it aborted that request. */
  add(
    channel: string,
    request: JQuery.jqXHR,
    { abortNewRequests = this.options.abortNewRequests }: { abortNewRequests?: boolean } = {},
  ) {
    if (!channel || !request) throw new Error('Cannot add xhr request');
    if (abortNewRequests && this.exists(channel)) {
      request.abort();
      return undefined;
    }
    this.close(channel);
    this.cache.set(request, channel);
    return this;
  }

  /** Aborts the live requests of a channel and of the channels below it. */
  close(channel: string) {
    for (const request of this.getRequests(channel)) {
      this.cache.delete(request);
      request.abort(); // Does nothing to a request that has just ended.
    }
  }

  exists(channel: string) {
    return this.getRequests(channel).length > 0;
  }

  /** Aborts every request that has a channel. Agreed name. */
  clear() {
    for (const channel of this.cache.values()) this.close(channel);
  }

  /** In milliseconds since 1970. */
  getTime() {
    return Date.now();
  }

  addPerformanceEntry(entry: TimingEntry) {
    this.performances.set(entry.id, entry);
    if (this.performances.size > MAX_TIMINGS) {
      const [oldest] = this.performances.keys();
      this.performances.delete(oldest!);
    }
    return this;
  }

  /** Takes the timings, each with what the browser knows about the same request. Agreed name. */
  getPerformanceEntries() {
    this.noteResources(this.observer.takeRecords());
    const resources = this.resources
      .splice(0)
      .map(resource => ({ ...resource.toJSON(), name: withoutToken(resource.name) }));

    return [...this.performances.values()].flatMap(entry => {
      const index = resources.findIndex(({ name }) => name === entry.name);
      if (index < 0) return [];
      this.performances.delete(entry.id);
      return { ...entry, ...resources.splice(index, 1)[0] };
    });
  }

  onOnline() {
    this.context.online = true;
    this.trigger('online');
  }

  onOffline() {
    this.context.online = false;
    this.trigger('offline');
  }

  /**
   * A prefilter comes before the caller's handlers are attached. So a request has left its channel
   * when they run, and the next one that they start there lives.
   */
  private follow(request: JQuery.jqXHR, settings: RequestSettings) {
    const startTime = this.getTime();
    request.always(() => {
      const channel = this.cache.get(request);
      if (channel) this.close(channel);
      if (request.statusText !== 'abort') this.noteTiming(settings, startTime);
    });
  }

  private noteTiming(settings: RequestSettings, startTime: number) {
    const { performanceId, url, type, network = 'generic' } = settings;
    if (!performanceId) return;
    const responseEnd = this.getTime();
    this.addPerformanceEntry({
      id: performanceId,
      name: withoutToken(url!),
      method: type!,
      category: network,
      startTime,
      responseEnd,
      duration: responseEnd - startTime,
    });
  }

  private noteResources(entries: PerformanceEntryList) {
    const requests = (entries as PerformanceResourceTiming[]).filter(
      ({ initiatorType }) => initiatorType === 'xmlhttprequest',
    );
    this.resources = [...this.resources, ...requests].slice(-MAX_TIMINGS);
  }

  private getRequests(channel: string) {
    return [...this.cache]
      .filter(([, name]) => `${name}:`.startsWith(`${channel}:`))
      .map(([request]) => request);
  }
}

/** The full address, without the secret that every request to the commerce server carries. */
function withoutToken(address: string) {
  const url = new URL(address, location.href);
  url.searchParams.delete('access_token');
  return url.href;
}
