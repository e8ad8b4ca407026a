import { AppView, type BaseViewOptions } from '#framework';
import type { Product } from '../../catalogue/models/Product';

export interface ProductSectionOptions extends BaseViewOptions<Product> {
  model: Product;
}

/**
 * A part of the product's page. It refreshes in place whenever the product changes. Triggers "detail"
 * with the key of the detail page that the shopper wants to see.
 */
export class ProductSectionView extends AppView<Product> {
  declare model: Product;

  constructor(options: ProductSectionOptions) {
    super(options);
    this.listenTo(this.model, 'change', this.render);
  }
}
