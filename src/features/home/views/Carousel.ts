import type { Swiper, SwiperOptions } from 'swiper/types';
import './Carousel.css';

/** Pictures that arrive one by one ask for the carousel many times. In ms. */
const BUILD_DELAY = 100;
/** A slide that comes to rest so soon after the finger has left was moved by it. In ms. */
const SWIPE_TIME = 700;

/**
 * The touch carousel of a banner. It is built in a frame of its own after the last `build`, and later
 * calls measure it again.
 */
export class Carousel {
  swiper?: Swiper;
  private timer = 0;
  private isDestroyed = false;
  private lastTouch = Number.NEGATIVE_INFINITY;
  private isWaiting = false;

  constructor(
    private element: HTMLElement,
    private options: SwiperOptions,
  ) {}

  build() {
    clearTimeout(this.timer);
    this.timer = window.setTimeout(async () => {
      const code = await import('./touchCarousel').catch(() => {}); // the slides can be scrolled
      if (code) requestAnimationFrame(() => this.buildNow(code));
    }, BUILD_DELAY);
  }

  /** Measures the slides again, after the screen was turned for instance. */
  update() {
    if (this.swiper) requestAnimationFrame(() => this.swiper?.update());
  }

  /** Whether the shopper has moved the slides, and not the clock. */
  get wasSwiped() {
    return performance.now() - this.lastTouch < SWIPE_TIME;
  }

  /** Also those of slides that nobody sees yet, one after the other: the first slide comes first. */
  async loadPictures() {
    for (const picture of this.element.querySelectorAll('img')) {
      picture.loading = 'eager';
      await picture.decode().catch(() => {});
    }
  }

  /** A slide waits for its picture, but only for one turn more: some never come. */
  showNext() {
    const picture = this.element.querySelector<HTMLImageElement>(
      '.swiper-slide-next img:not([hidden])',
    );
    this.isWaiting = picture?.complete === false && !this.isWaiting;
    if (!this.isWaiting) this.swiper?.slideNext();
  }

  destroy() {
    this.isDestroyed = true;
    clearTimeout(this.timer);
    this.swiper?.destroy();
    this.swiper = undefined;
  }

  private buildNow({ Swiper, FreeMode, Grid, Pagination, Scrollbar }: Code) {
    if (this.isDestroyed) return;
    if (this.swiper) return this.swiper.update();
    this.swiper = new Swiper(this.element, {
      modules: [FreeMode, Grid, Pagination, Scrollbar],
      ...this.options,
    });
    this.swiper.on('touchEnd', () => {
      this.lastTouch = performance.now();
    });
    this.swiper.on('transitionEnd', () => this.announceActiveSlide());
    this.announceActiveSlide();
    this.element.closest('.banner')?.classList.add('ready');
  }

  /** A screen reader reads what is seen, not the whole row. Most carousels only know the active slide. */
  private announceActiveSlide() {
    for (const slide of this.swiper!.slides) {
      const isShown = slide.matches('.swiper-slide-active, .swiper-slide-fully-visible');
      slide.ariaHidden = String(!isShown);
    }
  }
}

type Code = typeof import('./touchCarousel');
