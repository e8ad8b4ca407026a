import { __, pubsub } from '#framework';
import { createPageBar } from '#shell';
import { StoreChooserPage, type StoreChooserPageOptions } from '../../cart';
import type { Product } from '../../catalogue/models/Product';
import { getCategoryLook } from './getCategoryLook';

/** Where the product can be collected. Who has opened it looks for the stores near the shopper. */
export class ProductStoreDeliveryPage extends StoreChooserPage<Product> {
  declare model: Product;

  protected barColor = getCategoryLook(this.model).primaryColor;
  private resumeTimer = 0;

  constructor(options: StoreChooserPageOptions<Product>) {
    super(options);
    const bar = createPageBar(this, {
      layout: 'modal',
      addClass: 'product-delivery-store-navigation-bar',
      center: __('Disponibilità'),
    });
    this.addSubView('navigationBar', bar);
    this.listenTo(pubsub, 'resume', this.searchAgain);
  }

  addClass() {
    return 'product-store-delivery-page';
  }

  getAnimationPushDuration() {
    return 0;
  }

  getAnimationPopDuration() {
    return 0;
  }

  onDestroy() {
    super.onDestroy();
    clearTimeout(this.resumeTimer);
  }

  /** The shopper may come back from the settings, or from another place. */
  private searchAgain() {
    clearTimeout(this.resumeTimer);
    this.resumeTimer = window.setTimeout(() => this.onResume(), 200);
  }
}
