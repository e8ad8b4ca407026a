import { __, device, type State } from '#framework';
import { report, type ScreenView } from './analytics';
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
  openLegalPage(key, 'Informazioni sulla privacy', 'info/privacy-informative', state);
}

export function openTermsOfSale(state?: State) {
  const title = 'Condizioni generali di vendita';
  openLegalPage('condizionigeneralivendita', title, 'info/general-conditions', state);
}

/** The web site's form for whoever wants to see, correct or delete their data. */
export function openPrivacyRequest() {
  openOutside(getServerUrl('/online/richieste-privacy'));
}

/** A page of the CMS, by its key there, under this title until its own arrives. */
export async function openLegalPage(
  key: string,
  title: string,
  screenName: Extract<ScreenView, { screenType: 'profile' }>['screenName'],
  state?: State,
) {
  const code = await loadCode(() => import('./views/pages/StaticPage'));
  if (!code) return;
  openPage(place => new code.StaticPage({ ...place, key, title: __(title) }), { state });
  report('screenView', { screenType: 'profile', screenName });
}
