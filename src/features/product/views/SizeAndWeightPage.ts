/*
 * Lists the product's measurements as rows; when the model has none, featureRows falls back to an
 * empty list.
 */
import { __ } from '#framework';
import { featureRows } from './featureRows';
import { ProductDetailPage, type ProductDetailPageOptions } from './ProductDetailPage';

/** How much room the product takes. */
export class SizeAndWeightPage extends ProductDetailPage {
  constructor(options: ProductDetailPageOptions) {
    super(options, __('Dimensioni e peso'));
  }

  addClass() {
    return 'size-and-weight-page';
  }

  protected getContent() {
    return featureRows(this.model.getSizeAndWeight());
  }
}
