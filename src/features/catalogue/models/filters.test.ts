/*
 * Pins down how chosen filters are written as one search expression and read back from an address
 * that anybody can write.
 */
import { expect, test } from 'vitest';
import { readSearchAddress, writeFilters } from './filters';

test('no value can break out of its filter', () => {
  // Were only quotes escaped, the backslash in the second value would pair with the added one, and
  // the quote after them would end the string. The empty `ram` must leave no term.
  const filters = { manufacturerName: ["l'arte", "\\' OR x:'"], facetPrice: [[100, 500]], ram: [] };
  expect(writeFilters(filters as never)).toBe(
    String.raw`(manufacturerName:'l\'arte' OR manufacturerName:'\\\' OR x:\'') AND (facetPrice:100 TO 500)`,
  );
});

test.each([
  ['https://www.zelvaro.example/search?q=tv+led&', { query: 'tv led' }],
  [
    'q=tv&dFR%5BmanufacturerName%5D%5B0%5D=LG&dFR[manufacturerName][1]=Acme&nR[facetPrice][>=][0]=300',
    {
      query: 'tv',
      filters: { manufacturerName: ['LG', 'Acme'], facetPrice: [[300, 999999999999999]] },
    },
  ],
  ['/offerte?dFR[ram][0]=8&q=', { filters: { ram: ['8'] } }],
  ['nR[facetPrice][<=][0]=500', { filters: { facetPrice: [[0, 500]] } }],
  ['nR%5BfacetPrice%5D%5B%3C=%5D%5B0%5D=500', { filters: { facetPrice: [[0, 500]] } }],
  [
    'nR[discountPercentage][>=][0]=50&nR[discountPercentage][<][0]=70',
    { numericFilters: ['discountPercentage>=50', 'discountPercentage<70'] },
  ],
  ['/negozi?id=3', {}],
  ["dFR[__proto__][0]=a&dFR[constructor][0]=a&dFR[a:'b][0]=c&nR[facetPrice][<=][0]=1 OR x", {}],
])('%s is read as a search', (address, expected) => {
  // `toEqual` passes over undefined properties, so a case without `query` or `filters` expects
  // them to be undefined.
  expect(readSearchAddress(address)).toEqual({ numericFilters: [], ...expected });
});
