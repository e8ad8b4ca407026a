/*
 * Brings the search field, the scan button, the categories and the two search panels together, and
 * lets the status of the page decide which of them is on show. The field, the button, the panels
 * and the app's state ask for another status, and onEnterStatus turns it into hidden flags and
 * into calls on the field. Words to search for come from the panels and open a product list, while
 * a scanned code puts the categories back before its product opens. The sub views are made once
 * and stay in the page, so a change of status hides or shows them and builds nothing anew.
 */
import { html } from 'lit-html';
import { __, context, env, type PageViewOptions, pubsub } from '#framework';
import { PageViewWithAriaHiddenHandler, report } from '#shell';
import { openProductList } from '../controllers/openProductList';
import { openScannedProduct } from '../controllers/openScannedProduct';
import { CategoriesView } from './CategoriesView';
import { SearchBarView } from './SearchBarView';
import { SearchPanels } from './SearchPanels';
import { SearchWithBarcodeView } from './SearchWithBarcodeView';
import { STATUS_RECENT_SEARCHES, STATUS_SEARCH_SUGGESTIONS } from './searchStatus';
import './SearchPage.css';

const STATUS_CATEGORIES = 'categories';

/** The first page of the search tab: the categories, and the panels of the search field in its bar. */
export class SearchPage extends PageViewWithAriaHiddenHandler {
  // Agreed names:
  static readonly STATUS_CATEGORIES = STATUS_CATEGORIES;
  static readonly STATUS_RECENT_SEARCHES = STATUS_RECENT_SEARCHES;
  static readonly STATUS_SEARCH_SUGGESTIONS = STATUS_SEARCH_SUGGESTIONS;

  protected barColor = env.CATEGORIES_COLORS.BASE;
  private searchBar: SearchBarView;
  private scanButton: SearchWithBarcodeView;
  private categories: CategoriesView;
  private panels: SearchPanels;

  constructor(options: PageViewOptions) {
    super(options);
    const { state } = this;
    this.status = STATUS_CATEGORIES;
    this.searchBar = new SearchBarView({
      state,
      placeholder: __('Cerca prodotto, modello, brand'),
    });
    this.scanButton = new SearchWithBarcodeView({
      state,
      // The scan button calls this from a timeout after a tap, so the arrow is needed to keep the
      // page as "this".
      resetStatus: () => this.showCategories(),
    });
    this.categories = new CategoriesView({ state });
    this.addSubView('navigationBar', this.searchBar);
    this.addSubView('searchWithBarcode', this.scanButton);
    this.addSubView('categories', this.categories);
    // The panels add their two views to this page and change its status themselves. They need the
    // field of the search bar, so the bar has to exist before them.
    this.panels = new SearchPanels(this, {
      field: this.searchBar.search,
      onSearch: query => this.search(query),
    });

    this.listenTo(this.searchBar, 'active', () => this.changeStatus(STATUS_RECENT_SEARCHES));
    this.listenTo(this.searchBar, 'cancel', this.showCategories);
    this.listenTo(this.scanButton, 'filter', this.searchBarcode);
    this.listenTo(state, 'clearStack', this.showCategories);
    this.listenTo(pubsub, 'keyboard:show', this.onKeyboardShow);
    this.listenTo(pubsub, 'keyboard:hide', this.onKeyboardHide);
  }

  url() {
    return 'search';
  }

  addClass() {
    return 'search';
  }

  get listName() {
    return 'search';
  }

  /** The tab came to the front with this page on top. */
  onNavigate() {
    report('screenView', { screenType: 'search', screenName: 'search' });
    report('select_content', { content_type: 'footer', item_id: 'cerca' });
  }

  onRender(rendered: boolean) {
    // The template is written at the first rendering only. A later one leaves the sub views and
    // their hidden flags as they are.
    if (rendered) return;
    const { categories, scanButton, panels } = this;
    const views = [categories, panels.recentSearches, panels.suggestions, scanButton];
    this.renderTemplate(html`${views.map(view => view.render().el)}`);
    // With the first status, "categories", neither panel matches, so this hides both of them.
    panels.show(this.status);
  }

  /** Links know other statuses too, which have no panel: the present one stays. */
  onEnterStatus(_previous: unknown, status: unknown) {
    const { searchBar, categories, panels } = this;
    if (!isPanel(status)) return;
    // closeTop reads this flag to learn whether a search is going on, so it must follow the
    // status.
    categories.el.hidden = status !== STATUS_CATEGORIES;
    panels.show(status);
    if (status === STATUS_CATEGORIES) searchBar.cancel();
    if (status === STATUS_RECENT_SEARCHES) searchBar.setFocus();
  }

  /**
   * Tells the caller whether there was something to close. With the recent searches on show the
   * first call brings the categories back and gives true, and a second call gives false. The flag
   * is read before the change, because showing the categories clears it.
   */
  closeTop() {
    const isSearching = Boolean(this.categories.el.hidden);
    if (isSearching) this.showCategories();
    return isSearching;
  }

  search(query: string) {
    openProductList(
      { query },
      {
        state: this.state,
        title: query,
        analyticsScreenName: 'search',
        analyticsList: 'searchResult',
      },
    );
  }

  searchBarcode(code: string) {
    // The page goes back to its beginning first, so the categories are what lies below the
    // product.
    this.showCategories();
    openScannedProduct(code, {
      state: this.state,
      analyticsScreenName: 'search',
      analyticsList: 'barcode',
    });
  }

  /** Agreed name. */
  handleScanVisibile(isHidden: boolean) {
    this.scanButton.handleScanVisibile(isHidden);
  }

  private showCategories() {
    this.changeStatus(STATUS_CATEGORIES);
  }

  /** Keeps the scanner in reach. */
  private onKeyboardShow() {
    const height = context.keyboard?.height;
    // A height of 300 lifts the button by "300px". Without a height, or with 0, it stays where it
    // is.
    if (height) this.scanButton.el.style.bottom = `${height}px`;
  }

  private onKeyboardHide() {
    // An empty value removes the inline style, and the stylesheet places the button again.
    this.scanButton.el.style.bottom = '';
  }
}

/**
 * The cast only satisfies the type of includes. A value that is no string, such as undefined,
 * matches none of the three and gives false.
 */
function isPanel(status: unknown) {
  return [STATUS_CATEGORIES, STATUS_RECENT_SEARCHES, STATUS_SEARCH_SUGGESTIONS].includes(
    status as string,
  );
}
