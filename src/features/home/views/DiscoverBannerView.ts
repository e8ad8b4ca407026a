/*
 * Lays out a banner from an introduction, a few products and a closing slide that leads to the
 * whole list. The size, settled once in the constructor, decides both the layout given to the
 * carousel and the order in `createContent`. Subclasses supply the title, the products and what
 * taps do. `onSlideChange` then adapts the bullets to what is in view, for the sizes that have a
 * carousel.
 */
import { html } from 'lit-html';
import { AppRateView } from '#shell';
import type { BaseProduct } from '../../catalogue/models/BaseProduct';
import type { BannerSize } from '../models/BannerAttributes';
import type { BannerViewOptions } from './BannerView';
import { discoverSlide } from './discoverSlide';
import { type Introduction, introduction } from './introduction';
import { ProductsBannerView } from './ProductsBannerView';
import { productSlide } from './productSlide';
import './DiscoverBannerView.css';

/**
 * How many products a size asks for, and how its carousel divides them. `getSlides` hands it on.
 */
interface Layout {
  /** The number of products. */
  collectionSize: number;
  slidesPerView: number;
  slidesPerColumn: number;
}

const smallest: Layout = { collectionSize: 3, slidesPerView: 1, slidesPerColumn: 1 };
/**
 * Sizes that are not listed, 1x1 among them, fall back to `smallest`. The 2x2 asks for two
 * products because it shows exactly two blocks of them.
 */
const layouts: { [Size in BannerSize]?: Layout } = {
  '1x2': { collectionSize: 4, slidesPerView: 1, slidesPerColumn: 2 },
  '2x1': { collectionSize: 4, slidesPerView: 2, slidesPerColumn: 1 },
  '2x2': { collectionSize: 2, slidesPerView: 1, slidesPerColumn: 1 },
  '3x1': { collectionSize: 4, slidesPerView: 1, slidesPerColumn: 1 },
  '3x2': { collectionSize: 4, slidesPerView: 1, slidesPerColumn: 1 },
};

const carousel = (slides: unknown[]) => html`
  <div class="swiper">
    <div class="swiper-wrapper">
      ${slides.map(slide => html`<div class="swiper-slide place">${slide}</div>`)}
    </div>
    <div class="swiper-pagination"></div>
  </div>`;

const block = (content: unknown) => html`<div class="place">${content}</div>`;

/**
 * The base of the banners that begin with a picture, show a few products of a list and end with a way
 * to all of them.
 */
export abstract class DiscoverBannerView extends ProductsBannerView {
  /** On phones every banner is as small as the smallest. */
  protected size: BannerSize;
  protected layout: Layout;
  protected shareButton?: HTMLElement;

  constructor(options: BannerViewOptions) {
    super(options);
    const { size = '1x1' } = this.model.attributes;
    // `size` and not the model's attribute must be asked from here on, or a phone would get the
    // arrangement of a large banner in a small place.
    this.size = this.isSmartphone ? '1x1' : size;
    this.layout = layouts[this.size] ?? smallest;
    this.debounce('onDiscoverClick');
    this.debounce('onSwipeClick');
  }

  /** Opens the whole list. */
  abstract onDiscoverClick(): void;
  /** Opens one of its products. */
  abstract onSwipeClick(product: BaseProduct): void;

  protected abstract getTitle(): string | undefined;
  protected abstract listProducts(): BaseProduct[];
  /** How a product's picture fills its place. */
  protected abstract pictureSize: 'auto' | 'cover';
  /** Whether a tap on the first picture opens the list, too. */
  protected abstract isIntroductionOpen(): boolean;

  /** What comes before the products. */
  protected createIntroduction(): Introduction | undefined {
    // Without a background picture the text is dark even if the flag is not set. `onTap` stays
    // undefined where the introduction does not open the list.
    const { backgroundImage, flagDarkText } = this.model.attributes;
    return {
      picture: backgroundImage && this.addPicture(backgroundImage.url, 'cover'),
      title: this.getTitle(),
      isDark: Boolean(flagDarkText || !backgroundImage),
      shareButton: this.shareButton,
      onTap: this.isIntroductionOpen() ? () => this.onDiscoverClick() : undefined,
    };
  }

  protected getSlides() {
    return this.layout;
  }

  protected createContent() {
    // A subclass may return no introduction; the spread of an empty list then leaves no gap in
    // front.
    const first = this.createIntroduction();
    const firstSlides = first ? [introduction(first)] : [];
    const products = this.listProducts().map(product => this.createSlide(product));
    const last = discoverSlide({
      title: this.getTitle(),
      categoryCode: this.model.get('category')?.code,
      onDiscover: () => this.onDiscoverClick(),
    });
    // 1x2 and 2x1 show two slides at once, so the way to the list comes second and is in view from
    // the start, beside or below the introduction. The 2x2 has no carousel but four fixed blocks:
    // introduction, two products, last slide. In the wide sizes the products alone slide, between
    // two fixed blocks. Elsewhere one slide is seen at a time, and the way to the list ends the
    // row.
    switch (this.size) {
      case '1x2':
      case '2x1':
        return carousel([...firstSlides, last, ...products]);
      case '2x2':
        return html`<div class="blocks">${[...firstSlides, ...products.slice(0, 2), last].map(block)}</div>`;
      case '3x1':
      case '3x2':
        return html`
          <div class="blocks">${firstSlides.map(block)} ${carousel(products)} ${block(last)}</div>`;
      default:
        return carousel([...firstSlides, ...products, last]);
    }
  }

  /** Where the slides are alone, the bullets give way to the pictures and to the button. */
  protected onSlideChange({ isBeginning, isEnd }: { isBeginning: boolean; isEnd: boolean }) {
    // The 2x2 draws no pagination, so this must not be called for it.
    const bullets = this.find('.swiper-pagination')!;
    const isAlone = !this.size.startsWith('3');
    bullets.classList.toggle('pagination-color', isAlone && isBeginning);
    // The bullets are hidden where the closing button is in view: at the end for 1x1, at the
    // beginning for 1x2 and 2x1, where it is the second slide. The wide sizes keep them
    // throughout, as their button stands outside the carousel.
    bullets.hidden = isAlone && (this.size === '1x1' ? isEnd : isBeginning);
  }

  private createSlide(product: BaseProduct) {
    const { reviewRatings = 0 } = product.attributes;
    const hasStars = this.size === '3x2';
    // The rating is halved for the stars, so 9 becomes 4.5, and a product without one gets 0.
    // Sizes other than 3x2 create no star view at all.
    return productSlide({
      product,
      picture: this.addPicture(product.getProductImage(), this.pictureSize),
      stars: hasStars ? this.addPart(new AppRateView({ rate: reviewRatings / 2 })) : undefined,
      onOpen: () => this.onSwipeClick(product),
    });
  }
}
