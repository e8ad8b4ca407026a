import type { Context, Next } from '../framework';
import { later, type Screens, screens } from '../shell';

/** What the shell and the buttons show of the features, which they can't know themselves. */
const featureScreens: Screens = {
  createQuickSearch: later('catalogue', 'QuickSearchView'),
  createUserPicture: later('buttons', 'UserPictureView'),
  requestSignIn: later('account', 'SignInModalView'),
  requestPassword: later('account', 'RequestPasswordModalView'),
  requestCardAssociation: later('loyalty', 'ZelvaroCardModalView'),
  requestMailForStockNotification: later('buttons', 'MailForStockNotificationModalView'),
};

export function fillScreens(_context: Context, next: Next) {
  Object.assign(screens, featureScreens);
  next();
}
