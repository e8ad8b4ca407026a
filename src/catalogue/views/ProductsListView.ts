/*
 * Fits the general list view to products: it supplies the tiles, the grid's measures and the link
 * to the collection's paging. The base class decides when a tile or a further page is needed and
 * asks through the methods overridden here. The number of columns is set at construction and again
 * when the viewport changes.
 */
import {
  device,
  type ListItemViewOptions,
  ListView,
  type ListViewOptions,
  type Viewport,
} from '../../framework';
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

  private impressions: ProductImpressions;

  constructor(options: Partial<ProductsListViewOptions>) {
    // The caller's options come last and so win over these defaults. The distance of 760 equals
    // two rows of 380, so reconsider it when the height changes.
    super({
      itemClass: 'product-list-item',
      itemsPerRow: countItemsPerRow(device.getViewport()),
      itemHeight: 380,
      infinite: true,
      distance: 760,
      placeholders: 0, // a spare tile costs as much as a visible one, in the same frame
      ...options,
    });
    const { analyticsList, analyticsScreenName } = this.options;
    this.impressions = new ProductImpressions(analyticsList, analyticsScreenName);
  }

  getListItemViewAtIndexWithOptions(_index: number, options: ListItemViewOptions<SearchProduct>) {
    const { analyticsList, analyticsScreenName } = this.options;
    const { impressions } = this;
    // The names of the list come after the spread, so they replace any that the base class passes
    // along.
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
    // The arrow calls done without arguments, whatever loadMore hands to its callback.
    this.collection.loadMore(() => done());
  }

  onChangeViewport(viewport: Viewport) {
    this.setItemsPerRow(countItemsPerRow(viewport));
  }
}

/**
 * A smartphone has 2 columns whichever way it is held. Another device goes from 3 to 4 when it is
 * turned from portrait to landscape.
 */
function countItemsPerRow({ orientation }: Viewport) {
  if (device.isSmartphone()) return 2;
  return orientation === 'landscape' ? 4 : 3;
}
