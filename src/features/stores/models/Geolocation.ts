import { context, type Step, WithEvents } from '#framework';
import type { GeoPoint } from '#platform';
import { platform } from '#platform';

declare module '../../../framework/context' {
  interface Context {
    geolocation: Geolocation;
  }
}

/** Neither coordinate is there before the device has found its place for the first time. */
type LastKnownPosition = GeoPoint | { latitude: null; longitude: null };

/** Gets the device's error, or the position. Neither comes where the device can't find its place. */
export type PositionCallback = (
  error?: Pick<GeolocationPositionError, 'code' | 'message'> | null,
  position?: GeoPoint,
) => void;

/** How the browser's position service calls a refusal. */
export const PERMISSION_DENIED = 1;

/**
 * Where the device is, as exactly as a shop needs to know: to a thousandth of a degree. Triggers
 * "change" (position) when it has moved that far, and "error" when following it fails.
 *
 * The cache keeps under "geo:enabled" whether the app may know: only a refusal forbids it.
 * Agreed names.
 */
export class Geolocation extends WithEvents {
  private lastKnownPosition: LastKnownPosition = { latitude: null, longitude: null };
  private watch?: number;

  static middleware(options?: PositionOptions): Step {
    return (context, next) => {
      context.geolocation = new Geolocation(options);
      next();
    };
  }

  constructor(private options: PositionOptions = {}) {
    super();
    this.options = { maximumAge: 5000, timeout: 5000, enableHighAccuracy: false, ...options };
  }

  getLastKnownPosition() {
    return this.lastKnownPosition;
  }

  getCurrentPosition(callback: PositionCallback): void;
  getCurrentPosition(options: PositionOptions, callback: PositionCallback): void;
  getCurrentPosition(...args: [PositionCallback] | [PositionOptions, PositionCallback]) {
    const callback = args.pop() as PositionCallback;
    const [options] = args as [PositionOptions?];
    const answer: PositionCallback = (error, position) => {
      context.cache.set('geo:enabled', error?.code !== PERMISSION_DENIED);
      callback(error, position);
    };
    if (!platform.position) return answer();
    platform.position.getCurrentPosition(
      ({ coords }) => answer(null, this.remember(coords)),
      error => answer(error),
      { ...this.options, ...options },
    );
  }

  /** Follows the device until `clearWatch`. */
  watchPosition(options?: PositionOptions) {
    if (this.isWatchingPosition()) return;
    this.watch = platform.position?.watchPosition(
      ({ coords }) => this.remember(coords),
      error => this.trigger('error', error),
      { ...this.options, ...options },
    );
  }

  clearWatch() {
    if (this.watch !== undefined) platform.position?.clearWatch(this.watch);
    this.watch = undefined;
  }

  isWatchingPosition() {
    return this.watch !== undefined;
  }

  /** Writes a distance in kilometres: "12km", "500m", or nothing when it is unknown or none. */
  humanize(distance?: number | null) {
    const kilometres = Math.floor(distance ?? 0);
    const metres = Math.floor(1000 * ((distance ?? 0) - kilometres));
    if (kilometres > 0) return `${kilometres}km`;
    return metres > 0 ? `${metres}m` : '';
  }

  private remember(coords: GeoPoint) {
    const latitude = floor(coords.latitude);
    const longitude = floor(coords.longitude);
    const last = this.lastKnownPosition;
    if (latitude === last.latitude && longitude === last.longitude) return last;

    const position = { latitude, longitude };
    this.lastKnownPosition = position;
    this.trigger('change', position);
    return position;
  }
}

function floor(degrees: number) {
  return Math.floor(degrees * 1000) / 1000;
}
