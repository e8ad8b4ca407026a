import { BaseView, type BaseViewOptions } from './BaseView';
import './YoutubePlayerView.css';

export interface YoutubePlayerViewOptions extends BaseViewOptions {
  /** A link to the video, in any of the forms in which people share it. */
  src?: string;
}

const LINK =
  /(?:youtube\.com\/(?:[^/]+\/.+\/|(?:v|e|embed)\/|.*[?&]v=)|youtu\.be\/)([^"&?/\s]{11})/i;

/** A video of the video service, in the service's own player. Agreed names. */
export class YoutubePlayerView extends BaseView {
  declare options: YoutubePlayerViewOptions;
  declare el: HTMLIFrameElement;

  private src?: string;
  private loadFrame = 0;

  preinitialize() {
    super.preinitialize();
    this.tagName = 'iframe';
    this.attributes = { allowfullscreen: '' };
  }

  addClass() {
    return 'youtube-player';
  }

  onRender(rendered: boolean) {
    if (!rendered && this.options.src) this.load(this.options.src);
  }

  load(src: string) {
    if (src === this.src) return this;
    this.src = src;
    cancelAnimationFrame(this.loadFrame);
    this.loadFrame = requestAnimationFrame(() => {
      const address = this.getEmbededSrc();
      if (address) this.el.src = address;
    });
    return this;
  }

  /** The address of the player, when the link names a video. */
  getEmbededSrc() {
    const code = this.getCode();
    return code && `https://www.youtube.com/embed/${code}?rel=0&showinfo=0`;
  }

  getCode() {
    return this.src?.match(LINK)?.[1];
  }
}
