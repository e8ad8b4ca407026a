/*
 * Connects the hooks of the shell and of the consent pages to feature code, so that their callers
 * needn't import it. fillScreens has to run before a hook is called. Quick search is built at once
 * from code imported with this module; the other hooks fetch their code when they are called, and
 * those that go through showScreen run at once if it has already loaded.
 */
import type { Context, Next } from '#framework';
import { consentPages } from '#platform';
import { loadCode, type Screens, screens } from '#shell';
import { QuickSearchView } from '../features/catalogue';
import { loadFeature, showScreen } from './loadFeature';

/** What the shell and the buttons show of the features, which they can't know themselves. */
const featureScreens: Screens = {
  createQuickSearch: options => new QuickSearchView(options),
  async createUserPicture(options) {
    // This import goes without loadCode, so a failed load rejects the promise that the caller
    // holds.
    const { UserPictureView } = await import('../buttons/UserPictureView');
    return new UserPictureView(options);
  },
  // Before the account code has loaded this gives undefined, although the dialog opens later. A
  // caller can rely on the callback, not on the returned value.
  requestSignIn: (options, callback) =>
    showScreen('account', ({ SignInModalView }) =>
      SignInModalView.requestSignIn(options, callback),
    ),
  async askAboutCookies() {
    const code = await loadCode(() => import('../features/analytics/models/onetrust'));
    code?.openOneTrustModalView({ force: true });
  },
  requestPassword: callback =>
    showScreen('account', ({ RequestPasswordModalView }) =>
      RequestPasswordModalView.requestPassword(callback),
    ),
  requestCardAssociation: card =>
    showScreen('loyalty', ({ ZelvaroCardModalView }) =>
      ZelvaroCardModalView.requestCardAssociation(card),
    ),
  async requestMailForStockNotification(product) {
    const code = await loadCode(() => import('../buttons/MailForStockNotificationModalView'));
    code?.MailForStockNotificationModalView.requestMailForStockNotificationModalView(product);
  },
  async payWithWallet(purchase) {
    const code = await loadCode(() => loadFeature('checkout'));
    // Waiting here ties the caller's promise to the payment step. If the code didn't load, the
    // promise resolves with nothing paid.
    await code?.payWithWallet(purchase);
  },
  payWithPayPalExpress: purchase =>
    showScreen('checkout', ({ payWithPayPalExpress }) => payWithPayPalExpress(purchase)),
  showOrder: order => showScreen('checkout', ({ showOrder }) => showOrder(order)),
};

export function fillScreens(_context: Context, next: Next) {
  // The shared object is filled, not replaced, because modules that import it hold on to that very
  // object.
  Object.assign(screens, featureScreens);
  consentPages.showBanner = async () => (await loadFeature('analytics')).showBanner();
  consentPages.showPreferenceCenter = async () =>
    (await loadFeature('analytics')).showPreferenceCenter();
  next();
}
