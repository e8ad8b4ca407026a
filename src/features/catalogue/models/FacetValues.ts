import { AppCollection, AppModel } from '#framework';
import type { Category } from './Category';

export interface FacetValueAttributes {
  value: string;
  /** What is shown for it: the value itself, or the category that has this code. */
  label?: string | Category;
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
    return `${this.toSearchString()} (${this.get('count')})`;
  }

  toSearchString() {
    return String(this.get('label') ?? this.get('value'));
  }
}

let collator: Intl.Collator | undefined;

/** As people sort: capitals don't count, and "5 kg" comes before "10 kg". */
function compare(one: string, other: string) {
  // Made for the first list that is sorted: it takes a slow phone 40 ms.
  collator ??= new Intl.Collator('it', { numeric: true });
  return collator.compare(one, other);
}

export class FacetValues extends AppCollection<FacetValue> {
  preinitialize() {
    this.model = FacetValue;
  }

  comparator(first: FacetValue, second: FacetValue) {
    return compare(first.toSearchString(), second.toSearchString());
  }

  getSelectedValues() {
    return this.where({ selected: true });
  }

  /**
   * The values in the order that people expect of the texts that `read` gives for them.
   * Agreed name.
   */
  sortByNat(read: (value: FacetValue) => string) {
    return this.models.toSorted((first, second) => compare(read(first), read(second)));
  }
}
