import { html, nothing } from 'lit-html';
import { __, AppView, type BaseViewOptions } from '#framework';
import { narrowProducts } from '../controllers/narrowProducts';
import type { SearchProducts } from '../models/SearchProducts';

interface NoProductsViewOptions extends BaseViewOptions {
  collection: SearchProducts;
  /** That of the list. */
  title: string;
}

interface NoProducts {
  /** That of the list. */
  title: string;
  /** Missing when the shopper has chosen no filters. */
  onDropFilters?(): void;
}

const noProducts = ({ title, onDropFilters }: NoProducts) => {
  const advice = onDropFilters
    ? __('Nessuno corrisponde ai filtri che hai scelto.')
    : __("Prova con un'altra ricerca.");
  return html`
    <p>${__('Non abbiamo trovato nessun prodotto per ')}"${title}". ${advice}</p>
    ${onDropFilters ? dropButton(onDropFilters) : nothing}`;
};

const dropButton = (onDrop: () => void) => html`
  <button class="other-action" @click=${onDrop}>${__('Togli i filtri')}</button>`;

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
    const message = noProducts({
      title: this.options.title,
      onDropFilters: hasFilters ? () => this.dropFilters() : undefined,
    });
    this.renderTemplate(message);
  }

  private dropFilters() {
    narrowProducts(this.collection, { filters: {} });
  }
}
