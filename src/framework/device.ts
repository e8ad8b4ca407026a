import { platform, readUserAgent } from '#platform';
import { WithEvents } from './backbone';
import type { Step } from './context';

declare module './context' {
  interface Context {
    device: Device;
  }
}

export interface Viewport {
  /** Missing while both sides are equal. */
  orientation?: 'portrait' | 'landscape';
  width: number;
  height: number;
}

export type OperatingSystem =
  | { name: 'Android'; version: number }
  | { name: 'iOS'; version: number[] }
  | { name: 'browser'; version: [''] };

/** The root classes of the iPhones with a notch, by the height of their screen in pixels. */
const NOTCH_CLASSES: Record<number, string[]> = {
  1792: ['iphone-x', 'iphone-xr'],
  2436: ['iphone-x', 'iphone-xs'],
  2532: ['iphone-x', 'iphone-12', 'iphone-12-pro', 'iphone-13-pro'],
  2556: ['iphone-x', 'iphone-14-pro'],
  2688: ['iphone-x', 'iphone-xs-max'],
  2778: ['iphone-x', 'iphone-12-pro-max', 'iphone-13-pro-max'],
  2796: ['iphone-x', 'iphone-14-pro-max'],
};

/** The only iPhone screens that count as fast, in CSS pixels. */
const FAST_IPHONE_SCREENS = ['375x667', '414x736'];

/** How long a turning device takes to settle. */
const ORIENTATION_DELAY = 100;

/**
 * Tells what the app runs on, and marks the root element with it for the style sheets. Nearly
 * every render asks, so an answer is kept for the whole run; `isTablet(true)` works it out again.
 *
 * Triggers "changeViewport" and "resizeViewport" (viewport), "active" (whether the window has the
 * focus) and "fullscreenchange" ({type, fullscreen}). Agreed names.
 */
export class Device extends WithEvents {
  private forced = { retina: false, osClass: '', standalone: false };
  private systemClasses: string[] = [];
  /** None at first: to end them makes an error, for whose trace the browser reads all code again. */
  private listeners?: AbortController;
  private active = true;
  private lastFocusEvent = '';
  private orientationTimer = 0;

  isAndroid = remember(() => getPlatformId() === 'android');
  isIos = remember(() => getPlatformId() === 'ios');
  isWindowsPhone = remember(
    () => getPlatformId() === 'windowsphone' || /windows phone/i.test(navigator.userAgent),
  );
  isIpad = remember(() => /ipad/i.test(getAppleModel()));
  isIphone = remember(() => /iphone|ipod/i.test(getAppleModel()));

  isIphoneX = remember(() => this.isIos() && getPhysicalHeight() === 2436);
  isIphoneXR = remember(() => this.isIos() && getPhysicalHeight() === 1792);
  isIphoneXS = this.isIphoneX;
  isIphoneXSMax = remember(() => this.isIos() && getPhysicalHeight() === 2688);
  isIphone12 = remember(() => this.isIos() && getPhysicalHeight() === 2532);
  isIphone13 = this.isIphone12;
  isIphone12Pro = this.isIphone12;
  isIphone13Pro = this.isIphone12;
  isIphone14Pro = remember(() => this.isIos() && getPhysicalHeight() === 2556);
  isIphone12ProMax = remember(() => this.isIos() && getPhysicalHeight() === 2778);
  isIphone13ProMax = this.isIphone12ProMax;
  isIphone14ProMax = remember(() => this.isIos() && getPhysicalHeight() === 2796);
  isIphoneWithNotch = remember(() => this.isIos() && getPhysicalHeight() in NOTCH_CLASSES);

  /** A phone that starts the app in landscape counts as a tablet for the whole run. */
  isTablet = remember(() => {
    const { orientation, width } = this.getViewport();
    return orientation === 'landscape' || width >= 600;
  });

  isSmartphone = remember(() => this.getViewport().width < 600);

  isTouchDevice = remember(() => 'ontouchstart' in window);

  /** Whether the page was opened from the home screen, without a browser around it. */
  isStandalone = remember(
    () =>
      ('standalone' in navigator && navigator.standalone === true) ||
      this.testMediaQuery('(display-mode: standalone)'),
  );

  /** The app has no shell for computers. */
  isDesktop = () => false;
  isBrowser = remember(() => !this.isMobileApp());

  isHighPerformanceDevice = remember(
    () => !this.isIphone() || FAST_IPHONE_SCREENS.includes(`${screen.width}x${screen.height}`),
  );

  getOS = remember((): OperatingSystem => {
    const information = getInformation();
    if (!information) return { name: 'browser', version: [''] };
    const { platform: name, version } = information;
    if (name === 'Android') return { name, version: Number.parseFloat(version) };
    const [major = 0, minor = 0, patch = 0] = version.split('.').map(Number);
    return { name, version: [major, minor, patch] };
  });

  getBrowser = remember(() => {
    const [, name, version] =
      navigator.userAgent.match(/(opera|chrome|safari|firefox)\/([\d.]+)/i) ?? [];
    return { name: name ?? navigator.appName, version: version ?? navigator.appVersion };
  });

  /** The diagonal in inches, at the 160 pixels an inch of a phone. */
  getInchOfScreen = remember(() => {
    const { width, height } = this.getViewport();
    return Math.hypot(width, height) / 160;
  });

