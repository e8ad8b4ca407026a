import { html } from 'lit-html';
import { ImageContainerView } from '#buttons';
import { __, AppView, type BaseViewOptions, env } from '#framework';
import { platform } from '#platform';
import './YoutubeVideoPlayerView.css';
import './homeIcons.css';

declare module '../../../framework/env' {
  interface Env {
    /** The service that keeps the retailer's videos: where its pictures and its player stand. */
    VIDEO_THUMBNAILS_URL: string;
    VIDEO_PLAYER_URL: string;
    /** The video of a banner that names none. */
    VIDEO_DEFAULT_URL: string;
  }
}

interface YoutubeVideoPlayerViewOptions extends BaseViewOptions {
  /** A link to the video, in any of the forms in which people share it. */
  url?: string;
  youtubeThumbnailUrl?: string;
  /** One of the qualities below. */
  quality?: string;
}

/** The last of these signs in a link stands before the id. */
const ID = /.*(?:youtu\.be\/|v\/|\/u\/\w\/|embed\/|watch\?)\??v?=?([^#&?]*)/;

/** The picture of a video. A tap plays it. */
export class YoutubeVideoPlayerView extends AppView {
  // Agreed names:
  static readonly YOUTUBE_VIDEO_QUALITY_HIGH = 'hqdefault.jpg';
  static readonly YOUTUBE_VIDEO_QUALITY_MEDIUM = 'mqdefault.jpg';
  static readonly YOUTUBE_VIDEO_QUALITY_STANDARD = 'sddefault.jpg';
  static readonly YOUTUBE_VIDEO_QUALITY_MAX = 'maxresdefault.jpg';

  declare options: YoutubeVideoPlayerViewOptions;
  private videoId: string | false;

  constructor(options: YoutubeVideoPlayerViewOptions = {}) {
    super(options);
    this.setDefaultOptions({
      url: env.VIDEO_DEFAULT_URL,
      youtubeThumbnailUrl: env.VIDEO_THUMBNAILS_URL,
      quality: YoutubeVideoPlayerView.YOUTUBE_VIDEO_QUALITY_HIGH,
    });
    this.videoId = this.getVideoIdFromUrl(this.options.url!);
    this.el.hidden = !this.videoId; // a link that names none
    this.debounce('play');
  }

  addClass() {
    return 'youtube-video-player';
  }

  onRender(rendered: boolean) {
    if (rendered || !this.videoId) return;
    const { youtubeThumbnailUrl, quality } = this.options;
    const src = `${youtubeThumbnailUrl}/${this.videoId}/${quality}`;
    const picture = new ImageContainerView({ src, size: 'cover' });
    this.addSubView('picture', picture);
    const content = html`
      <button aria-label=${__('Guarda il video')} @click=${(event: Event) => this.onTap(event)}>
        ${picture.render().el}
        <i class="icon-play"></i>
      </button>`;
    this.renderTemplate(content);
  }

  getVideoIdFromUrl(url: string) {
    const [, id] = url.match(ID) ?? [];
    return id?.length === 11 && id;
  }

  play() {
    if (this.videoId) platform.videoPlayer?.openVideo(this.videoId, env.VIDEO_PLAYER_URL);
  }

  /** Whatever lies around the picture leads elsewhere. */
  private onTap(event: Event) {
    event.preventDefault();
    event.stopPropagation();
    this.play();
  }
}
