import { renderAsync } from '@resvg/resvg-js';
import type { MiddlewareHandler } from 'hono';

/** The finished ones, by their paths. */
const bitmaps = new Map<string, Uint8Array<ArrayBuffer>>();

/**
 * Turns the drawings of the shop into bitmaps, which real shops have, too. Browsers take each
 * drawing for a document of its own: a long list of them falters.
 */
export const sendBitmaps: MiddlewareHandler = async (context, next) => {
  await next();
  const { path } = context.req;
  const isDrawing = context.res.headers.get('Content-Type') === 'image/svg+xml';
  if (!isDrawing || !path.endsWith('.png')) return;
  const bitmap = bitmaps.get(path) ?? (await createBitmap(await context.res.text()));
  bitmaps.set(path, bitmap);
  context.res = new Response(bitmap, context.res);
  context.res.headers.set('Content-Type', 'image/png');
};

/** With three pixels for each point of the drawing, as phones have them. */
async function createBitmap(drawing: string) {
  const image = await renderAsync(drawing, {
    fitTo: { mode: 'zoom', value: 3 },
    font: { loadSystemFonts: drawing.includes('<text') }, // which takes longer than to draw
  });
  return new Uint8Array(image.asPng());
}
