import { call, context } from '#framework';

/**
 * Gives the signed-in shopper, whose profile may have failed to load when they came. Who was signed
 * out meanwhile is nobody.
 */
export async function getUser(auth = context.auth) {
  if (!context.user && auth.authToken) await call(done => auth.fetchUser(done));
  return context.user;
}
