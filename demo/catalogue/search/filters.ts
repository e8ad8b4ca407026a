/** The values that a product has, by the name of the facet. */
export type FacetValues = Map<string, string[]>;

type Filter = (facets: FacetValues) => boolean;

/**
 * Matches one term and the seam after it. The value is either quoted, with a backslash before a
 * character that is to be taken literally, or a range of two numbers. The flag y makes a match
 * start exactly at lastIndex, so stray text between terms is an error and is not skipped.
 */
const term = /([\w.]+):(?:'((?:\\.|[^'\\])*)'|([\d.]+) TO ([\d.]+))( OR |\) AND \(|\)$)/y;

/**
 * Reads "(manufacturerName:'Samondo' OR manufacturerName:'Goldora') AND (facetPrice:100 TO 500)".
 * The terms of a group are alternatives, and the groups narrow each other.
 */
export function readFilters(text: string): Filter {
  if (!text) return () => true;
  const groups: Filter[][] = [[]];
  // All calls share this expression and it remembers its position, so each call must set it first.
  term.lastIndex = 1; // after the first bracket
  while (term.lastIndex < text.length) {
    const match = term.exec(text);
    if (!match) throw new SyntaxError(`Invalid filters: ${text}`);
    const [, name, value, low, high, seam] = match;
    groups
      .at(-1)!
      .push(
        value === undefined
          ? isBetween(name!, Number(low), Number(high))
          : hasValue(name!, value.replace(/\\(.)/g, '$1')),
      );
    if (seam === ') AND (') groups.push([]);
  }
  return facets => groups.every(terms => terms.some(fits => fits(facets)));
}

function hasValue(name: string, wanted: string): Filter {
  return facets => facets.get(name)?.includes(wanted) ?? false;
}

/**
 * Both bounds belong to the range: 100 TO 500 takes 100 and 500. Facet values are strings, hence
 * the plus signs. A product without the facet does not pass.
 */
function isBetween(name: string, low: number, high: number): Filter {
  return facets => facets.get(name)?.some(value => low <= +value && +value <= high) ?? false;
}

const comparisons: Record<string, (value: number, bound: number) => boolean> = {
  '>=': (value, bound) => value >= bound,
  '<=': (value, bound) => value <= bound,
  '>': (value, bound) => value > bound,
  '<': (value, bound) => value < bound,
  '=': (value, bound) => value === bound,
};

/** Reads "discountPercentage>=50". */
export function readNumericFilter(text: string): (record: object) => boolean {
  // Text that does not match leaves the name undefined, which leads to the error below.
  const [, name, operator, bound] = text.match(/^(\w+)\s*([<>]?=|[<>])\s*(-?[\d.]+)$/) ?? [];
  if (!name) throw new SyntaxError(`Invalid numeric filter: ${text}`);
  const compare = comparisons[operator!]!;
  // A record without the field gives NaN, for which each of the comparisons is false, so it is
  // left out.
  return record => compare(Number(record[name as keyof typeof record]), Number(bound));
}
