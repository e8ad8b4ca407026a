import { __, AppModel, env } from '#framework';
import { ENV_API_PRODUCTION } from '../configuration';
import { whenStill } from '../whenStill';

declare module '../../framework/context' {
  interface Context {
    configuration: Configuration;
  }
}

export interface ConfigurationAttributes {
  storePickupEnabled: boolean;
  voucherEnabled: boolean;
  chatEnabled: boolean;
  /** "10:00" */
  chatTimeStart: string | null;
  chatTimeEnd: string | null;
  chatOfflineMessage: string | null;
  paypalExpressEnabled: boolean;
  digitalReceiptEnabled: boolean;
  klarnaClientId?: string;
  /** From this average rating on a product counts as much loved; 0 turns the badge off. */
  bestBuyThreshold?: number;
  /** Never leaves the app: set by the express checkout, read and reset by the cart. */
  removeOldAnonymousCartFlag?: boolean;
}

/** How long the first screen has the connection for itself, in ms. */
const HEAD_START = 2000;

/** What the retailer can change without a new app. Views read it again on its change events. */
export class Configuration extends AppModel<ConfigurationAttributes> {
  defaults(): ConfigurationAttributes {
    return {
      storePickupEnabled: true,
      voucherEnabled: true,
      chatEnabled: false,
      chatTimeStart: '10:00',
      chatTimeEnd: '16:00',
      chatOfflineMessage: null,
      paypalExpressEnabled: true,
      digitalReceiptEnabled: false,
    };
  }

  url() {
    return this.composeBaseURL();
  }

  /** The library for instalments waits until the app is still, or a product shows its "instalments". */
  parse(response: Partial<ConfigurationAttributes>) {
    const isNeeded = new Promise(resolve => this.once('instalments', resolve));
    const isQuiet = whenStill(HEAD_START);
    Promise.race([isNeeded, isQuiet]).then(() => this.loadKlarnaScript(response));
    return response;
  }

  /** The library then fills the instalment banners of the product page. */
  loadKlarnaScript({ klarnaClientId }: Partial<ConfigurationAttributes>) {
    if (!klarnaClientId) return;
    const script = document.createElement('script');
    const isProduction = env.API_ENV === ENV_API_PRODUCTION;
    script.src = isProduction ? env.KLARNA_SCRIPT_URL : env.KLARNA_SCRIPT_URL_UAT;
    script.dataset.clientId = klarnaClientId;
    script.async = true;
    document.head.append(script);
  }

  voucher() {
    return this.get('voucherEnabled');
  }

  pickupInStore() {
    return this.get('storePickupEnabled');
  }

  paypalExpress() {
    return this.get('paypalExpressEnabled');
  }

  digitalReceipt() {
    return this.get('digitalReceiptEnabled');
  }

  chatEnabled() {
    return Boolean(this.get('chatEnabled'));
  }

  /** Whether somebody answers in the chat at this moment. */
  chatIsActive() {
    const now = new Date();
    const start = readTime(this.get('chatTimeStart'));
    const end = readTime(this.get('chatTimeEnd'));
    return now > start && now < end;
  }

  chatOfflineMessage() {
    const hours = `${this.get('chatTimeStart')} alle ${this.get('chatTimeEnd')}`;
    return (
      this.get('chatOfflineMessage') ||
      __(`Il servizio di chat è attivo da lunedì a domenica dalle ${hours}`)
    );
  }
}

/** "16:30", or only the hour "16", of today. */
function readTime(time: string | null) {
  const [hours, minutes = 0] = (time ?? '').split(':').map(part => Number.parseInt(part, 10));
  return new Date(new Date().setHours(hours!, minutes, 0, 0));
}
