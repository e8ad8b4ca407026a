/*
 * Shows a picture with a title and perhaps a description over it. The first render reads the model
 * once, sets the classes that depend on what is there, and fills the template. With a link the
 * title becomes a button whose tap is reported and then opened; without one it stays plain text.
 */
import { html, nothing } from 'lit-html';
import { openUrlOrAppActionUrl, report, richText } from '#shell';
import { BannerView, type BannerViewOptions } from './BannerView';
import { addPictureAt } from './bannerPicture';
import { addShareButton } from './shareButton';
import './BannerImageView.css';
import './pictureBanner.css';

interface ImageBanner {
  picture: HTMLElement;
  title?: string;
  description?: string;
  shareButton?: HTMLElement;
  /** Missing where the banner leads nowhere. */
  onTap?(): void;
}

/**
 * Without onTap the title has no button, so nothing in the texts looks or acts like a link.
 */
const imageBanner = ({ picture, title, description, shareButton, onTap }: ImageBanner) => html`
  ${picture}
  <div class="texts">
    <h2 class="banner-title">
      ${onTap ? html`<button class="open" @click=${onTap}>${richText(title)}</button>` : richText(title)}
    </h2>
    ${description ? html`<p class="banner-description">${richText(description)}</p>` : nothing}
  </div>
  ${shareButton}`;

/** A picture with a line or two over it. */
export class BannerImageView extends BannerView {
  constructor(options: BannerViewOptions) {
    super(options);
    this.debounce('onTap');
  }

  addClass() {
    return 'picture-banner banner-image';
  }

  onRender(rendered: boolean) {
    // The content is made once. Going on would add another picture and share button to the view.
    if (rendered) return;
    const { title, description, backgroundImage, appActionUrl, flagDarkText } =
      this.model.attributes;
    // Made before the template, because a class on the element depends on whether there is a share
    // button at all.
    const shareButton = addShareButton(this);
    this.el.classList.toggle('with-description', Boolean(description));
    this.el.classList.toggle('no-share-button', !shareButton);
    this.el.classList.toggle('inverse-color', Boolean(flagDarkText));
    const content = imageBanner({
      picture: addPictureAt(this, backgroundImage?.url, 'cover'),
      title,
      description,
      shareButton,
      onTap: appActionUrl ? () => this.onTap(appActionUrl) : undefined,
    });
    this.renderTemplate(content);
  }

  /**
   * The link comes from the first render, where it was known to be present, so no check for a
   * missing one is needed here.
   */
  onTap(link: string) {
    report('bannerClick', { action: 'subhero-click', label: link });
    openUrlOrAppActionUrl(link, { state: this.state });
  }
}
