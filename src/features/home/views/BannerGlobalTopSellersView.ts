import { html } from 'lit-html';
import { __, context } from '#framework';
import type { BannerProduct } from '../../catalogue/models/BannerProducts';
import { PrudSysGlobalTopSellers } from '../../catalogue/models/PrudSysGlobalTopSellers';
import type { BannerSize } from '../models/BannerAttributes';
import type { BannerViewOptions } from './BannerView';
import { ProductsBannerView } from './ProductsBannerView';
import { productSlide } from './productSlide';
import './BannerGlobalTopSellersView.css';

/** What sells best. Without a collection it is that of the whole shop. */
export class BannerGlobalTopSellersView extends ProductsBannerView {
  declare collection: PrudSysGlobalTopSellers;

  constructor(options: BannerViewOptions) {
    super(options);
    this.collection ??= getTopSellers();
    this.debounce('onProductTap');
    this.listenTo(this.collection, 'sync error', this.render);
  }

  addClass() {
    return 'products-banner banner-global-top-sellers';
  }

  /** Keeps its room while the products are on their way, but not when there are none. */
  onRender() {
    super.onRender();
    const wasAsked = context.cache.get('prudsys:globaltopsellers') && !this.collection.fetching;
    this.el.hidden = Boolean(wasAsked) && this.collection.length === 0;
  }

  /** As many as the banner is wide and high, on phones too. */
  protected getSlides() {
    const [columns, rows] = (this.model.get('size') ?? ('1x1' satisfies BannerSize)).split('x');
    return { slidesPerView: Number(columns), slidesPerColumn: Number(rows) };
  }

  protected createContent() {
    const slides = this.collection.map(product =>
      productSlide({
        product,
        picture: this.addPicture(product.getProductImage()),
        onOpen: () => this.onProductTap(product),
      }),
    );
    return html`
      <h2 class=${this.model.get('flagDarkText') ? 'inverse-color' : ''}>${__('I più venduti')}</h2>
      <div class="swiper">
        <div class="swiper-wrapper">
          ${slides.map(slide => html`<div class="swiper-slide place">${slide}</div>`)}
        </div>
        <div class="swiper-pagination pagination-color"></div>
      </div>`;
  }

  onProductTap({ id }: BannerProduct) {
    this.openProduct(String(id));
  }
}

/** They are loaded beside the route that leads here. */
function getTopSellers() {
  context.collections.prudSysGlobalTopSellers ??= new PrudSysGlobalTopSellers();
  return context.collections.prudSysGlobalTopSellers;
}
