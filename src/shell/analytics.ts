/**
 * What the trackers may be told, by the name of the event. A feature declares its own beside the
 * code that publishes them:
 *
 *     declare module '../shell/analytics' {
 *       interface AnalyticsEvents { addToCart: AddedToCart }
 *     }
 */
export interface AnalyticsEvents {
  login: { method: string };
  checkout_error: CheckoutError;
  screenView: ScreenView;
  select_content: ContentSelection;
}

/** The shopper sees another screen. */
export interface ScreenView {
  event: 'screenView';
  /** The kind of screen, such as "category". */
  screenType: string;
  /** Names this one, such as "/tv-audio/tv". */
  screenName: string;
  id?: string;
  description?: string;
  categoryName?: string;
  /** The words that were searched for. */
  query?: string;
}

/** The shopper has chosen something in a menu. */
export interface ContentSelection {
  content_type: string;
  item_id: string;
  select_menu?: string;
}

/** The server's own record of why a checkout failed. */
export interface CheckoutError {
  event?: string;
  eventCategory?: string;
  error_validation_type?: string;
  error_detail?: string;
  error_pre_authorization?: boolean;
}

type AnalyticsArguments = {
  [Name in keyof AnalyticsEvents]: [payload: AnalyticsEvents[Name], name: Name];
};

declare module '../framework/pubsub' {
  interface AppEvents {
    analytics: AnalyticsArguments[keyof AnalyticsEvents];
  }
}
