/*
 * Fills a discover banner with the products of one canvas code. renew asks the server for them and
 * draws the banner when they arrive, and the parent class obtains title, products and layout
 * choices through the protected methods here.
 */
import { toPlainText } from '#shell';
import { openCanvasPage, openProductPage } from '../../catalogue';
import type { BaseProduct } from '../../catalogue/models/BaseProduct';
import { SearchProducts } from '../../catalogue/models/SearchProducts';
import type { BannerViewOptions } from './BannerView';
import { DiscoverBannerView } from './DiscoverBannerView';
import { addShareButton } from './shareButton';

/** Some products of a promotion, with a way to all of them. */
export class BannerPromotionView extends DiscoverBannerView {
  /**
   * `declare` adds the type alone. The instance is assigned in the constructor, after super, and
   * must exist before renew fetches into it.
   */
  declare collection: SearchProducts;
  protected pictureSize = 'auto' as const;

  constructor(options: BannerViewOptions) {
    super(options);
    this.collection = new SearchProducts();
    this.shareButton = addShareButton(this);
    this.renew();
  }

  renew() {
    const code = this.model.get('canvasCode');
    // Without a code there is no request, and so no rendering from here either.
    if (!code) return;
    this.collection.fetch({
      data: {
        query: '',
        pageSize: this.layout.collectionSize,
        fixedFilters: { 'canvas.code': [code] },
      },
      success: () => this.render(),
    });
  }

  addClass() {
    return 'products-banner discover-banner banner-promotion';
  }

  onSwipeClick(product: BaseProduct) {
    openProductPage(product);
  }

  onDiscoverClick() {
    const { canvasCode, title } = this.model.attributes;
    // A title that comes out empty as plain text is passed on as undefined.
    if (canvasCode) openCanvasPage(canvasCode, toPlainText(title) || undefined);
  }

  protected getTitle() {
    return this.model.get('title');
  }

  protected listProducts() {
    return this.collection.models;
  }

  protected isIntroductionOpen() {
    // The introduction needs both a canvas code and one of these three sizes.
    return this.model.has('canvasCode') && ['1x1', '2x2', '3x1'].includes(this.size);
  }
}
