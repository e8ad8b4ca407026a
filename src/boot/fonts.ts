import { type Context, env, type Next } from '#framework';

/** Waits for the fonts, so that the first screen doesn't change its letters before one's eyes. */
export async function preloadFonts(_context: Context, next: Next) {
  const loads = env.FONTS.map(family =>
    document.fonts.load(`6px ${family}`, `cariamento font ${family}...`),
  );
  await Promise.allSettled(loads); // a font that fails must not stop the app
  next();
}
