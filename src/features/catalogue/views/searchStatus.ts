/**
 * What a search field has below it: nothing, what the shopper has searched for, or what the typed
 * letters may become.
 */
export const STATUS_DEFAULT = 'default';
export const STATUS_RECENT_SEARCHES = 'recent_searches';
export const STATUS_SEARCH_SUGGESTIONS = 'search_suggestions';
