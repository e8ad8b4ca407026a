/*
 * Turns events of the app into requests for a recommendation engine. PrudSysTracker.track looks
 * the event up in the table at the end, whose entry picks values from the payload and calls one of
 * the track methods; these build a URL and leave the request and the callback to tell. The session
 * number lives in context.prudSys and is read at each call of params, so it is undefined until
 * something has filled it in.
 */
import { AppModel, context } from '#framework';
import type { AnalyticsEvent, AnalyticsEvents } from '../../../shell/analytics';
import type { User } from '../../account/models/User';

declare module '../../../framework/context' {
  interface Context {
    /** What the engine for recommendations knows of this visit. No step of the start asks for it. */
    prudSys?: { sessionId: string | null; tracker?: PrudSysTracker };
  }
}

/** Gives the number by which the engine for recommendations knows a visit. Agreed names. */
export class PrudSysSession extends AppModel<{ value: string }> {
  /**
   * Runs before the model takes its first attributes, so that their value already serves as the
   * id. A class field would be assigned only after the parent constructor had finished.
   */
  preinitialize() {
    this.idAttribute = 'value';
  }

  url() {
    return `${this.composeBaseURL()}/prudsys`;
  }
}

type Callback = (error?: Error) => void;

/** Tells the engine for recommendations what the shopper looks at and buys. Agreed names. */
export class PrudSysTracker extends AppModel {
  static PRUDSYS_TRACKER_ADD_TO_CART = 'add_to_cart';
  static PRUDSYS_TRACKER_USER_TO_SESSION = 'user_to_session';
  static PRUDSYS_TRACKER_PRODUCT_VIEW = 'product_view';
  static PRUDSYS_TRACKER_CATEGORY_VIEW = 'category_view';
  static PRUDSYS_TRACKER_CLICK_EVENT = 'click_event';
  static PRUDSYS_TRACKER_ORDER_CONFIRMATION = 'order_confirmation';

  params() {
    return { sIdWs: context.prudSys?.sessionId };
  }

  /** Without a shopper there is nothing to tell. */
  trackAddToCart(_productId: string, callback?: Callback) {
    const { cart, user } = context;
    // The callback is put off with a timer, so that it runs after this method has returned, as it
    // does after a request.
    if (!user) return void setTimeout(() => callback?.());
    this.tell(
      user.getResourceUrl(`carts/${cart?.getCode()}/trackaddtocart`),
      {},
      'Cannot track add to cart on PrudSys',
      callback,
    );
  }

  trackUserToSession(user: User, callback?: Callback) {
    const url = user.getResourceUrl('trackusertosession');
    const data = { isProfilingAcceptedWS: true };
    this.tell(url, data, 'Cannot track user to session on PrudSys', callback);
  }

  trackProductView(productId: string, callback?: Callback) {
    const url = this.getUrl('trackproductview');
    this.tell(url, { productId }, 'Cannot track product view on PrudSys', callback);
  }

  trackCategoryView(categoryId: string, callback?: Callback) {
    const url = this.getUrl('trackcategoryview');
    this.tell(url, { categoryId }, 'Cannot track category view on PrudSys', callback);
  }

  trackClickEvent(productId: string, template?: string, box?: string, callback?: Callback) {
    const data = { productId, template, box };
    this.tell(
      this.getUrl('trackclickevent'),
      data,
      'Cannot track click event on PrudSys',
      callback,
    );
  }

  trackOrderConfirmation(orderCode: string, callback?: Callback) {
    const url = this.getUrl('trackorderconfirmation');
    this.tell(url, { orderCode }, 'Cannot track order confirmation on PrudSys', callback);
  }

  track(name: AnalyticsEvent, payload: object, callback?: Callback) {
    // An event without an entry in the table sends nothing and leaves the callback uncalled. The
    // cast is needed because the compiler can't tie a name known only at run time to its payload
    // type.
    events[name]?.(this, payload as never, callback);
  }

  private getUrl(action: string) {
    return `${this.composeBaseURL()}/prudsys/${action}`;
  }

  private tell(url: string, data: object, message: string, callback: Callback = () => {}) {
    this.fetch({
      url,
      data,
      success: () => callback(),
      // The caller gets the fixed message of its operation; the details of the failed request are
      // not passed on.
      error: () => callback(new Error(message)),
    });
  }
}

const events: {
  [Name in AnalyticsEvent]?: (
    tracker: PrudSysTracker,
    payload: AnalyticsEvents[Name],
    callback?: Callback,
  ) => void;
} = {
  addToCart(tracker, { ecommerce }, callback) {
    tracker.trackAddToCart(ecommerce.add.products[0]?.id ?? '', callback);
  },

  screenView(tracker, screen: { screenType?: string; id?: string }, callback) {
    // Other types of screen send nothing. A missing id goes out as empty text.
    if (screen.screenType === 'productDetail') tracker.trackProductView(screen.id ?? '', callback);
    if (screen.screenType === 'category') tracker.trackCategoryView(screen.id ?? '', callback);
  },

  productClick(tracker, { ecommerce: { click } }, callback) {
    // Only a click that names its box is told.
    const { box, template } = click.actionField;
    if (box) tracker.trackClickEvent(click.products[0]?.id ?? '', template, box, callback);
  },

  purchase(tracker, { ecommerce }, callback) {
    tracker.trackOrderConfirmation(ecommerce.purchase.actionField.id, callback);
  },
};
