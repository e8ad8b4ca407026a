import type { TemplateResult } from 'lit-html';
import type { Swiper } from 'swiper/types';
import { ImageContainerView, type ImageContainerViewOptions } from '#buttons';
import type { BaseView } from '#framework';
import { CarouselBannerView } from './CarouselBannerView';
import './ProductsBannerView.css';

interface Slides {
  /** Side by side. They move together. */
  slidesPerView: number;
  /** One below the other. */
  slidesPerColumn: number;
}

/** The base of the banners with a list of products. It is drawn anew whenever the list changes. */
export abstract class ProductsBannerView extends CarouselBannerView {
  /** The names of the sub-views that end with the drawing. */
  private parts: string[] = [];

  protected abstract createContent(): TemplateResult;

  /** How the products stand in the carousel, when there is one. */
  protected abstract getSlides(): Slides;

  /** Hook: the first slide stands, or another one comes. */
  protected onSlideChange?(place: Pick<Swiper, 'isBeginning' | 'isEnd'>): void;

  onRender() {
    this.carousel?.destroy();
    for (const name of this.parts.splice(0)) this.removeSubView(name);
    const { slidesPerView, slidesPerColumn } = this.getSlides();
    this.el.style.setProperty('--columns', String(slidesPerView));
    this.el.style.setProperty('--rows', String(slidesPerColumn));
    this.renderTemplate(this.createContent());
    if (!this.find('.swiper')) return;
    this.onSlideChange?.({ isBeginning: true, isEnd: false });
    this.buildCarousel({
      speed: 400,
      slidesPerView,
      slidesPerGroup: slidesPerView,
      grid: { rows: slidesPerColumn },
      watchSlidesProgress: true,
      pagination: { el: this.find('.swiper-pagination') },
      on: { slideChangeTransitionStart: swiper => this.onSlideChange?.(swiper) },
    });
  }

  protected addPicture(src?: string | null, size?: ImageContainerViewOptions['size']) {
    return this.addPart(new ImageContainerView({ src, size }));
  }

  /** Drawn at once: the carousel loads the pictures that it finds in its slides. */
  protected addPart(view: BaseView) {
    this.parts.push(view.cid);
    this.addSubView(view.cid, view);
    view.renderNow();
    return view.el;
  }
}
