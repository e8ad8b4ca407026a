import { html } from 'lit-html';
import { __, AppView, type BaseViewOptions, context } from '#framework';
import { narrowProducts, openFilters } from '../controllers/narrowProducts';
import { getStaticFacets } from '../models/facetTables';
import type { FilterMap } from '../models/filters';
import { fetchAllHybrisAlgoliaFilterFacets } from '../models/HybrisAlgoliaFilterFacets';
import type { SearchProducts } from '../models/SearchProducts';
import './SuggestedFiltersView.css';

interface SuggestedFiltersViewOptions extends BaseViewOptions {
  collection: SearchProducts;
  /** The code of the first-level category that colours the list. */
  categoryColor?: string;
}

interface Chip {
  /** That of its facet. */
  name: string;
  label: string;
  /** A tap switches the value of that name on and off. Other chips open the filters. */
  isToggle?: boolean;
}

interface FilterChips {
  chips: Chip[];
  isActive(chip: Chip): boolean;
  onTap(chip: Chip): void;
}

const filterChips = ({ chips, isActive, onTap }: FilterChips) => html`
  <h2>${__('Suggeriti')}</h2>
  ${chips.map(chip => {
    const isChosen = isActive(chip);
    const heart = isChosen ? 'nvt-icon-heart-active' : 'nvt-icon-heart';
    return html`
      <button
        class="chip ${isChosen ? 'active' : ''}"
        aria-pressed=${isChosen}
        @click=${() => onTap(chip)}
      >
        ${__(chip.label)} <i class=${chip.isToggle ? heart : 'icon-arrow-down'}></i>
      </button>`;
  })}`;

const fixedChips: Chip[] = [
  { name: 'facetAvailability', label: 'Disponibili', isToggle: true },
  { name: 'facetPromotion', label: 'In promozione', isToggle: true },
  { name: 'categories.lvl3', label: 'Categorie' },
  { name: 'manufacturerName', label: 'Marca' },
  { name: 'facetPrice', label: 'Prezzo' },
];

/** Facets that the retailer can't suggest: they have a chip anyway, or nothing to show. */
const otherFacets = [...fixedChips.map(({ name }) => name), ...getStaticFacets()];

const MAX_SUGGESTIONS = 3;

/** The chips above a list, each with something to narrow it by. */
export class SuggestedFiltersView extends AppView {
  declare options: SuggestedFiltersViewOptions;
  declare collection: SearchProducts;

  /** What the chips show as chosen. */
  private filters: FilterMap = {};
  private timer = 0;

  constructor(options: SuggestedFiltersViewOptions) {
    super(options);
    this.listenTo(this.collection, 'sync error sync:facets:finished', this.render);
    this.listenTo(this.collection, 'sync error', () => {
      this.el.hidden = this.collection.length === 0;
    });
    this.listenToOnce(this.collection, 'sync', this.followOffer);
    this.debounce('onButtonClick');
    this.debounce('onArrowDownButtonClick');
  }

  addClass() {
    return 'suggested-filters';
  }

  onRender() {
    if (!this.timer) this.filters = this.collection.getQueryAndFilters().filters!;
    const chips = [
      ...fixedChips.filter(({ name }) => this.canNarrowBy(name)),
      ...this.listSuggestions(),
    ];
    const content = filterChips({
      chips,
      isActive: ({ name }) => this.isActive(name),
      onTap: chip => (chip.isToggle ? this.onButtonClick(chip) : this.onArrowDownButtonClick(chip)),
    });
    this.renderTemplate(content);
  }

  onDestroy() {
    super.onDestroy();
    clearTimeout(this.timer);
  }

  /** Switches a filter on or off. One sees the chip change before the list does. */
  onButtonClick({ name, label }: Chip) {
    const { [name]: chosen, ...others } = this.filters;
    const filters = chosen ? others : { ...others, [name]: [label] };
    this.filters = filters;
    this.render();
    this.timer = window.setTimeout(() => {
      this.timer = 0;
      narrowProducts(this.collection, { filters });
    }, 300);
  }

  onArrowDownButtonClick({ name }: Chip) {
    const { collection } = this;
    openFilters({ collection, categoryColor: this.options.categoryColor, openSection: name });
  }

  /** A link that starts the app comes before the start has asked what the retailer offers. */
  private followOffer() {
    const { collections } = context;
    if (!collections.allHybrisAlgoliaFilterFacets) {
      fetchAllHybrisAlgoliaFilterFacets(context, () => {});
    }
    this.listenTo(collections.allHybrisAlgoliaFilterFacets, 'sync', this.render);
  }

  private listSuggestions(): Chip[] {
    const { facets } = this.collection;
    return this.collection
      .getConfiguredFacets()
      .where({ suggestionFacet: true })
      .map(facet => ({ name: facet.get('code'), label: facet.get('facetName') }))
      .filter(({ name }) => !otherFacets.includes(name) && this.canNarrowBy(name))
      .slice(0, MAX_SUGGESTIONS)
      .map(({ name, label }) => ({ name, label: label || String(facets.get(name)) }));
  }

  /** The products must differ in it, and the retailer must offer it. */
  private canNarrowBy(name: string) {
    const isOffered = name === 'categories.lvl3' || this.collection.getConfiguredFacets().has(name);
    return isOffered && this.collection.facets.has(name);
  }

  /** A price is never marked: the filters tell more of it. */
  private isActive(name: string) {
    if (name === 'facetPrice') return false;
    const names = Object.keys(this.filters);
    const isAboutCategories = (key: string) => /^categor(ies|yNames)/.test(key);
    return names.includes(name) || (isAboutCategories(name) && names.some(isAboutCategories));
  }
}
