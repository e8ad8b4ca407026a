import type { FetchUserCallback } from '../account/models/HybrisAuth';
import { type AppModel, type Context, pubsub } from '../framework';
import { report } from '../shell';
import { features } from './features';

declare module '../framework/pubsub' {
  interface AppEvents {
    /** The data of the signed-in user have arrived. */
    'user:fetch': [user: AppModel];
  }
}

/** Loads the shopper who has signed in, for everybody who shows or needs the account. */
export function fetchUser(context: Context, userId: string, done: FetchUserCallback) {
  features.me(context, userId, (error, user) => {
    if (!user) return done(error, userId);
    context.user ??= user;
    context.cache.remove('fetch:orders'); // the orders on show may be those of somebody else
    pubsub.trigger('user:fetch', user);
    const { customerId, firstName, lastName } = user.attributes;
    report('firstFetchUser', { customerId, firstName, lastName });
    features.fetchWishList(user);
    done(null, userId);
  });
}
