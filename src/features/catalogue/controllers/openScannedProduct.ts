import { __, ask, pubsub } from '#framework';
import { whileBusy } from '#shell';
import { SearchProducts } from '../models/SearchProducts';
import { type OpenProductOptions, openProductPage } from './openProduct';

/**
 * Opens the product that has this number on its package, and gives it back. The shopper is told when
 * the shop doesn't have it.
 */
export async function openScannedProduct(ean: string, options: OpenProductOptions) {
  const products = new SearchProducts();
  const search = ask(handlers => products.fetch({ ...handlers, data: { query: ean } }));
  if (!(await whileBusy(search))) return undefined;

  const product = products.find(hit => String(hit.get('ean')) === ean);
  if (product) openProductPage(product, options);
  else pubsub.trigger('error', __('Prodotto non trovato'));
  return product;
}
