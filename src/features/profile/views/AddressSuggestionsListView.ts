import { html } from 'lit-html';
import {
  ListItemView,
  type ListItemViewOptions,
  type ListSelection,
  ListView,
  type ListViewOptions,
} from '#framework';
import type { PlaceSuggestion } from '../models/TownSuggestions';
import './AddressSuggestionsListView.css';

/** Towns or streets below their field. Triggers "selectItem" with what was tapped, then "click". */
export class AddressSuggestionsListView extends ListView<PlaceSuggestion> {
  constructor(options: Partial<ListViewOptions<PlaceSuggestion>>) {
    super({ itemHeight: 44, ...options });
    this.el.addEventListener('click', event => {
      event.preventDefault();
      event.stopPropagation();
    });
  }

  addClass() {
    return 'address-suggestions-list';
  }

  /** As high as its rows, up to five of them. The last line is that of the box. */
  show() {
    const rows = Math.min(this.collection.length, 5);
    this.el.hidden = rows === 0;
    this.el.style.height = `${rows * this.options.itemHeight - 1}px`;
  }

  getListItemViewAtIndexWithOptions(_index: number, options: ListItemViewOptions<PlaceSuggestion>) {
    return new AddressSuggestionsListItemView(options);
  }

  onSelectItem({ view }: ListSelection<PlaceSuggestion>, done: () => void) {
    this.trigger('selectItem', view.model);
    setTimeout(done, 500);
    this.trigger('click', this);
  }
}

export class AddressSuggestionsListItemView extends ListItemView<PlaceSuggestion> {
  onRender() {
    const { model } = this;
    const town = `${model.getTown()} (${model.getDistrict()})`;
    this.renderTemplate(html`<button type="button">${model.getStreet() || town}</button>`);
  }
}