  constructor() {
    super();
    this.bind();
  }

  /** The first boot step; it goes on once the device's services can be used. */
  middleware(): Step {
    return (context, next) => {
      context.device = this;
      if (platform.runtime) platform.runtime.onReady(() => next());
      else next();
    };
  }

  /** Whether the app runs in its native shell, and not in a browser. */
  isMobileApp() {
    return platform.runtime !== undefined;
  }

  isActive() {
    return this.active;
  }

  isRetina() {
    return this.forced.retina || this.testMediaQuery('(min-resolution: 1.3dppx)');
  }

  isFullscreen() {
    return document.fullscreenElement !== null;
  }

  testMediaQuery(query: string) {
    return matchMedia(query).matches;
  }

  getViewport(): Viewport {
    // On an Android device the soft keyboard shrinks the window, but not the screen.
    const isAndroidDevice = navigator.userAgent.includes('Android');
    const width = isAndroidDevice ? screen.width : innerWidth;
    const height = isAndroidDevice ? screen.height : innerHeight;
    if (width === height) return { width, height };
    return { orientation: width > height ? 'landscape' : 'portrait', width, height };
  }

  /** Pixels per inch: a style sheet's inch always has 96. */
  getPPI() {
    return 96;
  }

  openExternalLink(url: string) {
    window.open(url)?.focus();
  }

  /** Overrides an answer and marks the root element anew. */
  force<Key extends keyof Device['forced']>(key: Key, value: Device['forced'][Key]) {
    this.forced[key] = value;
    this.bind();
  }

  /** Marks the root element and starts to follow the window. */
  bind() {
    this.destroy();
    this.markRoot();
    this.listeners = new AbortController();
    const { signal } = this.listeners;
    window.addEventListener('focus', event => this.onFocusChange(event.type), { signal });
    window.addEventListener('blur', event => this.onFocusChange(event.type), { signal });
    window.addEventListener('orientationchange', () => this.onOrientationChange(), { signal });
    window.addEventListener(
      'optimizedResize',
      () => this.trigger('resizeViewport', this.getViewport()),
      { signal },
    );
    document.addEventListener('fullscreenchange', () => this.onFullscreenChange(), { signal });
  }

  /** Undoes `bind`. */
  destroy() {
    this.listeners?.abort();
    const { systemClasses } = this;
    requestAnimationFrame(() => document.documentElement.classList.remove(...systemClasses));
  }

  private markRoot() {
    const classes = this.getModelClasses();
    this.systemClasses = this.getSystemClasses();
    const { systemClasses } = this;
    requestAnimationFrame(() =>
      document.documentElement.classList.add(...classes, ...systemClasses),
    );
  }

  private getModelClasses() {
    const classes = this.isIos() ? [...(NOTCH_CLASSES[getPhysicalHeight()] ?? [])] : [];
    if (this.isIpad()) classes.push('ipad');
    if (this.isIphone()) classes.push('iphone');
    if (this.isAndroid()) classes.push('android');
    if (!this.isTouchDevice()) classes.push('no-touch');
    return classes;
  }

  /** Such as "ios ios16". */
  private getSystemClasses() {
    const { name, version } = this.getOS();
    const major = Array.isArray(version) ? version[0] : Math.floor(version);
    const system = name.toLowerCase();
    const classes = this.forced.osClass || `${system} ${system}${major}`;
    const isStandalone = this.forced.standalone || this.isStandalone();
    return [...classes.split(' '), ...(isStandalone ? ['standalone'] : [])];
  }

  private onFocusChange(type: string) {
    if (type === this.lastFocusEvent) return;
    this.lastFocusEvent = type;
    this.active = type === 'focus';
    this.trigger('active', this.active);
  }

  private onOrientationChange() {
    clearTimeout(this.orientationTimer);
    this.orientationTimer = window.setTimeout(
      () => this.trigger('changeViewport', this.getViewport()),
      ORIENTATION_DELAY,
    );
  }

  private onFullscreenChange() {
    const fullscreen = this.isFullscreen();
    document.documentElement.classList.toggle('fullScreen', fullscreen);
    this.trigger('fullscreenchange', { type: 'fullscreenchange', fullscreen });
  }
}

relayResizes();

export const device = new Device();

/** Works out an answer at the first call, and again only when asked with `force`. */
function remember<Answer>(workOut: () => Answer) {
  let known: { answer: Answer } | undefined;
  return (force = false) => {
    if (!known || force) known = { answer: workOut() };
    return known.answer;
  };
}

function getInformation() {
  return platform.device ?? readUserAgent();
}

function getPlatformId() {
  return platform.runtime?.platformId ?? getInformation()?.platform.toLowerCase();
}

function getAppleModel() {
  const information = getInformation();
  return information?.platform === 'iOS' ? information.model : '';
}

function getPhysicalHeight() {
  return screen.height * devicePixelRatio;
}

/** Turns a burst of resizes into one "optimizedResize" a frame. */
function relayResizes() {
  let isWaiting = false;
  window.addEventListener('resize', () => {
    if (isWaiting) return;
    isWaiting = true;
    requestAnimationFrame(() => {
      isWaiting = false;
      window.dispatchEvent(new Event('optimizedResize'));
    });
  });
}
