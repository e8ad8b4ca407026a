/*
 * Shows the suggestions as buttons with the matching letters emphasised, and passes the model of a
 * tapped one on, whose text SearchPanels then puts into the search field.
 */
import { html } from 'lit-html';
import { ListItemView, type ListItemViewOptions, type ListSelection } from '#framework';
import { toPlainText } from '#shell';
import type { SearchSuggestion } from '../models/SearchSuggestions';
import { PanelListView } from './PanelListView';

/** What the typed letters may become. Triggers "selectItem" with the suggestion that was tapped. */
export class SearchSuggestionsListView extends PanelListView<SearchSuggestion> {
  addClass() {
    return 'search-suggestions-list search-panel';
  }

  getListItemViewAtIndexWithOptions(
    _index: number,
    options: ListItemViewOptions<SearchSuggestion>,
  ) {
    return new SearchSuggestionsListItemView(options);
  }

  onSelectItem({ view }: ListSelection<SearchSuggestion>, done: () => void) {
    this.trigger('selectItem', view.model);
    // The event goes out at once, but the list hears that the tap is dealt with only half a second
    // later.
    setTimeout(done, 500);
  }
}

export class SearchSuggestionsListItemView extends ListItemView<SearchSuggestion> {
  onRender() {
    this.renderTemplate(
      html`<button class="highlight">${markMatches(this.model.get('highlight'))}</button>`,
    );
  }
}

/** Of the markup only `em` stays. */
function markMatches(markup: string) {
  // Pieces at odd places stood between the tags: "tv <em>led</em> 4k" becomes "tv ", "led" and "
  // 4k", and only "led" is emphasised. Markup that begins with a tag yields an empty first piece,
  // so the count still holds.
  return markup.split(/<\/?em>/).map((piece, index) => {
    const text = toPlainText(piece);
    return index % 2 ? html`<em>${text}</em>` : text;
  });
}
