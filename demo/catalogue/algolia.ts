import { Hono } from 'hono';
import { priceCalculation } from '../shell/textDataBlock.ts';
import { listProducts, products } from './assortment/catalogue.ts';
import { type FeatureName, features } from './assortment/features.ts';
import type { Kind } from './assortment/kinds.ts';
import { priceCalculationLabel } from './assortment/productRecord.ts';

/** What every list can be narrowed by. */
const commonFacets = [
  { code: 'categoryNames_it.lvl3', facetName: 'Categorie', visible: true },
  { code: 'facetPrice', facetName: 'Prezzo', visible: true },
  { code: 'manufacturerName', facetName: 'Marca', visible: true },
  { code: 'facetAvailability', facetName: 'Disponibile', visible: true },
  { code: 'facetPromotion', facetName: 'In promozione', visible: true },
  { code: 'newProduct', facetName: 'Novità', visible: false },
];

/** What the retailer has set up for the hosted search. */
export const algolia = new Hono().get('/facets', context => {
  const code = context.req.query('categoryCode');
  const kinds = new Set((code ? listProducts(code) : products).map(({ kind }) => kind));
  return context.json({
    facets: [...commonFacets, ...listFeatureFacets([...kinds])],
    priceCalculationLabel,
    priceCalculationInfo: priceCalculation,
  });
});

/** Those that matter enough to stand in the titles are suggested above the list. */
function listFeatureFacets(kinds: Kind[]) {
  const names = new Set(kinds.flatMap(kind => Object.keys(kind.features) as FeatureName[]));
  return [...names].map(name => ({
    code: name,
    facetName: features[name][0],
    visible: true,
    suggestionFacet: kinds.some(({ title }) => title.includes(`{${name}}`)),
  }));
}
