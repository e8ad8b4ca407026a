import type { Product } from '../assortment/product.ts';
import { createLook, definePaints } from './drawing.ts';
import { drawings } from './drawings.ts';

/** What a picture needs to know of a product. */
export type Model = Pick<Product, 'kind' | 'color' | 'variant'>;

type Box = [left: number, top: number, width: number, height: number];

/** A whole picture: what a part of the drawing's plane holds. The app shows it `shownWidth` wide. */
export function frame(viewBox: Box, content: string, shownWidth = viewBox[2]) {
  const [, , width, height] = viewBox;
  return `
    <svg xmlns="http://www.w3.org/2000/svg" viewBox="${viewBox.join(' ')}" width="${shownWidth}"
      height="${(shownWidth * height) / width}" font-family="Montserrat, Helvetica, Arial, sans-serif" font-weight="700">
      ${content}
    </svg>`.trim();
}

/** The product in a square of this size. */
export function drawModel({ kind, color, variant }: Model, x = 0, y = 0, size = 400) {
  return `
    <g transform="translate(${x} ${y}) scale(${size / 400})">
      ${definePaints(color)}${drawings[kind.picture](createLook(color, variant))}
    </g>`;
}
