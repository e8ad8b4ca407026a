/*
 * Draws the strip of product pictures and lays badges, detail buttons and a page count over it. A
 * render passes the model and the index in `current` to the lit-html templates, and their handlers
 * lead back into the view. A scroll can change that index and cause another render, a tap on a
 * picture opens the zoom viewer at it, and a detail button leaves the view as a 'detail' event.
 * Trackers hear of a picture once scrolling has rested, so the timer has to be cleared when the
 * view is destroyed.
 */
import { html, nothing } from 'lit-html';
import { __, context, findSlideInView, ImagesModalView } from '#framework';
import { AccessibilityAriaLabelsValuesEnum, getStaticAddress, report } from '#shell';
import type { Product } from '../../catalogue/models/Product';
import { type DetailKey, details } from './details';
import { type ProductSectionOptions, ProductSectionView } from './ProductSectionView';
import './ProductGalleryView.css';

/** How long the pictures rest before the next one counts as seen, in ms. */
const REST = 200;

/**
 * Decides which detail buttons lie over the pictures; see `listDetails`.
 */
type GalleryLayout = 'small' | 'large';

interface Gallery {
  product: Product;
  layout: GalleryLayout;
  /** The place of the picture in sight. */
  current: number;
  /** The page comes in: the first icons of the app would take a slow phone long. */
  isComing: boolean;
  /** From this rating on a product is much loved. */
  bestBuyThreshold?: number;
  onScroll(): void;
  onZoom(): void;
  onOpenDetail(key: DetailKey): void;
}

const gallery = (screen: Gallery) => {
  const { product, current, isComing, onScroll, onZoom } = screen;
  // Listed once per render, so that the slides and the count under them agree.
  const pictures = listPictures(product);
  return html`
    <div class="slides" @scroll=${onScroll}>
      ${pictures.map((address, index) => slide(address, index === current, onZoom))}
    </div>
    ${isComing ? nothing : marks(screen, pictures.length)}`;
};

/** Over the pictures: what stands out, the ways to the details, and how many pictures there are. */
const marks = (screen: Gallery, count: number) => {
  const { product, layout, current, bestBuyThreshold, onOpenDetail } = screen;
  const { thumbnailUrl } = product.attributes;
  return html`
    <div class="details">
      ${isBestBuy(product, bestBuyThreshold) ? bestBuy() : nothing}
      ${listDetails(product, layout).map(key => detailButton(key, () => onOpenDetail(key)))}
    </div>
    ${thumbnailUrl ? html`<img class="badge" src=${getStaticAddress(thumbnailUrl)} alt="">` : nothing}
    <p class="pagination" aria-hidden="true" ?hidden=${count < 2}>${current + 1}/${count}</p>`;
};

/**
 * Slides out of sight stay in the DOM but leave the tab order and the accessibility tree, so the
 * keyboard and a screen reader meet just the current one. A null address still gives a slide, with
 * an icon in place of the picture.
 */
const slide = (address: string | null, isCurrent: boolean, onZoom: () => void) => html`
  <button
    aria-label=${AccessibilityAriaLabelsValuesEnum.PRODUCT_IMAGE_IN_PDP}
    aria-hidden=${!isCurrent}
    tabindex=${isCurrent ? 0 : -1}
    @click=${onZoom}
  >
    ${
      address ? html`<img src=${address} alt="" loading="lazy">` : html`<i class="icon-photos"></i>`
    }
  </button>`;

const bestBuy = () => html`
  <p class="best-buy">${__('Più apprezzato')} <i class="nvt-icon-star"></i></p>`;

const detailButton = (key: DetailKey, onOpen: () => void) => html`
  <button aria-label=${__(details[key].title)} @click=${onOpen}>
    <i class=${details[key].icon}></i>
  </button>`;

/** Until the product is loaded there is only the picture that the list knew. */
function listPictures(product: Product) {
  const pictures = product.images.getProduct().map(image => image.get('url'));
  // The fallback is a list of one even when that picture is null, so there is a slide to show and
  // the count reads 1/1, which stays hidden below two pictures.
  return pictures.length > 0 ? pictures : [product.getProductImage()];
}

/**
 * A missing threshold, or one of 0, marks nothing. `reviewRatings` counts first, and the average
 * steps in when it is missing or 0. With a threshold of 4.5, ratings of 0 and an average of 4.6,
 * the product is marked; with neither value it counts as 0.
 */
