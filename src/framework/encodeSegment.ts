/**
 * Makes a text one segment of an address's path. What a segment may hold stays as it is: "@" and "+"
 * of an e-mail address, for instance.
 */
export function encodeSegment(text: string) {
  // A browser follows these two even when they are encoded, unless that happens twice.
  if (text === '.' || text === '..') return text.replaceAll('.', '%252E');
  return encodeURIComponent(text).replace(/%(24|26|2B|2C|3A|3B|3D|40)/g, decodeURIComponent);
}
