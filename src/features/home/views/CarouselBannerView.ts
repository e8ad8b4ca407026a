import type { SwiperOptions } from 'swiper/types';
import { BannerView } from './BannerView';
import { Carousel } from './Carousel';

/** The base of the banners with slides. Such a banner calls `buildCarousel` once they are drawn. */
export class CarouselBannerView extends BannerView {
  protected carousel?: Carousel;

  refresh() {
    this.carousel?.update();
  }

  onSightChange(isInSight: boolean) {
    if (isInSight) this.carousel?.loadPictures();
  }

  onDestroy() {
    super.onDestroy();
    this.carousel?.destroy();
  }

  protected buildCarousel(options: SwiperOptions) {
    this.carousel = new Carousel(this.find('.swiper')!, options);
    if (this.isInSight) this.carousel.loadPictures();
    this.carousel.build();
  }

  /** The place of the slide in front, from 0, however often the carousel went around. */
  protected getCurrentIndex() {
    return this.carousel?.swiper?.realIndex ?? 0;
  }

  protected find(selector: string) {
    return this.el.querySelector<HTMLElement>(selector);
  }
}
