/*
 * Wraps the push plugin of the platform, which may be absent; the calls on it are then skipped.
 * The middleware puts an instance on the context, whose constructor schedules takeOff, and that
 * starts the service, asks for the channel id and attaches the document listeners. From then on
 * the link of a message goes to window.handleOpenURL, while track turns events of the app into
 * channel attributes and custom events.
 */
import { env, type Step } from '#framework';
import { platform } from '#platform';
import type { AnalyticsEvent } from '../../../shell/analytics';
import { describeForPush } from './pushEvents';

declare module '../../../framework/context' {
  interface Context {
    airship?: Airship;
  }
}

interface AirshipOptions {
  production_app_key: string;
  production_app_secret: string;
  development_app_key: string;
  development_app_secret: string;
  site?: string;
  debug?: boolean;
}

const notificationLook = {
  icon: 'ic_stat_name',
  largeIcon: 'ic_stat_name',
  accentColor: '#F79433',
};

/**
 * Push messages: lets the service know who is signed in, and what would interest the shopper. A tap
 * on a message opens its link. Agreed names.
 */
export class Airship {
  static middleware(options: AirshipOptions): Step {
    return (context, next) => {
      context.airship = new Airship(options);
      next();
    };
  }

  channelID: string | null = null;
  private plugin = platform.push;
  private stop = new AbortController();

  constructor(readonly options: AirshipOptions) {
    // The timer fires after the running code has finished, so the middleware has already set
    // context.airship. Without a plugin nothing is scheduled, and the listeners aren't attached
    // from here.
    if (this.isReady()) setTimeout(() => this.takeOff(), 10);
  }

  isReady() {
    return Boolean(this.plugin);
  }

  private takeOff() {
    const { options, plugin } = this;
    plugin
      ?.takeOff({
        production: {
          appKey: options.production_app_key,
          appSecret: options.production_app_secret,
        },
        development: {
          appKey: options.development_app_key,
          appSecret: options.development_app_secret,
        },
        site: options.site ?? 'EU',
      })
      .then(
        () => this.getChannelID(),
        () => {}, // without the service there are no messages
      );
    plugin?.setAndroidNotificationConfig(notificationLook);
    this.on();
  }

  /**
   * Each call makes new listener functions, so a second call would open a link twice.
   */
  on() {
    const { signal } = this.stop;
    const follow = (name: string, listener: (event: never) => void) =>
      document.addEventListener(name, listener as EventListener, { signal });
    follow('urbanairship.registration', ({ channelID, error }: Registration) => {
      // Null stands for a failed registration, an empty string for one that reports neither an
      // error nor a channel.
      this.channelID = error ? null : (channelID ?? '');
    });
    follow('urbanairship.deep_link', ({ deepLink }: { deepLink: string }) =>
      window.handleOpenURL(deepLink),
    );
    const ignore = () => {};
    this.plugin?.resetBadge().catch(ignore);
    this.plugin?.setBadgeNumber(0).catch(ignore);
  }

  off() {
    // Removes both document listeners at once. The signal stays aborted, so a later on() of the
    // same instance would attach none.
    this.stop.abort();
  }

  /** Answers nothing where there are no push messages. */
  async getChannelID() {
    // A missing plugin and a failed call both end as null, which also replaces an id that the
    // registration event has stored.
    this.channelID = (await this.plugin?.getChannelID().catch(() => null)) ?? null;
    return this.channelID;
  }

  enabled() {
    this.plugin?.setUserNotificationsEnabled(true);
  }

  disabled() {
    this.plugin?.setUserNotificationsEnabled(false);
  }

  enabledDataCollection() {
    this.plugin?.setAnalyticsEnabled(true);
  }

  disabledDataCollection() {
    this.plugin?.setAnalyticsEnabled(false);
  }

  /** By digest, so that messages about orders arrive on the right phone. */
  setUserID(id?: string | null) {
    this.plugin?.setNamedUser(id || '');
  }

  track(name: AnalyticsEvent, payload: object) {
    // Falsy without a plugin, so the return below is what makes the later non-null assertions
    // hold.
    const told = this.plugin && describeForPush(name, payload);
    if (!told) return;
    const { attributes, event } = told;
    if (attributes) {
      const editor = this.plugin!.editChannelAttributes();
      for (const [key, value] of Object.entries(attributes)) editor.setAttribute(key, value);
      editor.apply();
    }
    if (event) this.plugin!.addCustomEvent(event);
  }
}

interface Registration {
  channelID?: string;
  error?: unknown;
}

/**
 * A function, so env is read at the call and not when the module loads. It names no site, and
 * takeOff then falls back to 'EU'.
 */
export const pushOptions = (): AirshipOptions => ({
  production_app_key: env.AIRSHIP_PRODUCTION_APP_KEY,
  production_app_secret: env.AIRSHIP_PRODUCTION_APP_SECRET,
  development_app_key: env.AIRSHIP_DEVELOPMENT_APP_KEY,
  development_app_secret: env.AIRSHIP_DEVELOPMENT_APP_SECRET,
  debug: env.APP_ENV === 'development',
});
