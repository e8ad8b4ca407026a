import type { Context, Next } from '../framework';

/** From this version on the onboarding is a new one, which everybody sees once. */
const newOnboarding = '3.8.11';

export function resetOnboarding({ settings }: Context, next: Next) {
  const last = settings.get<string>('app:current_version');
  if (last && isOlder(last, newOnboarding)) settings.remove('app:init');
  next();
}

export function rememberVersion({ app, cache, settings }: Context, next: Next) {
  const isUpdated = settings.get('app:current_version') !== app.version;
  if (isUpdated) {
    settings.set('app:current_version', app.version);
    settings.set('app:current_build_version', app.build);
  }
  cache.set('updated', isUpdated);
  next();
}

/** Compares dotted numbers. A text that is no version is not older than anything. */
function isOlder(version: string, than: string) {
  const numbers = new Intl.Collator('en', { numeric: true });
  return /^\d+(\.\d+)*$/.test(version) && numbers.compare(version, than) < 0;
}
