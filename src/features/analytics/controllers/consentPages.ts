import { context } from '#framework';
import { platform } from '#platform';
import { createLayer } from '#shell';
import { OneTrustModalView } from '../views/OneTrustModalView';
import { OneTrustPreferenceCenterPage } from '../views/OneTrustPreferenceCenterPage';

/** The pages of the service for consents where a phone has none: the app's own, over all others. */
const viewstack = createLayer('consent-layer');
viewstack.on('pushed popped', () => {
  const isOpen = viewstack.size() > 0;
  context.backbutton.layer = isOpen ? viewstack : undefined;
  // The slides of a new shopper stand in a layer of their own.
  for (const other of document.querySelectorAll<HTMLElement>('.viewport, .layer')) {
    other.inert = isOpen && other !== viewstack.el;
  }
});

/** Ends once the shopper has chosen. */
export async function showBanner() {
  const bannerData = await platform.consent!.getBannerData();
  if (viewstack.exists(OneTrustModalView)) return; // asked for twice while its words were on their way
  await new Promise(resolve => OneTrustModalView.showModal({ bannerData, viewstack }, resolve));
}

export async function showPreferenceCenter() {
  const modal = viewstack.getFirstInstanceFromClassType(OneTrustModalView);
  if (!modal) return;
  const bannerData = await platform.consent!.getBannerData();
  const { state } = modal;
  const texts = await context.onetrust!.readStatuses();
  const page = new OneTrustPreferenceCenterPage({ state, bannerData, ...texts });
  page.viewstack.pushView(page, { animated: true });
}
