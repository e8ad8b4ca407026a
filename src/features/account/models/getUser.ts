import { call, context } from '#framework';
import { isSignedIn } from './isSignedIn';

/**
 * Gives the signed-in shopper, whose profile may have failed to load when they came. Who was signed
 * out meanwhile is nobody.
 */
export async function getUser(auth = context.auth) {
  if (!context.user && isSignedIn()) await call(done => auth.fetchUser(done));
  return context.user;
}
