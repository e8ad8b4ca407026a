import { device } from '#framework';
import { openWithInAppBrowser } from '#platform';

/** Lets the phone call a number, however it is written. */
export function callNumber(text: string) {
  openWithInAppBrowser(`${device.isAndroid() ? 'tel://' : 'tel:'}${readNumber(text)}`, '_system');
}

/** Keeps the digits and a "+" in front of them. */
export function readNumber(text: string) {
  return text.trim().replace(/(?!^\+)\D/g, '');
}
