import { type Context, pubsub } from '#framework';
import { report } from '#shell';
import type { FetchUserCallback } from '../features/account/models/HybrisAuth';
import { loadUser } from '../features/account/models/loadUser';
import type { User } from '../features/account/models/User';

declare module '../framework/pubsub' {
  interface AppEvents {
    /** The data of the signed-in user have arrived. */
    'user:fetch': [user: User];
  }
}

/** Loads the shopper who has signed in, for everybody who shows or needs the account. */
export function fetchUser(context: Context, userId: string, done: FetchUserCallback) {
  loadUser(context, userId, (failure, user) => {
    // Their data may arrive after they have left.
    if (!user || failure || context.auth.userId !== userId) return done(failure, userId);
    context.user ??= user;
    context.cache.remove('fetch:orders'); // the orders on show may be those of somebody else
    pubsub.trigger('user:fetch', user);
    report('firstFetchUser', {
      customerId: user.get('customerId'),
      firstName: user.get('firstName'),
      lastName: user.get('lastName'),
    });
    user.wishList.refresh();
    done(null, userId);
  });
}
