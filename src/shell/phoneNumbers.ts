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

/**
 * An Italian number as digits alone. Who signs up may write it with prefix and blanks, as phones fill
 * it in, but an address takes no such one.
 */
export function toNationalNumber(text: string) {
  return text.replace(/\s/g, '').replace(/^\(?(00|\+)39\)?/, '');
}
