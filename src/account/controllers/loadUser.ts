import { type AjaxError, type Context, pubsub } from '../../framework';
import { storage } from '../../platform';
import { User } from '../models/User';

type UserCallback = (failure: JQuery.jqXHR | null, user: User) => void;

/** Reads the profile and the preferences of the shopper who has signed in. */
export function me(context: Context, userId: string, callback: UserCallback) {
  const user = context.user ?? new User();
  user.set({ uid: userId });
  user.fetch({
    network: 'user:load',
    waitForAll: false,
    success: () => callback(null, user),
    error: (_user, failure) => {
      if (isBanned(failure)) leaveByForce(context, user);
      callback(failure, user);
    },
  });
}

/** Whether the server wants this shopper out, whatever their token says. */
function isBanned({ responseJSON }: JQuery.jqXHR) {
  const { errors = [] }: Partial<AjaxError> = responseJSON ?? {};
  return errors.some(({ type }) => type === 'PswForcedResetError' || type === 'ForbiddenError');
}

/** Ends the app's run, and with it all that it knows of the shopper. */
function leaveByForce({ auth }: Context, user: User) {
  pubsub.trigger('logout', user);
  auth.logout({ silent: true });
  storage.clear();
  location.assign(`index.html${location.search}`);
}
