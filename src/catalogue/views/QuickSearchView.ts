import { html, render } from 'lit-html';
import {
  __,
  AppView,
  type BaseViewOptions,
  context,
  device,
  pubsub,
  SearchFilterView,
  type Viewport,
} from '../../framework';
import {
  AccessibilityAriaLabelsValuesEnum,
  getCategoryLvl1FromColor,
  getColorFromCategoryId,
  report,
} from '../../shell';
import type { QuickSearch, QuickSearchOptions } from '../../shell/views/AppSearchBarView';
import { openProductList } from '../controllers/openProductList';
import { openScannedProduct } from '../controllers/openScannedProduct';
import { SearchPanels, STATUS_RECENT_SEARCHES, STATUS_SEARCH_SUGGESTIONS } from './SearchPanels';
import { SearchWithBarcodeView } from './SearchWithBarcodeView';
import './QuickSearchView.css';

export interface QuickSearchViewOptions
  extends BaseViewOptions,
    Partial<Omit<QuickSearchOptions, 'viewport'>> {
  viewport?: Partial<Viewport> | null;
  /** Of its way in or out, in milliseconds. */
  duration?: number;
}

const STATUS_DEFAULT = 'default';

/** How long a new page needs to come in, in milliseconds. */
const PAGE_PUSH = 300;

/**
 * The search field in a bar: a magnifier, until a tap slides it open over the bar. Triggers
 * "change:status" with its status, and "action:start-open", "action:end-open", "action:start-close"
 * and "action:end-close" on its way, which an expanded one never goes.
 */
export class QuickSearchView extends AppView implements QuickSearch {
  static readonly STATUS_DEFAULT = STATUS_DEFAULT;
  static readonly STATUS_DEFAULT_MINI = 'default_mini';
  static readonly STATUS_RECENT_SEARCHES = STATUS_RECENT_SEARCHES;
  static readonly STATUS_SEARCH_SUGGESTIONS = STATUS_SEARCH_SUGGESTIONS;

  declare options: QuickSearchViewOptions;

  private opener = document.createElement('button');
  private field: SearchFilterView;
  private scanButton: SearchWithBarcodeView;
  private panels: SearchPanels;
  private timer = 0;

  constructor(options: QuickSearchViewOptions = {}) {
    super(options);
    this.setDefaultOptions({ duration: 300, categoryColor: 'C0', expanded: false });
    this.options.viewport ??= { width: 280, height: 44 };
    this.status = STATUS_DEFAULT;
    this.setLook();

    this.opener.className = 'opener';
    this.opener.ariaLabel = __(AccessibilityAriaLabelsValuesEnum.QUICK_SEARCH);
    this.field = new SearchFilterView({
      placeholder: __('Cerca prodotto, modello, brand'),
      cancelText: __('Annulla'),
    });
    this.field.setInert(!this.options.expanded);
    this.scanButton = new SearchWithBarcodeView({
      resetStatus: () => this.changeStatus(STATUS_DEFAULT),
    });
    this.addSubView('searchFilter', this.field);
    this.addSubView('searchWithBarcode', this.scanButton);
    this.panels = new SearchPanels(this, {
      field: this.field,
      hitsPerPage: 5,
      onSearch: query => this.search(query),
    });

    this.addEvents({ 'click .opener': 'onOpenerClick' });
    this.listenTo(this.field, 'active', this.onSearchActive);
    this.listenTo(this.field, 'cancel', this.onSearchCancel);
    this.listenTo(this.scanButton, 'filter', this.searchBarcode);
    this.listenTo(this.panels.recentSearches, 'emptyClick', () =>
      this.changeStatus(STATUS_DEFAULT),
    );
    this.listenTo(pubsub, 'keyboard:show', this.onKeyboardShow);
    this.listenTo(pubsub, 'keyboard:hide', this.onKeyboardHide);
    this.listenTo(device, 'changeViewport', this.setWidth);
  }

  addClass() {
    return 'quick-search';
  }

  isActive() {
    return this.options.expanded! || this.el.classList.contains('quick-search-active');
  }

  show() {
    requestAnimationFrame(() => Object.assign(this.el.style, { opacity: 1, display: 'block' }));
  }

  hide() {
    requestAnimationFrame(() => Object.assign(this.el.style, { opacity: 0, display: 'none' }));
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    const { opener, field, panels, scanButton } = this;
    const views = [panels.recentSearches, panels.suggestions, scanButton];
    const search = html`
      ${opener}${field.render().el}
      <div class="panels">${views.map(view => view.render().el)}</div>`;
    render(search, this.el);
    this.onEnterStatus(undefined, this.status);
  }

