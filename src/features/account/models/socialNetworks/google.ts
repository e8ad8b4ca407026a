import { env } from '#framework';
import { type GoogleAccount, platform } from '#platform';
import type { RememberingNetwork } from './SocialNetwork';

export const google: RememberingNetwork = {
  loginType: 'GOOGLEPLUS',
  type: 'google',
  failure: 'Google plus auth failed',

  async signIn() {
    const account = await getLibrary().login(getOptions()).catch(explainFailure);
    return account && readIdentity(account);
  },

  async renewToken() {
    return readIdentity(await getLibrary().trySilentLogin(getOptions())).token;
  },

  signOut() {
    platform.googleSignIn?.logout().catch(() => {});
  },
};

function getLibrary() {
  if (!platform.googleSignIn) throw new Error(google.failure);
  return platform.googleSignIn;
}

function getOptions() {
  return { scopes: '', webClientId: env.GOOGLE_OAUTH2_WEB_CLIENT_ID, offline: false };
}

function readIdentity({ userId, idToken }: GoogleAccount) {
  if (!userId || !idToken) throw new Error(google.failure);
  return { userId, token: idToken };
}

function explainFailure(failure: string | number): undefined {
  if (failure === 'The user canceled the sign-in flow.' || failure === 12501) return;
  throw new Error(typeof failure === 'string' ? failure : google.failure);
}
