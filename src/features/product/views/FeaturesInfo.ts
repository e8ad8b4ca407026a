import type { Feature } from '../../catalogue/models/ProductAttributes';
import { featureRows } from './featureRows';
import { ProductSectionView } from './ProductSectionView';
import './FeaturesInfo.css';

/** More would push the price out of sight. */
const MOST_FEATURES = 8;

/** The facts about a product that matter most, on a tablet. */
export class FeaturesInfo extends ProductSectionView {
  addClass() {
    return 'features-info-view';
  }

  onRender() {
    this.refreshItems(this.model.get('topAttributes'));
  }

  refreshItems(features: Feature[] = []) {
    this.el.hidden = features.length === 0;
    this.renderTemplate(featureRows(features.slice(0, MOST_FEATURES)));
  }
}
