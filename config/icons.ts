import { readFileSync } from 'node:fs';
import type { Plugin } from 'vite';

const image = /mask-image: url\('(.+?)'\)/g;

/**
 * Puts the icons of `icons.css` side by side in one picture. To the browser each drawing is a page of
 * its own: the dozen of the first screen would take a slow phone 100 ms.
 */
export function joinIcons(): Plugin {
  return {
    name: 'join-icons',
    apply: 'build',
    enforce: 'pre',
    transform: {
      filter: { id: /\/styles\/icons\.css$/ },
      async handler(css, id) {
        const addresses = [...new Set(Array.from(css.matchAll(image), ([, address]) => address!))];
        const files = await Promise.all(addresses.map(address => this.resolve(address, id)));
        const source = drawRow(files.map(file => readFileSync(file!.id, 'utf8')));
        const picture = this.emitFile({ type: 'asset', name: 'icons.svg', source });
        return css.replace(image, (_declaration, address: string) => {
          const left = (100 * addresses.indexOf(address)) / (addresses.length - 1);
          const width = 100 * addresses.length;
          // Vite puts the address of the file in place of this name.
          return `mask: url(__VITE_ASSET__${picture}__) ${left}% 50% / ${width}% no-repeat`;
        });
      },
    },
  };
}

/** Each drawing is 24 wide and high. */
function drawRow(drawings: string[]) {
  const pieces = drawings.map((drawing, index) =>
    drawing
      // Of this tag alone: a rectangle in the drawing needs its size.
      .replace(/^.*?<svg.*?>/s, tag => tag.replace(/ (xmlns|width|height|viewBox)="[^"]*"/g, ''))
      .replace(/^.*?<svg/s, `<g transform="translate(${24 * index})"`)
      .replace('</svg>', '</g>'),
  );
  const width = 24 * drawings.length;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="24">${pieces.join('')}</svg>`;
}
