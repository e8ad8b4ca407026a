import { env, readRecord, type Step } from '#framework';

declare module '../../../framework/context' {
  interface Context {
    encryptionHelper: EncryptionHelper;
  }
}

interface EncryptionHelperOptions {
  /** The passphrase; the configured one unless given. */
  secret?: string;
}

/** Makes texts that only a holder of the same passphrase can read. */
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
  async encrypt(value: unknown) {
    const text = typeof value === 'object' && value !== null ? JSON.stringify(value) : value;
    if (typeof text !== 'string' || text === '') return null;
    return (await loadCipher()).encrypt(text, this.secret);
  }

  /** The record or list that was encrypted, or else the text. Agreed name. */
  async decrypt(cipherText?: string | null): Promise<unknown> {
    if (!cipherText) return null;
    const text = (await loadCipher()).decrypt(cipherText, this.secret);
    return readRecord(text) ?? text;
  }
}

/** Few products need it, and the first screen would wait for it. */
const loadCipher = () => import('./cipher');
