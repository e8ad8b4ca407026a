/*
 * Answers product queries from memory. At load, each product becomes an entry with its hit and its
 * facet values, and a text search over the same products is built beside them. A query finds
 * entries by words, or takes them all, then narrows them by both kinds of filters, sorts them,
 * cuts out a page and counts facets. Queries share the entries and only read them.
 */
import type { SearchQuery } from '../../../src/features/catalogue/models/Algolia';
import { products } from '../assortment/catalogue.ts';
import { features } from '../assortment/features.ts';
import { type FacetValues, readFilters, readNumericFilter } from './filters.ts';
import { createSearchHit, type SearchHit } from './searchHit.ts';
import { createTextSearch } from './textSearch.ts';

interface Entry {
  hit: SearchHit;
  facets: FacetValues;
}

/** The fields that can be counted. Some hold records: "categories.lvl2" is a facet of its own. */
const facetFields = new Set([
  'brands',
  'canvas',
  'categories',
  'categoryNames_it',
  'facetAvailability',
  'facetPrice',
  'facetPromotion',
  'hasPromotion',
  'manufacturerName',
  'newProduct',
  'objectID',
  'reviewRatings',
  ...Object.keys(features),
]);

/** The most wanted first. */
const entries: Entry[] = products.map(product => {
  const hit = createSearchHit(product);
  return { hit, facets: readFacets(hit) };
});

/**
 * The text search gives codes, and this leads from them back to the entries. Both are made from
 * the same products, so a code that was found has its entry.
 */
const entriesByCode = new Map(entries.map(entry => [entry.hit.code, entry]));

/**
 * The numbers are weights: a word found in the kind counts more than one in the title. Their keys
 * also name the fields to search, so popularity is passed along but not searched.
 */
const findCodes = createTextSearch(
  products.map(({ code, ean, title, kind, group, popularity }) => ({
    id: code,
    code,
    ean,
    title,
    kind: `${kind.name} ${kind.words ?? ''}`,
    group: group.name,
    popularity,
  })),
  { kind: 4, title: 2, group: 1, code: 1, ean: 1 },
);

/** Answers one query of the hosted search. */
export function searchProducts({ indexName, query, params }: SearchQuery) {
  const { page = 0, hitsPerPage = 20, facets = [], filters = '', numericFilters = [] } = params;
  // Filters are read before any entry is looked at, so a malformed one throws even when the words
  // find nothing.
  const passes = readFilters(filters);
  const numericTests = numericFilters.map(readNumericFilter);
  // Filtering keeps the order: that of the text search, or that of the entries when the query is
  // blank.
  const found = (query.trim() ? findCodes(query).map(code => entriesByCode.get(code)!) : entries)
    .filter(entry => passes(entry.facets))
    .filter(({ hit }) => numericTests.every(test => test(hit)));
  const sorted = sortByPrice(found, indexName);
  // Only the hits are cut to the page: page 2 of 20 takes positions 40 to 59. The number and the
  // facets cover all that was found.
  return {
    hits: sorted.slice(page * hitsPerPage, (page + 1) * hitsPerPage).map(({ hit }) => hit),
    nbHits: found.length,
    ...countFacets(found, facets),
  };
}

/** Each order is an index of its own. */
function sortByPrice(found: Entry[], indexName: string) {
  const price = ({ hit }: Entry) => hit.facetPrice;
  // The sort is stable, so products of equal price stay in the order in which they were found.
  if (indexName.endsWith('_price_asc')) return found.toSorted((a, b) => price(a) - price(b));
  if (indexName.endsWith('_price_desc')) return found.toSorted((a, b) => price(b) - price(a));
  return found;
}

function countFacets(found: Entry[], wanted: string[] | '*') {
  const facets: Record<string, Record<string, number>> = {};
  const names = new Set(wanted);
  for (const entry of found) {
    for (const [name, values] of entry.facets) {
      // Among ids there is nothing to choose from: each product has its own.
      if (wanted === '*' ? name === 'objectID' : !names.has(name)) continue;
      facets[name] ??= {};
      // A product with several values for one facet adds one to each of them.
      for (const value of values) facets[name][value] = (facets[name][value] ?? 0) + 1;
    }
  }
  // Prices are counted only when asked for and when something was found. This also keeps summarize
  // from an empty list, whose minimum would be Infinity.
  const { facetPrice } = facets;
  return { facets, facets_stats: facetPrice ? { facetPrice: summarize(facetPrice) } : {} };
}

/**
 * Works on distinct prices and their counts: { 100: 2, 400: 1 } gives a sum of 600 and, for 3
 * products, an average of 200.
 */
function summarize(counts: Record<string, number>) {
  const values = Object.keys(counts).map(Number);
  const count = Object.values(counts).reduce((total, number) => total + number, 0);
  const sum = values.reduce((total, value) => total + value * counts[value]!, 0);
  return { min: Math.min(...values), max: Math.max(...values), avg: sum / count, sum };
}

/**
 * Values become strings, and a list of records gives one facet for each key: [{ lvl1: 'A', lvl2:
 * 'B' }] in categories becomes "categories.lvl1" with ['A'] and "categories.lvl2" with ['B'].
 */
function readFacets(hit: SearchHit): FacetValues {
  const facets: FacetValues = new Map();
  const add = (name: string, value: unknown) =>
    facets.set(name, [...(facets.get(name) ?? []), String(value)]);
  for (const [field, content] of Object.entries(hit)) {
    if (!facetFields.has(field) || content === undefined) continue;
    if (!Array.isArray(content)) add(field, content);
    else for (const [key, value] of content.flatMap(Object.entries)) add(`${field}.${key}`, value);
  }
  return facets;
}
