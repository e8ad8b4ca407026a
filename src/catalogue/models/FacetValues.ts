import { AppCollection, AppModel } from '../../framework';

interface FacetValueAttributes {
  value: string;
  /** How many hits have it. */
  count: number;
  selected?: boolean;
}

/** One value that a list can be narrowed to, such as a brand. */
export class FacetValue extends AppModel<FacetValueAttributes> {
  preinitialize() {
    this.idAttribute = 'value';
  }

  toString() {
    return `${this.get('value')} (${this.get('count')})`;
  }

  toSearchString() {
    return this.get('value');
  }
}

/** As people sort: capitals don't count, and "5 kg" comes before "10 kg". */
const { compare } = new Intl.Collator('it', { numeric: true });

export class FacetValues extends AppCollection<FacetValue> {
  preinitialize() {
    this.model = FacetValue;
  }

  comparator(first: FacetValue, second: FacetValue) {
    return compare(first.get('value'), second.get('value'));
  }

  /** Takes over how many hits have each value. What is chosen stays so. */
  setCounts(counts: Record<string, number>) {
    this.set(Object.entries(counts).map(([value, count]) => ({ value, count })));
  }
}
