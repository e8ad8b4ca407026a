import { context } from '../context';
import { BaseView, type BaseViewOptions } from './BaseView';
import './ImageView.css';
import { requestNextAnimationFrame } from './utils/frames';
import { getContextOptions } from './utils/getContextOptions';

export interface ImageViewOptions extends BaseViewOptions {
  /** Address of the picture. Without one the placeholder stays. */
  src?: string | null;
  /** What a screen reader says. Leave it out for a picture that only decorates. */
  alt?: string;
  /** False waits for a call of `load`. */
  autoload?: boolean;
  /** Address of the picture shown until the real one has arrived, and when that fails. */
  placeholder?: string | null;
  /** Address of the picture shown while there is nothing else: a blank, unless given. */
  empty?: string;
  /** "auto" lets a portrait picture cover the frame and shows any other whole. */
  size?: 'normal' | 'cover' | 'contain' | 'auto';
  /** Where the picture is anchored in the frame. */
  position?: 'center' | 'top' | 'top-left';
  /** The frame's size in pixels, where the style sheet gives it none. */
  viewport?: { width: number; height: number } | null;
  /** By how many degrees the picture is turned. */
  orientation?: number;
}

/** Also for pictures that are no longer needed: Chromium keeps those whose address was removed. */
export const BLANK_PICTURE =
  'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"/>';

/**
 * A picture that is fetched off-screen and shown once it is complete; one that failed is fetched again
 * when the connection returns. Triggers "loaded" when it is on screen, and "error" with the address
 * of what is shown when it can't be fetched. Agreed names.
 */
export class ImageView extends BaseView {
  declare options: ImageViewOptions;

  /** The picture on screen: the real one, the placeholder or a blank. */
  image = new Image();

  private src = '';
  private source = new Image();
  private placeholder = new Image();
  private loadFrame = 0;

  preinitialize() {
    super.preinitialize();
    this.tagName = 'figure';
  }

  constructor(options: ImageViewOptions = {}) {
    super(options);
    this.setDefaultOptions(getContextOptions('ImageView'), {
      alt: '',
      autoload: true,
      size: 'auto',
      position: 'center',
      orientation: 0,
      empty: BLANK_PICTURE,
    });
    const { src, alt, placeholder, size, position, viewport } = this.options;

    this.el.classList.add('ui-image', size === 'normal' ? size : position!);
    if (viewport) {
      this.el.style.width = `${viewport.width}px`;
      this.el.style.height = `${viewport.height}px`;
    }
    this.image.alt = alt!;
    this.source.onload = () => this.showResult('loaded');
    this.source.onerror = () => {
      this.source.removeAttribute('src'); // so that `load` fetches it anew
      this.listenToOnce(context.network, 'online', this.load);
      this.showResult('error');
    };
    this.placeholder.onload = () => this.refresh();
    if (placeholder) this.setPlaceholder(placeholder);
    this.setSource(src);
  }

  /** Takes another picture; the frame is without it until it has arrived. */
  setSource(src?: string | null, orientation = this.options.orientation) {
    const address = src ?? this.options.empty!;
    if (address === this.src) return this;
    this.src = address;
    this.options.orientation = orientation;
    this.source.removeAttribute('src'); // also ends a download that still runs
    this.refresh();
    if (this.options.autoload) this.load();
    return this;
  }

  setPlaceholder(src: string, orientation = this.options.orientation) {
    this.options.orientation = orientation;
    this.placeholder.src = src;
  }

  /** Fetches the picture, unless that was done before. */
  load() {
    cancelAnimationFrame(this.loadFrame);
    this.loadFrame = requestAnimationFrame(() => {
      if (!this.source.hasAttribute('src')) this.source.src = this.src;
    });
    return this;
  }

  onRender(rendered: boolean) {
    const { image, source, placeholder } = this;
    const { size, orientation, empty } = this.options;
    const pictures = this.src === empty ? [placeholder, source] : [source, placeholder];
    const shown = pictures.find(hasArrived);
    const isPortrait = !!shown && shown.naturalWidth < shown.naturalHeight;
    const degrees = shown === source ? orientation! : 0;

    image.src = shown?.src ?? empty!;
    image.style.rotate = `${degrees}deg`;
    this.el.classList.toggle('cover', size === 'cover' || (size === 'auto' && isPortrait));
    this.el.classList.toggle('quarter-turn', degrees % 180 !== 0);
    if (!rendered) this.el.append(image);
  }

  /** Draws what has arrived so far. A view that nobody has rendered yet stays empty. */
  refresh() {
    if (this.rendered) this.render();
  }

  /** The width of the picture on screen in pixels, 0 while the frame decides; sets it when given one. */
  width(pixels?: number) {
    return this.resize('width', pixels);
  }

  /** The height on screen, as `width` gives and sets the width. */
  height(pixels?: number) {
    return this.resize('height', pixels);
  }

  onDestroy() {
    super.onDestroy();
    cancelAnimationFrame(this.loadFrame);
    this.source.onload = null;
    this.source.onerror = null;
    this.source.src = BLANK_PICTURE;
  }

  private showResult(event: 'loaded' | 'error') {
    this.refresh();
    requestNextAnimationFrame(() => this.trigger(event, this.image.src));
  }

  private resize(side: 'width' | 'height', pixels?: number) {
    const { style } = this.image;
    if (pixels !== undefined) style[side] = `${pixels}px`;
    return Number.parseFloat(style[side]) || 0;
  }
}

function hasArrived(picture: HTMLImageElement) {
  return picture.complete && picture.naturalWidth > 0;
}
