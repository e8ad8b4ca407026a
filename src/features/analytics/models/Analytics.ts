import { context, device, env, pubsub, type Step, WithEvents } from '#framework';
import { type Hit, platform } from '#platform';
import { askForTracking, hasAdvertisingConsent } from '#shell';
import type { AnalyticsEvent } from '../../../shell/analytics';
import { describeConsents, readOptIn } from './consents';
import { type MappedHit, mapToHit } from './universalHits';

declare module '../../../framework/context' {
  interface Context {
    analytics?: Analytics;
  }
}

declare module '../../../framework/pubsub' {
  interface AppEvents {
    /** The number by which the measurement knows this device. */
    'measurementprotocol:clientid:fetch': [clientId: string];
  }
}

type Value = string | number | boolean | null | undefined;

/** The names of fields in the measurement protocol. */
const fields: Record<string, string> = {
  HIT_TYPE: 't',
  CLIENT_ID: 'cid',
  USER_ID: 'uid',
  ANONYMIZE_IP: 'aip',
  SCREEN_NAME: 'cd',
  EVENT_CATEGORY: 'ec',
  EVENT_ACTION: 'ea',
  EVENT_LABEL: 'el',
  EVENT_VALUE: 'ev',
  EX_DESCRIPTION: 'exd',
  EX_FATAL: 'exf',
  CAMPAIGN_NAME: 'cn',
  CAMPAIGN_SOURCE: 'cs',
  CAMPAIGN_MEDIUM: 'cm',
  CAMPAIGN_KEYWORD: 'ck',
  CAMPAIGN_CONTENT: 'cc',
  PRODUCT_ACTION: 'pa',
  ACTION_LIST: 'pal',
  COUPON_CODE: 'tcc',
  PROMOTION_ACTION: 'promoa',
  CHECKOUT_STEP: 'cos',
  CHECKOUT_OPTIONS: 'col',
};

/** Custom dimensions or metrics of the tracker, by number. */
type Numbered = Record<number, Value>;

/**
 * Tells the phone's tracker which screens the shopper sees and what happens on them. Agreed names.
 */
export class Analytics extends WithEvents {
  static middleware(options?: { debug?: boolean }): Step {
    return (context, next) => {
      context.analytics = new Analytics(options);
      next();
    };
  }

  readonly options: { trackingId: string | null; debug: boolean };
  readonly sessionId = `${Date.now()}.${Math.random().toString(36).slice(5)}`;

  private plugin = platform.analyticsTracker;
  private uid = '';
  private customerId = '';
  private idfa?: string;
  /** The dimensions belong to the tracker, not to a hit: one event is told after the other. */
  private lastHit: Promise<unknown> = Promise.resolve();

  constructor({ debug = false } = {}) {
    super();
    this.options = { trackingId: null, debug };
    if (!this.plugin) return;
    this.setLogLevel(env.APP_ENV === 'development');
    // The last events come with the same word.
    pubsub.on('pause', () => setTimeout(() => this.dispatchHits()));
  }

  isEnabled() {
    return Boolean(this.plugin);
  }

  setTrackingId(id: string | null) {
    this.options.trackingId = id;
  }

  setDispatchInterval(seconds: number) {
    this.plugin?.setDispatchInterval(seconds).catch(() => {});
  }

  setLogLevel(isVerbose: boolean) {
    this.plugin?.setLogLevel(isVerbose === true ? 'verbose' : 'error').catch(() => {});
  }

  /** Nothing is tracked until the shopper has left the slide about privacy. */
  async initialize() {
    const { plugin } = this;
    const { trackingId } = this.options;
    if (!plugin) return;
    if (!trackingId) throw new Error('Missing trackingId');
    this.readAdvertisingId();
    this.consentGranted(Boolean(this.hasConsentGranted()));
    this.getClientId().then(id => id && pubsub.trigger('measurementprotocol:clientid:fetch', id));
    await plugin.setTrackingId(trackingId);
    await plugin.setIDFAEnabled(hasAdvertisingConsent());
  }

  /** Takes an event. Those that it doesn't know are no hits. */
  track(name: AnalyticsEvent, payload: object) {
    if (!this.plugin) return Promise.resolve();
    const permittedUid = hasAdvertisingConsent() ? this.uid : '';
    const event = mapToHit(name, payload, { uid: this.uid, permittedUid });
    if (!event) return Promise.resolve();
    const hit = this.lastHit.then(() => this.deliver(event));
    this.lastHit = hit.catch(() => {}); // a hit that is lost holds none back
    return this.lastHit;
  }

