import { createRequire } from 'node:module';
import { renderAsync } from '@resvg/resvg-js';
import type { MiddlewareHandler } from 'hono';

/** The last ones, by their addresses. */
const bitmaps = new Map<string, Uint8Array<ArrayBuffer>>();
const maxBitmaps = 3000;

/** Those of the app. The fonts of the computer would take longer to find than a picture to draw. */
const fontFiles = ['500Medium', '500Medium_Italic', '700Bold'].map(style =>
  createRequire(import.meta.url).resolve(
    `@expo-google-fonts/montserrat/${style}/Montserrat_${style}.ttf`,
  ),
);

/**
 * Turns the drawings of the shop into bitmaps, which real shops have, too. Browsers take each
 * drawing for a document of its own: a long list of them falters.
 */
export const sendBitmaps: MiddlewareHandler = async (context, next) => {
  await next();
  const { path, url } = context.req;
  const isDrawing = context.res.headers.get('Content-Type') === 'image/svg+xml';
  const isWanted = path.endsWith('.png') || context.req.query('format') === 'png';
  if (!isDrawing || !isWanted) return;
  const bitmap = bitmaps.get(url) ?? (await createBitmap(await context.res.text()));
  bitmaps.set(url, bitmap);
  if (bitmaps.size > maxBitmaps) bitmaps.delete(bitmaps.keys().next().value!);
  context.res = new Response(bitmap, context.res);
  context.res.headers.set('Content-Type', 'image/png');
};

/** With three pixels for each point of the drawing, as phones have them. */
async function createBitmap(drawing: string) {
  const image = await renderAsync(drawing, {
    fitTo: { mode: 'zoom', value: 3 },
    font: { fontFiles, loadSystemFonts: false, defaultFontFamily: 'Montserrat' },
  });
  return new Uint8Array(image.asPng());
}
