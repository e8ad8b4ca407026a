import { render, type TemplateResult } from 'lit-html';
import type { Swiper, SwiperOptions } from 'swiper/types';
import { ImageContainerView, type ImageContainerViewOptions } from '../../buttons';
import type { BaseView } from '../../framework';
import { BannerView } from './BannerView';
import { Carousel } from './Carousel';
import './ProductsBannerView.css';

interface Slides {
  /** Side by side. They move together. */
  slidesPerView: number;
  /** One below the other. */
  slidesPerColumn: number;
}

/** The base of the banners with a list of products. It is drawn anew whenever the list changes. */
export abstract class ProductsBannerView extends BannerView {
  private carousel?: Carousel;
  /** The names of the sub-views that end with the drawing. */
  private parts: string[] = [];

  protected abstract createContent(): TemplateResult;

  /** How the products stand in the carousel, when there is one. */
  protected abstract getSlides(): Slides;

  /** Hook: another slide comes, or the first one stands. */
  protected onSlideChange?(place: Pick<Swiper, 'isBeginning' | 'isEnd'>): void;

  onRender() {
    this.carousel?.destroy();
    for (const name of this.parts.splice(0)) this.removeSubView(name);
    const { slidesPerView, slidesPerColumn } = this.getSlides();
    this.el.style.setProperty('--columns', String(slidesPerView));
    this.el.style.setProperty('--rows', String(slidesPerColumn));
    render(this.createContent(), this.el);
    this.carousel = this.createCarousel();
  }

  refresh() {
    this.carousel?.update();
  }

  onSightChange(isInSight: boolean) {
    this.carousel?.setInSight(isInSight);
  }

  onDestroy() {
    super.onDestroy();
    this.carousel?.destroy();
  }

  protected addPicture(src?: string | null, size?: ImageContainerViewOptions['size']) {
    return this.addPart(new ImageContainerView({ src, size }));
  }

  protected addPart(view: BaseView) {
    this.parts.push(view.cid);
    this.addSubView(view.cid, view);
    return view.render().el;
  }

  private createCarousel() {
    const element = this.el.querySelector<HTMLElement>('.swiper');
    if (!element) return undefined;
    const { slidesPerView, slidesPerColumn } = this.getSlides();
    const options: SwiperOptions = {
      speed: 400,
      slidesPerView,
      slidesPerGroup: slidesPerView,
      grid: { rows: slidesPerColumn },
      watchSlidesProgress: true,
      pagination: { el: element.querySelector<HTMLElement>('.swiper-pagination') },
      on: { slideChangeTransitionStart: swiper => this.onSlideChange?.(swiper) },
    };
    const carousel = new Carousel(element, options);
    this.onSlideChange?.({ isBeginning: true, isEnd: false });
    carousel.setInSight(this.isInSight);
    carousel.build();
    return carousel;
  }
}
