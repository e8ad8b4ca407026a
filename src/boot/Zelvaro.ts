/*
 * Puts functions of the shell, the buttons and the features under one class with static members
 * only. Most members are plain references, taken once when the class is evaluated, so a call runs
 * the original function directly. The rest are thin methods for what can't be fixed that early:
 * slots in the shell's screens that are filled during the start, and calls that need their own
 * object as "this". The class holds no state of its own.
 */
import { addToWishlist } from '#buttons';
import { device } from '#framework';
import { platform } from '#platform';
import * as shell from '#shell';
import type { Product } from '../features/catalogue/models/Product';
import { payWithPayPal } from '../features/checkout/models/paypal';
import type { ZelvaroCard } from '../features/loyalty/models/ZelvaroCard';

/**
 * The small operations that every feature needs. Agreed names: the app's own code uses the functions
 * themselves.
 */
export class Zelvaro {
  // The servers that the app talks to.
  static readonly ENV_API_DEV = shell.ENV_API_DEV;
  static readonly ENV_API_QUALITY = shell.ENV_API_QUALITY;
  static readonly ENV_API_QUALITY_DEV = shell.ENV_API_QUALITY_DEV;
  static readonly ENV_API_QUALITY_2 = shell.ENV_API_QUALITY_2;
  static readonly ENV_API_QUALITY_2_DEV = shell.ENV_API_QUALITY_2_DEV;
  static readonly ENV_API_PRE_PROD = shell.ENV_API_PRE_PROD;
  static readonly ENV_API_PRE_PROD_2 = shell.ENV_API_PRE_PROD_2;
  static readonly ENV_API_PRODUCTION = shell.ENV_API_PRODUCTION;
  static getConfigurationByEnviroment = shell.getConfigurationByEnviroment;
  static setEnvironment = shell.setEnvironment;
  static getEnv = shell.getEnv;

  // Categories.
  static getColorFromCategoryId = shell.getColorFromCategoryId;
  static getPrimaryColorFromCategoryId = shell.getPrimaryColorFromCategoryId;
  static getCategoryLvl1FromColor = shell.getCategoryLvl1FromColor;
  static getParentCategoryId = shell.getParentCategoryId;
  /**
   * The same function as the line above, under a second name. It serves both because the parent it
   * returns is the top level: "C1201" gives "C1".
   */
  static getCategoryLvl1FromCategoryCode = shell.getParentCategoryId;
  static getLvlFromCategoryCode = shell.getLvlFromCategoryCode;
  static getCategoryFromId = shell.getCategoryFromId;

  // Addresses and what they lead to.
  static getStaticUrl = shell.getStaticUrl;
  static getServerUrl = shell.getServerUrl;
  static getStoreStaticMapUrl = shell.getStoreStaticMapUrl;
  static getStaticMapUrl = shell.getStaticMapUrl;
  static openNativeMap = shell.openNativeMap;
  static getParameterByName = shell.getParameterByName;
  static getUrlLocalHTMLFile = shell.getUrlLocalHTMLFile;
  static openLocalHTMLFile = shell.openLocalHTMLFile;
  static openUrlOrAppActionUrl = shell.openUrlOrAppActionUrl;

  static slugifyLikeDesktop = shell.slugifyLikeDesktop;
  /**
   * Doesn't fully undo the function above: "Media+" becomes "Mediap", and nothing in that tells
   * the "p" from a real one.
   */
  static unslugifyFromDesktop = shell.unslugifyFromDesktop;

  // The shopper.
  static logout = shell.logout;
  /**
   * Asks for the sign-in before it touches the list, and answers with an error first, then the
   * outcome, such as (null, "add").
   */
  static addToWishlist = addToWishlist;
  static payWithPayPal = payWithPayPal;
  static openSignIn = shell.openSignIn;
  static requestFingerPrint = shell.requestFingerPrint;

  /**
   * The slot is looked up at each call. While it is empty nothing opens and the callback is never
   * called, so a caller mustn't depend on an answer. The two methods below drop their request in
   * the same way.
   */
  static openRequestPassword(callback: (isConfirmed: boolean) => void) {
    shell.screens.requestPassword?.(callback);
  }

  static openZelvaroCardAssociate(card: ZelvaroCard) {
    shell.screens.requestCardAssociation?.(card);
  }

  static openMailNotificationStockModalView(product: Product) {
    shell.screens.requestMailForStockNotification?.(product);
  }

  // Dialogs of the shell.
  static openServerErrorModalView() {
    // Called on its own class, as a bare reference would run with Zelvaro as "this". The same goes
    // for the two dialogs below.
    shell.ServerErrorModalView.requestServerErrorModalView();
  }

  static openMessageUpgradeModalView() {
    shell.MessageUpgradeModalView.open();
  }

  static openMessageLogoutAppleModalView() {
    shell.MessageLogoutAppleModalView.open();
  }

  // The device.
  static lockCurrentOrientation = shell.lockCurrentOrientation;
  static unlockOrientation = shell.unlockOrientation;

  static closeKeyboard() {
    // Does nothing on a platform that offers no keyboard control.
    platform.keyboard?.close();
  }

  static isHighPerformanceDevice() {
    return device.isHighPerformanceDevice();
  }

  // Push messages are switched on and off in the settings of the device alone.
  static subscribeToOneSignal() {}
  static unsubscribeFromOneSignal() {}
  /**
   * Returns undefined like the two above, so a caller can't learn from it whether messages are
   * switched on.
   */
  static checkUserEnableOrDisableNotificationFromDeviceSettings() {}

  // The server's texts about crossed-out prices: "app:plpDynamicMsg", "app:plpModalContent".
  static getDynamicPLPMessage = shell.getDynamicPLPMessage;
  static setDynamicPLPMessage = shell.setDynamicPLPMessage;
}
