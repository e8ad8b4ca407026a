import { html, nothing } from 'lit-html';
import { __, context, findSlideInView, ImagesModalView } from '../../framework';
import { AccessibilityAriaLabelsValuesEnum, getStaticAddress, report } from '../../shell';
import { type DetailKey, details } from './details';
import { type ProductSectionOptions, ProductSectionView } from './ProductSectionView';
import './ProductGalleryView.css';

/** How long the pictures rest before the next one counts as seen, in ms. */
const REST = 200;

// While the page comes in, the picture is enough: the first icons of the app take a slow phone long.
const gallery = (view: ProductGalleryView) => {
  const pictures = view.getPictures();
  return html`
    <div class="slides" @scroll=${() => view.onScroll()}>
      ${pictures.map((address, index) => slide(view, address, index === view.current))}
    </div>
    ${view.rendered ? marks(view, pictures.length) : nothing}`;
};

/** Over the pictures: what stands out, the ways to the details, and how many pictures there are. */
const marks = (view: ProductGalleryView, count: number) => {
  const { thumbnailUrl } = view.model.attributes;
  return html`
    <div class="details">
      ${bestBuy(view)} ${view.getDetails().map(key => detailButton(view, key))}
    </div>
    ${thumbnailUrl ? html`<img class="badge" src=${getStaticAddress(thumbnailUrl)} alt="">` : nothing}
    <p class="pagination" aria-hidden="true" ?hidden=${count < 2}>${view.current + 1}/${count}</p>`;
};

const slide = (view: ProductGalleryView, address: string | null, isCurrent: boolean) => html`
  <button
    aria-label=${AccessibilityAriaLabelsValuesEnum.PRODUCT_IMAGE_IN_PDP}
    aria-hidden=${!isCurrent}
    tabindex=${isCurrent ? 0 : -1}
    @click=${() => view.onClickImage()}
  >
    ${
      address ? html`<img src=${address} alt="" loading="lazy">` : html`<i class="icon-photos"></i>`
    }
  </button>`;

const bestBuy = ({ model }: ProductGalleryView) => {
  const { reviewRatings, productReviewAvgRating } = model.attributes;
  const rating = reviewRatings || productReviewAvgRating || 0;
  const threshold = context.configuration.get('bestBuyThreshold');
  if (!threshold || rating < threshold) return nothing;
  return html`<p class="best-buy">${__('Più apprezzato')} <i class="nvt-icon-star"></i></p>`;
};

const detailButton = (view: ProductGalleryView, key: DetailKey) => {
  const { title, icon } = details[key];
  return html`
    <button aria-label=${__(title)} @click=${() => view.trigger('detail', key)}>
      <i class=${icon}></i>
    </button>`;
};

export interface ProductGalleryOptions extends ProductSectionOptions {
  layout: 'small' | 'large';
}

/** The pictures of the product, one beside the other, with the ways to its details. */
export class ProductGalleryView extends ProductSectionView {
  declare options: ProductGalleryOptions;

  /** The place of the picture in sight. */
  current = 0;
  private restTimer = 0;

  constructor(options: ProductGalleryOptions) {
    super(options);
    this.debounce('onClickImage');
  }

  addClass() {
    return 'product-gallery';
  }

  onRender() {
    this.renderTemplate(gallery(this));
  }

  /** Until the product is loaded there is only the picture that the list knew. */
  getPictures() {
    const pictures = this.model.images.getProduct().map(image => image.get('url'));
    return pictures.length > 0 ? pictures : [this.model.getProductImage()];
  }

  /** A tablet shows the features beside the gallery. */
  getDetails(): DetailKey[] {
    const { layout } = this.options;
    if (layout === 'small') return ['features', 'description', 'specifications', 'review'];
    const hasPresentation = details['info-product'].isOffered(this.model);
    return [
      'description',
      'specifications',
      'review',
      ...(hasPresentation ? (['info-product'] as const) : []),
    ];
  }

  onScroll() {
    const current = findSlideInView(this.el.querySelector('.slides')!);
    if (current !== this.current) {
      this.current = current;
      this.render();
    }
    clearTimeout(this.restTimer);
    this.restTimer = window.setTimeout(() => this.reportPicture(), REST);
  }

  onClickImage() {
    const { images } = this.model;
    const zoomable = images.getZoom();
    const thumbnails = images.getThumbnail();
    const isFirstTemporary = thumbnails[0]?.get('galleryIndex') === -1;
    if (zoomable.length < thumbnails.length && isFirstTemporary) thumbnails.shift();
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
    clearTimeout(this.restTimer);
  }

  private reportChoice(content_type: 'swipe' | 'zoom') {
    report('select_content', { content_type, item_id: this.model.get('code') });
  }
}
