import type { Context } from 'hono';

/** Answers with a picture, if there is one to draw. */
export function sendDrawing(context: Context, drawing: string | undefined) {
  if (!drawing) return context.notFound();
  return context.body(drawing, 200, {
    'Content-Type': 'image/svg+xml',
    'Cache-Control': 'public, max-age=86400',
  });
}

/** The name in the address of a picture: "C1" for "/categories/C1.png". */
export function readName(context: Context) {
  return context.req.param('name')!.replace('.png', '');
}
