import type { State } from '#framework';
import { report, StaticPage } from '#shell';
import type { OneTrustBannerPage } from '../views/OneTrustBannerPage';

/** Shows what the retailer writes about cookies, over the page that asks about them. */
export function openCookiePolicy(state: State, oneTrustBannerPageRef?: OneTrustBannerPage) {
  const page = new StaticPage({
    state,
    key: 'utilizzocookies',
    title: 'Utilizzo Cookies',
    oneTrustBannerPageRef,
  });
  page.viewstack.pushView(page, { animated: true });
  report('screenView', { screenType: 'profile', screenName: 'info/cookies' });
}
