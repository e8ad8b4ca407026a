/*
 * Gives the product's accessories to the detail page as feature rows; title, class and content are
 * all that differs from ProductDetailPage.
 */
import { __ } from '#framework';
import { featureRows } from './featureRows';
import { ProductDetailPage, type ProductDetailPageOptions } from './ProductDetailPage';

/** What comes in the box. */
export class AccessoriesPage extends ProductDetailPage {
  constructor(options: ProductDetailPageOptions) {
    super(options, __('Accessori'));
  }

  addClass() {
    return 'accessories-page';
  }

  protected getContent() {
    return featureRows(this.model.getAccesories());
  }
}
