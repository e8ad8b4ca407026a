import { cbc } from '@noble/ciphers/aes.js';
import { concatBytes, randomBytes, utf8ToBytes } from '@noble/ciphers/utils.js';
import { md5 } from '@noble/hashes/legacy.js';
import { env, type Step } from '../../framework';

declare module '../../framework/context' {
  interface Context {
    encryptionHelper: EncryptionHelper;
  }
}

interface EncryptionHelperOptions {
  /** The passphrase; the configured one unless given. */
  secret?: string;
}

/** What the OpenSSL command line writes in front of a salted cipher text. */
const prefix = utf8ToBytes('Salted__');

/**
 * Makes texts that only a holder of the same passphrase can read. The server reads them as
 * `openssl enc -d -aes-256-cbc -md md5 -base64 -A` does.
 */
export class EncryptionHelper {
  private secret: string;

  static middleware(options?: EncryptionHelperOptions): Step {
    return (context, next) => {
      context.encryptionHelper = new EncryptionHelper(options);
      next();
    };
  }

  constructor({ secret = env.DEFAULT_ENCRYPTION_KEY }: EncryptionHelperOptions = {}) {
    this.secret = secret;
  }

  /** Takes a record, a list or a text. Anything else, an empty text included, gives null. */
  encrypt(value: unknown) {
    const text = typeof value === 'object' && value !== null ? JSON.stringify(value) : value;
    if (typeof text !== 'string' || text === '') return null;
    const salt = randomBytes(8);
    const bytes = this.createCipher(salt).encrypt(utf8ToBytes(text));
    return btoa(String.fromCharCode(...concatBytes(prefix, salt, bytes)));
  }

  /** The record or list that was encrypted, or else the text. */
  decrypt(cipherText?: string | null): unknown {
    if (!cipherText) return null;
    const bytes = Uint8Array.from(atob(cipherText), character => character.charCodeAt(0));
    const salt = bytes.slice(8, 16);
    const text = new TextDecoder('utf-8', { fatal: true }).decode(
      this.createCipher(salt).decrypt(bytes.slice(16)),
    );
    return parseRecord(text) ?? text;
  }

  /** Derives key and vector from passphrase and salt as OpenSSL does. */
  private createCipher(salt: Uint8Array) {
    const seed = concatBytes(utf8ToBytes(this.secret), salt);
    const first = md5(seed);
    const second = md5(concatBytes(first, seed));
    const vector = md5(concatBytes(second, seed));
    return cbc(concatBytes(first, second), vector);
  }
}

function parseRecord(text: string): unknown {
  try {
    const value = JSON.parse(text);
    return typeof value === 'object' ? value : undefined;
  } catch {
    return undefined;
  }
}
