/*
 * Draws a button for each available sort order and remembers which one is chosen. The choice
 * starts from the collection's last sort. A tap on another button stores the new order, draws the
 * buttons again and announces it to listeners; applying the order to the products is left to them.
 */
import { html } from 'lit-html';
import { AppView, type BaseViewOptions } from '#framework';
import { SearchProducts, type Sort } from '../models/SearchProducts';
import './FacetsSortView.css';

interface FacetsSortViewOptions extends BaseViewOptions {
  collection: SearchProducts;
}

const sortButtons = (selected: Sort, onTap: (sort: Sort) => void) =>
  Object.entries(SearchProducts.getAvailableSorts()).map(
    ([sort, label]) => html`
      <button
        class=${sort === selected ? 'active' : ''}
        aria-pressed=${sort === selected}
        @click=${() => onTap(sort as Sort)}
      >
        ${label} <i class="icon-check"></i>
      </button>`,
  );

/** The orders that a list can have. Triggers "change:sort" with the one that was chosen. */
export class FacetsSortView extends AppView {
  private selectedIndex: Sort;

  constructor(options: FacetsSortViewOptions) {
    super(options);
    this.selectedIndex = options.collection.getLastSort();
  }

  addClass() {
    return 'facets-sort overflow-scroll';
  }

  onRender() {
    this.renderTemplate(sortButtons(this.selectedIndex, sort => this.select(sort)));
  }

  getSelectedIndex() {
    return this.selectedIndex;
  }

  private select(sort: Sort) {
    // A second tap on the chosen order must not announce a change.
    if (sort === this.selectedIndex) return;
    this.selectedIndex = sort;
    this.render();
    this.trigger('change:sort', sort);
  }
}
