import { html, render } from 'lit-html';
import {
  __,
  AppView,
  type BaseViewOptions,
  context,
  device,
  pubsub,
  requestNextAnimationFrame,
  type SearchFilterView,
  type Viewport,
} from '../../framework';
import {
  AccessibilityAriaLabelsValuesEnum,
  getCategoryLvl1FromColor,
  getColorFromCategoryId,
  loadCode,
  report,
} from '../../shell';
import type { QuickSearch, QuickSearchOptions } from '../../shell/views/AppSearchBarView';
import { openProductList } from '../controllers/openProductList';
import { openScannedProduct } from '../controllers/openScannedProduct';
import type { SearchPanels } from './SearchPanels';
import type { SearchWithBarcodeView } from './SearchWithBarcodeView';
import { STATUS_RECENT_SEARCHES, STATUS_SEARCH_SUGGESTIONS } from './searchStatus';
import './QuickSearchView.css';

export interface QuickSearchViewOptions
  extends BaseViewOptions,
    Partial<Omit<QuickSearchOptions, 'viewport'>> {
  viewport?: Partial<Viewport> | null;
  /** Of its way in or out, in milliseconds. */
  duration?: number;
}

const STATUS_DEFAULT = 'default';

/** How long a new screen has phone and connection for itself, in milliseconds. */
const HEAD_START = 1000;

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

  // These are there once `build` has run.
  private field?: SearchFilterView;
  private scanButton?: SearchWithBarcodeView;
  private panels?: SearchPanels;
  private coveredPage?: HTMLElement;
  private timer = 0;

  constructor(options: QuickSearchViewOptions = {}) {
    super(options);
    this.setDefaultOptions({ duration: 300, categoryColor: 'C0', expanded: false });
    this.options.viewport ??= { width: 280, height: 44 };
    this.status = STATUS_DEFAULT;
    this.setLook();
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
    const label = __(AccessibilityAriaLabelsValuesEnum.QUICK_SEARCH);
    const opener = html`
      <button class="opener" aria-label=${label} @click=${this.open}>
        <i class="icon-search"></i>
      </button>`;
    render(opener, this.el, { host: this });
    const delay = this.options.expanded ? 0 : HEAD_START;
    this.after(delay, () => this.build().catch(() => {})); // a tap tries again, and tells
  }

  onEnterStatus(_previous: unknown, status: unknown) {
    this.showPanel(status);
    this.trigger('change:status', status);
  }

  search(query: string) {
    const page = this.state?.get('viewstack')?.getViewActive();
    if (page) report('search', { data: { label: query, action: page.constructor.name } });
    openProductList({ query }, { state: this.state, title: query });
    setTimeout(() => this.changeStatus(STATUS_DEFAULT), PAGE_PUSH);
    setTimeout(() => this.field?.cancel(), 500);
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
    this.scanButton?.handleScanVisibile(isHidden);
  }

  onDestroy() {
    clearTimeout(this.timer);
    this.coverPage(false);
    super.onDestroy();
  }

  /** The keyboard comes only if the field takes the focus within the tap itself. */
  private async open() {
    if (!this.field) await loadCode(() => this.build());
    this.field?.setInert(false);
    // The browser would scroll the field into view, which is on its way there already.
    this.field?.input.focus({ preventScroll: true });
  }

  /** Adds the field, and what opens below it. No list waits for their code. */
  private async build() {
    const { SearchFilterView, SearchPanels, SearchWithBarcodeView } = await import('./searchParts');
    if (this.field || this.destroyed) return;
    const showPage = () => this.changeStatus(STATUS_DEFAULT);
    const field = new SearchFilterView({
      placeholder: __('Cerca prodotto, modello, brand'),
      cancelText: __('Annulla'),
    });
    const scanButton = new SearchWithBarcodeView({ resetStatus: showPage });
    const panels = new SearchPanels(this, {
      field,
      hitsPerPage: 5,
      onSearch: query => this.search(query),
    });
    this.addSubView('searchFilter', field).addSubView('searchWithBarcode', scanButton);
    this.listenTo(field, 'active', this.onSearchActive);
    this.listenTo(field, 'cancel', this.onSearchCancel);
    this.listenTo(scanButton, 'filter', this.searchBarcode);
    this.listenTo(panels.recentSearches, 'emptyClick', showPage);
    this.listenTo(pubsub, 'keyboard:show', this.onKeyboardShow);
    this.listenTo(pubsub, 'keyboard:hide', this.onKeyboardHide);
    Object.assign(this, { field, scanButton, panels });

    const area = document.createElement('div');
    area.className = 'panels';
    for (const view of [panels.recentSearches, panels.suggestions, scanButton]) {
      area.append(view.render().el);
    }
    this.el.append(field.render().el, area);
    field.setInert(!this.options.expanded);
    this.showPanel(this.status);
    await new Promise(requestNextAnimationFrame); // by then it can take the focus
  }

  private showPanel(status: unknown) {
    if (!this.panels) return;
    this.panels.show(status);
    this.scanButton!.el.hidden = status !== STATUS_RECENT_SEARCHES;
    this.coverPage(status !== STATUS_DEFAULT);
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
    const field = this.field!;
    field.input.value = '';
    field.render();
    this.changeStatus(STATUS_DEFAULT);
    if (expanded || !this.isActive()) return;

    this.el.classList.add('quick-search-before-deactivate');
    this.trigger('action:start-close');
    this.after(duration! / 3 + 2 * duration!, () => {
      this.el.classList.remove('quick-search-active', 'quick-search-before-deactivate');
      field.setInert(true);
      if (document.activeElement === document.body) this.el.querySelector('button')!.focus();
      this.trigger('action:end-close');
    });
  }

  /** The next step of opening or closing, in place of the one that was due. */
  private after(time: number, step: () => void) {
    clearTimeout(this.timer);
    this.timer = window.setTimeout(step, time);
  }

  /**
   * Keys and screen readers pass over the page that lies under the panels. Below a newer page it is
   * the stack that keeps them away.
   */
  private coverPage(isCovered: boolean) {
    const page = this.state?.get('viewstack')?.getView()?.el;
    if (page && (isCovered || page === this.coveredPage)) page.inert = isCovered;
    this.coveredPage = isCovered ? page : undefined;
  }

  /** Keeps the scanner above the keyboard, which covers the tab bar too. */
  private onKeyboardShow() {
    const height = context.keyboard?.height;
    if (height) this.scanButton!.el.style.bottom = `${height - 70}px`;
  }

  private onKeyboardHide() {
    this.scanButton!.el.style.bottom = '';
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
