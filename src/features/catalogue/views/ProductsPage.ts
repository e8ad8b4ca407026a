import { html } from 'lit-html';
import { AppView, type PageViewOptions, pubsub } from '#framework';
import {
  AccessibilityAriaLabelsValuesEnum,
  createPageBar,
  PageViewWithAriaHiddenHandler,
  report,
} from '#shell';
import { openFilters } from '../controllers/narrowProducts';
import type { RecentSearch } from '../models/RecentSearches';
import type { SavedSearch } from '../models/SavedSearches';
import type { SearchProducts } from '../models/SearchProducts';
import { NoProductsView } from './NoProductsView';
import { PriceMessageView } from './PriceMessageView';
import { ProductsListView } from './ProductsListView';
import { SuggestedFiltersView } from './SuggestedFiltersView';
import './categoryBar.css';

export interface ProductsPageOptions extends PageViewOptions {
  collection: SearchProducts;
  title: string;
  /** The code of the first-level category that colours the bar. */
  categoryColor?: string;
  /** The names of the list and of its screen for the trackers. */
  analyticsList?: string;
  analyticsScreenName?: string;
  /** Callers may tell of a saved or recent search: no list offers to save its own. */
  saveSearch?: boolean;
  savedSearch?: SavedSearch;
  recentSearch?: RecentSearch;
}

/** A list of products: a category, what a search has found, or a promotion. */
export class ProductsPage extends PageViewWithAriaHiddenHandler {
  declare options: ProductsPageOptions;

  private categoryColor = this.options.categoryColor ?? 'C0';
  protected barColor = this.categoryColor;
  private list: ProductsListView;

  constructor(options: ProductsPageOptions) {
    super(options);
    const { state, categoryColor } = this;
    const {
      collection,
      title,
      analyticsList = 'productList',
      analyticsScreenName = 'productList',
    } = options;

    const bar = createPageBar(this, {
      hasSearch: true,
      addClass: 'category-bar',
      center: title,
      right: html`
        <button
          class="tool-button js-filters"
          aria-label=${AccessibilityAriaLabelsValuesEnum.FILTERS_MODAL}
          @click=${() => this.onFiltersClick()}
        ><i class="icon-filter"></i></button>`,
      categoryColor,
    });
    const suggestedFilters = new SuggestedFiltersView({ state, collection, categoryColor });
    const priceMessage = new PriceMessageView({ state, collection });
    const noProducts = new NoProductsView({ collection, title });
    const header = new AppView();
    header.el.append(suggestedFilters.render().el, priceMessage.render().el);
    this.list = new ProductsListView({
      state,
      collection,
      analyticsList,
      analyticsScreenName,
      headerView: header,
      emptyView: noProducts,
    });
    this.addSubView('navigationBar', bar);
    this.addSubView('suggestedFilters', suggestedFilters);
    this.addSubView('priceMessage', priceMessage);
    this.addSubView('noProducts', noProducts);
    this.addSubView('products', this.list);

    this.listenTo(pubsub, 'status:tap', this.onStatusTap);
    this.debounce('onFiltersClick');
    if (collection.lastQuery) reportSearch(collection.lastQuery);
  }

  addClass() {
    return 'products-page';
  }

  get listName() {
    return this.options.collection.lastQuery ? 'productsSearch' : 'productList';
  }

  /** The products don't wait until the page stands: it moves by itself, whatever is built on it. */
  onPush() {
    this.el.append(this.list.render().el);
  }

  onFiltersClick() {
    const { categoryColor } = this;
    openFilters({ collection: this.options.collection, categoryColor });
  }

  onStatusTap() {
    if (this.isActive) this.list.scrollTop(true);
  }
}

function reportSearch(query: string) {
  report('screenView', {
    screenType: 'searchResult',
    screenName: `searchResult?q=${query}`,
    query,
  });
}
