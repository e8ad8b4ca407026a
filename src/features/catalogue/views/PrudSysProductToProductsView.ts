import type { State } from '#framework';
import type { PrudSysProductToProducts } from '../models/PrudSysProductToProducts';
import { ProductsListView, type ProductsListViewOptions } from './ProductsListView';
import './PrudSysProductToProductsView.css';

interface PrudSysProductToProductsViewOptions {
  collection: PrudSysProductToProducts;
  state?: State;
}

/** A strip of recommended products. */
export class PrudSysProductToProductsView extends ProductsListView {
  constructor({ collection, state }: PrudSysProductToProductsViewOptions) {
    super({
      // They have the operations of what a search has found.
      collection: collection as unknown as ProductsListViewOptions['collection'],
      state,
      orientation: 'horizontal',
      itemWidth: 180,
      itemsPerRow: 1,
      infinite: false,
      analyticsList: 'recommended',
      analyticsScreenName: 'productDetail',
    });
  }

  addClass() {
    return 'prudsys-product-to-products';
  }

  /** It is one row, however the device is held. */
  onChangeViewport() {}
}
