/*
 * Taps one of two hearts of the same product twice and checks that both follow the wish list,
 * which notices appear and what the trackers hear.
 */
import { expect, test, vi } from 'vitest';
import { AppCollection, context, pubsub } from '#framework';
import { screens } from '#shell';
import type { User } from '../features/account/models/User';
import { BaseProduct } from '../features/catalogue/models/BaseProduct';
import { ButtonWishlistView } from './ButtonWishlistView';

test('the heart follows the wish list', async () => {
  vi.useFakeTimers();
  const onNotify = vi.fn();
  pubsub.on('notify', onNotify);
  const onAnalytics = vi.fn();
  pubsub.on('analytics', onAnalytics);
  const product = new BaseProduct({ code: 'A1' });
  const wishList = new AppCollection();
  // Stands in for the signed-in user. The list changes before done is called, because done leads
  // to the event on which both hearts draw themselves again from that list.
  const user = {
    wishList,
    toggleProductToWishlist(_product: unknown, done: (error: null, action: string) => void) {
      const isSaved = wishList.has('A1');
      if (isSaved) wishList.reset();
      else wishList.add({ id: 'A1' });
      done(null, isSaved ? 'remove' : 'add');
    },
  };
  context.user = user as object as User;
  screens.requestSignIn = (_options, callback) => {
    callback(true, true);
    return undefined;
  };
  const [heart, other] = ['offersList', undefined].map(
    itemListName => new ButtonWishlistView({ model: product, itemListName }).render().el,
  );
  const look = async () => {
    // The 600 ms let waiting renders run and also keep the second tap far enough from the first to
    // pass the tap guard.
    await vi.advanceTimersByTimeAsync(600);
    return [heart!.ariaLabel, other!.ariaLabel];
  };
  expect(await look()).toEqual(['Salva in wishlist', 'Salva in wishlist']);
  heart!.click();
  const saved = 'Prodotto già salvato in wishlist';
  expect(await look()).toEqual([saved, saved]);
  heart!.click();
  expect(await look()).toEqual(['Salva in wishlist', 'Salva in wishlist']);
  expect(onNotify.mock.calls).toEqual([
    [product, { view: 'NotificationAddToWishlistView' }],
    ['Il prodotto è stato rimosso.'],
  ]);
  // Saving and removing each report once, with the list of the heart that was tapped. The other
  // heart only redraws and reports nothing.
  const lists = onAnalytics.mock.calls.map(([{ itemListName }]) => itemListName);
  expect(lists).toEqual(['offersList', 'offersList']);
  pubsub.off();
  vi.useRealTimers();
});
