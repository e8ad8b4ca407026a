import { context } from '#framework';

/** Also with a token that has run out: the next request renews it. */
export function isSignedIn() {
  return context.auth.isLoggedIn() || context.auth.shouldRefreshToken();
}
