import { AppCollection, AppModel, type Backbone } from '../../framework';
import { FacetValues } from './FacetValues';
import { getIndexOfFacet, getLocalizedFacet } from './facetTables';
import type { FilterMap, PriceRange } from './filters';

export type FacetType = 'price' | 'rating' | 'boolean' | 'multiple' | 'hidden';

/** How many hits have each value. */
export type FacetCounts = Record<string, number>;

/** The prices of the hits, and the range that is chosen. */
export interface PriceStatistics {
  min?: number;
  max?: number;
  valueLow?: number;
  valueHigh?: number;
}

interface FacetAttributes extends PriceStatistics {
  /** The field of the search index, such as "manufacturerName". */
  name: string;
}

/**
 * What a list can be narrowed by, and what is chosen of it.
 * Triggers "change:selected" with itself.
 */
export class Facet extends AppModel<FacetAttributes> {
  declare private counts: FacetCounts;
  declare private knownValues?: FacetValues;

  static getTypeFromName(name: string): FacetType {
    if (name === 'facetPrice') return 'price';
    if (name === 'reviewRatings') return 'rating';
    if (name === 'newProduct' || name === 'hasPromotion') return 'boolean';
    return getLocalizedFacet(name) ? 'multiple' : 'hidden';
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
    this.knownValues?.setCounts(this.counts);
    return { name };
  }

  /** Made when somebody asks: a search brings thousands of values, and few are ever shown. */
  get facetValues() {
    if (!this.knownValues) {
      this.knownValues = new FacetValues();
      this.knownValues.setCounts(this.counts);
      this.listenTo(this.knownValues, 'change:selected', () =>
        this.trigger('change:selected', this),
      );
    }
    return this.knownValues;
  }

  /** Chooses these values and no others. */
  setSelectValues(values: FilterMap[string], options: Backbone.Silenceable = {}) {
    if (this.getType() === 'price') {
      const [low, high] = (values[0] as PriceRange) ?? [this.get('min'), this.get('max')];
      this.set({ valueLow: low, valueHigh: high }, { silent: true });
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
      const selected = this.knownValues?.where({ selected: true }) ?? [];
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