  private async deliver({ hit, screenType, query, uid, isPlain }: MappedHit) {
    if (!isPlain) {
      await this.setCustomDimensionsAndMetrics(
        this.createCustomDimensions({ 5: screenType, 6: query }),
        this.createCustomMetrics(),
      );
    }
    if (uid !== undefined) await this.setUID(uid);
    await this.send(hit);
  }

  async send(hit: Hit) {
    const sent: Hit = { ...hit, '&aip': 1 };
    if (!hasAdvertisingConsent()) {
      if ('&uid' in sent) sent['&uid'] = '';
      sent['&npa'] = 1;
    }
    await this.plugin?.send(sent);
  }

  /** Who is signed in, by digest and by number. It goes out only with the consent to advertising. */
  async setUID(uid?: string | null, customerId?: string | null) {
    if (!this.plugin) return;
    this.uid = uid ?? '';
    this.customerId = customerId ?? '';
    await this.applyIdentity().catch(() => {});
  }

  getUID() {
    return this.uid;
  }

  private async applyIdentity() {
    const isAllowed = hasAdvertisingConsent();
    const uid = isAllowed ? this.uid : '';
    await this.plugin?.set('&uid', uid);
    await this.setCustomDimension(1, uid);
    await this.setCustomDimension(7, isAllowed ? this.customerId : '');
  }

  /** Switches the whole tracker on or off. */
  consentGranted(isGranted: boolean) {
    this.plugin?.setAppOptOut(isGranted !== true).catch(() => {});
  }

  hasConsentGranted() {
    return readOptIn();
  }

  async setIDFAEnabled(isEnabled: boolean) {
    await this.plugin?.setIDFAEnabled(isEnabled === true).catch(() => {});
  }

  /** Nothing when the tracker doesn't tell it. */
  async getClientId() {
    return this.plugin?.getClientId().catch(() => undefined);
  }

  async dispatchHits() {
    await this.lastHit;
    await this.plugin?.dispatchHits().catch(() => {});
  }

  /** Sets fields of every hit to come, by what they are called or by their names in the protocol. */
  async set(values: Record<string, Value>) {
    for (const [name, value] of Object.entries(values)) {
      await this.plugin?.set(`&${fields[name.toUpperCase()] ?? name}`, value ?? '');
    }
  }

  setCustomDimension(number: number, value: Value) {
    return this.setNumbered('&cd', number, value, 'dimension');
  }

  setCustomMetric(number: number, value: Value) {
    return this.setNumbered('&cm', number, value, 'metric');
  }

  private async setNumbered(field: string, number: number, value: Value, kind: string) {
    try {
      await this.plugin?.set(field + number, value === null ? '' : value);
    } catch {
      throw new Error(`Unable to set custom ${kind} ${number}`);
    }
  }

  async setCustomDimensions(dimensions: Numbered) {
    for (const [number, value] of Object.entries(dimensions)) {
      await this.setCustomDimension(Number(number), value).catch(() => {});
    }
  }

  async setCustomMetrics(metrics: Numbered) {
    for (const [number, value] of Object.entries(metrics)) {
      await this.setCustomMetric(Number(number), value).catch(() => {});
    }
  }

  async setCustomDimensionsAndMetrics(dimensions: Numbered, metrics: Numbered) {
    await this.setCustomDimensions(dimensions);
    await this.setCustomMetrics(metrics);
  }

  createCustomDimensions(extra: Numbered = {}): Numbered {
    const isAllowed = hasAdvertisingConsent();
    const consents = describeConsents();
    return {
      1: isAllowed ? this.uid : '',
      2: new Date().toISOString(),
      3: this.sessionId,
      4: isAllowed ? this.idfa : undefined,
      5: extra[5],
      6: extra[6],
      7: isAllowed ? this.customerId : '',
      8: undefined,
      9: undefined,
      40: undefined,
      45: context.cache.get('device:rooted') ?? undefined,
      46: consents,
      47: consents,
      48: consents,
    };
  }

  createCustomMetrics(extra: Numbered = {}): Numbered {
    return { ...extra, 2: undefined };
  }

  /** Only an Android phone gives it here: an iPhone asks its owner at the start. */
  private async readAdvertisingId() {
    if (!device.isAndroid() || !platform.tracking) return;
    try {
      this.idfa = (await askForTracking(platform.tracking)).advertisingId;
    } catch {
      // It stays unknown.
    }
  }
}

/** The tracking id of the platform, and how often its tracker sends. */
export async function initializeAnalytics() {
  const { analytics } = context;
  if (!analytics) return;
  analytics.setTrackingId(device.isAndroid() ? env.GA_ANDROID : env.GA_IOS);
  analytics.setDispatchInterval(5);
  if (env.APP_ENV === 'development') analytics.setLogLevel(true);
  await analytics.initialize();
}
