import { AppView, type BaseViewOptions, context } from '#framework';
import { createPicture, showPicture } from './pictures';

export interface ImageContainerViewOptions extends BaseViewOptions {
  /** The address. Without one the frame is empty. */
  src?: string | null;
  /** "contain" shows the whole picture, "cover" fills the frame. */
  size?: 'auto' | 'contain' | 'cover';
  /** Of the picture itself. */
  customClass?: string;
  /** A data attribute of the picture, when both are given. */
  dataKey?: string;
  dataValue?: string;
}

/** A frame with a picture that is fetched when it comes near, and again after an outage. */
export class ImageContainerView extends AppView {
  declare options: ImageContainerViewOptions;

  private picture: HTMLImageElement;

  preinitialize() {
    super.preinitialize();
    this.tagName = 'figure';
  }

  constructor(options: ImageContainerViewOptions = {}) {
    super(options);
    const { size, customClass, dataKey, dataValue } = options;
    this.picture = createPicture(customClass);
    if (dataKey && dataValue) this.picture.dataset[dataKey] = dataValue;
    if (size === 'contain' || size === 'cover') this.el.classList.add(size);
    this.listenTo(context.network, 'online', this.render);
  }

  addClass() {
    return 'ui-image-container ui-image';
  }

  onRender(rendered: boolean) {
    showPicture(this.picture, this.options.src);
    if (!rendered) this.el.append(this.picture);
  }

  /** Takes another picture. Without an address the present one stays. */
  setSource(address?: string | null) {
    if (!address) return;
    this.options.src = address;
    if (this.rendered) this.render();
  }
}
