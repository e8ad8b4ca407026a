import { __, context } from '#framework';
import type { Credentials, SignInCallback } from './HybrisAuth';
import type { UnfinishedSignIn } from './socialSignIn';

/**
 * Makes a promise of a sign-in: `await askSignIn(callback => auth.googleLogin(callback))`. It gives
 * the token, what the server must know first, or nothing when the shopper gave up.
 */
export function askSignIn(start: (callback: SignInCallback) => void) {
  return new Promise<string | UnfinishedSignIn | undefined>((resolve, reject) => {
    start((error, answer) => (error ? reject(error) : resolve(answer)));
  });
}

/** Signs in by password, where no date of birth can be asked for. Silent, nobody hears of it. */
export async function signIn(credentials: Credentials, { silent = false } = {}) {
  const answer = await askSignIn(callback => context.auth.login(credentials, callback, silent));
  if (typeof answer !== 'string') throw new Error(__('Completa il tuo account per accedere!'));
}
