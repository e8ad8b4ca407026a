/*
 * Shows the model's nvtBanners as a freely scrolling strip of picture buttons with an optional
 * heading. onRender pairs each item with its picture, draws the template and then builds the
 * carousel on it. A tap uses two sources: the link comes from the tapped item, while the index,
 * the id and the promotion come from the carousel's current index. Swipes are reported by the same
 * describeSlide.
 */
import { html, nothing } from 'lit-html';
import { AccessibilityAriaLabelsValuesEnum, openUrlOrAppActionUrl, report, slugify } from '#shell';
import type { NvtItem } from '../models/BannerAttributes';
import type { BannerViewOptions } from './BannerView';
import { addPicture } from './bannerPicture';
import { CarouselBannerView } from './CarouselBannerView';
import './BannerNvtView.css';

interface NvtViewOptions extends BannerViewOptions {
  noTitle?: boolean;
}

interface Editorial {
  title?: string;
  slides: { item: NvtItem; picture: HTMLElement }[];
  onSlideTap(item: NvtItem): void;
}

const editorial = ({ title, slides, onSlideTap }: Editorial) => html`
  ${title ? html`<h1>${title}</h1>` : nothing}
  <div class="swiper">
    <div class="swiper-wrapper">
      ${slides.map(
        ({ item, picture }) => html`
          <button
            class="swiper-slide js-banner-nvt-button ${(item.size || 'SINGLE').toLowerCase()}"
            aria-label=${AccessibilityAriaLabelsValuesEnum.BANNER_NVT_VIEW}
            @click=${() => onSlideTap(item)}
          >
            ${picture}
          </button>`,
      )}
    </div>
    <div class="swiper-scrollbar"></div>
  </div>`;

/** A strip of tall pictures, each with a link: on the home page and on the pages of the stores. */
export class BannerNvtView extends CarouselBannerView {
  /**
   * `declare` narrows the type without creating a field. A real field could overwrite with
   * undefined the options that the parent's constructor has set.
   */
  declare options: NvtViewOptions;

  constructor(options: NvtViewOptions) {
    super(options);
    this.debounce('onSlideTap');
  }

  addClass() {
    return 'banner-nvt';
  }

  onRender(rendered: boolean) {
    // An empty list draws nothing and builds no carousel, so describePromotion then finds no item
    // and returns undefined.
    if (rendered || this.items.length === 0) return;
    const slides = this.items.map(item => ({
      item,
      picture: addPicture(this, item.mediaMobile, 'cover'),
    }));
    // noTitle takes away the heading alone. The reports and the promotion name still read the
    // title from the model.
    const title = this.options.noTitle ? undefined : this.model.get('title');
    this.renderTemplate(editorial({ title, slides, onSlideTap: item => this.onSlideTap(item) }));
    // Has to follow renderTemplate, because the scrollbar element is looked up in the drawn
    // markup. With 'auto' the slides take their widths from the styles, which is how single and
    // double ones can differ.
    this.buildCarousel({
      speed: 400,
      spaceBetween: 24,
      slidesPerView: 'auto',
      freeMode: true,
      scrollbar: { el: this.find('.swiper-scrollbar'), draggable: true },
      on: { slideChange: ({ snapIndex }) => this.onSlideChange(snapIndex) },
    });
  }

  describePromotion() {
    const item = this.items[this.getCurrentIndex()];
    if (!item) return undefined;
    const { mediaMobile = '', uid = '' } = item;
    // For '/medias/a/b/visual.jpg' the creative name is 'visual.jpg'. The assertion after pop
    // holds because split returns at least one part, even for an empty string.
    return {
      creativeName: mediaMobile.split('/').pop()!,
      promotionId: uid,
      promotionName: `${this.model.get('title') ?? ''}_${uid}`,
    };
  }

  /** The trackers hear which picture stood in front, whichever was tapped. */
  onSlideTap({ link }: NvtItem) {
    if (!link) return;
    openUrlOrAppActionUrl(link, { state: this.state });
    // The link is added to the description of the slide in front, so index and link may belong to
    // different items. With the first in front and the second tapped, the data holds index 0 and
    // the second link.
    report('nvt-tap', {
      event: `nvt-tap-${slugify(this.model.get('title'))}`,
      data: { ...this.describeSlide(this.getCurrentIndex()), link },
    });
    this.toAnalyticsOfPromotion('click', this.bannerSlotIndex);
  }

  private get items() {
    return this.model.get('nvtBanners') ?? [];
  }

  private onSlideChange(index: number) {
    // The track option governs swipes alone: onSlideTap reports without asking for it.
    if (!this.options.track) return;
    report('nvt-swipe', {
      event: `nvt-swipe-${slugify(this.model.get('title'))}`,
      data: this.describeSlide(index),
    });
  }

  private describeSlide(index: number) {
    // An index outside the list gives an empty id instead of an error.
    return { index, id: this.items[index]?.uid ?? '' };
  }
}
