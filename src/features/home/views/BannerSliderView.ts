/*
 * Shows the model's numbered pictures as a carousel with one tap handler for the whole of it.
 * listSlides is the shared source: onRender draws from it, and onTap looks up the link at the
 * carousel's current index in the same list, so both must see the same order.
 */
import { html } from 'lit-html';
import { openUrlOrAppActionUrl, report } from '#shell';
import type { BannerViewOptions } from './BannerView';
import { addPictureAt } from './bannerPicture';
import { CarouselBannerView } from './CarouselBannerView';
import './BannerSliderView.css';

const numbers = [1, 2, 3, 4, 5] as const;

const slider = (pictures: HTMLElement[], onTap: () => void) => html`
  <div class="swiper" @click=${onTap}>
    <div class="swiper-wrapper">
      ${pictures.map(picture => html`<div class="swiper-slide">${picture}</div>`)}
    </div>
    <div class="swiper-pagination"></div>
  </div>`;

/** Up to five pictures, each with a link. */
export class BannerSliderView extends CarouselBannerView {
  constructor(options: BannerViewOptions) {
    super(options);
    this.debounce('onTap');
  }

  addClass() {
    return 'banner-slider';
  }

  onRender(rendered: boolean) {
    const slides = this.listSlides();
    // Without any picture nothing is drawn.
    if (rendered || slides.length === 0) return;
    const pictures = slides.map(({ src }) => addPictureAt(this, src, 'cover'));
    const content = slider(pictures, () => this.onTap());
    this.renderTemplate(content);
    // A single picture gets neither loop nor pagination, as there is nowhere to go.
    const hasMany = slides.length > 1;
    this.buildCarousel({
      speed: 400,
      spaceBetween: 5,
      loop: hasMany,
      pagination: hasMany && { el: this.find('.swiper-pagination') },
    });
  }

  onTap() {
    const link = this.listSlides()[this.getCurrentIndex()]?.link;
    // A picture may lack a link, and a tap on it is then neither reported nor followed.
    if (!link) return;
    report('bannerClick', { action: 'sliderhero-click', label: link });
    openUrlOrAppActionUrl(link, { state: this.state });
  }

  /** The server may leave out some in the middle. */
  private listSlides() {
    const { attributes } = this.model;
    // Each picture takes its own link along. With image1 and image3 alone the list has two
    // entries, and index 1 leads to imageActionUrl3. Pairing by index after the filtering would
    // pick the wrong link.
    return numbers.flatMap(number => {
      const src = attributes[`image${number}`]?.url;
      return src ? { src, link: attributes[`imageActionUrl${number}`] } : [];
    });
  }
}
