import { device, env, pubsub, type Step } from '#framework';
import { hasAdvertisingConsent } from '#shell';
import type { AnalyticsEvent } from '../../../shell/analytics';
import { type Fields, mapToFields } from './measurementFields';
import { cutText } from './values';

declare module '../../../framework/context' {
  interface Context {
    measurementProtocolService?: MeasurementProtocolService;
  }
}

/** Sends what happens to products on their way to an order, beside the phone's own tracker. */
export class MeasurementProtocolService {
  static middleware(options?: { debug?: boolean }): Step {
    return (context, next) => {
      context.measurementProtocolService = new MeasurementProtocolService(options);
      next();
    };
  }

  readonly endpointUrl = env.MEASUREMENT_PROTOCOL_URL;
  private trackingId = device.isAndroid() ? env.GA_ANDROID : env.GA_IOS;
  private clientId = env.APP_ENV === 'development' ? env.MEASUREMENT_PROTOCOL_CLIENT_ID : null;
  private uid = '';
  private customerId = '';
  /** Posts beside the page, so that a slow answer holds nothing up. */
  private worker = new Worker(new URL('./measurementWorker.ts', import.meta.url), {
    type: 'module',
  });

  constructor(readonly options: { debug?: boolean } = {}) {
    pubsub.on('measurementprotocol:clientid:fetch', id => this.setClientId(id));
  }

  /** Until the phone's tracker has told who this device is, events are dropped. */
  track(name: AnalyticsEvent, payload: object) {
    const event = mapToFields(name, payload);
    if (!event || !this.trackingId || !this.clientId) return;
    const fields = this.normalizeParams(this.updateBaseValues(event));
    this.worker.postMessage({
      url: this.endpointUrl,
      payload: this.convertRequestObjToString(fields),
    });
  }

  /** Who is signed in, by digest and by number. */
  setUID(uid?: string | null, customerId?: string | null) {
    this.uid = uid || '';
    this.customerId = customerId || '';
  }

  /** Agreed name. */
  getUID() {
    return this.uid;
  }

  /** Agreed name. */
  getClientId() {
    return this.clientId;
  }

  setClientId(id: string) {
    if (id) this.clientId = id;
  }

  consentGranted() {
    return hasAdvertisingConsent();
  }

  /** Adds what every hit tells: the app and, with the consent to advertising, the shopper. */
  updateBaseValues(event: Fields): Fields {
    const isAllowed = this.consentGranted();
    const uid = isAllowed ? this.uid : '';
    return {
      tid: this.trackingId,
      cid: this.clientId,
      uid,
      aip: 1,
      an: 'Zelvaro',
      av: env.version,
      aid: env.APP_DOMAIN,
      aiid: '',
      cd1: uid,
      cd2: new Date().toISOString(),
      cd7: isAllowed ? this.customerId : '',
      cd4: this.clientId,
      t: 'event',
      ec: env.MEASUREMENT_PROTOCOL_EVENT_CATEGORY,
      ...event,
    };
  }

  normalizeParams(fields: Fields): Fields {
    return Object.fromEntries(
      Object.entries(fields).map(([name, value]) => [name, cutText(value) || '']),
    );
  }

  convertRequestObjToString(fields: Fields) {
    const parts = Object.entries(fields).filter(([, value]) => value !== '');
    const write = ([name, value]: [string, unknown]) =>
      `${name}=${encodeURIComponent(String(value))}`;
    return ['v=1', ...parts.map(write)].join('&');
  }
}
