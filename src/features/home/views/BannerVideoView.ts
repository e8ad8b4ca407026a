/*
 * Puts a video player, a share button and the information about a product into one banner. All of
 * it is built on the first render that finds a product in the model; a tap on the information then
 * opens that product. Title and video address come from the model and are used again for sharing.
 */
import { html } from 'lit-html';
import { richText, toPlainText } from '#shell';
import { BannerView, type BannerViewOptions } from './BannerView';
import { createInformation } from './bannerInformation';
import { createShareButton } from './shareButton';
import { YoutubeVideoPlayerView } from './YoutubeVideoPlayerView';
import './productBanner.css';

/** A product with a video about it. */
export class BannerVideoView extends BannerView {
  constructor(options: BannerViewOptions) {
    super(options);
    this.debounce('onTap');
  }

  addClass() {
    return 'product-banner banner-video';
  }

  onRender(rendered: boolean) {
    const product = this.model.product1;
    if (rendered || !product) return;
    const { title, flagDarkText, videoUrl } = this.model.attributes;
    const video = new YoutubeVideoPlayerView({ url: videoUrl });
    this.addSubView('video', video);
    this.el.classList.toggle('inverse-color', Boolean(flagDarkText));
    const content = html`
      <header><h2>${richText(title)}</h2> ${this.createShareButton()}</header>
      <div class="pictures">${video.render().el}</div>
      ${createInformation(this, product, () => this.onTap())}`;
    this.renderTemplate(content);
  }

  onTap() {
    // Wired up only in onRender, after the check that there is a product.
    this.openProduct(this.model.product1!);
  }

  private createShareButton() {
    const { title, description: message, videoUrl: url } = this.model.attributes;
    return createShareButton(this, { subject: toPlainText(title) || 'video', message, url });
  }
}
