import { createTable } from './database';
import { storage } from './storage';

type Secrets = Record<string, string | undefined>;

interface SealedSecrets {
  /** No script can read it out: it only deciphers. */
  key: CryptoKey;
  vector: Uint8Array<ArrayBuffer>;
  content: ArrayBuffer;
}

const cipher = { name: 'AES-GCM', length: 256 };
const table = createTable<SealedSecrets>('credentials');
/** Names the secrets that were removed, until the table has none of them. */
const removedKey = 'credentials:removed';
let secrets: Secrets = {};
let lastWrite = Promise.resolve();

/**
 * Short secrets, such as tokens, that outlive the app's run. Where the browser has no cipher (a
 * page over plain http) or no database, they live as long as the run.
 */
export const credentialStore = {
  /** Must come first: it loads what the last run left. */
  async open() {
    await lastWrite;
    if (!crypto.subtle) return;
    try {
      const sealed = await table.read('secrets');
      secrets = sealed ? await unseal(sealed) : {};
      const removed = listRemoved();
      if (removed.length > 0) this.set(Object.fromEntries(removed.map(name => [name, undefined])));
    } catch (error) {
      console.warn('The stored credentials could not be read', error);
    }
  },

  get(name: string) {
    return secrets[name];
  },

  /**
   * Changes the secrets that are named; one without a value is removed. That holds at once: the table
   * takes its time, and an app that ends meanwhile must not start with somebody who has signed out.
   */
  set(changes: Secrets) {
    const removed = Object.keys(changes).filter(name => secrets[name] && !changes[name]);
    secrets = { ...secrets, ...changes };
    if (!crypto.subtle) return;
    if (removed.length > 0) storage.set(removedKey, [...listRemoved(), ...removed].join());
    lastWrite = lastWrite.then(write);
  },

  /** Waits until every change is stored. */
  async flush() {
    await lastWrite;
  },
};

function listRemoved() {
  return storage.get(removedKey)?.split(',') ?? [];
}

async function write() {
  const written = secrets;
  try {
    await table.write('secrets', await seal(written));
    if (written === secrets) storage.remove(removedKey);
  } catch (error) {
    console.warn('The credentials could not be stored', error);
  }
}

async function seal(content: Secrets): Promise<SealedSecrets> {
  const key = await crypto.subtle.generateKey(cipher, false, ['encrypt', 'decrypt']);
  const vector = crypto.getRandomValues(new Uint8Array(12));
  const bytes = new TextEncoder().encode(JSON.stringify(content));
  return {
    key,
    vector,
    content: await crypto.subtle.encrypt({ ...cipher, iv: vector }, key, bytes),
  };
}

async function unseal({ key, vector, content }: SealedSecrets): Promise<Secrets> {
  const bytes = await crypto.subtle.decrypt({ ...cipher, iv: vector }, key, content);
  return JSON.parse(new TextDecoder().decode(bytes));
}
