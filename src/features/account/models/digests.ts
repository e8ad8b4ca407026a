import { md5 } from '@noble/hashes/legacy.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

/** The trackers know their users by MD5. */
export function digest(text: string) {
  return bytesToHex(md5(utf8ToBytes(text)));
}

export function digestSHA256(text: string) {
  return bytesToHex(sha256(utf8ToBytes(text)));
}
