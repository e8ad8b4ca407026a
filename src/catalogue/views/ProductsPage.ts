/*
 * Puts together the screen for a list of products: a coloured bar with search, the message about
 * prices and the endless grid. The page, the message and the grid share one collection, which the
 * caller supplies. The page follows its "sync" and "error" events to keep the text for an empty
 * list right, and leaves the products themselves to the grid.
 */
import { __, type PageViewOptions, pubsub } from '../../framework';
import { createPageBar, PageViewWithAriaHiddenHandler, report } from '../../shell';
import type { SearchProducts } from '../models/SearchProducts';
import { PriceMessageView } from './PriceMessageView';
import { ProductsListView } from './ProductsListView';
import './categoryBar.css';

export interface ProductsPageOptions extends PageViewOptions {
  collection: SearchProducts;
  title: string;
  /** The code of the first-level category that colours the bar. */
  categoryColor?: string;
  /** The names of the list and of its screen for the trackers. */
  analyticsList?: string;
  analyticsScreenName?: string;
}

/** A list of products: a category, what a search has found, or a promotion. */
export class ProductsPage extends PageViewWithAriaHiddenHandler {
  declare options: ProductsPageOptions;

  private categoryColor: string;
  private list: ProductsListView;

  constructor(options: ProductsPageOptions) {
    super(options);
    const { state } = this;
    // The defaults live in these locals only and are not written back to the options. Code outside
    // the constructor has to use what is stored, as with categoryColor.
    const {
      collection,
      title,
      categoryColor = 'C0',
      analyticsList = 'productList',
      analyticsScreenName = 'productList',
    } = options;
    this.categoryColor = categoryColor;

    const bar = createPageBar(this, {
      hasSearch: true,
      addClass: 'category-bar',
      center: title,
      categoryColor,
    });
    const priceMessage = new PriceMessageView({ state, collection });
    // The price message is the list's header, so it has to exist before the list is built.
    this.list = new ProductsListView({
      state,
      collection,
      analyticsList,
      analyticsScreenName,
      headerView: priceMessage,
    });
    this.addSubView('navigationBar', bar);
    this.addSubView('priceMessage', priceMessage);
    this.addSubView('products', this.list);

    this.listenTo(collection, 'sync', this.onSync);
    this.listenTo(collection, 'error', this.onError);
    this.listenTo(pubsub, 'status:tap', this.onStatusTap);
    // Reported once for each page, not at every "sync". The collection must therefore know its
    // query before the page is made, or the search goes unreported.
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

  onBeforeActivate(isPush: boolean, animated: boolean) {
    super.onBeforeActivate(isPush, animated);
    // The colour is announced at each activation, not just at the first, because another page may
    // have set its own in the meantime.
    this.state?.trigger('navigationbar:color', this.categoryColor);
  }

  /**
   * Also puts the usual text back after an earlier failure, which had replaced it with the one
   * about the connection.
   */
  onSync() {
    const result = `${__('Non abbiamo trovato nessun prodotto per ')}"${this.options.title}"`;
    this.list.setEmptyText(`${result}. ${__("Prova con un'altra ricerca.")}`);
  }

  onError() {
    const text = 'Non siamo riusciti a caricare i prodotti. Controlla la connessione e riprova.';
    this.list.setEmptyText(__(text));
    // A failed request triggers "error" and no "sync", so the list is told by hand, after the new
    // text is in place.
    this.list.sync();
  }

  onStatusTap() {
    // The event goes to every page that is listening, and only the active one may scroll.
    if (this.isActive) this.list.scrollTop(true);
  }
}

function reportSearch(query: string) {
  // The query goes into the name as typed, without URL encoding: "tv lg" gives "searchResult?q=tv
  // lg".
  report('screenView', {
    screenType: 'searchResult',
    screenName: `searchResult?q=${query}`,
    query,
  });
}
