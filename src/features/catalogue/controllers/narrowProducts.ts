import { ask, context } from '#framework';
import { loadCode, whileBusy } from '#shell';
import type { SearchProducts, SearchRequest } from '../models/SearchProducts';

/** Shows the same list with other filters or in another order. The shopper is told of a failure. */
export function narrowProducts(
  products: SearchProducts,
  data: Pick<SearchRequest, 'filters' | 'sort'>,
) {
  const search = ask(handlers => products.fetch({ ...handlers, silent: true, data }));
  return whileBusy(search, { allowsTaps: true }); // the shopper may still choose other values
}

export interface FiltersOptions {
  collection: SearchProducts;
  /** The code of the first-level category that colours the bar. */
  categoryColor?: string;
  /** The name of the facet whose values are listed at once. */
  openSection?: string;
}

export async function openFilters(options: FiltersOptions) {
  const code = await loadCode(() => import('../views/FacetsModalView'));
  if (code) context.viewstack.pushView(new code.FacetsModalView(options), { animated: true });
}
