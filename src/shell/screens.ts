import type { BaseView, Model } from '../framework';
import type { QuickSearch, QuickSearchOptions } from './views/AppSearchBarView';
import type { UserPicture, UserPictureOptions } from './views/TabView';

/**
 * What the shell shows without knowing the feature that owns it. Each feature fills in its own
 * entries when the app starts.
 */
export interface Screens {
  createQuickSearch?(options: QuickSearchOptions): QuickSearch;
  createUserPicture?(options: UserPictureOptions): UserPicture;

  /** Answers at once when somebody is signed in, and otherwise gives the dialog that it opens. */
  requestSignIn(options: SignInOptions, callback: SignInAnswer): BaseView | undefined;
  /** Asks the signed-in shopper for the password once more. */
  requestPassword(callback: (isConfirmed: boolean) => void): void;
  /** Asks for the number of a loyalty card, to link it with the shopper. */
  requestCardAssociation(card: Model): void;
  /** Asks for the e-mail address to write to when the product is back. */
  requestMailForStockNotification(product: Model): void;
}

export interface SignInOptions {
  /** Begins with the form for new shoppers. */
  registration?: boolean;
}

export type SignInAnswer = (isSignedIn: boolean, wasAlreadySignedIn: boolean) => void;

/** An entry that nobody has filled answers as if the shopper had given up. */
export const screens: Screens = {
  requestSignIn(_options, callback) {
    callback(false, false);
    return undefined;
  },
  requestPassword: callback => callback(false),
  requestCardAssociation() {},
  requestMailForStockNotification() {},
};
