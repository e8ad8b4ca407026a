import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

/** The trackers know their users by MD5. */
export function digest(text: string) {
  return bytesToHex(md5(utf8ToBytes(text)));
}
