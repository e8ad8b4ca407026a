import { device, type Step } from '#framework';
import { platform, type Tracking } from '#platform';

/** Asks an iPhone's owner, once, whether the app may know the advertising id. */
export const Idfa = {
  middleware(): Step {
    return async (context, next) => {
      if (device.isMobileApp() && device.isIos() && platform.tracking) {
        try {
          const { isLimited, advertisingId } = await askForTracking(platform.tracking);
          const hasId = !isLimited && Boolean(advertisingId);
          if (hasId) context.settings.set('idfa:isSet', true);
          await platform.advertiserTracking?.setEnabled(hasId);
        } catch {
          // The app starts without the id.
        }
      }
      next();
    };
  },
};

/** What the phone tells of its advertising id, once its owner has answered whether it may. */
export async function askForTracking(tracking: Tracking) {
  const information = await tracking.getInformation();
  if (!information.isLimited || information.permission !== 'notDetermined') return information;
  if ((await tracking.requestPermission()) !== 'authorized') return information;
  return { ...(await tracking.getInformation()), isLimited: false };
}
