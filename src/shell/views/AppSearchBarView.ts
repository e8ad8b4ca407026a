import { type BaseView, device, OsBarView, type OsBarViewOptions, type Viewport } from '#framework';
import { screens } from '../screens';
import './AppSearchBarView.css';

export interface QuickSearchOptions {
  /** The space that the search opens over. */
  viewport: Viewport;
  categoryColor?: string;
  /** Always open, instead of an icon until it is tapped. */
  expanded?: boolean;
}

/**
 * The search field in a bar. Triggers "change:status" (status), "action:start-open",
 * "action:start-close" and "action:end-close".
 */
export interface QuickSearch extends BaseView {
  isActive(): boolean;
  show(): void;
  hide(): void;
}

export interface AppSearchBarViewOptions extends OsBarViewOptions, Partial<QuickSearchOptions> {
  hideSearch?: boolean;
}

/**
 * The top bar of most pages: the standard bar, with the quick search on its right. Agreed names.
 */
export class AppSearchBarView extends OsBarView {
  declare options: AppSearchBarViewOptions;

  private quickSearch?: QuickSearch;

  constructor(options: AppSearchBarViewOptions = {}) {
    super(options);
    this.setDefaultOptions({ viewport: device.getViewport() });
    const { viewport, categoryColor, expanded } = this.options;
    this.quickSearch = screens.createQuickSearch?.({
      viewport: viewport!,
      categoryColor,
      expanded,
    });
    if (!this.quickSearch) return;

    this.addSubView('quickSearch', this.quickSearch);
    this.listenTo(this.quickSearch, 'change:status', this.onChangeStatus);
    this.listenTo(this.quickSearch, 'action:start-open', this.onStartOpen);
    this.listenTo(this.quickSearch, 'action:start-close', this.onStartClose);
    this.listenTo(this.quickSearch, 'action:end-close', this.onEndClose);
  }

  isQuickSearchActive() {
    return this.quickSearch?.isActive() ?? false;
  }

  hideQuickSearch() {
    this.quickSearch?.hide();
    return this;
  }

  showQuickSearch() {
    this.quickSearch?.show();
    return this;
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    if (rendered || this.options.hideSearch || !this.quickSearch) return;
    this.right.append(this.quickSearch.el);
    this.quickSearch.render();
  }

  onChangeStatus(status: string) {
    this.trigger('quicksearch:change:status', status);
  }

  onStartClose() {
    this.trigger('quicksearch:start-close');
  }

  onEndClose() {
    this.left.style.zIndex = '';
    this.trigger('quicksearch:end-close');
  }

  /** The search opens over the back button. */
  onStartOpen() {
    this.left.style.zIndex = '0';
    this.trigger('quicksearch:start-open');
  }
}
