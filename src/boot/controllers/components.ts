import { type Context, device, env, type Next, type Step } from '#framework';
import { platform } from '#platform';
import { Enums, MessageLogoutAppleModalView, Performance, ProfileEnums } from '#shell';
import { checkPhone } from '../../features/checkout/models/checkPhone';

// Steps of the boot chain and of the routes that belong to no feature.

const pollConfigurationEvery = 300_000;

/** A step that only notes the time: two with the same title measure what lies between them. */
export function measureStep(title: string): Step {
  return (_context, next) => {
    Performance.measure(title);
    next();
  };
}

/** The last step of every route. */
export function removeBootPlaceholder(_context: Context, next: Next) {
  window.removeBootPlaceholder();
  next();
}

/** Fetches the remote configuration, and again 300 s after every answer, good or bad. */
export function loadConfigurations({ cache, configuration }: Context, next: Next) {
  if (!cache.get('configuration')) {
    cache.set('configuration', true);
    const readLater = () => setTimeout(read, pollConfigurationEvery);
    const read = () =>
      configuration.fetch({ network: 'configuration', success: readLater, error: readLater });
    read();
  }
  next();
}

/** Finds out, once, where the shopper is, or that nobody may know. */
export function obtainFirstUserPosition({ cache, geolocation }: Context, next: Next) {
  if (!cache.get('obtainFirstUserPosition')) {
    cache.set('obtainFirstUserPosition', true);
    setTimeout(() => geolocation.getCurrentPosition(() => {}), 100);
  }
  next();
}

/** Finds out whether the shopper can pay by the phone's wallet. Only an iPhone or iPad has one. */
export async function applePayAvailable({ cache }: Context, next: Next) {
  next();
  if (!device.isIphone() && !device.isIpad()) return;
  const { code } = await checkPhone();
  cache.set('APPLE_PAY_ENABLED', code === 'available');
}

let userDefaults: Promise<typeof import('../userDefaults')> | undefined;

/**
 * Only an iPhone has a part of the app that runs beside it, and reads what is shared here. All calls
 * wait for one promise, so that they keep their order.
 */
async function loadUserDefaults() {
  if (platform.userDefaults) userDefaults ??= import('../userDefaults');
  return userDefaults;
}

/** Shares which servers there are, and who has signed in. */
export async function saveUserDefaults({ auth }: Context, done = () => {}) {
  done();
  (await loadUserDefaults())?.shareUser(auth);
}

/** Shares nothing more of a shopper who has signed out. */
export async function cleanUserDefaults(_context: Context, done = () => {}) {
  done();
  (await loadUserDefaults())?.forgetUser();
}

/** The choices of the profile forms: those packaged with the app, until the server has answered. */
export function loadProfileEnumValues({ collections }: Context, next: Next) {
  if (!collections.professions) {
    collections.professions = new Enums();
    collections.genders = new Enums();
    collections.interests = new Enums(env.USER_INTERESTS);

    const source = new ProfileEnums([], {
      defaultAssetsPath: 'assets/data/profileEnums.json',
      cacheFileName: 'profileEnums.json',
    });
    const fill = () => {
      const { genders, professions } = source.first()?.attributes ?? {};
      if (genders) collections.genders.reset(genders);
      if (professions) collections.professions.reset(professions);
    };
    source.once('reset', fill);
    source.fetch({ network: 'profileEnums', reset: true, success: fill });
  }
  next();
}

/**
 * The first call notes how many views the shell itself has on the root stack. Later ones close
 * whatever was left open on top of them, but for the word that the sign-in has run out.
 */
export function initStack({ tabs, viewstack }: Context, next: Next) {
  if (viewstack.baseSize === undefined) {
    // The start may have opened a dialog already, which lies above the tab bar.
    viewstack.initStack(viewstack.indexOf(tabs) + 1);
  } else {
    const hasExpired = viewstack.exists(MessageLogoutAppleModalView);
    viewstack.initStack();
    if (hasExpired) MessageLogoutAppleModalView.open();
  }
  next();
}

export function resetScroll({ device }: Context, next: Next) {
  const { name, version } = device.getOS();
  const isIos11 = name === 'iOS' && Array.isArray(version) && Number(version[0]) === 11;
  if (!isIos11) document.body.scrollTop = 0;
  next();
}

export function routeDelay(_context: Context, next: Next) {
  setTimeout(next, 500);
}
