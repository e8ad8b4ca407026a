/*
 * Toggles a product on the signed-in user's wish list and reports the change to analytics.
 * `addToWishlist` has the sign-in come first, then lets the user model decide between adding and
 * removing. The outcome goes two ways: to the caller through `callback`, and to `coverApp` through
 * a promise that settles at the same time.
 */
import { __, context } from '#framework';
import { coverApp, openSignIn, report, writeTimestamp } from '#shell';
import type { BaseProduct } from '../features/catalogue/models/BaseProduct';
import type { WishedProduct } from '../shell/analytics';

export type WishlistCallback = (error: unknown, action?: 'add' | 'remove') => void;

/**
 * Puts a product on the wish list, or takes it off. Asks for the sign-in first, and never calls
 * back when the shopper declines it.
 */
export function addToWishlist(
  product: BaseProduct,
  callback: WishlistCallback = () => {},
  itemListName?: string,
) {
  openSignIn(isSignedIn => {
    // Read only now, since the sign-in may just have brought the user.
    const { user } = context;
    if (!isSignedIn || !user) return;
    const toggling = new Promise<void>((resolve, reject) => {
      user.toggleProductToWishlist(product, (error, action) => {
        if (error) {
          reject(error);
        } else {
          // The direction is known only from the answer, so the report has to wait for it.
          const name = action === 'add' ? 'addToWishlist' : 'removeFromWishlist';
          report(name, describeProduct(product, itemListName));
          resolve();
        }
        // Runs after a failure as well, with the error as its first argument.
        callback(error, action);
      });
    });
    const loss = __('la lista dei desideri non è cambiata');
    // The caller already has the error from `callback`; without the `catch` the same failure would
    // also surface as an unhandled rejection.
    coverApp(toggling, { loss }).catch(() => {}); // whoever has asked for it tells
  });
}

/**
 * Picks the fields one by one, so nothing else from the analytics record gets into the report. A
 * list name given by the caller wins over the record's own.
 */
function describeProduct(product: BaseProduct, itemListName?: string): WishedProduct {
  const record = product.toAnalytics();
  return {
    name: record.name,
    category: record.category,
    categoryCode: record.categoryCode,
    imageUrl: record.imageUrl,
    price: record.price,
    id: record.id,
    itemListName: itemListName ?? record.itemListName,
    inStock: record.inStock,
    priorPrice: record.priorPrice,
    originalPrice: record.originalPrice,
    promotionTitle: record.promotionTitle || record.promo,
    promotionEndDate: record.promotionEndDate,
    leadTimeMax: record.leadTimeMax,
    stockLevelStatus: record.stockLevelStatus,
    date: writeTimestamp(),
  };
}
