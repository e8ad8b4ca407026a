import { html, nothing } from 'lit-html';
import { __, AppView, type BaseViewOptions } from '../../framework';
import { narrowProducts } from '../controllers/narrowProducts';
import type { SearchProducts } from '../models/SearchProducts';

interface NoProductsViewOptions extends BaseViewOptions {
  collection: SearchProducts;
  /** That of the list. */
  title: string;
}

/** Stands in place of the products when there are none, and offers a way out. */
export class NoProductsView extends AppView {
  declare options: NoProductsViewOptions;
  declare collection: SearchProducts;

  constructor(options: NoProductsViewOptions) {
    super(options);
    this.listenTo(this.collection, 'sync', this.render);
  }

  /** It looks like a list that could not be loaded. */
  addClass() {
    return 'ui-retry-view';
  }

  onRender() {
    const { filters } = this.collection.getQueryAndFilters();
    const hasFilters = Object.keys(filters!).length > 0;
    const advice = hasFilters
      ? __('Nessuno corrisponde ai filtri che hai scelto.')
      : __("Prova con un'altra ricerca.");
    const message = html`
      <p>${__('Non abbiamo trovato nessun prodotto per ')}"${this.options.title}". ${advice}</p>
      ${
        hasFilters
          ? html`
              <button class="other-action" @click=${this.dropFilters}>
                ${__('Togli i filtri')}
              </button>`
          : nothing
      }`;
    this.renderTemplate(message);
  }

  dropFilters() {
    narrowProducts(this.collection, { filters: {} });
  }
}
