import { existsSync, readFileSync } from 'node:fs';
import { Hono } from 'hono';
import { readName } from '../sendDrawing.ts';

/**
 * Short films, in the one format that every Chromium plays. The content catalogue gives its files the
 * ending "bin".
 */
export const films = new Hono().get('/:name', context => {
  const name = readName(context).replace('.bin', '');
  const file = new URL(`./films/${name}.webm`, import.meta.url);
  if (!/^\w+$/.test(name) || !existsSync(file)) return context.notFound();
  const film = readFileSync(file);

  // A film that is to begin again asks for its first part.
  const [, from, to] = context.req.header('Range')?.match(/^bytes=(\d+)-(\d*)$/) ?? [];
  const start = Number(from ?? 0);
  const end = Math.min(Number(to || film.length - 1), film.length - 1);
  if (start > end) return context.body(null, 416, { 'Content-Range': `bytes */${film.length}` });
  return context.body(film.subarray(start, end + 1), from ? 206 : 200, {
    'Accept-Ranges': 'bytes',
    'Cache-Control': 'public, max-age=86400',
    'Content-Type': 'video/webm',
    ...(from && { 'Content-Range': `bytes ${start}-${end}/${film.length}` }),
  });
});
