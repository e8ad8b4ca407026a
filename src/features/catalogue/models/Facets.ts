import { AppCollection, AppModel, type Backbone, context } from '#framework';
import { type FacetValueAttributes, FacetValues } from './FacetValues';
import { getIndexOfFacet, getLocalizedFacet } from './facetTables';
import type { FilterMap, PriceRange } from './filters';

type FacetType = 'price' | 'rating' | 'boolean' | 'multiple' | 'hidden';

/** How many hits have each value. */
export type FacetCounts = Record<string, number>;

/** The prices of the hits, and the range that is chosen. */
export interface PriceStatistics {
  min?: number;
  max?: number;
  valueLow?: number;
  valueHigh?: number;
}

type ChosenRange = Required<Pick<PriceStatistics, 'valueLow' | 'valueHigh'>>;

interface FacetAttributes extends PriceStatistics {
  /** The field of the search index, such as "manufacturerName". */
  name: string;
}

/**
 * What a list can be narrowed by, and what is chosen of it.
 * Triggers "change:selected" with itself.
 */
export class Facet extends AppModel<FacetAttributes> {
  static readonly FACET_TYPE_PRICE = 'price';
  static readonly FACET_TYPE_RATING = 'rating';
  static readonly FACET_TYPE_BOOLEAN = 'boolean';
  static readonly FACET_TYPE_MULTIPLE = 'multiple';
  static readonly FACET_TYPE_HIDDEN = 'hidden';

  declare private counts: FacetCounts;
  declare private knownValues?: FacetValues;

  static getTypeFromName(name: string): FacetType {
    if (name === 'facetPrice') return Facet.FACET_TYPE_PRICE;
    if (name === 'reviewRatings') return Facet.FACET_TYPE_RATING;
    if (name === 'newProduct' || name === 'hasPromotion') return Facet.FACET_TYPE_BOOLEAN;
    return getLocalizedFacet(name) ? Facet.FACET_TYPE_MULTIPLE : Facet.FACET_TYPE_HIDDEN;
  }

  /** Whether the shopper can choose from the facet. */
  static isSelectable(name: string) {
    const type = Facet.getTypeFromName(name);
    return type === 'multiple' || type === 'price';
  }

  preinitialize() {
    this.idAttribute = 'name';
  }

  getType() {
    return Facet.getTypeFromName(this.get('name'));
  }

  parse({ name, values }: { name: string; values: FacetCounts | PriceStatistics }) {
    if (Facet.getTypeFromName(name) === 'price') return { name, ...readRange(values) };
    this.counts = values as FacetCounts;
    if (this.knownValues) this.setValues(describeValues(name, this.counts));
    return { name };
  }

  /** Made when somebody asks: a search brings thousands of values, and few are ever shown. */
  get facetValues() {
    if (!this.knownValues) {
      this.knownValues = new FacetValues(describeValues(this.get('name'), this.counts));
      this.listenTo(this.knownValues, 'change:selected', () =>
        this.trigger('change:selected', this),
      );
    }
    return this.knownValues;
  }

  getValues() {
    return this.facetValues;
  }

  /** Has these values and no others. What is chosen of them stays so. */
  setValues(values: FacetValueAttributes[]) {
    this.facetValues.set(values);
  }

  /** Agreed name. */
  clearSelection(options?: Backbone.Silenceable) {
    this.setSelectValues([], options);
  }

  /** Chooses these values, or this price range, and nothing else. */
  setSelectValues(choice: FilterMap[string] | ChosenRange, options: Backbone.Silenceable = {}) {
    const values: FilterMap[string] = Array.isArray(choice)
      ? choice
      : [[choice.valueLow, choice.valueHigh]];
    if (this.getType() === 'price') {
      const [valueLow, valueHigh] = (values[0] as PriceRange) ?? [this.get('min'), this.get('max')];
      this.set({ valueLow, valueHigh }, { silent: true });
      if (!options.silent) this.trigger('change:selected', this);
    } else if (this.knownValues || values.length > 0) {
      for (const value of this.facetValues.models) {
        value.set('selected', values.includes(value.get('value')), options);
      }
    }
  }

  /** The chosen values. A price range counts when it leaves something out. */
  getSelectedValues(): FilterMap[string] {
    if (this.getType() !== 'price') {
      const selected = this.knownValues?.getSelectedValues() ?? [];
      return selected.map(value => value.get('value'));
    }
    const { min, max, valueLow, valueHigh } = this.attributes;
    return valueLow === min && valueHigh === max ? [] : [[valueLow!, valueHigh!]];
  }

  toString() {
    const name = this.get('name');
    return getLocalizedFacet(name) ?? name;
  }
}

/** In the order in which they are offered. */
export class Facets extends AppCollection<Facet> {
  preinitialize() {
    this.model = Facet;
  }

  comparator(facet: Facet) {
    return getIndexOfFacet(facet.get('name'));
  }

  /** Takes over what a search has counted, and forgets the facets that it lacks. */
  setCounts(counts: Record<string, FacetCounts | PriceStatistics>) {
    const records = Object.entries(counts).map(([name, values]) => ({ name, values }));
    this.set(records, { parse: true });
  }

  /** Chooses these values in all facets and no others. */
  setFilters(filters: FilterMap, options?: Backbone.Silenceable) {
    for (const facet of this.models) {
      facet.setSelectValues(filters[facet.get('name')] ?? [], options);
    }
  }

  /** What the shopper has chosen. */
  getFilters() {
    const filters: FilterMap = {};
    for (const facet of this.models) {
      const name = facet.get('name');
      const values = facet.getSelectedValues();
      if (Facet.isSelectable(name) && values.length > 0) filters[name] = values;
    }
    return filters;
  }
}

function describeValues(name: string, counts: FacetCounts): FacetValueAttributes[] {
  const isCategory = name.startsWith('categories');
  return Object.entries(counts).map(([value, count]) => ({
    value,
    label: isCategory ? context.categoriesIndex?.get(value) : value,
    count,
  }));
}

/** Without hits there are no statistics, and the bounds stay as they were. */
function readRange({ min, max, valueLow, valueHigh }: PriceStatistics) {
  if (min === undefined || max === undefined) return { valueLow, valueHigh };
  const [lowest, highest] = [Math.floor(min), Math.ceil(max)];
  return {
    min: lowest,
    max: highest,
    valueLow: valueLow ?? lowest,
    valueHigh: valueHigh ?? highest,
  };
}
