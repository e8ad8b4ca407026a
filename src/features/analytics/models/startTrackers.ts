import { context, env, pubsub, type Step } from '#framework';
import { hasAdvertisingConsent } from '#shell';
import type { AnalyticsEvent, TrackedEvent } from '../../../shell/analytics';
import { digest } from '../../account/models/digests';
import { Airship, pushOptions } from './Airship';
import { Analytics, initializeAnalytics } from './Analytics';
import { completePayload } from './completePayload';
import { readOptIn } from './consents';
import { FacebookAnalytics } from './FacebookAnalytics';
import { GA4F } from './GA4F';
import { MeasurementProtocolService } from './MeasurementProtocolService';
import { PrudSysTracker } from './PrudSysTracker';

interface Tracker {
  track(name: AnalyticsEvent, payload: object): unknown;
}

interface TrackerEntry {
  /** Puts it on the context. */
  install(options: { debug: boolean }): Step;
  find(): Tracker | undefined;
  /** Hears nothing of shoppers who haven't agreed to it. */
  isAdvertiser?: boolean;
}

/**
 * All trackers, in the order in which they hear of an event. A new one joins here. `PrudSysTracker`
 * doesn't: at present it is to be told nothing.
 */
const trackers: TrackerEntry[] = [
  { install: Analytics.middleware, find: () => context.analytics },
  {
    install: MeasurementProtocolService.middleware,
    find: () => context.measurementProtocolService,
  },
  { install: GA4F.middleware, find: () => context.ga4f },
  { install: FacebookAnalytics.middleware, find: () => context.facebook, isAdvertiser: true },
  {
    install: () => Airship.middleware(pushOptions()),
    find: () => context.airship,
    isAdvertiser: true,
  },
];

/**
 * Hands on all events, those of the start first. None is told in the frame in which it happens, so
 * that no tracker holds up a screen, and none is left when the app goes to the background.
 */
export function startTrackers(events: TrackedEvent[]) {
  installTrackers();
  let isWaiting = false;
  const wait = () => {
    if (isWaiting || !events.length) return;
    isWaiting = true;
    setTimeout(tellNext);
  };
  const tellNext = () => {
    isWaiting = false;
    tell(...events.splice(0, 1));
    wait();
  };
  pubsub.on('analytics', wait);
  pubsub.on('pause', () => tell(...events.splice(0)));
  wait();
}

function tell(...events: TrackedEvent[]) {
  for (const [name, told] of events) {
    const payload = completePayload(told);
    for (const { find, isAdvertiser } of trackers) {
      if (isAdvertiser && !hasAdvertisingConsent()) continue;
      isolate(() => find()?.track(name, payload));
    }
  }
}

/** Installs the trackers on the context, once. Who needs them sooner than the start may call it too. */
export function installTrackers() {
  if (context.analytics) return;
  const options = { debug: env.APP_ENV === 'development' };
  for (const { install } of trackers) isolate(() => install(options)(context, () => {}));
  isolate(initializeAnalytics);
  pubsub.on('user:fetch logout', shareIdentity);
  document.addEventListener('change:C0004', applyConsent);
  shareIdentity();
}

/** The shopper has decided anew about advertising. */
function applyConsent() {
  const { analytics, facebook } = context;
  isolate(() => analytics?.setIDFAEnabled(hasAdvertisingConsent()));
  isolate(() => facebook?.consentGranted(Boolean(readOptIn())));
  shareIdentity();
}

/**
 * Tells the trackers who is signed in, by digests, or that nobody is. Each keeps to itself what the
 * shopper hasn't agreed to; the push service needs the name for messages about orders.
 */
function shareIdentity() {
  const { user, analytics, measurementProtocolService, ga4f, airship } = context;
  const id = user ? digest(user.get('uid')) : null;
  const customerId = user?.get('customerId');
  isolate(() => analytics?.setUID(id, customerId));
  isolate(() => measurementProtocolService?.setUID(id, customerId));
  isolate(() => airship?.setUserID(id));
  isolate(() => {
    if (user && id) ga4f?.setUserData({ id, email: digest(user.get('email')), login: 'si' });
    else ga4f?.trackLogout();
  });
  if (user) user.prudSys ??= new PrudSysTracker();
}

/** What fails in one tracker reaches neither the others nor the screen. */
async function isolate(action: () => unknown) {
  try {
    await action();
  } catch (error) {
    reportError(error);
  }
}
