/*
 * Creates the shared collection on first use, so it exists before any answer comes.
 */
import type { Context, Next } from '#framework';
import { PrudSysGlobalTopSellers } from './PrudSysGlobalTopSellers';

declare module '../../../shell/collections' {
  interface Collections {
    prudSysGlobalTopSellers: PrudSysGlobalTopSellers;
  }
}

/** Asks once an hour what sells best, and waits for nothing. */
export function fetchGlobalTopSellers({ cache, collections }: Context, next: Next) {
  collections.prudSysGlobalTopSellers ??= new PrudSysGlobalTopSellers();
  if (!cache.get('prudsys:globaltopsellers')) {
    // Marked before the request goes out, so a failed one isn't repeated within the hour either.
    cache.set('prudsys:globaltopsellers', true, { hours: 1 });
    collections.prudSysGlobalTopSellers.fetch();
  }
  next();
}
