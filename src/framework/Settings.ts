import { storage } from '#platform';
import type { Step } from './context';

/** What survives a restart: JSON texts in local storage, under the bare key. */
export class Settings {
  static middleware(): Step {
    return (context, next) => {
      context.settings = new Settings();
      next();
    };
  }

  /** Some entries are plain text that other code wrote directly: they come back as they are. */
  get<T = unknown>(key: string): T | undefined;
  get<T = unknown>(key: string, fallback: T): T;
  get(key: string, fallback?: unknown) {
    const text = storage.get(key);
    if (text === null) return fallback;
    try {
      return JSON.parse(text);
    } catch {
      return text;
    }
  }

  set(key: string, value: unknown) {
    storage.set(key, JSON.stringify(value));
  }

  remove(key: string) {
    storage.remove(key);
  }
}
