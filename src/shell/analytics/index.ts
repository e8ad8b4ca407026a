import { pubsub } from '#framework';
import type { AnalyticsEvents, Nothing } from './events';

export type * from './events';

export type AnalyticsEvent = keyof AnalyticsEvents;

/** An event on its way to the trackers. */
export type TrackedEvent = [name: AnalyticsEvent, payload: object];

/**
 * Tells the trackers what the shopper does:
 *
 *     report('screenView', { screenType: 'orders', screenName: 'tracking' });
 */
export function report<Name extends AnalyticsEvent>(name: Name, ...[payload]: Payload<Name>) {
  const event = labels[name];
  const labelled = payload && event ? { event, ...payload } : { ...payload };
  try {
    pubsub.trigger('analytics', ...([labelled, name] as unknown as AnalyticsArguments));
  } catch (error) {
    reportError(error); // What a tracker can't take must not stop the shopper.
  }
}

/** The payload may only be left out where nothing has to be told. */
type Payload<Name extends AnalyticsEvent> = Nothing extends AnalyticsEvents[Name]
  ? [payload?: AnalyticsEvents[Name]]
  : [payload: AnalyticsEvents[Name]];

/** Some payloads repeat their event in a field of that name. Here it is always the same text. */
const labels: { [Name in AnalyticsEvent]?: string } = {
  screenView: 'screenView',
  search: 'search',
  productClick: 'productClick',
  addToWishlist: 'wishlist',
  removeFromWishlist: 'wishlist',
  addToCart: 'addToCart',
  removeFromCart: 'removeFromCart',
  addGuaranteeToCart: 'cart-addGuaranteeToCart',
  removeGuaranteeToCart: 'cart-removeGuaranteeToCart',
  click_on_pick_up_shipping: 'click_on_pick_up_shipping',
  select_store_in_checkout: 'select_store_in_checkout',
  select_address_in_checkout: 'select_address_in_checkout',
  purchase: 'track_ecommerce',
  'slider-swipe': 'slider-swipe',
  'esplora-swipe': 'esplora-swipe',
  'esplora-tap': 'esplora-tap',
  'wall-tap_eye': 'wall-tap_eye',
  'prodotto-volantino': 'prodotto-volantino',
};

/** What arrives: by its name a tracker knows what an event tells. */
type AnalyticsArguments = {
  [Name in AnalyticsEvent]: [payload: AnalyticsEvents[Name] & { event?: string }, name: Name];
}[AnalyticsEvent];

declare module '../../framework/pubsub' {
  interface AppEvents {
    analytics: AnalyticsArguments;
  }
}
