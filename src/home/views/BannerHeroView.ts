/*
 * Draws one picture with its texts, a button and a share button, and opens the banner's address on
 * a tap. The content is rendered once from the model's attributes; picture and button lead to the
 * same `onTap`.
 */
import { html, render } from 'lit-html';
import { __ } from '../../framework';
import { openUrlOrAppActionUrl, richText } from '../../shell';
import { BannerView, type BannerViewOptions } from './BannerView';
import { addPictureAt } from './bannerPicture';
import { addShareButton } from './shareButton';
import './BannerHeroView.css';
import './pictureBanner.css';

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
    // A later render keeps what is there. Going on would make the picture and the share button a
    // second time.
    if (rendered) return;
    const { title, subtitle, description, backgroundImage, flagDarkText } = this.model.attributes;
    this.el.classList.toggle('inverse-color', Boolean(flagDarkText));
    // Looks `onTap` up on the view at each tap. The picture and the button are siblings, so one
    // tap calls it once, without bubbling from one to the other.
    const onTap = () => this.onTap();
    const content = html`
      <div class="banner-hero-image-wrapper" @click=${onTap}>
        ${addPictureAt(this, backgroundImage?.url, 'cover')}
      </div>
      <div class="texts">
        <p class="banner-hero-brand">${richText(title)}</p>
        <div class="information">
          <h2 class="banner-hero-title">${richText(subtitle)}</h2>
          <p class="banner-hero-sub-title">${richText(description)}</p>
          <button class="main-action banner-hero-button-discover" @click=${onTap}>${__('Scopri')}</button>
        </div>
      </div>
      ${addShareButton(this, description)}`;
    render(content, this.el);
  }

  onTap() {
    openUrlOrAppActionUrl(this.model.get('appActionUrl'), { state: this.state });
  }
}