function isBestBuy({ attributes }: Product, threshold?: number) {
  const { reviewRatings, productReviewAvgRating } = attributes;
  return threshold && (reviewRatings || productReviewAvgRating || 0) >= threshold;
}

/** A tablet shows the features beside the gallery. */
function listDetails(product: Product, layout: GalleryLayout): DetailKey[] {
  if (layout === 'small') return ['features', 'description', 'specifications', 'review'];
  const hasPresentation = details['info-product'].isOffered(product);
  // Put last, so the other three buttons keep their places whether or not there is a presentation.
  const presentation = hasPresentation ? (['info-product'] as const) : [];
  return ['description', 'specifications', 'review', ...presentation];
}

export interface ProductGalleryOptions extends ProductSectionOptions {
  layout: GalleryLayout;
}

/** The pictures of the product, one beside the other, with the ways to its details. */
export class ProductGalleryView extends ProductSectionView {
  declare options: ProductGalleryOptions;

  private current = 0;
  /**
   * Timer ids start above 0, so clearing this value before the first scroll does nothing.
   */
  private restTimer = 0;

  constructor(options: ProductGalleryOptions) {
    super(options);
    // A burst of taps should not stack several viewers on each other.
    this.debounce('onClickImage');
  }

  addClass() {
    return 'product-gallery';
  }

  /**
   * `rendered` is false the first time, which leaves the overlay out. A later render, such as the
   * one after a swipe, adds it.
   */
  onRender(rendered: boolean) {
    const content = gallery({
      product: this.model,
      layout: this.options.layout,
      current: this.current,
      isComing: !rendered,
      bestBuyThreshold: context.configuration.get('bestBuyThreshold'),
      // The arrows look the methods up when the event comes and keep `this` on the view.
      onScroll: () => this.onScroll(),
      onZoom: () => this.onClickImage(),
      onOpenDetail: key => this.trigger('detail', key),
    });
    this.renderTemplate(content);
  }

  onClickImage() {
    const { images } = this.model;
    const zoomable = images.getZoom();
    const thumbnails = images.getThumbnail();
    const isFirstTemporary = thumbnails[0]?.get('galleryIndex') === -1;
    // The viewer gets two lists and one start index, so surplus thumbnails would shift the match.
    // With 3 zoom pictures and 4 thumbnails, the first at index -1, that first one goes and 3 face
    // 3. With equal counts it stays. `shift` changes the very array that `getThumbnail` returned.
    if (zoomable.length < thumbnails.length && isFirstTemporary) thumbnails.shift();
    // With nothing to enlarge, the tap opens no viewer and reports no zoom.
    if (zoomable.length === 0) return;
    const viewer = new ImagesModalView({
      state: this.state,
      viewstack: context.viewstack,
      images: zoomable,
      thumbnails,
      startAt: this.current,
      getUrl: image => image.get('url'),
      carouselOptions: { onTransitionEnd: () => this.reportChoice('swipe') },
    });
    context.viewstack.pushView(viewer);
    this.reportChoice('zoom');
  }

  /** Tells the trackers which product's pictures the shopper looks at. */
  reportPicture() {
    const { canvas, categoryNames_it } = this.model.attributes;
    // The top level of the first category path fills all four groups, or an empty string when the
    // product has no categories.
    const group = categoryNames_it?.[0]?.lvl0 ?? '';
    report('select_content', {
      content_type: 'swipe',
      item_id: this.model.get('code'),
      canvas_id: canvas?.[0]?.code ?? '',
      content_group: group,
      content_group2: group,
      content_group3: group,
      content_group4: group,
    });
  }

  onDestroy() {
    super.onDestroy();
    // A report still waiting would otherwise go out after the view is gone.
    clearTimeout(this.restTimer);
  }

  /**
   * Runs many times during one swipe. It renders just when another slide has come into view, but
   * restarts the timer on every event: scrolls at 0, 50 and 100 ms give one report at about 300
   * ms. That report goes out even if the strip came back to the same picture.
   */
  private onScroll() {
    const current = findSlideInView(this.el.querySelector('.slides')!);
    if (current !== this.current) {
      this.current = current;
      this.render();
    }
    clearTimeout(this.restTimer);
    this.restTimer = window.setTimeout(() => this.reportPicture(), REST);
  }

  private reportChoice(content_type: 'swipe' | 'zoom') {
    report('select_content', { content_type, item_id: this.model.get('code') });
  }
}
