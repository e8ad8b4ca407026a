import type { BrowserPage } from './inAppBrowser';
import { type Platform, platform } from './platform';

/**
 * Gives a test a phone that offers exactly these services, and the list of the calls made to them:
 *
 *     const calls = recordPlatform({ vibration: { vibrate() {} } });
 *     context.vibrate();
 *     expect(calls).toEqual([['vibration.vibrate', 500]]);
 */
export function recordPlatform(services: Platform) {
  const calls: unknown[][] = [];
  for (const name of Object.keys(platform)) delete platform[name as keyof Platform];
  for (const [name, service] of Object.entries(services)) {
    Object.assign(platform, { [name]: recordService(name, service, calls) });
  }
  return calls;
}

function recordService<Service extends object>(name: string, service: Service, calls: unknown[][]) {
  return new Proxy(service, {
    get(target, member) {
      const value = Reflect.get(target, member);
      if (typeof value !== 'function') return value;
      return (...args: unknown[]) => {
        calls.push([`${name}.${String(member)}`, ...args]);
        return value.apply(target, args);
      };
    },
  });
}

/** Gives a test the list of the pages that the app opens beside itself: address, target, options. */
export function recordOpenedPages() {
  const pages: string[][] = [];
  platform.inAppBrowser = {
    open(...args) {
      pages.push(args.filter(Boolean));
      return {} as BrowserPage;
    },
  };
  return pages;
}
