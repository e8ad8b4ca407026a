/*
 * Shows pictures in a full-screen carousel with zoom, and below it either a strip of thumbnails,
 * dots or nothing. The constructor settles the options and the stack; the first render draws all
 * the markup and then loads the Swiper code, which takes over the drawn elements. With thumbnails,
 * two Swiper instances steer each other. The close button and `close` both go through the stack's
 * popView, and the destroy hook takes the carousels down.
 */
import { html, nothing } from 'lit-html';
import type { Swiper, SwiperOptions } from 'swiper/types';
import { platform } from '#platform';
import { __ } from '../../translate';
import type { ViewStack } from '../../viewstack/ViewStack';
import { BaseView, type BaseViewOptions } from '../BaseView';
import './ImagesModalView.css';

/**
 * The callbacks stand here by name instead of under Swiper's `on`, because the gallery fills `on`
 * itself and needs its own zoom listener there.
 */
export interface CarouselOptions extends Omit<SwiperOptions, 'on'> {
  onInit?(): void;
  onSliderMove?(): void;
  onTransitionStart?(): void;
  onTransitionEnd?(): void;
}

export interface ImagesModalViewOptions<TImage = string> extends BaseViewOptions {
  /** The stack that the gallery is pushed on: its state's, or the root stack. */
  viewstack?: ViewStack;
  /** One slide each. */
  images?: TImage[];
  /** With these a strip below the picture leads to the others. */
  thumbnails?: TImage[];
  /** The address of an entry of `images` or `thumbnails`: the entry itself, unless given. */
  getUrl?: (image: TImage) => string;
  /** The first picture to show. */
  startAt?: number;
  /** The class of the icon that closes the gallery. */
  iconCancel?: `${'' | 'nvt-'}icon-${string}`;
  /** Whether a slide shows that its picture is on the way. */
  imagePreloader?: boolean;
  classPreloader?: string;
  carouselOptions?: CarouselOptions;
  navigationOptions?: SwiperOptions;
  /** By default the status bar gets its light texts back. */
  onBeforeClose?: () => void;
}

interface Gallery {
  /** The addresses of the pictures. */
  images: string[];
  thumbnails: string[];
  closeIcon: string;
  /** Shown while a picture is on the way. */
  preloader: unknown;
}

/**
 * The js- classes are what the events and `find` look for, so they must stay in step with the
 * class below. The alt text counts from one: index 0 of 6 pictures gives 1 and 6. The thumbnails
 * have an empty alt, so a screen reader doesn't read the pictures twice.
 */
const gallery = ({ images, thumbnails, closeIcon, preloader }: Gallery) => html`
  <button class="js-close ui-images-modal-close" aria-label=${__('Chiudi')}>
    <i class=${closeIcon}></i>
  </button>
  <div class="js-container ui-image-modal-carousel-container swiper">
    <div class="js-wrapper swiper-wrapper">
      ${images.map(
        (src, index) => html`
          <div class="swiper-slide">
            <div class="swiper-zoom-container">
              <img
                loading="lazy"
                src=${src}
                alt=${__('Immagine %s di %s', index + 1, images.length)}
              >
            </div>
            ${preloader}
          </div>`,
      )}
    </div>
    <div class="js-pagination ui-image-modal-carousel-navigation-indicator swiper-pagination"></div>
  </div>
  <div class="js-navigation-container ui-image-modal-navigation-container swiper">
    <div class="js-navigation-wrapper swiper-wrapper">
      ${thumbnails.map(src => html`<div class="swiper-slide"><img src=${src} alt=""></div>`)}
    </div>
  </div>`;

/** Pictures that fill the screen: a finger turns them over, two fingers or a double tap zoom. */
export class ImagesModalView<TImage = string> extends BaseView {
  declare options: ImagesModalViewOptions<TImage>;

  viewstack: ViewStack;
  images: TImage[];
  thumbnails: TImage[];
  hasThumbPagination: boolean;
  imageZoomed = false;
  carousel?: Swiper;
  navigation?: Swiper;

  /**
   * Runs inside the base constructor, as in Backbone, before the element is made, so the
   * attributes and events are there in time.
   */
  preinitialize() {
    super.preinitialize();
    this.attributes = { role: 'dialog', 'aria-modal': 'true', tabindex: '-1' };
    this.events = { 'click .js-close': 'onClose' };
  }