  onEnterStatus(previous: unknown, status: unknown) {
    this.panels.show(status);
    this.scanButton.el.hidden = status !== STATUS_RECENT_SEARCHES;
    this.setPageInert(status !== STATUS_DEFAULT);
    if (previous) this.trigger('change:status', status);
  }

  search(query: string) {
    const page = this.state?.get('viewstack')?.getViewActive();
    if (page) report('search', { data: { label: query, action: page.constructor.name } });
    openProductList({ query }, { state: this.state, title: query });
    setTimeout(() => this.changeStatus(STATUS_DEFAULT), PAGE_PUSH);
    setTimeout(() => this.field.cancel(), 500);
  }

  async searchBarcode(code: string) {
    this.changeStatus(STATUS_DEFAULT);
    const product = await openScannedProduct(code, {
      state: this.state,
      analyticsScreenName: 'search',
      analyticsList: 'searchResult',
    });
    if (!product) return;
    report('select_content', { content_type: 'barcode_scanner', item_id: product.get('code') });
  }

  handleScanVisibile(isHidden: boolean) {
    this.scanButton.handleScanVisibile(isHidden);
  }

  onDestroy() {
    clearTimeout(this.timer);
    this.setPageInert(false);
    super.onDestroy();
  }

  onOpenerClick() {
    this.field.setInert(false);
    // The browser would scroll the field into view, which is on its way there already.
    this.field.input.focus({ preventScroll: true });
  }

  private onSearchActive() {
    const { classList } = this.el;
    const isClosing = classList.contains('quick-search-before-deactivate');
    if (this.isActive() && !isClosing) return this.changeStatus(STATUS_RECENT_SEARCHES);

    classList.add('quick-search-active');
    classList.remove('quick-search-before-deactivate');
    this.trigger('action:start-open');
    this.after(2 * this.options.duration!, () => {
      // The first letters may have brought suggestions by now.
      if (this.status === STATUS_DEFAULT) this.changeStatus(STATUS_RECENT_SEARCHES);
      this.trigger('action:end-open');
    });
  }

  private onSearchCancel() {
    const { expanded, duration } = this.options;
    this.field.input.value = '';
    this.field.render();
    this.changeStatus(STATUS_DEFAULT);
    if (expanded || !this.isActive()) return;

    this.el.classList.add('quick-search-before-deactivate');
    this.trigger('action:start-close');
    this.after(duration! / 3 + 2 * duration!, () => {
      this.el.classList.remove('quick-search-active', 'quick-search-before-deactivate');
      this.field.setInert(true);
      if (document.activeElement === document.body) this.opener.focus({ preventScroll: true });
      this.trigger('action:end-close');
    });
  }

  /** The next step of opening or closing, in place of the one that was due. */
  private after(time: number, step: () => void) {
    clearTimeout(this.timer);
    this.timer = window.setTimeout(step, time);
  }

  /** The panels cover the page: keys and screen readers pass over it. */
  private setPageInert(isInert: boolean) {
    const viewstack = this.state?.get('viewstack');
    if (viewstack) viewstack.el.inert = isInert;
  }

  /** Keeps the scanner above the keyboard, which covers the tab bar too. */
  private onKeyboardShow() {
    const height = context.keyboard?.height;
    if (height) this.scanButton.el.style.bottom = `${height - 70}px`;
  }

  private onKeyboardHide() {
    this.scanButton.el.style.bottom = '';
  }

  private setLook() {
    const { categoryColor, expanded, duration } = this.options;
    const isColor = categoryColor!.startsWith('#');
    const code = isColor ? getCategoryLvl1FromColor(categoryColor!) : categoryColor;
    if (code) this.el.classList.add(code.toLowerCase());
    this.el.classList.toggle('quick-search-expanded', expanded);
    this.el.style.setProperty('--category-color', getColorFromCategoryId(code ?? 'C0')!);
    this.el.style.setProperty('--duration', `${duration}ms`);
    this.setWidth();
  }

  /** Turned on its side, the device offers its height as width. */
  private setWidth() {
    const { width, height, orientation } = this.options.viewport!;
    const isTurned = orientation && orientation !== device.getViewport().orientation;
    this.el.style.setProperty('--width', `${isTurned ? height : width}px`);
  }
}
