import { html } from 'lit-html';
import {
  __,
  AppView,
  type BaseViewOptions,
  device,
  requestNextAnimationFrame,
  type Viewport,
} from '#framework';
import {
  AccessibilityAriaLabelsValuesEnum,
  getCategoryLvl1FromColor,
  getColorFromCategoryId,
  loadCode,
  whenStill,
} from '#shell';
import type { QuickSearch, QuickSearchOptions } from '../../../shell/views/AppSearchBarView';
import type { QuickSearchContent } from './QuickSearchContent';
import { STATUS_DEFAULT, STATUS_RECENT_SEARCHES, STATUS_SEARCH_SUGGESTIONS } from './searchStatus';
import './QuickSearchView.css';

export interface QuickSearchViewOptions
  extends BaseViewOptions,
    Partial<Omit<QuickSearchOptions, 'viewport'>> {
  viewport?: Partial<Viewport> | null;
  /** Of its way in or out, in milliseconds. */
  duration?: number;
}

/** How long a new screen has phone and connection for itself, in milliseconds. */
const HEAD_START = 1000;

/**
 * The search field in a bar: a magnifier, until a tap slides it open over the bar. Triggers
 * "change:status" with its status, and "action:start-open", "action:end-open", "action:start-close"
 * and "action:end-close" on its way, which an expanded one never goes. Agreed names.
 */
export class QuickSearchView extends AppView implements QuickSearch {
  static readonly STATUS_DEFAULT = STATUS_DEFAULT;
  static readonly STATUS_DEFAULT_MINI = 'default_mini';
  static readonly STATUS_RECENT_SEARCHES = STATUS_RECENT_SEARCHES;
  static readonly STATUS_SEARCH_SUGGESTIONS = STATUS_SEARCH_SUGGESTIONS;

  declare options: QuickSearchViewOptions;

  /** Comes when the screen stands: no list waits for its code. */
  private content?: QuickSearchContent;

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
      <button class="opener" aria-label=${label} @click=${() => this.open()}>
        <i class="icon-search"></i>
      </button>`;
    this.renderTemplate(opener);
    this.prepare();
  }

  onEnterStatus(_previous: unknown, status: unknown) {
    this.content?.show(status);
    this.trigger('change:status', status);
  }

  onDestroy() {
    this.content?.destroy();
    super.onDestroy();
  }

  search(query: string) {
    this.content?.search(query);
  }

  searchBarcode(code: string) {
    this.content?.searchBarcode(code);
  }

  handleScanVisibile(isHidden: boolean) {
    this.content?.handleScanVisibile(isHidden);
  }

  private async open() {
    if (!this.content?.isDrawn()) await loadCode(() => this.loadContent());
    this.content?.focus();
  }

  private async prepare() {
    if (!this.options.expanded) await whenStill(HEAD_START);
    await this.loadContent().catch(() => {}); // a tap tries again, and tells
  }

  private async loadContent() {
    const { QuickSearchContent } = await import('./QuickSearchContent');
    if (this.destroyed) return;
    this.content ??= new QuickSearchContent(this);
    await new Promise(requestNextAnimationFrame); // by then the field can take the focus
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
