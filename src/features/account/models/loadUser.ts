import { __, type AjaxError, type Context, context, type Next, pubsub } from '#framework';
import { storage } from '#platform';
import { tellAfterRestart } from '#shell';
import { type AuthError, createExpiredError } from './HybrisAuth';
import { isSignedIn } from './isSignedIn';
import type { User } from './User';

type UserCallback = (failure: AuthError | null, user?: User) => void;
type OrdersCallback = (failure?: AuthError) => void;

interface FetchOrdersOptions {
  /** False reads them though that was done a moment ago. */
  cache?: boolean;
  /** In milliseconds. */
  delay?: number;
}

/** In ms. Without a connection the session is renewed only once there is one again. */
const LONGEST_WAIT = 10_000;

const ordersKey = 'fetch:orders';
let ordersReads = 0;

let loading: Promise<void> | undefined;

/** Begins what `waitForUser` waits for, while the route still waits for other things. */
export function beginLoadingUser({ auth, user }: Context, next: Next) {
  if (!user) {
    loading ??= new Promise<void>(resolve => auth.fetchUser(() => resolve())).finally(() => {
      loading = undefined;
    });
  }
  next();
}

/** A route waits here for the signed-in shopper, but goes on without one who can't be reached. */
export async function waitForUser(context: Context, next: Next) {
  beginLoadingUser(context, () => {});
  await Promise.race([loading, new Promise(resolve => setTimeout(resolve, LONGEST_WAIT))]);
  next();
}

/** Reads the profile and the preferences of the shopper who has signed in. */
export async function loadUser(context: Context, userId: string, callback: UserCallback) {
  let user: User;
  try {
    user = context.user ?? new (await loadUserCode()).User();
  } catch (error) {
    return callback(error as Error);
  }
  // The start's first request may have found that the session has ended.
  if (context.auth.userId !== userId) return callback(createExpiredError());
  user.set({ uid: userId });
  user.fetch({
    network: 'user:load',
    waitForAll: false,
    success: () => {
      user.loadBillingAddress({ network: 'user:billingAddress' }); // nobody waits for it
      callback(null, user);
    },
    error: (_user, failure) => {
      const ban = findBan(failure);
      if (ban) leaveByForce(context, ban, user);
      callback(failure, user);
    },
  });
}

export { loadUser as me, waitForUser as fetch };

/** Most shoppers look around without signing in, and do without it. */
const loadUserCode = () => import('./User');

/** Why the server wants a shopper out, whatever their token says. */
const bans = {
  PswForcedResetError:
    'Per la tua sicurezza devi scegliere una nuova password.\nTocca "Password dimenticata" nel tuo profilo, poi accedi di nuovo.',
  ForbiddenError:
    "Il tuo account è sospeso.\nPer sapere perché puoi contattare l'assistenza clienti.",
};
type Ban = keyof typeof bans;

function findBan({ responseJSON }: JQuery.jqXHR) {
  const { errors = [] }: Partial<AjaxError> = responseJSON ?? {};
  return errors.map(({ type }) => type).find((type): type is Ban => Object.hasOwn(bans, type));
}

/**
 * Ends the app's run, and with it all that it knows of the shopper, who reads why in the next one.
 * Whoever is only signing in reads it in the dialog: what the app knows belongs to a guest.
 */
export function leaveByForce({ auth, page }: Context, ban: Ban, user?: User) {
  if (auth.isSigningIn) return void auth.logout();
  storage.clear(); // before the sign-out, which leaves a note there
  tellAfterRestart(__(bans[ban]));
  auth.logout({ silent: true }); // which doesn't know the user before the first load has ended
  pubsub.trigger('logout', user);
  page.redirect(`index.html${location.search}`);
}

/** Agreed name. */
export function signout({ auth }: Context) {
  auth.logout();
}

/** Reads the orders soon after the start, when the first screen stands. */
export function fetchOrdersMiddleware(_context: Context, next: Next) {
  fetchOrders({ cache: true, delay: 10_000 });
  next();
}

/** An order was made, or changed: what is known of them is old, and so are the points on the card. */
export function forgetOrders() {
  const { cache, user } = context;
  cache.remove(ordersKey);
  user?.orders.reset();
  if (user?.haveZelvaroCard()) user.zelvaroCard.fetch({ network: 'user:zelvarocard' });
}

/** Reads the shopper's orders, but not twice within ten minutes. */
export function fetchOrders(
  options: FetchOrdersOptions | OrdersCallback = {},
  callback: OrdersCallback = () => {},
) {
  if (typeof options === 'function') return fetchOrders({}, options);
  const { cache = true, delay = 0 } = options;
  if (!cache) context.cache.remove(ordersKey);
  // Only who asks for them may hear that the session has ended.
  const canRead = () => context.user && (cache ? context.auth.isLoggedIn() : isSignedIn());
  if (!canRead() || context.cache.get(ordersKey)) {
    setTimeout(callback);
    return;
  }
  context.cache.set(ordersKey, true, { minutes: 10 });
  ordersReads += 1;
  const read = ordersReads;
  setTimeout(() => {
    // A later one would take the channel from the screen that has read them meanwhile.
    if (read !== ordersReads || !canRead()) return callback();
    context.user!.orders.fetch({
      network: 'orders',
      reset: true,
      success: () => callback(),
      error: (_orders, failure) => callback(failure),
    });
  }, delay);
}
