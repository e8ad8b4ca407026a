/*
 * Draws one product: its pictures in a carousel, or a single background image in their place,
 * above a header and the product's information. onRender does this once and makes one tap handler
 * that the pictures and the information share. A tap fetches the product again and opens its page
 * when that has succeeded.
 */
import { html } from 'lit-html';
import { ask } from '#framework';
import { getServerUrl, toPlainText, whileBusy } from '#shell';
import type { BannerViewOptions } from './BannerView';
import { createInformation } from './bannerInformation';
import { addPictureAt } from './bannerPicture';
import { CarouselBannerView } from './CarouselBannerView';
import { createShareButton } from './shareButton';
import './productBanner.css';

const gallery = (pictures: HTMLElement[]) => html`
  <div class="swiper">
    <div class="swiper-wrapper">
      ${pictures.map(picture => html`<div class="swiper-slide">${picture}</div>`)}
    </div>
    <div class="swiper-pagination"></div>
  </div>`;

/** A product with its pictures, or with one that the retailer has chosen. */
export class BannerProductView extends CarouselBannerView {
  constructor(options: BannerViewOptions) {
    super(options);
    this.debounce('onTap');
  }

  addClass() {
    return 'product-banner banner-product';
  }

  onRender(rendered: boolean) {
    const product = this.model.product1;
    // The assertions on product1 in onTap, createGallery and createShareButton rest on this check:
    // without a product nothing is drawn that could call them.
    if (rendered || !product) return;
    const { flagDarkText, backgroundImage } = this.model.attributes;
    // The first category stands for the product. With no categories, or with one that has no name,
    // the paragraph stays empty.
    const [category] = product.get('categories') ?? [];
    this.el.classList.toggle('inverse-color', Boolean(flagDarkText));
    const onTap = () => this.onTap();
    const content = html`
      <div class="pictures" @click=${onTap}>
        ${backgroundImage ? addPictureAt(this, backgroundImage.url, 'cover') : this.createGallery()}
      </div>
      <header>
        <p class="category">${category && 'name' in category ? category.name : ''}</p>
        ${this.createShareButton()}
      </header>
      ${createInformation(this, product, onTap)}`;
    this.renderTemplate(content);
    // With a background image the markup has no swiper element, so there is nothing to build a
    // carousel on.
    if (backgroundImage) return;
    this.buildCarousel({ speed: 400, pagination: { el: this.find('.swiper-pagination') } });
  }

  /** The product may have changed since the home page was loaded, or may be gone. */
  async onTap() {
    const product = this.model.product1!;
    // Waits for the answer before opening. A falsy result ends the tap here and the shopper stays
    // on the banner.
    if (!(await whileBusy(ask(options => product.fetch(options))))) return;
    this.openProduct(product, { state: this.state });
  }

  private createGallery() {
    // Each picture of the product becomes a slide, in the order of the list. They are fitted with
    // 'contain', whereas the background image uses 'cover'.
    const pictures = this.model.product1!.images.getProduct();
    return gallery(pictures.map(picture => addPictureAt(this, picture.get('url'), 'contain')));
  }

  private createShareButton() {
    const { title, description } = this.model.attributes;
    return createShareButton(this, {
      subject: toPlainText(title),
      message: description,
      url: getServerUrl(this.model.product1!.get('url')),
    });
  }
}
