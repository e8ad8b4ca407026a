import { type Duration, milliseconds } from 'date-fns';
import { WithEvents } from './backbone';
import type { Step } from './context';

interface Entry {
  value: unknown;
  /** In ms since the epoch. */
  expiry?: number;
}

/**
 * Values that live as long as this run of the app, or for a shorter time of their own. Triggers
 * "change:" and the key when one is set.
 */
export class Cache extends WithEvents {
  private entries = new Map<string, Entry>();

  static middleware(): Step {
    return (context, next) => {
      context.cache = new Cache();
      next();
    };
  }

  get<T = unknown>(key: string): T | undefined {
    const entry = this.entries.get(key);
    if (entry?.expiry && Date.now() > entry.expiry) {
      this.entries.delete(key);
      return undefined;
    }
    return entry?.value as T | undefined;
  }

  set(key: string, value: unknown, lifetime?: Duration) {
    this.entries.set(key, { value, expiry: lifetime && Date.now() + milliseconds(lifetime) });
    this.trigger(`change:${key}`, value);
  }

  remove(key: string) {
    this.entries.delete(key);
  }
}
