import { context, device } from '#framework';
import { platform } from '#platform';

/** How long the screen takes to settle, in milliseconds. */
const settlingTime = 100;

/** Keeps the screen from turning, then calls back. */
export function lockCurrentOrientation(callback?: () => void) {
  const { orientation } = device.getViewport();
  if (orientation && !isLockedForGood()) platform.orientation?.lock(orientation);
  if (callback) setTimeout(callback, settlingTime);
}

export function unlockOrientation(callback?: () => void) {
  if (!isLockedForGood()) platform.orientation?.unlock();
  if (callback) setTimeout(callback, settlingTime);
}

/** Android phones show the app upright only. */
function isLockedForGood() {
  return Boolean(context.cache.get('lockOrientation'));
}
