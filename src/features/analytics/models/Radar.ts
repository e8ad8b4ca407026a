import { device, type Step, WithEvents } from '#framework';
import { type Geofencing, platform } from '#platform';
import { waitForService } from './waitForService';

declare module '../../../framework/context' {
  interface Context {
    radar?: Radar;
  }
}

/**
 * Follows where the phone is, as far as its owner allows. No step of the start installs it.
 * Agreed names.
 */
export class Radar extends WithEvents {
  static middleware(options?: object): Step {
    return (context, next) => {
      context.radar = new Radar(options);
      next();
    };
  }

  plugin?: Geofencing;

  constructor(readonly options: object = {}) {
    super();
    this.init();
  }

  async init() {
    this.plugin = await waitForService(() => platform.geofencing);
    if (this.plugin) this.plugin.getPermissionsStatus(status => this.follow(status));
    else this.trigger('init:error', { message: 'Radar is not installed' });
  }

  private follow(status: string) {
    if (status === 'GRANTED_BACKGROUND') this.plugin?.startTrackingResponsive();
    if (status !== 'GRANTED_FOREGROUND') return;
    if (!device.isAndroid()) this.plugin?.requestPermissions(true);
    this.plugin?.trackOnce();
  }

  isReady() {
    return Boolean(platform.geofencing);
  }

  setUserID(id?: string | null) {
    if (this.isReady()) this.plugin?.setUserId(id || '');
  }

  /** Calls any operation of the service. An answer with a `code` is an error. */
  run(name: keyof Geofencing, args: unknown[], callback: RunCallback = () => {}) {
    const operation = this.plugin?.[name] as ((...args: unknown[]) => void) | undefined;
    operation?.call(this.plugin, ...args, (answer?: { code?: unknown }) => {
      if (answer?.code) callback(answer);
      else callback(null, answer);
    });
  }
}

type RunCallback = (error: unknown, answer?: unknown) => void;
