import type { Context, Next } from '#framework';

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

/** Compares dotted numbers: below zero when the first version is the older one. */
export function compareVersions(version: string, other: string) {
  return new Intl.Collator('en', { numeric: true }).compare(version, other);
}

/** A text that is no version is not older than anything. */
function isOlder(version: string, than: string) {
  return /^\d+(\.\d+)*$/.test(version) && compareVersions(version, than) < 0;
}
