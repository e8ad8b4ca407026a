/*
 * Opens the image viewer with thumbnails, without them, and with a single picture. The pictures
 * are drawn in code as data addresses, so no image files are needed.
 */
import { context, ImagesModalView } from '#framework';
import type { Example } from './Example';
import { RootStackView } from './RootStackView';

const colours = ['steelblue', 'seagreen', 'chocolate', 'slateblue', 'darkcyan', 'indianred'];

/**
 * The number drawn on a picture is its position counted from one, which makes the order visible
 * while paging.
 */
const pictures = colours.map(
  (colour, index) =>
    `data:image/svg+xml,${encodeURIComponent(`
      <svg xmlns="http://www.w3.org/2000/svg" width="600" height="600">
        <rect x="150" y="60" width="300" height="480" rx="30" fill="${colour}"/>
        <text x="300" y="330" font-size="120" text-anchor="middle" fill="white">${index + 1}</text>
      </svg>`)}`,
);

/**
 * Without the second argument, thumbnails is passed as undefined.
 */
const open = (images: string[], thumbnails?: string[]) =>
  context.viewstack.pushView(new ImagesModalView({ images, thumbnails }));

export const imagesExample: Example = {
  title: 'ImagesModalView',
  create: () =>
    new RootStackView({
      Miniature: () => open(pictures, pictures),
      Punti: () => open(pictures),
      'Una sola': () => open(pictures.slice(0, 1)),
    }),
};
