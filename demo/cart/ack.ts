import { cbc } from '@noble/ciphers/aes.js';
import { bytesToUtf8, concatBytes, utf8ToBytes } from '@noble/ciphers/utils.js';
import { md5 } from '@noble/hashes/legacy.js';
import settings from '../settings.json' with { type: 'json' };
import type { Cart } from './carts.ts';

/** Whether a request proves that it comes from the app: only that knows how to encrypt this. */
export function isFromApp(ack: string | undefined, shopper: string, { guid }: Cart) {
  try {
    const { userId, cartId } = JSON.parse(decrypt(ack!));
    return userId.toLowerCase() === shopper && cartId === guid;
  } catch {
    return false;
  }
}

/** Reads what OpenSSL calls "salted": eight letters, eight bytes of salt, then the text. */
function decrypt(text: string) {
  const bytes = Uint8Array.from(atob(text), letter => letter.charCodeAt(0));
  const seed = concatBytes(
    utf8ToBytes(settings.secrets.DEFAULT_ENCRYPTION_KEY),
    bytes.subarray(8, 16),
  );
  const digests = [md5(seed)];
  while (digests.length < 3) digests.push(md5(concatBytes(digests.at(-1)!, seed)));
  const [first, second, vector] = digests as [Uint8Array, Uint8Array, Uint8Array];
  return bytesToUtf8(cbc(concatBytes(first, second), vector).decrypt(bytes.subarray(16)));
}
