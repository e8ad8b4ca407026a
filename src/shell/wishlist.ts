/*
 * Toggles a product on the shopper's wish list and reports each toggle that succeeds to analytics.
 * The sign-in comes first, then the loading screen covers the app while the user's model changes
 * the list. With the answer the event goes out, the cover is lifted and the caller is called back,
 * in this order.
 */
import { formatISO9075 } from 'date-fns';
import { type Context, context, type Model, pubsub } from '../framework';
import { screens } from './screens';

/**
 * Merges both events into the interface of the analytics module, which types their names and
 * payloads there.
 */
declare module './analytics' {
  interface AnalyticsEvents {
    addToWishlist: WishedProduct;
    removeFromWishlist: WishedProduct;
  }
}

/** What the trackers hear of a product. Owned by the catalogue. */
interface ProductAnalytics {
  id: string;
  name: string;
  category?: string;
  categoryCode?: string;
  imageUrl?: string | null;
  price?: number;
  itemListName?: string;
  inStock?: string;
  priorPrice?: string | number;
  originalPrice?: string | number;
  promotionTitle?: string;
  promotionEndDate?: string;
  leadTimeMax?: string;
  stockLevelStatus?: string;
}

interface WishedProduct extends ProductAnalytics {
  event: 'wishlist';
  /** Such as "2026-03-04 18:30:00". */
  date?: string;
}

type Product = Model & { toAnalytics(): ProductAnalytics & { promo?: string } };

type WishlistCallback = (error: unknown, action?: 'add' | 'remove') => void;

/** Owned by the account. */
type Session = Context & {
  user?: { toggleProductToWishlist(product: Product, callback: WishlistCallback): void };
};

/**
 * Puts a product on the wish list, or takes it off. Asks for the sign-in first, and never calls
 * back when the shopper declines it.
 */
export function addToWishlist(product: Product, callback: WishlistCallback = () => {}) {
  screens.requestSignIn({}, isSignedIn => {
    // Read only now, since the sign-in may have changed the user in the context.
    const { loadingScreen, user } = context as Session;
    if (!isSignedIn || !user) return;

    loadingScreen.show();
    user.toggleProductToWishlist(product, (error, action) => {
      // A failure is not tracked, but the cover still goes and the caller gets the error.
      if (!error) {
        // Whatever is not 'add', even a missing action, counts as a removal.
        const name = action === 'add' ? 'addToWishlist' : 'removeFromWishlist';
        pubsub.trigger('analytics', describeProduct(product), name);
      }
      loadingScreen.hide();
      callback(error, action);
    });
  });
}

/**
 * Copies field by field, so promo doesn't reach the event under its own name: it only fills in for
 * an empty or missing promotionTitle. The date is the local time of the call.
 */
function describeProduct(product: Product): WishedProduct {
  const record = product.toAnalytics();
  return {
    event: 'wishlist',
    name: record.name,
    category: record.category,
    categoryCode: record.categoryCode,
    imageUrl: record.imageUrl,
    price: record.price,
    id: record.id,
    itemListName: record.itemListName,
    inStock: record.inStock,
    priorPrice: record.priorPrice,
    originalPrice: record.originalPrice,
    promotionTitle: record.promotionTitle || record.promo,
    promotionEndDate: record.promotionEndDate,
    leadTimeMax: record.leadTimeMax,
    stockLevelStatus: record.stockLevelStatus,
    date: formatISO9075(new Date()),
  };
}
