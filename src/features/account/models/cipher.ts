import { cbc } from '@noble/ciphers/aes.js';
import { concatBytes, randomBytes, utf8ToBytes } from '@noble/ciphers/utils.js';
import { md5 } from '@noble/hashes/legacy.js';

/** What the OpenSSL command line writes in front of a salted cipher text. */
const prefix = utf8ToBytes('Salted__');

/** Gives what `openssl enc -d -aes-256-cbc -md md5 -base64 -A` reads, a new text each time. */
export function encrypt(text: string, secret: string) {
  const salt = randomBytes(8);
  const bytes = createCipher(secret, salt).encrypt(utf8ToBytes(text));
  return btoa(String.fromCharCode(...concatBytes(prefix, salt, bytes)));
}

export function decrypt(cipherText: string, secret: string) {
  const bytes = Uint8Array.from(atob(cipherText), character => character.charCodeAt(0));
  const salt = bytes.slice(8, 16);
  return new TextDecoder('utf-8', { fatal: true }).decode(
    createCipher(secret, salt).decrypt(bytes.slice(16)),
  );
}

/** Derives key and vector from passphrase and salt as OpenSSL does. */
function createCipher(secret: string, salt: Uint8Array) {
  const seed = concatBytes(utf8ToBytes(secret), salt);
  const first = md5(seed);
  const second = md5(concatBytes(first, seed));
  const vector = md5(concatBytes(second, seed));
  return cbc(concatBytes(first, second), vector);
}
