/*
 * Lists past searches, each row with one button to open the search and one to remove it. A tap on
 * either arrives in `onSelectItem`, which turns it into a single "selectItem" event;
 * RecentSearchesView passes that on, and acting on it is left to whoever listens.
 */
import { html } from 'lit-html';
import { __, ListItemView, type ListItemViewOptions, type ListSelection } from '#framework';
import { AccessibilityAriaLabelsValuesEnum } from '#shell';
import type { RecentSearch } from '../models/RecentSearches';
import { PanelListView } from './PanelListView';

const { RECENTLY_SEARCHED_PRODCUT, REMOVE_SUGGESTION } = AccessibilityAriaLabelsValuesEnum;

/** What the shopper has searched for. Triggers "selectItem" with the search and "open" or "remove". */
export class RecentSearchesListView extends PanelListView<RecentSearch> {
  addClass() {
    return 'recent-searches-list';
  }

  getListItemViewAtIndexWithOptions(_index: number, options: ListItemViewOptions<RecentSearch>) {
    return new RecentSearchesListItemView(options);
  }

  onSelectItem({ view, element }: ListSelection<RecentSearch>, done: () => void) {
    // The tap may land on the icon inside the button, so `closest` looks upwards for `.js-remove`.
    // Whatever lies outside that button counts as "open".
    this.trigger('selectItem', view.model, element.closest('.js-remove') ? 'remove' : 'open');
    setTimeout(done, 500);
  }
}

export class RecentSearchesListItemView extends ListItemView<RecentSearch> {
  onRender() {
    const query = String(this.model);
    const row = html`
      <button class="title" aria-label="${__(RECENTLY_SEARCHED_PRODCUT)} ${query}">${query}</button>
      <button class="tool-button js-remove" aria-label=${__(REMOVE_SUGGESTION)}>
        <i class="nvt-icon-delete2"></i>
      </button>`;
    this.renderTemplate(row);
  }
}
