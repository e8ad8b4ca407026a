/*
 * Gathers functions and constants from the shell's modules as static members of one class, so
 * callers need no instance. Many members hold the imported value itself, taken once when this
 * module is evaluated. The methods with a body find their target at each call instead, which suits
 * handlers that may be filled in later and calls that must keep their receiver. The class has no
 * mutable data of its own; what lasts between calls lives in the modules behind it.
 */
import type { Product } from '../catalogue/models/Product';
import { device } from '../framework';
import type { ZelvaroCard } from '../loyalty/models/ZelvaroCard';
import { platform } from '../platform';
import { getCategoryFromId, getLvlFromCategoryCode, getParentCategoryId } from './categories';
import {
  getCategoryLvl1FromColor,
  getColorFromCategoryId,
  getPrimaryColorFromCategoryId,
} from './colors';
import * as configuration from './configuration';
import { getParameterByName, openUrlOrAppActionUrl } from './links';
import { logout } from './logout';
import { getStaticMapUrl, getStoreStaticMapUrl, openNativeMap } from './maps';
import { lockCurrentOrientation, unlockOrientation } from './orientation';
import { getUrlLocalHTMLFile, openLocalHTMLFile } from './packagedPages';
import { payWithPayPal } from './paypal';
import { getDynamicPLPMessage, setDynamicPLPMessage } from './priceMessages';
import { openSignIn, screens } from './screens';
import { requestFingerPrint } from './services/Fingerprint';
import { slugifyLikeDesktop, unslugifyFromDesktop } from './slugs';
import { getServerUrl, getStaticUrl } from './staticContent';
import { MessageLogoutAppleModalView } from './views/modals/MessageLogoutAppleModalView';
import { MessageUpgradeModalView } from './views/modals/MessageUpgradeModalView';
import { ServerErrorModalView } from './views/modals/ServerErrorModalView';
import { addToWishlist } from './wishlist';

/**
 * The small operations that every feature needs, by the names that were agreed on. The app's own
 * code uses the functions themselves.
 */
export class Zelvaro {
  // The servers that the app talks to.
  static readonly ENV_API_DEV = configuration.ENV_API_DEV;
  /**
   * These fields copy the values once, so a later change of a binding in the configuration module
   * would not show here. That module must therefore be evaluated before this class.
   */
  static readonly ENV_API_QUALITY = configuration.ENV_API_QUALITY;
  static readonly ENV_API_QUALITY_DEV = configuration.ENV_API_QUALITY_DEV;
  static readonly ENV_API_QUALITY_2 = configuration.ENV_API_QUALITY_2;
  static readonly ENV_API_QUALITY_2_DEV = configuration.ENV_API_QUALITY_2_DEV;
  static readonly ENV_API_PRE_PROD = configuration.ENV_API_PRE_PROD;
  static readonly ENV_API_PRE_PROD_2 = configuration.ENV_API_PRE_PROD_2;
  static readonly ENV_API_PRODUCTION = configuration.ENV_API_PRODUCTION;
  static getConfigurationByEnviroment = configuration.getConfigurationByEnviroment;
  static setEnvironment = configuration.setEnvironment;
  static getEnv = configuration.getEnv;

  // Categories.
  static getColorFromCategoryId = getColorFromCategoryId;
  static getPrimaryColorFromCategoryId = getPrimaryColorFromCategoryId;
  static getCategoryLvl1FromColor = getCategoryLvl1FromColor;
  static getParentCategoryId = getParentCategoryId;
  /**
   * Two names share one function here: for the same argument, this one gives exactly what
   * getParentCategoryId gives. A change to that function reaches the callers of both.
   */
  static getCategoryLvl1FromCategoryCode = getParentCategoryId;
  static getLvlFromCategoryCode = getLvlFromCategoryCode;
  static getCategoryFromId = getCategoryFromId;

  // Addresses and what they lead to.
  static getStaticUrl = getStaticUrl;
  static getServerUrl = getServerUrl;
  static getStoreStaticMapUrl = getStoreStaticMapUrl;
  static getStaticMapUrl = getStaticMapUrl;
  static openNativeMap = openNativeMap;
  static getParameterByName = getParameterByName;
  static getUrlLocalHTMLFile = getUrlLocalHTMLFile;
  static openLocalHTMLFile = openLocalHTMLFile;
  static openUrlOrAppActionUrl = openUrlOrAppActionUrl;

  static slugifyLikeDesktop = slugifyLikeDesktop;
  static unslugifyFromDesktop = unslugifyFromDesktop;

  // The shopper.
  static logout = logout;
  static addToWishlist = addToWishlist;
  static payWithPayPal = payWithPayPal;
  static openSignIn = openSignIn;
  static requestFingerPrint = requestFingerPrint;

  /**
   * The handler is looked up at the moment of the call, so it may be registered after this class
   * has loaded. While there is none, nothing opens and the callback is never called, so a caller
   * must not count on an answer.
   */
  static openRequestPassword(callback: (isConfirmed: boolean) => void) {
    screens.requestPassword?.(callback);
  }

  /**
   * As with the password, a missing handler makes this a silent no-op.
   */
  static openZelvaroCardAssociate(card: ZelvaroCard) {
    screens.requestCardAssociation?.(card);
  }

  static openMailNotificationStockModalView(product: Product) {
    screens.requestMailForStockNotification?.(product);
  }

  // Dialogs of the shell.
  static openServerErrorModalView() {
    // The call goes through the dialog's class rather than a copied reference, so that this inside
    // the static method is still that class.
    ServerErrorModalView.requestServerErrorModalView();
  }

  static openMessageUpgradeModalView() {
    MessageUpgradeModalView.open();
  }

  static openMessageLogoutAppleModalView() {
    MessageLogoutAppleModalView.open();
  }

  // The device.
  static lockCurrentOrientation = lockCurrentOrientation;
  static unlockOrientation = unlockOrientation;

  static closeKeyboard() {
    // Where the platform offers no keyboard object, the call does nothing, so callers needn't
    // check first.
    platform.keyboard?.close();
  }

  static isHighPerformanceDevice() {
    // Asks the device at each call; nothing is remembered here.
    return device.isHighPerformanceDevice();
  }

  // Push messages are switched on and off in the settings of the device alone.
  static subscribeToOneSignal() {}
  /**
   * The empty bodies return undefined at once, so these names can be called without any effect,
   * and there is no promise to wait for.
   */
  static unsubscribeFromOneSignal() {}
  static checkUserEnableOrDisableNotificationFromDeviceSettings() {}

  // The server's texts about crossed-out prices: "app:plpDynamicMsg", "app:plpModalContent".
  static getDynamicPLPMessage = getDynamicPLPMessage;
  static setDynamicPLPMessage = setDynamicPLPMessage;
}
