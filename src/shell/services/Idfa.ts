import { device, type Step } from '../../framework';
import { platform, type Tracking } from '../../platform';

/** Asks an iPhone's owner, once, whether the app may know the advertising id. */
export const Idfa = {
  middleware(): Step {
    return async (context, next) => {
      if (device.isMobileApp() && device.isIos() && platform.tracking) {
        try {
          const hasId = Boolean(await requestAdvertisingId(platform.tracking));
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

async function requestAdvertisingId(tracking: Tracking) {
  const information = await tracking.getInformation();
  if (!information.isLimited) return information.advertisingId;
  if (information.permission !== 'notDetermined') return undefined;
  if ((await tracking.requestPermission()) !== 'authorized') return undefined;
  return (await tracking.getInformation()).advertisingId;
}