  constructor(options: ImagesModalViewOptions<TImage> = {}) {
    super(options);
    // String suits entries that are addresses already. Entries that are plain objects need a
    // getUrl of their own, or each address becomes "[object Object]".
    this.setDefaultOptions({
      images: [],
      thumbnails: [],
      getUrl: String,
      startAt: 0,
      iconCancel: 'icon-close',
      imagePreloader: true,
      classPreloader: '',
      carouselOptions: {},
      navigationOptions: {},
      // The counterpart of the styleDefault call in onRender. An onBeforeClose from the caller
      // takes its place, and then the status bar is the caller's business.
      onBeforeClose: () => platform.statusBar?.styleLightContent?.(),
    });
    this.viewstack = this.takeViewstack();
    this.images = this.options.images!;
    this.thumbnails = this.options.thumbnails!;
    // Decides three things: the class for the style sheet, whether dots may appear, and whether a
    // second Swiper is built.
    this.hasThumbPagination = this.thumbnails.length > 0;
    this.el.classList.toggle('ui-images-modal-has-thumbnails', this.hasThumbPagination);
  }

  protected kitClass() {
    return 'ui-images-modal';
  }

  onRender(rendered: boolean) {
    // Swiper works on the drawn elements from then on, and a second pass would build further
    // carousels on them.
    if (rendered) return;
    const { getUrl, iconCancel, imagePreloader, classPreloader } = this.options;
    const content = gallery({
      images: this.images.map(image => getUrl!(image)),
      thumbnails: this.thumbnails.map(image => getUrl!(image)),
      closeIcon: iconCancel!,
      preloader: imagePreloader
        ? html`<div class="swiper-lazy-preloader ${classPreloader}"></div>`
        : nothing,
    });
    this.renderTemplate(content);
    // Nobody awaits this: the markup stands first and `carousel` stays undefined until the import
    // is done. Without pictures it stays so.
    if (this.images.length > 0) this.buildCarousels();
    platform.statusBar?.styleDefault?.();
  }

  close(animated = true) {
    this.viewstack.popView(this, { animated });
    return this;
  }

  /**
   * Keeps the click event away from `close`, which would take it for a true `animated`.
   */
  onClose() {
    this.close(false);
  }

  covers() {
    return true;
  }

  /**
   * The tabindex of -1 lets code focus the element without adding it to the tab order.
   */
  onActivate(isPush: boolean) {
    if (isPush) this.el.focus();
  }

  /** Also when the back key closes the gallery. */
  onBeforePop() {
    this.options.onBeforeClose!();
  }

  /**
   * Either carousel may be missing: the import may still be running, or there are no pictures or
   * no thumbnails.
   */
  onDestroy() {
    this.carousel?.destroy();
    this.navigation?.destroy();
    super.onDestroy();
  }

  private async buildCarousels() {
    const { Controller, Pagination, Swiper, Zoom } = await import('./carousel');
    // The gallery may have been closed during the import; a carousel built now would never be
    // destroyed.
    if (this.destroyed) return;

    const { startAt, carouselOptions, navigationOptions } = this.options;
    const { onInit, onSliderMove, onTransitionStart, onTransitionEnd, ...settings } =
      carouselOptions!;
    const hasIndicator = !this.hasThumbPagination && this.images.length > 1;
    // What stands before the spread is a default that carouselOptions may replace, including the
    // whole list of modules. The start slide and the listeners come after it and win.
    this.carousel = new Swiper(this.find('.js-container'), {
      modules: [Controller, Pagination, Zoom],
      simulateTouch: false,
      speed: 400,
      zoom: { minRatio: 1, maxRatio: 3 },
      pagination: hasIndicator && { el: this.find('.js-pagination') },
      ...settings,
      initialSlide: startAt,
      on: {
        init: onInit,
        sliderMove: onSliderMove,
        transitionStart: onTransitionStart,
        transitionEnd: onTransitionEnd,
        zoomChange: (_carousel, scale) => this.onZoomChange(scale),
      },
    });
    if (!this.hasThumbPagination) return;

    // The caller's navigationOptions may change the layout, but not the start slide, which must
    // match the picture's, nor the tap that selects a thumbnail.
    this.navigation = new Swiper(this.find('.js-navigation-container'), {
      modules: [Controller],
      centeredSlides: true,
      slidesPerView: 'auto',
      touchRatio: 0.2,
      ...navigationOptions,
      initialSlide: startAt,
      slideToClickedSlide: true,
    });
    // Both must exist before they are linked. The link goes both ways: a swipe moves the strip,
    // and a tap on a thumbnail moves the strip and with it the picture.
    this.carousel.controller.control = this.navigation;
    this.navigation.controller.control = this.carousel;
  }

  /**
   * The frame callback reads the field, not the scale it was called for. If 2 and then 1 arrive
   * before the next frame, both callbacks see false and the class stays off.
   */
  private onZoomChange(scale: number) {
    this.imageZoomed = scale > 1;
    requestAnimationFrame(() => this.el.classList.toggle('zoomed', this.imageZoomed));
  }

  private find(selector: string) {
    return this.el.querySelector<HTMLElement>(selector)!;
  }
}
