/*
 * Hands the whole of `topAttributes` to `featureRows`, uncut, as the content of a detail page that
 * renders again when the model changes.
 */
import { __ } from '#framework';
import { featureRows } from './featureRows';
import { ProductDetailPage, type ProductDetailPageOptions } from './ProductDetailPage';

/** The facts that matter most. */
export class FeaturesPage extends ProductDetailPage {
  constructor(options: ProductDetailPageOptions) {
    super(options, __('Caratteristiche'));
  }

  addClass() {
    return 'features-page';
  }

  protected getContent() {
    return featureRows(this.model.get('topAttributes'));
  }
}
