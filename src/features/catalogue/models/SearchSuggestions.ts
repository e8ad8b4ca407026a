import { AppCollection, AppModel, calledOff, context, env, type FetchOptions } from '#framework';

interface SuggestionAttributes {
  query: string;
  /** The query as markup, with `em` around what has been typed. */
  highlight: string;
}

interface SuggestionOptions extends FetchOptions {
  data: { query: string; hitsPerPage?: number };
  /** Whether the answer still matters when it comes. Otherwise it changes nothing. */
  isWanted?(): boolean;
}

interface SyncOptions extends SuggestionOptions {
  success(suggestions: object[]): void;
  error(failure: unknown): void;
}

/** What the letters that the shopper has typed may become. */
export class SearchSuggestion extends AppModel<SuggestionAttributes> {
  preinitialize() {
    this.idAttribute = 'query';
  }

  toString() {
    return this.get('query');
  }
}

export class SearchSuggestions extends AppCollection<SearchSuggestion> {
  preinitialize() {
    this.model = SearchSuggestion;
  }

  fetch(options: SuggestionOptions) {
    return super.fetch(options);
  }

  sync(_method: string, _collection: object, options: SyncOptions) {
    const { data, isWanted = () => true, success, error } = options;
    const { query, ...params } = data;
    const indexName = env.ALGOLIA_SUGGESTIONS_INDEX;
    context.algolia.search([{ indexName, query, params }]).then(([result]) => {
      if (isWanted()) success(result!.hits);
      else error(calledOff);
    }, error);
    return undefined as never; // Backbone's types ask for a request.
  }
}
