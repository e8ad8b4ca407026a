import type { FetchUserCallback } from '../account/models/HybrisAuth';
import { type AjaxError, type AppModel, type Context, pubsub } from '../framework';
import { later, report } from '../shell';

declare module '../framework/pubsub' {
  interface AppEvents {
    /** The data of the signed-in user have arrived. */
    'user:fetch': [user: AppModel];
  }
}

type UserCallback = (error?: Partial<AjaxError> | null, user?: AppModel) => void;

const me = later<(context: Context, userId: string, done: UserCallback) => void>('account', 'me');
const fetchWishList = later<(user: AppModel) => void>('loyalty', 'WishList');

/** Loads the shopper who has signed in, for everybody who shows or needs the account. */
export function fetchUser(context: Context, userId: string, done: FetchUserCallback) {
  me(context, userId, (error, user) => {
    if (!user) return done(error, userId);
    context.user ??= user;
    context.cache.remove('fetch:orders'); // the orders on show may be those of somebody else
    pubsub.trigger('user:fetch', user);
    const { customerId, firstName, lastName } = user.attributes;
    report('firstFetchUser', { customerId, firstName, lastName });
    fetchWishList(user);
    done(null, userId);
  });
}
