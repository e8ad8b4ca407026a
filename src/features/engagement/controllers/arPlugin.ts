import { __ } from '#framework';
import { type ARPlugin, platform } from '#platform';
import { askFirst, loadCode } from '#shell';
import { MockARPlugin } from './MockARPlugin';

let plugin: ARPlugin | undefined;
let mockARPlugin: MockARPlugin | undefined;

/** Brings what the device has to show models in a room. False when that doesn't come. */
export async function loadAR() {
  const { augmentedReality } = platform;
  plugin = augmentedReality && (await loadCode(augmentedReality));
  return Boolean(plugin) === Boolean(augmentedReality);
}

/** The viewer of the device, or one that plays its part. */
export function getAR(): ARPlugin {
  if (plugin) return plugin;
  mockARPlugin ??= new MockARPlugin(100);
  return mockARPlugin;
}

/** Whether models can be shown at once. A device that only lacks the service for it is offered that. */
export function isAvailable(callback: (available: boolean) => void) {
  const ar = getAR();
  const missing = [ar.AVAILABILITY_SUPPORTED_APK_TOO_OLD, ar.AVAILABILITY_SUPPORTED_NOT_INSTALLED];
  const judge = (availability: string) =>
    callback(availability === ar.AVAILABILITY_SUPPORTED_INSTALLED);
  ar.getAvailability(availability => {
    if (!missing.includes(availability)) return judge(availability);
    requestInstall(status => {
      if (status === ar.STATUS_INSTALLED) ar.getAvailability(judge);
      else callback(false);
    });
  });
}

/** Offers the service and answers what came of it. */
export async function requestInstall(callback: (status: string) => void) {
  const isWanted = await askFirst({
    title: __('Installare ARCore?'),
    message: __('Per poter utilizzare la realtà aumentata è necessario installare ARCore'),
    confirm: __('Installa'),
  });
  if (isWanted) getAR().requestInstall(callback);
  else callback('ARCore install refused');
}
