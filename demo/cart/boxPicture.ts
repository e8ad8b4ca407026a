/*
 * Serves one fixed drawing of a box with a ribbon, at an address that others can import. The
 * address ends in .png, which lets `sendBitmaps` turn an SVG answer into a bitmap.
 */
import { Hono } from 'hono';
import { frame } from '../catalogue/pictures/frame.ts';
import { sendDrawing } from '../sendDrawing.ts';

/** Stands for products that are sold together. */
export const boxPicture = '/online/_ui/cart/pacchetto.png';

/**
 * Later shapes cover earlier ones, so the ribbon and the bow have to follow the box and its lid.
 */
const drawing = frame(
  [0, 0, 100, 100],
  `<rect x="16" y="44" width="68" height="46" rx="4" fill="#f79433"/>
  <rect x="10" y="32" width="80" height="16" rx="4" fill="#b85a00"/>
  <path d="M44 32h12v58H44z" fill="#fff" opacity=".85"/>
  <path d="M50 32c-8-24-32-20-28-8 2 6 14 8 28 8 14 0 26-2 28-8 4-12-20-16-28 8z" fill="none"
    stroke="#c62f38" stroke-width="6" stroke-linejoin="round"/>`,
);

export const boxPictures = new Hono().get(boxPicture, context => sendDrawing(context, drawing));
