import { device } from '#framework';
import { openWithInAppBrowser } from '#platform';

/** The address of a page that is packaged with the app. A plain web page has none. */
export function getUrlLocalHTMLFile(path: string, useScheme = false) {
  if (!device.isMobileApp()) return null;
  if (useScheme && device.isAndroid()) return `zelvaro://${path}`;
  return new URL(path, document.baseURI).href;
}

/** Opens such a page in a window with these options, such as {location: 'no'}. */
export function openLocalHTMLFile(path: string, options: Record<string, string> = {}) {
  const address = getUrlLocalHTMLFile(path);
  const windowOptions = Object.entries(options).map(([name, value]) => `${name}=${value}`);
  return address && openWithInAppBrowser(address, '_blank', windowOptions.join(','));
}
