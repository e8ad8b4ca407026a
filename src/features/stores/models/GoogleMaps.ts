/*
 * Shares the class itself through the context, not an instance: the static check keeps no state
 * and reads `platform.maps` anew at each call.
 */
import type { Step } from '#framework';
import { platform } from '#platform';

declare module '../../../framework/context' {
  interface Context {
    GoogleMaps: typeof GoogleMaps;
  }
}

/** Tells whether the device can show a map. */
export class GoogleMaps {
  static middleware(): Step {
    return (context, next) => {
      context.GoogleMaps = GoogleMaps;
      next();
    };
  }

  static isReady() {
    return platform.maps !== undefined;
  }
}
