/*
 * Shows the same few drawings under different ImageView options, to compare fitting, position,
 * rotation and the use of a placeholder. The table of pictures drives the page: a new entry
 * becomes a new view without further code.
 */
import { BaseView } from '#framework';
import { ImageView, type ImageViewOptions } from '../framework/viewkit/ImageView';
import type { Example } from './Example';
import './ImageViewExample.css';

/**
 * Encoding keeps characters such as # and < from breaking the data address. The circle sits a
 * quarter of the way down, at y = 100 in a height of 400, so cropping and turning can be seen.
 */
const drawing = (width: number, height: number, colour: string) =>
  `data:image/svg+xml,${encodeURIComponent(`
    <svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
      <rect width="100%" height="100%" fill="${colour}"/>
      <circle cx="50%" cy="25%" r="15%" fill="white"/>
    </svg>`)}`;

const portrait = drawing(200, 400, 'steelblue');
const landscape = drawing(400, 200, 'seagreen');
const placeholder = drawing(200, 200, 'lightgrey');

/**
 * A key serves as subview name and alternative text, so it must be unique.
 */
const pictures: Record<string, ImageViewOptions> = {
  portrait: { src: portrait },
  landscape: { src: landscape },
  'landscape, cover': { src: landscape, size: 'cover' },
  'portrait, top left': { src: portrait, size: 'contain', position: 'top-left' },
  'portrait, turned': { src: portrait, size: 'contain', orientation: 90 },
  normal: { src: drawing(60, 60, 'steelblue'), size: 'normal' },
  'without an address': { src: null, placeholder },
  missing: { src: 'data:image/png,', placeholder },
  waiting: { src: landscape, placeholder, autoload: false },
};

class ImagesView extends BaseView {
  addClass() {
    return 'image-view-example';
  }

  onRender() {
    for (const [name, options] of Object.entries(pictures)) {
      const view = new ImageView({ ...options, alt: name });
      this.addSubView(name, view);
      this.el.append(view.el);
      view.render();
    }
  }
}

export const imageViewExample: Example = {
  title: 'ImageView',
  create: () => new ImagesView(),
};
