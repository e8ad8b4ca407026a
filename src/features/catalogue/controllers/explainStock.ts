import { __, pubsub } from '#framework';
import type { Product } from '../models/Product';

/** Whether a product can be had, in a word. */
export function describeStock(product: Product) {
  const isPreOrder = product.isInStock() && product.isPreOrder();
  return __(isPreOrder ? 'Preorder Disponibile' : (product.stock() ?? 'noStock'));
}

/** Says what it means that a product is in stock. */
export function explainStock(product: Product) {
  if (!product.isInStock()) return;
  const explanation = product.isPreOrder() ? 'desc_pre_order' : `desc_${product.stock()}`;
  pubsub.trigger('notify', __(explanation), { autohide: false, showIcon: true });
}
