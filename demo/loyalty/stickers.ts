/*
 * Holds the stickers for the wish list and draws their pictures. The table is the one source: its
 * keys are the codes that isSticker accepts, that listStickers offers and that the picture route
 * finds. A new entry therefore appears in all three.
 */
import { Hono } from 'hono';
import { frame } from '../catalogue/pictures/frame.ts';
import { readName, sendDrawing } from '../sendDrawing.ts';

/** What shoppers can stick on the products of their wish list: a colour and a white figure. */
const stickers: Record<string, [color: string, figure: string]> = {
  cuore: ['#c62f38', 'M50 76C20 56 24 30 38 30c8 0 12 8 12 8s4-8 12-8c14 0 18 26-12 46z'],
  stella: ['#f79433', 'M50 22l8 19 20 2-15 14 4 20-17-10-17 10 4-20-15-14 20-2z'],
  regalo: ['#784190', 'M26 40h48v12H26zM30 56h40v22H30zM46 30h8v48h-8z'],
  casa: ['#0061af', 'M50 24l28 24h-8v28H56V58H44v18H30V48h-8z'],
  subito: ['#2e7d4f', 'M56 20L30 56h16l-4 26 28-38H54z'],
  aspetto: ['#50475e', 'M32 24h36v8L54 50l14 18v8H32v-8l14-18-14-18z'],
};

const pictures = '/online/_ui/stickers';

/**
 * The code isn't checked here, so callers pass one that isSticker has accepted.
 */
export function getStickerPath(code: string) {
  return `${pictures}/${code}.png`;
}

export function listStickers() {
  return Object.keys(stickers).map(code => ({
    code,
    format: 'sticker',
    url: getStickerPath(code),
  }));
}

/**
 * Looks at own keys only, so "toString" is no sticker. The picture route relies on this when it
 * unpacks the entry without a further check.
 */
export function isSticker(code: string) {
  return Object.hasOwn(stickers, code);
}

export const stickerPictures = new Hono().get(`${pictures}/:name`, context => {
  const name = readName(context);
  if (!isSticker(name)) return context.notFound();
  const [color, figure] = stickers[name]!;
  // Colour and figure go into the markup unescaped, which works because they come from the table
  // and not from the request.
  const drawing = `<circle cx="50" cy="50" r="48" fill="${color}"/><path d="${figure}" fill="#fff"/>`;
  return sendDrawing(context, frame([0, 0, 100, 100], drawing));
});
