import { __, context, type PageView, pubsub, SearchFilterView } from '#framework';
import { report } from '#shell';
import { openProductList } from '../controllers/openProductList';
import { openScannedProduct } from '../controllers/openScannedProduct';
import type { QuickSearchView } from './QuickSearchView';
import { SearchPanels } from './SearchPanels';
import { SearchWithBarcodeView } from './SearchWithBarcodeView';
import { STATUS_DEFAULT, STATUS_RECENT_SEARCHES } from './searchStatus';
import './QuickSearchContent.css';

/** How long a new page needs to come in, in milliseconds. */
const PAGE_PUSH = 300;

/** What the quick search opens: the field, and the panels below it. */
export class QuickSearchContent {
  private field = new SearchFilterView({
    placeholder: __('Cerca prodotto, modello, brand'),
    cancelText: __('Annulla'),
    hideCancelOnBlur: false, // the panels stay, too
  });
  private scanButton: SearchWithBarcodeView;
  private panels: SearchPanels;
  private coveredPage?: PageView;
  private timer = 0;

  constructor(private view: QuickSearchView) {
    const { field } = this;
    const showPage = () => {
      if (view.options.expanded) field.cancel();
      else view.changeStatus(STATUS_DEFAULT); // the field stays open over the bar
    };
    this.scanButton = new SearchWithBarcodeView({ resetStatus: showPage });
    view.addSubView('searchFilter', field).addSubView('searchWithBarcode', this.scanButton);
    this.panels = new SearchPanels(view, {
      field,
      hitsPerPage: 5,
      onSearch: query => this.search(query),
    });
    field.setInert(!view.isActive());
    this.appendToView();
    this.show(view.status);

    view.listenTo(field, 'active', () => this.onSearchActive());
    view.listenTo(field, 'cancel', () => this.onSearchCancel());
    view.listenTo(this.scanButton, 'filter', code => this.searchBarcode(code));
    view.listenTo(this.panels.recentSearches, 'emptyClick', showPage);
    view.listenTo(this.panels.suggestions, 'emptyClick', showPage);
    if (view.state) view.listenTo(view.state, 'clearStack', () => field.cancel());
    view.listenTo(pubsub, 'keyboard:show', () => this.onKeyboardShow());
    view.listenTo(pubsub, 'keyboard:hide', () => this.onKeyboardHide());
  }

  isDrawn() {
    return this.field.rendered;
  }

  /** Opens the search. The keyboard comes if this happens within the tap itself. */
  focus() {
    this.field.setInert(false);
    // The browser would scroll the field into view, which is on its way there already.
    this.field.input.focus({ preventScroll: true });
  }

  /** Shows the panel of a status. */
  show(status: unknown) {
    this.panels.show(status);
    this.scanButton.el.hidden = status !== STATUS_RECENT_SEARCHES;
    this.coverPage(status !== STATUS_DEFAULT);
  }

  search(query: string) {
    const { view, field } = this;
    const page = view.state?.get('viewstack')?.getViewActive();
    if (page) report('search', { data: { label: query, action: page.constructor.name } });
    openProductList({ query }, { state: view.state, title: query });
    setTimeout(() => view.changeStatus(STATUS_DEFAULT), PAGE_PUSH);
    setTimeout(() => field.cancel(), 500);
  }

  async searchBarcode(code: string) {
    this.view.changeStatus(STATUS_DEFAULT);
    const product = await openScannedProduct(code, {
      state: this.view.state,
      analyticsScreenName: 'search',
      analyticsList: 'searchResult',
    });
    if (!product) return;
    report('select_content', { content_type: 'barcode_scanner', item_id: product.get('code') });
  }

  handleScanVisibile(isHidden: boolean) {
    this.scanButton.handleScanVisibile(isHidden);
  }

  destroy() {
    clearTimeout(this.timer);
    this.coverPage(false);
  }

  private appendToView() {
    const { panels, scanButton } = this;
    const area = document.createElement('div');
    area.className = 'panels';
    for (const view of [panels.recentSearches, panels.suggestions, scanButton]) {
      area.append(view.render().el);
    }
    this.view.el.append(this.field.render().el, area);
  }

  private onSearchActive() {
    const { view } = this;
    const { classList } = view.el;
    const isClosing = classList.contains('quick-search-before-deactivate');
    if (view.isActive() && !isClosing) return view.changeStatus(STATUS_RECENT_SEARCHES);

    classList.add('quick-search-active');
    classList.remove('quick-search-before-deactivate');
    view.trigger('action:start-open');
    this.after(2 * view.options.duration!, () => {
      // The first letters may have brought suggestions by now.
      if (view.status === STATUS_DEFAULT) view.changeStatus(STATUS_RECENT_SEARCHES);
      view.trigger('action:end-open');
    });
  }

  private onSearchCancel() {
    const { view, field } = this;
    const { expanded, duration } = view.options;
    field.input.value = '';
    field.render();
    view.changeStatus(STATUS_DEFAULT);
    if (expanded || !view.isActive()) return;

    view.el.classList.add('quick-search-before-deactivate');
    view.trigger('action:start-close');
    this.after(duration! / 3 + 2 * duration!, () => {
      view.el.classList.remove('quick-search-active', 'quick-search-before-deactivate');
      field.setInert(true);
      if (document.activeElement === document.body) view.el.querySelector('button')!.focus();
      view.trigger('action:end-close');
    });
  }

  /** The next step of opening or closing, in place of the one that was due. */
  private after(time: number, step: () => void) {
    clearTimeout(this.timer);
    this.timer = window.setTimeout(step, time);
  }

  /**
   * Keys and screen readers pass over the page that lies under the panels. The back key, and a tap on
   * what a tablet shows of the page beside them, lead back to it.
   */
  private coverPage(isCovered: boolean) {
    const viewstack = this.view.state?.get('viewstack');
    const topPage = viewstack?.getView() as PageView | undefined;
    const page = isCovered ? topPage : this.coveredPage;
    this.coveredPage = isCovered ? page : undefined;
    if (!viewstack || !page) return;
    if (isCovered) page.closeTop = () => this.leave();
    else delete page.closeTop;
    viewstack.el.onclick = isCovered ? () => this.leave() : null;
    // Below a newer page it is the stack that keeps them away.
    if (page === topPage) page.el.inert = isCovered;
  }

  private leave() {
    this.field.cancel();
    return true;
  }

  /** Keeps the scanner above the keyboard, which covers the tab bar too. */
  private onKeyboardShow() {
    const height = context.keyboard?.height;
    if (height) this.scanButton.el.style.bottom = `${height - 70}px`;
  }

  private onKeyboardHide() {
    this.scanButton.el.style.bottom = '';
  }
}
