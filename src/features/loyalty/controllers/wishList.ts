import { ask, context, type State } from '#framework';
import { coverApp, report } from '#shell';
import type { User } from '../../account/models/User';
import { openBesideMenu } from '../../profile';
import { readChannel } from '../models/WishList';
import { WishListPage } from '../views/WishListPage';

/** Opens the shopper's wish list, and reads it anew. */
export function openWishList(state: State, { wishList, stickers }: User) {
  openBesideMenu(place => new WishListPage({ ...place, collection: wishList }), state);
  const read = async () => {
    await ask(handlers => wishList.fetch({ network: readChannel, ...handlers }));
    reportFirstRead(wishList.length);
  };
  // Both offer to try again where they are shown.
  coverApp(Promise.allSettled([read(), stickers.load()]));
}

/** Once while the app runs. */
function reportFirstRead(productsNumber: number) {
  const { cache } = context;
  if (cache.get('firstFetchWishList')) return;
  cache.set('firstFetchWishList', true);
  report('firstFetchWishList', { productsNumber });
}
