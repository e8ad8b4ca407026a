/*
 * Turns a list of banners into slides of one carousel. Each sync of the list tears down the old
 * carousel and its banner views, builds new ones and starts a carousel over the fresh markup. An
 * empty list hides the element and starts none.
 */
import { html } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { AppView, type BaseViewOptions } from '#framework';
import type { Banners } from '../models/HomeBanners';
import { BannerImageView } from './BannerImageView';
import { Carousel } from './Carousel';
import './BannerHomeCategoryView.css';

/**
 * The banner's element is its own key, so a slide belongs to that element and not to its position.
 * A single banner needs no pagination dots.
 */
const carousel = (banners: HTMLElement[]) => html`
  <div class="swiper-wrapper">
    ${repeat(
      banners,
      banner => banner,
      banner => html`<div class="swiper-slide">${banner}</div>`,
    )}
  </div>
  <div class="swiper-pagination" ?hidden=${banners.length < 2}></div>`;

/** The image banners of a category side by side. Agreed names. */
export class BannerHomeCategoryView extends AppView {
  declare collection: Banners;
  private carousel?: Carousel;

  constructor(options: BaseViewOptions & { collection: Banners }) {
    super(options);
    this.el.classList.add(this.isTablet ? 'tablet' : 'smartphone');
    this.listenTo(this.collection, 'sync', this.render);
  }

  addClass() {
    return 'swiper banner-home-category';
  }

  /** A carousel can't take other slides while it runs in a circle: each list gets one of its own. */
  onRender() {
    this.carousel?.destroy();
    // The keys are copied first, because removing a view changes the collection being walked
    // through.
    for (const name of [...this.views.keys()]) this.removeSubView(name);
    const banners = this.collection.map(model => {
      const banner = new BannerImageView({ state: this.state, model });
      this.addSubView(model.cid, banner);
      return banner.render().el;
    });
    this.el.hidden = banners.length === 0;
    this.renderTemplate(carousel(banners));
    if (banners.length > 0) this.carousel = this.createCarousel(banners.length > 1);
  }

  onDestroy() {
    super.onDestroy();
    this.carousel?.destroy();
  }

  private createCarousel(hasMany: boolean) {
    // Needs the rendered template, as it looks up the pagination within it. Two banners run in a
    // circle, a single one doesn't.
    const carousel = new Carousel(this.el, {
      speed: 400,
      loop: hasMany,
      pagination: { el: this.el.querySelector<HTMLElement>('.swiper-pagination') },
    });
    carousel.build();
    return carousel;
  }
}
