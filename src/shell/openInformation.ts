import { device, type State } from '../framework';
import { loadCode } from './loadCode';
import { openPage } from './openPage';
import { DeliveryInfoModalPage } from './views/pages/DeliveryInfoModalPage';

/** Explains when an order arrives. */
export function openDeliveryInformation(state: State, origin: 'PDPCART' | 'CHECKOUT') {
  const swipeBack = !device.isTablet();
  openPage(place => new DeliveryInfoModalPage({ ...place, origin, swipeBack }), { state });
}

/** Explains what a price is compared with. */
export async function openPriceInformation(state: State, origin: string) {
  const code = await loadCode(() => import('./views/pages/InfoAboutPriceCalculationModalPage'));
  if (!code) return;
  const { InfoAboutPriceCalculationModalPage: Page } = code;
  const swipeBack = !device.isTablet();
  openPage(place => new Page({ ...place, origin, swipeBack }), { state });
}
