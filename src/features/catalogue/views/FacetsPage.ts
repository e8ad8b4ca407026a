import { html } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { __, IosBarView, PageView, type PageViewOptions, type State } from '#framework';
import type { Facet } from '../models/Facets';
import type { SearchProducts } from '../models/SearchProducts';
import { CustomLookupField } from './CustomLookupField';
import { FacetsPriceView } from './FacetsPriceView';
import { FacetsSortView } from './FacetsSortView';
import './FacetsPage.css';

interface FacetsPageOptions extends PageViewOptions {
  state: State;
  collection: SearchProducts;
  /** The code of the first-level category that colours the bar. */
  categoryColor: string;
  /** The name of the facet whose values are listed at once. */
  openSection?: string;
}

type Field = CustomLookupField | FacetsPriceView;

interface FacetsScreen {
  sort: HTMLElement;
  /** The fields of the facets: two have places of their own. */
  price?: HTMLElement;
  categories?: HTMLElement;
  others: HTMLElement[];
}

const facetsScreen = ({ sort, price, categories, others }: FacetsScreen) => html`
  <h2>${__('Ordina per')}</h2>
  ${sort}
  <div class="price">${price}</div>
  <div class="categories">${categories}</div>
  <div class="list">
    ${repeat(
      others,
      field => field,
      field => field,
    )}
  </div>`;

const categoriesName = 'categoryNames_it.lvl3';

/**
 * What a list can be sorted and narrowed by. Triggers "close" and "filter" for the two sides of its
 * bar, and "change:sort" with an order.
 */
export class FacetsPage extends PageView {
  declare options: FacetsPageOptions;
  declare collection: SearchProducts;

  protected barColor = this.options.categoryColor;
  private sort: FacetsSortView;
  /** By the names of their facets. */
  private fields = new Map<string, Field>();

  constructor(options: FacetsPageOptions) {
    super({ ...options, animated: false, swipeBack: false });
    const { state, collection } = this;
    const bar = new IosBarView({
      state,
      addClass: 'facets-page-bar back-bar',
      popViewOnBackButton: false,
      left: html`<i class="icon-close" aria-label=${__('Chiudi')}></i>`,
      center: __('Filtri'),
      right: html`<button>${__('Applica')}</button>`,
    });
    this.sort = new FacetsSortView({ collection });
    this.addSubView('navigationBar', bar).addSubView('facetsSort', this.sort);
    this.listenTo(bar, 'leftClick', () => this.trigger('close'));
    this.listenTo(bar, 'rightClick', () => this.trigger('filter'));
    this.listenTo(this.sort, 'change:sort', sort => this.trigger('change:sort', sort));
    this.listenTo(collection.getFacets(), 'add', this.addFacet);
    this.listenTo(collection.getFacets(), 'remove', this.removeFacet);
    for (const facet of collection.getFacets().models) this.addFacet(facet);
  }

  addClass() {
    return 'facets-page overflow-scroll';
  }

  onRender(rendered: boolean) {
    const shown = this.collection.getFacets().filter(({ id }) => this.fields.has(id as string));
    const isOther = ({ id }: Facet) => id !== 'facetPrice' && id !== categoriesName;
    const getField = (name: string) => this.fields.get(name)?.el;
    const screen = facetsScreen({
      sort: this.sort.el,
      price: getField('facetPrice'),
      categories: getField(categoriesName),
      others: shown.filter(isOther).map(({ id }) => getField(id as string)!),
    });
    this.renderTemplate(screen);
    if (rendered) return;
    this.sort.render();
    this.openSection();
  }

  /** Its field comes to the place that the order of the facets gives it. */
  addFacet(facet: Facet) {
    const field = this.createField(facet);
    if (!field) return;
    const name = facet.get('name');
    this.fields.set(name, field);
    this.addSubView(name, field);
    field.render();
    if (this.rendered) this.render();
  }

  removeFacet(facet: Facet) {
    const name = facet.get('name');
    this.fields.delete(name);
    this.removeSubView(name);
    if (this.rendered) this.render();
  }

  getSelectedIndex() {
    return this.sort.getSelectedIndex();
  }

  getSort() {
    return this.getSelectedIndex();
  }

  /** Shows what is chosen after the choice was changed behind the fields. */
  refresh() {
    for (const field of this.fields.values()) {
      if (field instanceof FacetsPriceView) field.reset();
      else field.renderSelectedValues();
    }
  }

  /** Takes over at once a price that still waits for further changes. */
  settle() {
    const price = this.fields.get('facetPrice') as FacetsPriceView | undefined;
    price?.settle();
  }

  private createField(facet: Facet) {
    const type = facet.getType();
    if (type === 'price') return this.createPriceField(facet);
    if (type === 'multiple') return this.createLookupField(facet);
  }

  private createPriceField(model: Facet) {
    const field = new FacetsPriceView({ model, label: __('Prezzo'), color: '#4385f4' });
    this.listenTo(field, 'change', (valueLow, valueHigh) =>
      model.setSelectValues({ valueLow, valueHigh }),
    );
    return field;
  }

  private createLookupField(facet: Facet) {
    const field = new CustomLookupField({
      state: this.state,
      field: facet.get('name'),
      label: String(facet),
      collection: facet.getValues(),
      lookupPageClassName: 'facet-values',
      lookupListItemHeight: 40,
      searchPlaceholder: __('Cerca...'),
      searchCancelText: '',
      placeholders: this.isTablet ? 40 : 20,
      lookupNavigationBarRight: __('Fatto'),
      lookupNavigationBarClassName: 'facets-page-bar back-bar',
    });
    this.listenTo(field, 'rightClick', (_event, page) => this.onLookupPageRightClick(page));
    return field;
  }

  private onLookupPageRightClick(page: PageView) {
    this.closeKeyboard();
    this.viewstack.popView(page, { animated: true });
  }

  /** A chip names its facet as the search does, which knows the categories under several names. */
  private openSection() {
    const { openSection = '' } = this.options;
    const isAboutCategories = /categor(ies|yNames)/.test(openSection);
    const field = this.fields.get(isAboutCategories ? categoriesName : openSection);
    if (field instanceof CustomLookupField) field.onClick();
  }
}
