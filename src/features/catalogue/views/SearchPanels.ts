import { __, type BaseView, context, type SearchFilterView } from '#framework';
import type { RecentSearch } from '../models/RecentSearches';
import { type SearchSuggestion, SearchSuggestions } from '../models/SearchSuggestions';
import { RecentSearchesView } from './RecentSearchesView';
import { SearchSuggestionsListView } from './SearchSuggestionsListView';
import { STATUS_RECENT_SEARCHES, STATUS_SEARCH_SUGGESTIONS } from './searchStatus';
import './SearchPanels.css';

interface SearchPanelsOptions {
  field: SearchFilterView;
  /** How many suggestions there are at most. */
  hitsPerPage?: number;
  /** Gets the words to search for, in small letters. */
  onSearch(query: string): void;
}

/**
 * The two panels below a search field: what the shopper has searched for before, and what the typed
 * letters may become. The status of the view around them says which one is on show.
 */
export class SearchPanels {
  readonly recentSearches: RecentSearchesView;
  readonly suggestions: SearchSuggestionsListView;
  private collection = new SearchSuggestions();

  constructor(
    private host: BaseView,
    private options: SearchPanelsOptions,
  ) {
    const { recentSearchesCollection } = context.collections;
    this.recentSearches = new RecentSearchesView({ collection: recentSearchesCollection });
    this.suggestions = new SearchSuggestionsListView({
      collection: this.collection,
      emptyText: __('Nessun suggerimento'),
    });
    host.addSubView('recentSearches', this.recentSearches);
    host.addSubView('suggestions', this.suggestions);

    const { field } = options;
    host.listenTo(field, 'digit', text => this.suggest(text));
    host.listenTo(field, 'filter', text => this.submit(text));
    host.listenTo(this.suggestions, 'selectItem', (suggestion: SearchSuggestion) =>
      field.setFilter(String(suggestion).toLowerCase()),
    );
    host.listenTo(this.recentSearches, 'selectItem', (search: RecentSearch, action: string) => {
      if (action === 'remove') search.destroy();
      else field.setFilter(String(search));
    });
  }

  /** Shows the panel of a status, if it has one. */
  show(status: unknown) {
    this.recentSearches.el.hidden = status !== STATUS_RECENT_SEARCHES;
    this.suggestions.el.hidden = status !== STATUS_SEARCH_SUGGESTIONS;
    if (status === STATUS_RECENT_SEARCHES) this.recentSearches.refresh();
    if (status === STATUS_SEARCH_SUGGESTIONS) this.suggestions.refresh();
  }

  private suggest(query: string) {
    const { field, hitsPerPage } = this.options;
    if (!query) return this.host.changeStatus(STATUS_RECENT_SEARCHES);
    this.collection.fetch({
      reset: true,
      data: { query, hitsPerPage },
      // The shopper may have typed on, or left the field.
      isWanted: () => field.hasFocus() && field.getValue() === query,
      success: () => this.host.changeStatus(STATUS_SEARCH_SUGGESTIONS),
    });
  }

  private submit(text: string) {
    if (!text) return;
    const query = text.toLowerCase();
    context.collections.recentSearchesCollection.remember(query);
    this.options.onSearch(query);
  }
}
