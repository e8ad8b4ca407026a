import type { Cart } from '../cart/models/Cart';
import type { WalletPayment } from '../cart/models/walletPurchase';
import type { BaseProduct } from '../catalogue/models/BaseProduct';
import type { Product } from '../catalogue/models/Product';
import type { PlaceOrder } from '../checkout/models/PlaceOrder';
import type { BaseView } from '../framework';
import type { ZelvaroCard } from '../loyalty/models/ZelvaroCard';
import type { QuickSearch, QuickSearchOptions } from './views/AppSearchBarView';
import type { UserPicture, UserPictureOptions } from './views/TabView';

/** What the shell and the buttons show without knowing the feature that owns it. */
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
  /** Asks for the number of a loyalty card, to link it with the shopper. */
  requestCardAssociation(card: ZelvaroCard): void;
  /** Asks for the e-mail address to write to when the product is back. */
  requestMailForStockNotification(product: Product): void;
  /** Buys by the phone's wallet, and ends with the purchase. */
  payWithWallet(purchase: WalletPurchase): Promise<void>;
  /** Buys by PayPal, to an address that the shopper chooses there. */
  payWithPayPalExpress(purchase: ExpressPurchase): void;
  /** Tells what has become of an order that an earlier run of the app has left open. */
  showOrder(order: PlaceOrder): void;
}

/** What is bought without the checkout: a cart, or else one piece of a product. */
export interface QuickPurchase {
  cart?: Cart;
  product?: BaseProduct;
}

export interface WalletPurchase
  extends QuickPurchase,
    Pick<WalletPayment, 'containsFGASProduct' | 'acceptFGAS'> {
  /** The shop knows the shopper: the wallet only asks where the order goes. */
  isComplete: boolean;
  /** Gives what the shopper has typed beside the button, or throws what is wrong with it. */
  readTaxFields(): WalletPayment['extraFields'];
}

export interface ExpressPurchase extends QuickPurchase {
  /** The first step of the checkout was reported before. */
  ignoreStep1?: boolean;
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
