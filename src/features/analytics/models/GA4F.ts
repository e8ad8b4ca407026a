import { type Context, context, type Step } from '#framework';
import { type AppAnalytics, type EventParameters, platform } from '#platform';
import { hasAdvertisingConsent } from '#shell';
import type { AnalyticsEvent, AnalyticsEvents } from '../../../shell/analytics';
import { describeConsents } from './consents';
import { mapToEvent } from './ga4Events';
import { findScreenName } from './ga4Screens';
import { cutText, days, isText, MAX_TEXT } from './values';

declare module '../../../framework/context' {
  interface Context {
    ga4f?: GA4F;
  }
}

/** What the next events are to tell of the shopper. The digests are missing until they are known. */
interface UserData {
  id?: string;
  email?: string;
  login: 'si' | 'no';
}

/** Counts what happens in the app, with products and prices in the words of the shop's analysts. */
export class GA4F {
  static middleware(options?: { debug?: boolean }): Step {
    return (context, next) => {
      context.ga4f = new GA4F(options);
      next();
    };
  }

  private plugin?: AppAnalytics;
  private userData?: UserData;
  private userDataKeys = new Set<string>();

  constructor(readonly options: { debug?: boolean } = {}) {
    this.isEnabled();
    this.handleADPersonalization();
    document.addEventListener('change:C0004', () => this.handleADPersonalization());
  }

  /** Looks for the service, and tells it what every event is to carry. */
  isEnabled() {
    this.plugin = findService();
    this.plugin?.setDefaultEventParameters(this.getDefaultParameters());
    return Boolean(this.plugin);
  }

  track(name: AnalyticsEvent, payload: object) {
    if (!this.isEnabled()) return;
    this.showScreen(name, payload);
    const event = mapToEvent(name, payload);
    if (!event) return;
    if (event.defaults) this.plugin?.setDefaultEventParameters(event.defaults);
    this.logEvent(
      event.name,
      event.isAsIs ? event.parameters : this.normalizeParams(event.parameters),
    );
    if (name === 'purchase') this.setScreenName('thankyoupage');
  }

  logEvent(name: string, parameters: EventParameters) {
    this.plugin?.logEvent(name, parameters);
  }

  private showScreen(name: AnalyticsEvent, payload: { screenName?: string }) {
    if (payload.screenName) return this.setScreenName(payload.screenName);
    if (name !== 'productClick') return this.setScreenName(name);
    const { ecommerce } = payload as AnalyticsEvents['productClick'];
    this.setScreenName(ecommerce.click.products[0]?.name, true);
  }

  /** Unless the name is to be taken as it is, the analysts have one of their own for it, or none. */
  setScreenName(name?: string, asIs = false) {
    const screen = asIs ? name : isText(name) && findScreenName(name);
    if (screen) this.plugin?.setCurrentScreen(screen);
  }

  /** The longest text that the service takes has 100 characters. */
  normalizeParams(parameters: EventParameters) {
    const normalized = { ...parameters };
    for (const [name, value] of Object.entries(parameters)) {
      normalized[name] = Array.isArray(value) ? value.map(cutTexts) : cutText(value);
    }
    return normalized;
  }

  consentGranted() {
    return hasAdvertisingConsent();
  }

  /** Without the consent to advertising nothing tells who the shopper is. */
  handleADPersonalization() {
    const { plugin, userData } = this;
    if (!plugin) return;
    if (this.consentGranted()) {
      this.sendUserData(userData ?? { id: '', login: 'no' });
    } else {
      plugin.setUserId(null);
      plugin.setUserProperty('email', 'null');
    }
    plugin.setUserProperty('allow_personalized_ads', String(this.consentGranted()));
  }

  /** Who is signed in. It is kept, and sent while there is the consent to advertising. */
  setUserData(data?: UserData) {
    if (!data) return;
    this.userData = data;
    if (this.consentGranted()) this.sendUserData(data);
  }

  private sendUserData({ id, ...properties }: UserData) {
    if (id) this.plugin?.setUserId(id);
    for (const [name, value] of Object.entries(properties)) {
      this.userDataKeys.add(name);
      this.plugin?.setUserProperty(name, value);
    }
  }

  trackLogout() {
    this.userData = undefined;
    this.plugin?.setUserId(null);
    for (const name of this.userDataKeys) this.plugin?.setUserProperty(name, null);
    this.plugin?.setUserProperty('login', 'no');
  }

  private getDefaultParameters(): EventParameters {
    const { cart } = context as Partial<Context>;
    const { id = '', email = '' } = (this.consentGranted() && this.userData) || {};
    return {
      consent_status: this.getConsentStatus(),
      basket_id: cart?.get('code'),
      basket_size: cart?.get('productEntryNumber'),
      search_term: this.getSearchQueries(),
      hashed_email: email,
      user_id: id,
    };
  }

  getConsentStatus() {
    return describeConsents();
  }

  getSearchQueries() {
    const searches = context.collections?.recentSearchesCollection;
    const text = searches?.map(search => search.get('query')).join(', ') ?? '';
    return text.length > MAX_TEXT ? text.slice(0, MAX_TEXT - 1) : text;
  }

  /** Agreed name. */
  getDaysDifferenceFromNowTo(date?: string) {
    return days(date);
  }
}

function findService(): AppAnalytics | undefined {
  const { appAnalytics, oldAppAnalytics } = platform;
  if (appAnalytics || !oldAppAnalytics) return appAnalytics;
  return Object.assign(Object.create(oldAppAnalytics), {
    setCurrentScreen: (name: string) => oldAppAnalytics.setScreenName(name),
  });
}

function cutTexts(record: object) {
  return Object.fromEntries(Object.entries(record).map(([name, value]) => [name, cutText(value)]));
}
