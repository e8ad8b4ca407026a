import type { BaseView } from '#framework';
import type { QuickSearch, QuickSearchOptions } from './views/AppSearchBarView';
import type { UserPicture, UserPictureOptions } from './views/TabView';

/**
 * What the shell and the buttons show without knowing the feature that owns it. These are the screens
 * that the shell asks for; each feature declares its own beside their code:
 *
 *     declare module '../../../shell/screens' {
 *       interface Screens { showOrder(order: PlaceOrder): void }
 *     }
 */
export interface Screens {
  createQuickSearch(options: QuickSearchOptions): QuickSearch | undefined;
  /** Its code comes with the first shopper who signs in. */
  createUserPicture(options: UserPictureOptions): Promise<UserPicture>;

  /** Answers at once when somebody is signed in, and otherwise gives the dialog that it opens. */
  requestSignIn(options: SignInOptions, callback: SignInAnswer): BaseView | undefined;
  /** Asks about cookies, whatever was chosen before. */
  askAboutCookies(): void;
  /** Asks the signed-in shopper for the password once more. */
  requestPassword(callback: (isConfirmed: boolean) => void): void;
}

export interface SignInOptions {
  /** Begins with the form for new shoppers. */
  registration?: boolean;
}

export type SignInAnswer = (isSignedIn: boolean, wasAlreadySignedIn: boolean) => void;

/**
 * Filled while the app starts by `src/boot/fillScreens.ts`, and nowhere else: the build drops a
 * module that is imported only to fill it.
 */
export const screens: Partial<Screens> = {};

/** Asks for the sign-in when nobody is signed in. The options may be left out. */
export function openSignIn(
  options: SignInOptions | SignInAnswer = {},
  callback: SignInAnswer = () => {},
) {
  return typeof options === 'function'
    ? screens.requestSignIn?.({}, options)
    : screens.requestSignIn?.(options, callback);
}
