/** Which panel a search field has below it: what was searched for, or what the letters may become. */
export const STATUS_RECENT_SEARCHES = 'recent_searches';
export const STATUS_SEARCH_SUGGESTIONS = 'search_suggestions';
