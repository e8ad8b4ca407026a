import type { Product } from '../catalogue/product.ts';
import { createLook, definePaints } from './drawing.ts';
import { drawings } from './drawings.ts';

/** What a picture needs to know of a product. */
export type Model = Pick<Product, 'kind' | 'color' | 'variant'>;

/** A whole picture. The view box gives its left and upper edge, its width and its height. */
export function frame(viewBox: number[], content: string) {
  const [, , width, height] = viewBox;
  return `
    <svg xmlns="http://www.w3.org/2000/svg" viewBox="${viewBox.join(' ')}" width="${width}"
      height="${height}" font-family="Montserrat, Helvetica, Arial, sans-serif" font-weight="700">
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
