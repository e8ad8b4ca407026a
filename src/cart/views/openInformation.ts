import type { Product } from '../../catalogue/models/Product';
import { __, device, pubsub, type State } from '../../framework';
import { DeliveryInfoModalPage, loadCode, openPage } from '../../shell';

/** Explains when an order arrives. */
export function openDeliveryInformation(state: State, origin: 'PDPCART' | 'CHECKOUT') {
  const swipeBack = !device.isTablet();
  openPage(place => new DeliveryInfoModalPage({ ...place, origin, swipeBack }), { state });
}

/** Explains what a price is compared with. */
export async function openPriceInformation(state: State) {
  const code = await loadCode(
    () => import('../../shell/views/pages/InfoAboutPriceCalculationModalPage'),
  );
  if (!code) return;
  const { InfoAboutPriceCalculationModalPage: Page } = code;
  const swipeBack = !device.isTablet();
  openPage(place => new Page({ ...place, origin: 'cart', swipeBack }), { state });
}

/** Says what it means that a product is in stock. */
export function explainStock(product: Product) {
  if (!product.isInStock()) return;
  const explanation = product.isPreOrder() ? 'desc_pre_order' : `desc_${product.stock()}`;
  pubsub.trigger('notify', __(explanation), { autohide: false, showIcon: true });
}
