/*
 * Builds a picture banner with a brand, a title, a description and a button. The content is made
 * at the first render from the model's attributes, with picture and share button created for the
 * view and handed to a stateless template. Taps on the picture and on the button meet in one
 * debounced handler, which opens the model's link.
 */
import { html } from 'lit-html';
import { __ } from '#framework';
import { openUrlOrAppActionUrl, richText } from '#shell';
import { BannerView, type BannerViewOptions } from './BannerView';
import { addPictureAt } from './bannerPicture';
import { addShareButton } from './shareButton';
import './BannerHeroView.css';
import './pictureBanner.css';

interface HeroBanner {
  brand?: string;
  title?: string;
  description?: string;
  picture: HTMLElement;
  shareButton?: HTMLElement;
  onTap(): void;
}

/**
 * Picture and button share the same callback, while the share button lies outside both and doesn't
 * trigger it.
 */
const heroBanner = ({ brand, title, description, picture, shareButton, onTap }: HeroBanner) => html`
  <div class="banner-hero-image-wrapper" @click=${onTap}>${picture}</div>
  <div class="texts">
    <p class="banner-hero-brand">${richText(brand)}</p>
    <div class="information">
      <h2 class="banner-hero-title">${richText(title)}</h2>
      <p class="banner-hero-sub-title">${richText(description)}</p>
      <button class="main-action banner-hero-button-discover" @click=${onTap}>${__('Scopri')}</button>
    </div>
  </div>
  ${shareButton}`;

/** A brand or a season with a picture and a few words. */
export class BannerHeroView extends BannerView {
  constructor(options: BannerViewOptions) {
    super(options);
    this.debounce('onTap');
  }

  addClass() {
    return 'picture-banner banner-hero';
  }

  onRender(rendered: boolean) {
    // Later renders change nothing: the picture and the share button would otherwise be added a
    // second time.
    if (rendered) return;
    const { title, subtitle, description, backgroundImage, flagDarkText } = this.model.attributes;
    this.el.classList.toggle('inverse-color', Boolean(flagDarkText));
    // The names shift by one here: the model's title becomes the brand, and its subtitle becomes
    // the title.
    const content = heroBanner({
      brand: title,
      title: subtitle,
      description,
      picture: addPictureAt(this, backgroundImage?.url, 'cover'),
      shareButton: addShareButton(this, description),
      onTap: () => this.onTap(),
    });
    this.renderTemplate(content);
  }

  /**
   * Reads the link at the time of the tap, unlike the texts, which are fixed at the first render.
   */
  onTap() {
    openUrlOrAppActionUrl(this.model.get('appActionUrl'), { state: this.state });
  }
}
