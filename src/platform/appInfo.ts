/*
 * Tells the app's version and host name.
 */
import { version } from '../../package.json';

/** The installed app. */
export interface AppInfo {
  read(): Promise<{
    identifier: string;
    version: string;
    /** Digits without points: 4003012 for version 4.3.12. */
    build: string;
  }>;
}

export function createAppInfo(): AppInfo {
  const [major, ...others] = version.split('.');
  // Padding keeps builds in the order of versions: 4.10.0 gives 4010000, more than 4.3.12 does.
  const build = major + others.map(part => part.padStart(3, '0')).join('');
  return { read: async () => ({ identifier: location.hostname, version, build }) };
}
