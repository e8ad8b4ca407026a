/*
 * Passes a selection of the app's events on to the platform's social plugin. The method track
 * looks the name up in the events table, whose handlers reshape the payload into the parameters
 * and value that the plugin logs; a name without a handler is dropped, and without a plugin
 * nothing is logged. The handlers keep no state, and consentGranted sets two switches of the
 * plugin apart from them.
 */
import type { Step } from '#framework';
import { platform } from '#platform';
import { hasAdvertisingConsent } from '#shell';
import type { AnalyticsEvent, AnalyticsEvents } from '../../../shell/analytics';
import { readOptIn } from './consents';
import { isText, number, text } from './values';

declare module '../../../framework/context' {
  interface Context {
    facebook?: FacebookAnalytics;
  }
}

const EURO = { fb_currency: 'EUR' };
const aProduct = { fb_content_type: 'product', ...EURO };

/** Tells the social network which of its advertisements bring shoppers. */
export class FacebookAnalytics {
  static middleware(options?: { debug?: boolean }): Step {
    return (context, next) => {
      context.facebook = new FacebookAnalytics(options);
      next();
    };
  }

  private plugin = platform.socialEvents;

  constructor(readonly options: { debug?: boolean } = {}) {}

  /** Agreed name. */
  isEnabled() {
    return Boolean(this.plugin);
  }

  /** The shopper has read about privacy. The advertiser's id needs the consent to advertising too. */
  consentGranted(isGranted: boolean) {
    this.plugin?.setAutoLogAppEventsEnabled(isGranted === true);
    // The consent to advertising is read at this moment, so a later change of it has no effect
    // here until the method runs again.
    this.plugin?.setAdvertiserIDCollectionEnabled(isGranted === true && hasAdvertisingConsent());
  }

  /** Agreed name. */
  hasConsentGranted() {
    return readOptIn();
  }

  track(name: AnalyticsEvent, payload: object) {
    // The cast is there because the compiler can't tie the payload to the name; the caller has to
    // pass two that belong together.
    if (this.plugin) events[name]?.(payload as never, this.plugin);
  }
}

type Plugin = NonNullable<typeof platform.socialEvents>;

const events: {
  [Name in AnalyticsEvent]?: (payload: AnalyticsEvents[Name], plugin: Plugin) => void;
} = {
  screenView(screen, plugin) {
    if (screen.screenType !== 'category') return;
    plugin.logEvent('ViewedCategory', {
      fb_content_id: screen.id,
      fb_content_type: 'category',
      fb_description: screen.description,
    });
  },

  productView({ ecommerce: { detail } }, plugin) {
    // Only the first product counts. With an empty list the event is still logged, with an
    // undefined id.
    const [product] = detail.products;
    const parameters = { fb_content_id: product?.id, ...aProduct };
    plugin.logEvent('fb_mobile_content_view', parameters, number(product?.price));
  },

  addToCart({ ecommerce: { add } }, plugin) {
    const [product] = add.products;
    const parameters = {
      fb_description: product?.name,
      fb_content_id: product?.id,
      ...aProduct,
    };
    // The value covers the whole quantity: a price of 20 and a quantity of 3 give 60.
    const value = number(product?.price) * number(product?.quantity);
    plugin.logEvent('fb_mobile_add_to_cart', parameters, value);
  },

  addToWishlist({ id, name, price }, plugin) {
    const parameters = { fb_content: text(name), fb_content_id: text(id), ...aProduct };
    // parseFloat reads the number at the start of a text, so '12.50 EUR' becomes 12.5.
    const value = isText(price) ? Number.parseFloat(price) : price;
    plugin.logEvent('fb_mobile_add_to_wishlist', parameters, number(value));
  },

  checkoutStep2({ ecommerce: { checkout } }, plugin) {
    const parameters = {
      fb_content_id: listIds(checkout.products),
      fb_content_type: 'product',
      fb_num_items: checkout.productEntryNumber,
      fb_payment_info_available: 1,
      ...EURO,
    };
    plugin.logEvent('fb_mobile_initiated_checkout', parameters, number(checkout.totalPrice));
  },

  purchase({ ecommerce: { purchase } }, plugin) {
    const { revenue, tax, shipping, totalItems, affiliation, shippingMethod } =
      purchase.actionField;
    // The amount is a sum of three fields: revenue 100, tax 22 and shipping 5 are logged as 127.
    plugin.logPurchase(number(revenue) + number(tax) + number(shipping), 'EUR', {
      fb_content_id: listIds(purchase.products),
      fb_content_type: 'product',
      fb_num_items: String(number(totalItems)),
      ...EURO,
      payment_method: affiliation,
      shipping_method: shippingMethod,
    });
  },
};

function listIds(products: { id: string }[]) {
  // The ids travel as one JSON text: TV1 and TV2 become ["TV1","TV2"], and an empty list becomes
  // [].
  return JSON.stringify(products.map(({ id }) => id));
}
