/*
 * Lists the products found by a search, each with its wishlist, cart, compare, share and stock
 * notice buttons. Typing fetches products, and the collection's sync event renders the page again.
 * Button views are kept in a map across renders, so a row that stays on screen keeps its buttons
 * and their state.
 */
import { html, render } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import {
  ButtonCartView,
  ButtonNotifyStockView,
  ButtonShareView,
  ButtonWishlistView,
  NvtCompareButtonView,
} from '../buttons';
import { Product } from '../catalogue/models/Product';
import type { SearchProduct } from '../catalogue/models/SearchProduct';
import { SearchProducts } from '../catalogue/models/SearchProducts';
import { type BaseView, PageView, type PageViewOptions, SearchFilterView } from '../framework';
import { createPageBar, openPage } from '../shell';
import type { ScreenExample } from './Example';
import './ProductButtonsExample.css';

/** Any product, with the buttons that its own page will have. */
class ProductButtonsPage extends PageView {
  private search = new SearchFilterView({ placeholder: 'Cerca un prodotto', cancelText: '' });
  private products = new SearchProducts([], { pageSize: 12 });
  private buttons = new Map<string, BaseView>();

  constructor(options: PageViewOptions) {
    super(options);
    this.addSubView('navigationBar', createPageBar(this, { center: 'ProductButtons' }));
    this.addSubView('search', this.search);
    // Backbone reads the space as a separator, so this listens for two events, filter and digit.
    // With reset, the new results replace the old ones.
    this.listenTo(this.search, 'filter digit', (query: string) => {
      this.products.fetch({ data: { query }, reset: true });
    });
    // Registered before the first fetch below, so its answer renders the list.
    this.listenTo(this.products, 'sync', this.render);
    this.products.fetch({ reset: true });
  }

  addClass() {
    return 'product-buttons-example overflow-scroll';
  }

  onRender(rendered: boolean) {
    const rows = html`
      ${this.search.el}
      <ul>
        ${repeat(
          this.products.models,
          product => product.id,
          product => html`
            <li>
              ${product.get('title')}
              ${this.getButton(`heart-${product.id}`, () => new ButtonWishlistView({ model: product }))}
              ${this.getButton(`cart-${product.id}`, () => createCartButton(product))}
              ${this.getButton(`compare-${product.id}`, () => new NvtCompareButtonView({ model: product }))}
              ${this.getButton(`share-${product.id}`, () => new ButtonShareView(new Product(product.toJSON() as object).toShare()))}
              ${this.getButton(`notify-${product.id}`, () => new ButtonNotifyStockView({ model: new Product(product.toJSON() as object) }))}
            </li>`,
        )}
      </ul>`;
    // lit-html updates the same element in place, and the rows are keyed by product id, so a
    // product that moves takes its row along.
    render(rows, this.el);
    // The search field is rendered once. Its element then stays in the template, so later results
    // don't rebuild it while someone is typing.
    if (!rendered) this.search.render();
  }

  /**
   * Creates and renders a button the first time its name is asked for and returns the same element
   * afterwards. The name joins kind and product id, such as heart-42 and cart-42, to keep a
   * product's buttons apart. Creation is passed as a function, so the Product copies for sharing
   * and stock notices are built only when needed. Entries aren't removed, so a product found again
   * gets its earlier buttons back.
   */
  private getButton(name: string, create: () => BaseView) {
    const button = this.buttons.get(name) ?? create().render();
    this.buttons.set(name, button);
    return button.el;
  }
}

function createCartButton(model: SearchProduct) {
  return new ButtonCartView({ model, type: 'big', label: 'Aggiungi' });
}

export const productButtonsExample: ScreenExample = {
  title: 'ProductButtons',
  open: () => openPage(place => new ProductButtonsPage(place)),
};
