import { html } from 'lit-html';
import { __, AppView, type BaseViewOptions } from '#framework';
import type { RecentSearches } from '../models/RecentSearches';
import { RecentSearchesListView } from './RecentSearchesListView';

/** The panel with the recent searches. Passes on what its list tells. */
export class RecentSearchesView extends AppView {
  private list: RecentSearchesListView;

  constructor(options: BaseViewOptions & { collection: RecentSearches }) {
    super(options);
    const { state } = this;
    this.list = new RecentSearchesListView({
      state,
      collection: options.collection,
      emptyText: __('Qui ritrovi quello che hai cercato'),
    });
    this.addSubView('recentSearches', this.list);
    this.listenTo(this.list, 'selectItem', (...selection) =>
      this.trigger('selectItem', ...selection),
    );
    this.listenTo(this.list, 'emptyClick', () => this.trigger('emptyClick'));
  }

  addClass() {
    return 'recent-searches search-panel';
  }

  onRender() {
    this.renderTemplate(html`<h2>${__('Ricerche recenti')}</h2>${this.list.render().el}`);
  }

  /** Measures the list, which can't be done while it is hidden. */
  refresh() {
    this.list.refresh();
  }
}
