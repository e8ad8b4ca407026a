import {
  device,
  type ListItemViewOptions,
  ListView,
  type ListViewOptions,
  type Viewport,
} from '#framework';
import type { SearchProduct } from '../models/SearchProduct';
import type { SearchProducts } from '../models/SearchProducts';
import { ProductImpressions } from './ProductImpressions';
import { ProductsListItemView } from './ProductsListItemView';

export interface ProductsListViewOptions extends ListViewOptions<SearchProduct> {
  collection: SearchProducts;
  /** The names of the list and of its screen for the trackers. */
  analyticsList: string;
  analyticsScreenName: string;
}

/** An endless grid of products. */
export class ProductsListView extends ListView<SearchProduct> {
  declare options: ProductsListViewOptions;
  declare collection: SearchProducts;

  private impressions = new ProductImpressions();

  constructor(options: Partial<ProductsListViewOptions>) {
    super({
      itemClass: 'product-list-item',
      itemsPerRow: countItemsPerRow(device.getViewport()),
      itemHeight: 380,
      infinite: true,
      distance: 760,
      placeholders: 0, // a spare tile costs as much as a visible one, in the same frame
      ...options,
    });
  }

  getListItemViewAtIndexWithOptions(_index: number, options: ListItemViewOptions<SearchProduct>) {
    const { analyticsList, analyticsScreenName } = this.options;
    const { impressions } = this;
    return new ProductsListItemView({
      ...options,
      analyticsList,
      analyticsScreenName,
      impressions,
    });
  }

  shouldLoadMore() {
    return this.collection.moreToLoad;
  }

  onLoadMore(done: () => void) {
    this.collection.loadMore(() => done());
  }

  onChangeViewport(viewport: Viewport) {
    this.setItemsPerRow(countItemsPerRow(viewport));
  }
}

function countItemsPerRow({ orientation, width }: Viewport) {
  // A phone that was started on its side counts as a tablet, also when it is turned upright.
  if (device.isSmartphone() || width < 600) return 2;
  return orientation === 'landscape' ? 4 : 3;
}
