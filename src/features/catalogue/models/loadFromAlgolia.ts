import { type Context, context, type Next } from '#framework';
import { AlgoliaQuery, type AlgoliaQueryAttributes } from './AlgoliaQuery';
import type { Facet, Facets } from './Facets';
import { SearchProducts } from './SearchProducts';

declare module '../../../shell/collections' {
  interface Collections {
    /** At half the price or less. */
    extraDiscountedProducts: SearchProducts;
  }
}

const oneHour = { hours: 1 };

/** Reads the brands that a link may lead to. The link is followed without them, too. */
export function fetchManufacturerNamesAndWait({ cache }: Context, next: Next) {
  if (cache.get('algolia:manufacturerNames')) return next();
  fetchFacets(['manufacturerName'], (_error, facets) => {
    cache.set('algolia:manufacturerNames', facets?.get('manufacturerName'), oneHour);
    next();
  });
}

export function listManufacturerNames(): string[] | undefined {
  const names = context.cache.get<Facet>('algolia:manufacturerNames');
  return names?.facetValues.pluck('value');
}

/** Reads the canvases that a link may lead to, by their codes and by their paths on the web site. */
export function fetchCanvasCodesAndWait({ cache }: Context, next: Next) {
  if (cache.get('algolia:canvasCodes')) return next();
  fetchCanvasCodes((_error, codes, urls) => {
    cache.set('algolia:canvasCodes', codes, oneHour);
    cache.set('algolia:canvasUrls', urls, oneHour);
    next();
  });
}

export function isCanvasCode(code: string) {
  return Boolean(context.cache.get<Facet>('algolia:canvasCodes')?.facetValues.has(code));
}

export function isCanvasPath(path: string) {
  return Boolean(context.cache.get<Facet>('algolia:canvasUrls')?.facetValues.has(path));
}

/** The facets with the codes and the paths of all canvases. */
export function fetchCanvasCodes(callback: (error: unknown, codes?: Facet, urls?: Facet) => void) {
  fetchFacets(['canvas.code', 'canvas.url'], (error, facets) =>
    callback(error, facets?.get('canvas.code'), facets?.get('canvas.url')),
  );
}

/** Reads the most reduced products, once an hour and without waiting for them. */
export function fetchExtraDiscountedProducts({ cache, collections }: Context, next: Next) {
  collections.extraDiscountedProducts ??= new SearchProducts();
  if (!cache.get('algolia:extraDiscountedProducts')) {
    collections.extraDiscountedProducts.fetch({
      data: { query: '', numericFilters: ['discountPercentage>=50'] },
      success: () => cache.set('algolia:extraDiscountedProducts', true, oneHour),
    });
  }
  next();
}

export function fetchProductsFromCanvasCode(
  code: string,
  { pageSize }: { pageSize?: number },
  callback: (error: unknown, products?: SearchProducts) => void,
) {
  const products = new SearchProducts();
  products.fetch({
    data: { query: '', pageSize, fixedFilters: { 'canvas.code': [code] } },
    success: () => callback(null, products),
    error: (_products, failure) => callback(failure),
  });
}

/** Asks whether a page of the web site shows a search. */
export function checkUrlIsAlgoliaQuery(
  path: string,
  callback: (error: unknown, page?: AlgoliaQueryAttributes) => void,
) {
  const page = new AlgoliaQuery();
  page.fetch({
    network: `algolia:query:${path}`,
    params: { label: path },
    success: () => callback(null, page.attributes),
    error: (_page, failure) => callback(failure),
  });
}

/** The facets of the whole shop. */
function fetchFacets(names: string[], callback: (error: unknown, facets?: Facets) => void) {
  const products = new SearchProducts();
  products.fetch({
    data: { query: '', pageSize: 1, facets: names },
    success: () => callback(null, products.facets),
    error: (_products, failure) => callback(failure),
  });
}
