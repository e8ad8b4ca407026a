/*
 * Shows the model's numbered pictures in a centred carousel and opens the link of the slide in
 * front on a tap. The pictures start in the constructor, the carousel is made at the first render,
 * and it is built only once both have happened: the carousel is there and each picture has loaded
 * or failed.
 */
import { html, render } from 'lit-html';
import { ImageView } from '../../framework';
import { openUrlOrAppActionUrl, report } from '../../shell';
import { BannerView, type BannerViewOptions } from './BannerView';
import { Carousel } from './Carousel';
import './BannerSliderView.css';

/**
 * The literal types let `image${number}` and `imageActionUrl${number}` be checked as names of
 * attributes.
 */
const numbers = [1, 2, 3, 4, 5] as const;

interface Slide {
  picture: HTMLElement;
  link?: string;
}

const slider = (slides: Slide[], onTap: () => void) => html`
  <div class="swiper" @click=${onTap}>
    <div class="swiper-wrapper">
      ${slides.map(({ picture }) => html`<div class="swiper-slide">${picture}</div>`)}
    </div>
    <div class="swiper-pagination"></div>
  </div>`;

/** Up to five pictures, each with a link. */
export class BannerSliderView extends BannerView {
  private slides: Slide[];
  private carousel?: Carousel;
  /** The pictures that are still on their way: their sizes decide where the slides stand. */
  private missing: number;

  constructor(options: BannerViewOptions) {
    super(options);
    this.debounce('onTap');
    const { attributes } = this.model;
    // Numbers without a picture drop out, and each link stays with its picture: with only `image1`
    // and `image3`, slide 1 holds the link of `imageActionUrl3`.
    this.slides = numbers.flatMap(number => {
      const src = attributes[`image${number}`]?.url;
      if (!src) return [];
      return { picture: this.addPicture(src), link: attributes[`imageActionUrl${number}`] };
    });
    this.missing = this.slides.length;
  }

  addClass() {
    return 'banner-slider';
  }

  onRender(rendered: boolean) {
    if (rendered || this.slides.length === 0) return;
    render(
      slider(this.slides, () => this.onTap()),
      this.el,
    );
    // A single picture neither loops nor gets pagination dots.
    const hasMany = this.slides.length > 1;
    this.carousel = new Carousel(this.el.querySelector('.swiper')!, {
      speed: 400,
      spaceBetween: 5,
      centeredSlides: true,
      slidesPerView: 'auto',
      loop: hasMany,
      pagination: hasMany && { el: this.el.querySelector<HTMLElement>('.swiper-pagination') },
    });
    // If the pictures were settled before this render, no further event will come to build the
    // carousel. Otherwise the last one does it in `onSettled`.
    if (this.missing === 0) this.carousel.build();
  }

  refresh() {
    this.carousel?.update();
  }

  onSightChange(isInSight: boolean) {
    this.carousel?.setInSight(isInSight);
  }

  onTap() {
    // `realIndex` counts the slides as in `slides`, even when the carousel loops. Before the
    // swiper exists, the first link is taken.
    const link = this.slides[this.carousel?.swiper?.realIndex ?? 0]?.link;
    if (!link) return;
    report('bannerClick', { action: 'sliderhero-click', label: link });
    openUrlOrAppActionUrl(link, { state: this.state });
  }

  onDestroy() {
    super.onDestroy();
    this.carousel?.destroy();
  }

  private addPicture(src: string) {
    const picture = new ImageView({ src, size: 'normal' });
    this.addSubView(picture.cid, picture);
    // A failed picture counts as settled too, or one broken address would hold the carousel back.
    // Both events are unhooked at once, so that no picture is counted twice.
    const onSettled = () => {
      picture.off('loaded error', onSettled);
      this.missing -= 1;
      if (this.missing === 0) this.carousel?.build();
    };
    picture.on('loaded error', onSettled);
    return picture.render().el;
  }
}
