import type { AnalyticsTracker } from './analyticsTracker';
import type { AppAnalytics } from './appAnalytics';
import { createAppInfo } from './appInfo';
import { askForMotion } from './askForMotion';
import { createConsentService } from './consentService';
import { createDeviceInformation } from './device';
import { browserDialogs } from './dialogs';
import { createFacebookSignIn } from './facebookSignIn';
import { createFiles } from './files';
import { createGoogleSignIn } from './googleSignIn';
import { createKeyboard } from './keyboard';
import { createMaps } from './maps';
import { createOrientation } from './orientation';
import { type Platform, platform } from './platform';
import { createPushService } from './pushService';
import { createRuntime, type Runtime } from './runtime';
import type { Scanner } from './scanner';
import { BrowserSearchIndex } from './searchIndex';
import { recordCalls } from './sentCalls';
import { createShareSheet } from './shareSheet';
import type { SocialEvents } from './socialEvents';
import { createStatusBar } from './statusBar';
import { createSystemSettings } from './systemSettings';
import { createTracking } from './tracking';
import { createVibration } from './vibration';
import { createVideoPlayer } from './videoPlayer';

/**
 * Lets the browser stand in for a phone. The page's address chooses which: "?platform=android",
 * "?platform=ios", or "?platform=none" for the app as a plain web page. Without a choice it is the
 * device at hand, and an iPhone or iPad on a desktop.
 */
export function installPlatform(search: string) {
  const choice = new URLSearchParams(search).get('platform');
  if (choice === 'none') return;
  const isAndroid = choice ? choice === 'android' : /android/i.test(navigator.userAgent);
  Object.assign(platform, createBrowserPlatform(isAndroid ? 'android' : 'ios'));
}

function createBrowserPlatform(platformId: Runtime['platformId']): Platform {
  return {
    runtime: createRuntime(platformId),
    device: createDeviceInformation(platformId),
    appInfo: createAppInfo(),
    statusBar: createStatusBar(),
    vibration: createVibration(),
    keyboard: createKeyboard(),
    orientation: createOrientation(),
    position: navigator.geolocation,
    systemSettings: createSystemSettings(),
    maps: createMaps(),
    scanner: createLateScanner(),
    actionSheet: createLate(loadPictures),
    camera: createLate(loadPictures),
    cropper: createLate(loadPictures),
    dialogs: browserDialogs,
    files: createFiles(),
    searchIndex: platformId === 'ios' ? new BrowserSearchIndex() : undefined,
    shakeWatcher: {
      start: async (...request) => (await loadShakeWatcher()).startWatching(...request),
      stop: async () => (await loadShakeWatcher()).stopWatching(),
      requestPermission: askForMotion, // at once: the tap counts for a moment only
    },
    shareSheet: createShareSheet(),
    augmentedReality: async () => new (await import('./BrowserARPlugin')).BrowserARPlugin(),
    videoPlayer: createVideoPlayer(),
    facebookSignIn: createFacebookSignIn(),
    googleSignIn: createGoogleSignIn(),
    analyticsTracker: recordCalls<AnalyticsTracker>('analytics', {
      getClientId: async () => 'browser',
    }),
    appAnalytics: recordCalls<AppAnalytics>('appAnalytics'),
    socialEvents: recordCalls<SocialEvents>('socialEvents'),
    push: createPushService(),
    // The browser's own sheet only pays to a shop whose server has opened it for each payment.
    walletSheet:
      platformId === 'ios'
        ? createLate(() => import('./testWallet'), {
            canMakePayments: async () => ({ code: 'available' }),
          })
        : undefined,
    liveChat: createLate(() => import('./testChat'), {
      KEYBOARD_TYPE_EMAIL_ADDRESS: 1,
      AUTOCORRECTION_TYPE_NO: 1,
    }),
    appRating: createLate(() => import('./appRating')),
    consent: createConsentService(),
    tracking: platformId === 'ios' ? createTracking() : undefined,
  };
}

const loadPictures = () => import('./pictures');
const loadShakeWatcher = () => import('./shakeWatcher');

/** The start does without the code of a service, which comes with the first call. */
function createLate<Service extends object, Known extends Partial<Service> = object>(
  load: () => Promise<Omit<Service, keyof Known>>,
  /** What it can tell before. */
  known = {} as Known,
): Service {
  const call = async (member: PropertyKey, values: unknown[]) => {
    const service = (await load()) as Record<PropertyKey, (...values: unknown[]) => unknown>;
    return service[member]!(...values);
  };
  return new Proxy(known as unknown as Service, {
    get: (target, member) =>
      Reflect.get(target, member) ?? ((...values: unknown[]) => call(member, values)),
  });
}

/** The start does without the scanner's code: it comes with the first scan. */
function createLateScanner(): Scanner {
  let loading: Promise<Scanner> | undefined;
  const load = async () => {
    loading ??= import('./scanner').then(({ createScanner }) => createScanner());
    loading.catch(() => {
      loading = undefined; // the next scan tries again
    });
    return loading;
  };
  return {
    prepare: async (...request) => (await load()).prepare(...request),
    scan: async (...request) => (await load()).scan(...request),
    stop() {
      loading?.then(scanner => scanner.stop()).catch(() => {});
    },
  };
}
