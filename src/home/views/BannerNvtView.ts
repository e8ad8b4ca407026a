/*
 * Renders the pictures of `nvtBanners` as buttons in a freely scrolling carousel. A tap opens the
 * link of its own picture, while the reports describe the slide at the carousel's current index.
 * The carousel exists only from the first render on, so whatever may run earlier has to do without
 * it.
 */
import { html, nothing, render } from 'lit-html';
import { AccessibilityAriaLabelsValuesEnum, openUrlOrAppActionUrl, report } from '../../shell';
import type { NvtItem } from '../models/BannerAttributes';
import { BannerView, type BannerViewOptions } from './BannerView';
import { addPicture } from './bannerPicture';
import { Carousel } from './Carousel';
import { slugify } from './slugify';
import './BannerNvtView.css';

interface NvtViewOptions extends BannerViewOptions {
  noTitle?: boolean;
}

interface Editorial {
  title?: string;
  slides: { item: NvtItem; picture: HTMLElement }[];
  onSlideTap(item: NvtItem): void;
}

/**
 * A missing or empty size counts as "SINGLE". The class is in lower case, which the style sheet
 * relies on for the widths.
 */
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
export class BannerNvtView extends BannerView {
  declare options: NvtViewOptions;
  private carousel?: Carousel;

  constructor(options: NvtViewOptions) {
    super(options);
    this.debounce('onSlideTap');
  }

  addClass() {
    return 'banner-nvt';
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    // The pictures are made before the template, as elements that it merely puts in place.
    const slides = this.items.map(item => ({
      item,
      picture: addPicture(this, item.mediaMobile, 'cover'),
    }));
    const title = this.options.noTitle ? undefined : this.model.get('title');
    render(editorial({ title, slides, onSlideTap: item => this.onSlideTap(item) }), this.el);
    this.carousel = new Carousel(this.el.querySelector('.swiper')!, {
      speed: 400,
      spaceBetween: 24,
      slidesPerView: 'auto',
      freeMode: true,
      scrollbar: { el: this.el.querySelector<HTMLElement>('.swiper-scrollbar'), draggable: true },
      on: { slideChange: ({ snapIndex }) => this.onSlideChange(snapIndex) },
    });
    // The strip may have come into sight before it was rendered, when `onSightChange` found no
    // carousel to tell. So the present state is handed over here, before building.
    this.carousel.setInSight(this.isInSight);
    this.carousel.build();
  }

  refresh() {
    this.carousel?.update();
  }

  onSightChange(isInSight: boolean) {
    this.carousel?.setInSight(isInSight);
  }

  /**
   * Describes the slide in front: for "/medias/a/b/visual.jpg" the creative name is "visual.jpg",
   * and a title "News" with uid "n1" gives "News_n1". With no item at that index, as in an empty
   * list, there is nothing to describe.
   */
  describePromotion() {
    const item = this.items[this.getIndex()];
    if (!item) return undefined;
    const { mediaMobile = '', uid = '' } = item;
    return {
      creativeName: mediaMobile.split('/').pop()!,
      promotionId: uid,
      promotionName: `${this.model.get('title') ?? ''}_${uid}`,
    };
  }

  /** The trackers hear which picture stood in front, whichever was tapped. */
  onSlideTap({ link }: NvtItem) {
    // A picture without a link neither opens nor reports anything.
    if (!link) return;
    openUrlOrAppActionUrl(link, { state: this.state });
    report('nvt-tap', {
      event: `nvt-tap-${slugify(this.model.get('title'))}`,
      data: { ...this.describeSlide(this.getIndex()), link },
    });
    // Sends the promotion click as well, so a tap makes two reports: this one and "nvt-tap" with
    // the link.
    this.toAnalyticsOfPromotion('click', this.bannerSlotIndex);
  }

  onDestroy() {
    super.onDestroy();
    this.carousel?.destroy();
  }

  private get items() {
    return this.model.get('nvtBanners') ?? [];
  }

  /**
   * Falls back to the first slide as long as the carousel or its swiper doesn't exist.
   */
  private getIndex() {
    return this.carousel?.swiper?.realIndex ?? 0;
  }

  /**
   * Swipes are reported only if the creator of the view has set `track`; taps are reported here
   * regardless of it.
   */
  private onSlideChange(index: number) {
    if (!this.options.track) return;
    report('nvt-swipe', {
      event: `nvt-swipe-${slugify(this.model.get('title'))}`,
      data: this.describeSlide(index),
    });
  }

  /**
   * An index outside the list yields an empty id rather than an error.
   */
  private describeSlide(index: number) {
    return { index, id: this.items[index]?.uid ?? '' };
  }
}
