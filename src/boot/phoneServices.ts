import type { Context, Next } from '#framework';
import { platform } from '#platform';

declare module '../platform/platform' {
  interface Platform {
    /** Texts as large as the phone's owner likes them. A browser has a zoom of its own. */
    textZoom?: { usePreferred(isUsed: boolean): void };
    /** Whether somebody has lifted the phone's protections, which no page can find out. */
    rootDetection?: { isRooted(): Promise<boolean> };
  }
}

/** How long shoppers can look around before they are asked for anything, in ms. */
const RATING_DELAY = 15_000;

/** Asks those who use the app again and again for a rating. */
export function inviteToRate(_context: Context, next: Next) {
  if (platform.appRating) setTimeout(askForRating, RATING_DELAY);
  next();
}

async function askForRating() {
  try {
    const code = await import('../shell/askForRating');
    await code.askForRating(false);
  } catch {
    // Offline the code may not come. There are other days to ask.
  }
}

/** The app is laid out for texts of its own size. */
export function keepTextSize(_context: Context, next: Next) {
  platform.textZoom?.usePreferred(false);
  next();
}

export function detectRoot({ cache }: Context, next: Next) {
  platform.rootDetection?.isRooted().then(isRooted => isRooted && cache.set('device:rooted', true));
  next();
}
