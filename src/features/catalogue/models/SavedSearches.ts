import { AppCollection, AppModel } from '#framework';
import { paths } from '../../../../config/paths';
import { type OwnedOptions, requireUser } from '../../account/models/requireUser';
import type { User } from '../../account/models/User';
import type { SearchRequest } from './SearchProducts';

interface SavedSearchAttributes
  extends Pick<SearchRequest, 'query' | 'filters' | 'fixedFilters' | 'sort'> {
  /** Given by the server. */
  id: string;
  /** Given by the shopper. */
  title: string;
}

/** A search that the shopper wants to repeat, on any device. */
export class SavedSearch extends AppModel<SavedSearchAttributes> {
  toString() {
    return this.get('title');
  }
}

/** The saved searches of a shopper. */
export class SavedSearches extends AppCollection<SavedSearch> {
  declare parent: User;

  preinitialize(_records?: object[], { parent }: OwnedOptions = {}) {
    this.parent = requireUser(parent, 'SavedSearches');
    this.model = SavedSearch;
  }

  url() {
    return this.parent.getResourceUrl(paths.savedSearches);
  }

  parse({ savedSearches }: { savedSearches?: object[] }) {
    return Array.isArray(savedSearches) ? savedSearches : [];
  }
}
