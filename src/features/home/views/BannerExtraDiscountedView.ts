import { __, context } from '#framework';
import { openPage, toPlainText } from '#shell';
import { ProductsPage } from '../../catalogue';
import type { BaseProduct } from '../../catalogue/models/BaseProduct';
import { SearchProducts } from '../../catalogue/models/SearchProducts';
import type { BannerViewOptions } from './BannerView';
import { DiscoverBannerView } from './DiscoverBannerView';
import { addShareButton } from './shareButton';

interface BannerExtraDiscountedViewOptions extends BannerViewOptions {
  /** In place of "Più di metà prezzo", for a banner without a title of its own. */
  defaultTitle?: string;
}

/**
 * Some of the products that have become much cheaper, with a way to all of them. Without a collection
 * they are those of the whole shop.
 */
export class BannerExtraDiscountedView extends DiscoverBannerView {
  declare options: BannerExtraDiscountedViewOptions;
  declare collection: SearchProducts;
  protected pictureSize = 'cover' as const;

  constructor(options: BannerExtraDiscountedViewOptions) {
    super(options);
    this.collection ??= getExtraDiscountedProducts();
    this.shareButton = addShareButton(this, this.model.get('title'), []);
    this.listenTo(this.collection, 'reset sync', this.render);
  }

  addClass() {
    return 'products-banner discover-banner banner-extra-discounted';
  }

  onSwipeClick(product: BaseProduct) {
    this.openProduct(product);
  }

  onDiscoverClick() {
    this.openExtraDiscountedPage();
  }

  /** Shows the very same list: what the shopper narrows there changes the banner, too. */
  openExtraDiscountedPage() {
    const { collection, state } = this;
    const title = toPlainText(this.getTitle());
    openPage(place => new ProductsPage({ ...place, collection, title, saveSearch: false }), {
      state,
      animatePreviousView: false,
    });
  }

  protected getTitle() {
    return this.model.get('title') || this.options.defaultTitle || __('Più di metà prezzo');
  }

  protected listProducts() {
    return this.collection.first(this.layout.collectionSize);
  }

  protected isIntroductionOpen() {
    return true;
  }

  /** Nothing but a picture can introduce the products. */
  protected createIntroduction() {
    return this.model.get('backgroundImage') && super.createIntroduction();
  }
}

/** They are loaded beside the route that leads here. */
function getExtraDiscountedProducts() {
  context.collections.extraDiscountedProducts ??= new SearchProducts();
  return context.collections.extraDiscountedProducts;
}
