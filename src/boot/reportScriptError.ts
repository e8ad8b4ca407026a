import { platform } from '#platform';

declare module '../platform/platform' {
  interface Platform {
    /** Tells the makers of the app what went wrong. No browser has it: errors show in its console. */
    crashReporter?: { logError(message: string, stack: string): void };
  }
}

/** For errors that nobody caught. */
export function reportScriptError({ message, error }: ErrorEvent) {
  platform.crashReporter?.logError(message, shortenPaths(error?.stack ?? 'unknown file'));
}

/** What lies above the app's own folder differs from phone to phone. */
function shortenPaths(stack: string) {
  return stack.replace(/[^\s(@]*\/(?=www\/)/g, '');
}
