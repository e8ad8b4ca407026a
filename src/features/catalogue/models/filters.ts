export type PriceRange = [low: number, high: number];

/**
 * The chosen values by facet: `{manufacturerName: ['Nubelo', 'Sonavia'], facetPrice: [[100, 500]]}`.
 * Values of one facet are alternatives, and the facets narrow each other.
 */
export type FilterMap = Record<string, (string | PriceRange)[]>;

/** The upper end of a price range that has none. */
const NO_LIMIT = 999_999_999_999_999;

/** More than anybody chooses of one facet. */
const MAX_VALUES = 100;

/** They mean something else to a record. */
const reservedNames = ['__proto__', 'constructor', 'prototype'];

/** Gives "(manufacturerName:'Nubelo' OR manufacturerName:'Sonavia') AND (facetPrice:100 TO 500)". */
export function writeFilters(filters: FilterMap) {
  return Object.entries(filters)
    .filter(([, values]) => values.length > 0)
    .map(([name, values]) => `(${values.map(value => writeTerm(name, value)).join(' OR ')})`)
    .join(' AND ');
}

function writeTerm(name: string, value: string | PriceRange) {
  if (Array.isArray(value)) return `${name}:${value.join(' TO ')}`;
  return `${name}:'${value.replace(/['\\]/g, '\\$&')}'`;
}

/**
 * Reads a search address of the web site, which anybody can write: "?q=tv", followed by chosen
 * values ("dFR[manufacturerName][0]=LG") and numeric bounds ("nR[facetPrice][<=][0]=500").
 */
export function readSearchAddress(address: string) {
  const start = address.search(/\b(q=|dFR|nR)/);
  const search = start < 0 ? '' : address.slice(start);
  // The sign in "[<=]" ends no name, whether the brackets are encoded or not.
  const parameters = new URLSearchParams(search.replace(/=(?=]|%5D)/gi, '%3D'));
  const filters: FilterMap = Object.create(null);
  const bounds: Bound[] = [];

  for (const [key, value] of parameters) {
    const [, name = '', operator] = key.match(/^(?:dFR|nR)\[([\w.]+)\]\[([<>=]*)/) ?? [];
    if (!name || reservedNames.includes(name)) continue;
    if (operator) {
      if (/^\d+(\.\d+)?$/.test(value)) bounds.push({ name, operator, value: Number(value) });
    } else if (name !== 'facetPrice') {
      filters[name] ??= [];
      if (filters[name].length < MAX_VALUES) filters[name].push(value);
    }
  }

  const priceRange = readPriceRange(bounds);
  if (priceRange) filters.facetPrice = [priceRange];
  return {
    query: parameters.get('q') || undefined,
    filters: Object.keys(filters).length > 0 ? filters : undefined,
    numericFilters: bounds
      .filter(({ name }) => name !== 'facetPrice')
      .map(({ name, operator, value }) => name + operator + value),
  };
}

interface Bound {
  name: string;
  operator: string;
  value: number;
}

function readPriceRange(bounds: Bound[]): PriceRange | undefined {
  const prices = bounds.filter(({ name }) => name === 'facetPrice');
  if (prices.length === 0) return undefined;
  const low = prices.find(({ operator }) => operator === '>=')?.value ?? 0;
  const high = prices.find(({ operator }) => operator === '<=')?.value ?? NO_LIMIT;
  return [low, high];
}
