import { type Context, device, type Next } from '#framework';
import { platform } from '#platform';

/** Android phones show the app upright only. Their tablets turn, and Apple's devices decide alone. */
export function settleOrientation({ cache }: Context, next: Next) {
  if (device.isAndroid() && platform.orientation) {
    if (device.isTablet()) {
      platform.orientation.unlock();
    } else {
      cache.set('lockOrientation', 'portrait');
      platform.orientation.lock('portrait');
    }
  }
  next();
}
