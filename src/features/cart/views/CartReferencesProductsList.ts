/*
 * Sets up a horizontal list of products, draws each one with CartReferencesProductsListItemView
 * and opens the product's page when one is selected.
 */
import {
  type ListItemViewOptions,
  type ListSelection,
  ListView,
  type ListViewOptions,
} from '#framework';
import { openProductPage } from '../../catalogue';
import type { Product } from '../../catalogue/models/Product';
import { CartReferencesProductsListItemView } from './CartReferencesProductsListItemView';
import './CartReferencesProductsList.css';

/** A strip of products that go well with one in the cart. A tap opens them. */
export class CartReferencesProductsList extends ListView<Product> {
  constructor(options: Partial<ListViewOptions<Product>>) {
    // The caller's options come last and so override these defaults.
    super({
      orientation: 'horizontal',
      itemClass: 'cart-references-products-list-item',
      headerSize: 15,
      itemWidth: 304,
      placeholders: 0,
      ...options,
    });
  }

  addClass() {
    return 'cart-references-products-list';
  }

  getListItemViewAtIndexWithOptions(_index: number, options: ListItemViewOptions<Product>) {
    return new CartReferencesProductsListItemView(options);
  }

  onSelectItem({ view }: ListSelection<Product>, done: () => void) {
    openProductPage(view.model, { state: this.state });
    // done is held back for half a second after the page has been asked for, so the selection
    // stays pending meanwhile.
    setTimeout(done, 500);
  }
}
