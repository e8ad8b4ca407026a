/*
 * Sets the order of the start, and checks at its end that the shop can open. Every step gets the
 * shared context and a function that passes control on; some call it at once and finish their work
 * later. The order matters, because steps use what earlier ones have put on the context: the
 * anonymous token needs the auth service, and the app version is written into the parameters of
 * hybrisSync. Steps that measure time stand in pairs with the same title around what they measure.
 * The closing check is separate from the list and turns a missing service into an error.
 */
import {
  Cache,
  type Context,
  device,
  env,
  Network,
  type Next,
  pubsub,
  Settings,
  type Step,
} from '#framework';
import {
  BackButton,
  citrus,
  dialogs,
  Fingerprint,
  headercolor,
  Idfa,
  statusbar,
  tellLastSignOut,
  Vibrate,
} from '#shell';
import { EncryptionHelper } from '../features/account/models/EncryptionHelper';
import { HybrisAuth } from '../features/account/models/HybrisAuth';
import { HybrisSync } from '../features/account/models/HybrisSync';
import { Algolia } from '../features/catalogue/models/Algolia';
import { Geolocation } from '../features/stores/models/Geolocation';
import { GoogleMaps } from '../features/stores/models/GoogleMaps';
import { IndoorMapping } from '../features/stores/models/IndoorMapping';
import { readAppInformation } from './appInformation';
import { prepareConsents } from './consents';
import { applePayAvailable, measureStep, saveUserDefaults } from './controllers/components';
import { installDeveloperGlobals } from './developerGlobals';
import { fetchUser } from './fetchUser';
import { fillScreens } from './fillScreens';
import { preloadFonts } from './fonts';
import { setupKeyboard } from './keyboard';
import { parkStartAddress, takeLinks } from './links';
import { createModels } from './models';
import { prepareSlides } from './onboarding';
import { settleOrientation } from './orientation';
import { detectRoot, inviteToRate, keepTextSize } from './phoneServices';
import { wireTrackers } from './trackers';
import { rememberVersion, resetOnboarding } from './version';
import { installViewKit } from './viewKit';
import { wireEvents } from './wiring';

/** Runs once at every start: each step installs one service on the context, or gets it ready. */
export const listBootSteps = (): Step[] => [
  device.middleware(),
  Cache.middleware(),
  parkStartAddress,
  pubsub.middleware(),
  Settings.middleware(),
  BackButton.middleware(),
  statusbar.middleware(),
  headercolor.middleware(),
  Idfa.middleware(),
  Network.middleware({ performanceEnabled: true }),
  Geolocation.middleware(),
  Vibrate.middleware(),
  dialogs.middleware(),
  Fingerprint.middleware(),
  IndoorMapping.middleware({
    account: env.EVR_INDOOR_MAPPING_ACCOUNT,
    username: env.EVR_INDOOR_MAPPING_USERNAME,
    password: env.EVR_INDOOR_MAPPING_PASSWORD,
  }),
  HybrisAuth.middleware({
    clientId: env.API_CLIENT_ID,
    secret: env.API_CLIENT_SECRET,
    tokenUrl: `${env.API_URL}/${env.API_BASE_SITE}/oauth/token?site=zel&app_version=${env.version}`,
    socialRegistrationUrl: `${env.API_URL}/${env.API_BASE_SITE}/${env.API_BASE_SITE_VERSION}/${env.API_BASE_SITE_ID}/socialregistration?site=zel&app_version=${env.version}`,
    expireMeasure: 'seconds',
    fetchUser,
  }),
  requestToken,
  HybrisSync.middleware(),
  prepareConsents,
  readAppInformation,
  citrus.middleware(),
  resetOnboarding,
  rememberVersion,
  prepareSlides,
  preloadFonts,
  installViewKit,
  fillScreens,
  createModels,
  Algolia.middleware({ appId: env.ALGOLIA_APPLICATION_ID, apiKey: env.ALGOLIA_API_KEY }),
  GoogleMaps.middleware(),
  wireEvents,
  tellLastSignOut,
  measureStep('plugins'),
  setupKeyboard,
  settleOrientation,
  inviteToRate,
  keepTextSize,
  measureStep('plugins'),
  EncryptionHelper.middleware(),
  takeLinks,
  wireTrackers,
  detectRoot,
  measureStep('apple pay'),
  applePayAvailable,
  measureStep('apple pay'),
  installDeveloperGlobals,
  saveUserDefaults,
  measureStep('boot'),
];

/** No route begins without an anonymous token: it is on its way while the boot goes on. */
function requestToken({ auth }: Context, next: Next) {
  // Not waited for, so a slow or failing server doesn't hold up the steps behind it. The step has
  // to stay after the one that installs auth, since it calls that service straight away.
  auth.anonymousLogin(() => {}); // the route asks again, and tells the shopper of a failure
  next();
}

/** What no screen can do without. */
const neededServices = ['network', 'auth', 'hybrisSync', 'viewstack', 'collections'] as const;

/** Ends the boot chain: the shop opens without a service whose step has failed, if it can. */
export function requireServices(context: Context, next: Next) {
  // Finds the first name in the order of the list, so with both "auth" and "viewstack" absent the
  // error names only "auth". A service counts as present as soon as it is on the context; whether
  // it works isn't tested. One that isn't listed, such as geolocation, can be absent without
  // stopping the start.
  const missing = neededServices.find(name => !context[name]);
  // With nothing missing the expression is undefined, and the chain goes on without an error.
  next(missing && new Error(`The shop can't open without "${missing}"`));
}
