import type { Runtime } from './runtime';

/** What the device says about itself. */
export interface DeviceInformation {
  platform: 'Android' | 'iOS';
  /** Such as "iPad13,4"; a browser on Android doesn't tell it. */
  model: string;
  /** Dotted, such as "17.4.1". */
  version: string;
}

/** Describes the device at hand, or one that fits the window where a desktop plays the device. */
export function createDeviceInformation(platformId: Runtime['platformId']): DeviceInformation {
  const information = readUserAgent();
  if (information?.platform.toLowerCase() === platformId) return information;
  if (platformId === 'android') return { platform: 'Android', model: '', version: '14' };
  const model = Math.min(innerWidth, innerHeight) < 600 ? 'iPhone' : 'iPad';
  return { platform: 'iOS', model, version: '17.0.0' };
}

/** What the browser's name tells about the device: nothing on a desktop. */
export function readUserAgent(): DeviceInformation | undefined {
  const { userAgent } = navigator;
  const android = userAgent.match(/Android ?([\d.]*)/i);
  if (android) return { platform: 'Android', model: '', version: android[1]! };

  const model = userAgent.match(/iPad|iPhone|iPod/)?.[0];
  if (!model) return undefined;
  const version = userAgent.match(/OS ([\d_]+)/)?.[1] ?? '';
  return { platform: 'iOS', model, version: version.replaceAll('_', '.') };
}
