import { __, device, type State } from '../framework';
import { report } from './analytics';
import { openOutside } from './links';
import { loadCode } from './loadCode';
import { openPage } from './openPage';
import { getServerUrl } from './staticContent';

/** Explains when an order arrives. */
export async function openDeliveryInformation(state: State, origin: 'PDPCART' | 'CHECKOUT') {
  const code = await loadCode(() => import('./views/pages/DeliveryInfoModalPage'));
  if (!code) return;
  const swipeBack = !device.isTablet();
  openPage(place => new code.DeliveryInfoModalPage({ ...place, origin, swipeBack }), { state });
}

/** Explains what a price is compared with. */
export async function openPriceInformation(state: State, origin: string) {
  const code = await loadCode(() => import('./views/pages/InfoAboutPriceCalculationModalPage'));
  if (!code) return;
  const { InfoAboutPriceCalculationModalPage: Page } = code;
  const swipeBack = !device.isTablet();
  openPage(place => new Page({ ...place, origin, swipeBack }), { state });
}

/** What the retailer does with personal data, on this kind of device; "zc_" is about loyalty cards. */
export function openPrivacyNotice(state?: State, topic = '') {
  const key = `${topic}infoprivacy${device.isAndroid() ? 'android' : 'ios'}`;
  openStaticPage(key, __('Informazioni sulla privacy'), state);
  report('screenView', { screenType: 'profile', screenName: 'info/privacy-informative' });
}

export function openTermsOfSale(state?: State) {
  openStaticPage('condizionigeneralivendita', __('Condizioni generali di vendita'), state);
  report('screenView', { screenType: 'profile', screenName: 'info/general-conditions' });
}

/** The web site's form for whoever wants to see, correct or delete their data. */
export function openPrivacyRequest() {
  openOutside(getServerUrl('/online/richieste-privacy'));
}

async function openStaticPage(key: string, title: string, state?: State) {
  const code = await loadCode(() => import('./views/pages/StaticPage'));
  if (code) openPage(place => new code.StaticPage({ ...place, key, title }), { state });
}
