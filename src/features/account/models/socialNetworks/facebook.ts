import { type FacebookFailure, type FacebookStatus, platform } from '#platform';
import type { RememberingNetwork } from './SocialNetwork';

export const facebook: RememberingNetwork = {
  loginType: 'FACEBOOK',
  type: 'facebook',
  failure: 'Facebook auth failed',

  async signIn() {
    const permissions = ['public_profile', 'email'];
    const status = await getLibrary().login(permissions).catch(explainFailure);
    if (!status) return undefined;
    const { userID, accessToken } = readAccount(status);
    return { userId: userID, token: accessToken };
  },

  async renewToken() {
    return readAccount(await getLibrary().getLoginStatus()).accessToken;
  },

  signOut() {
    platform.facebookSignIn?.logout().catch(() => {});
  },
};

function getLibrary() {
  if (!platform.facebookSignIn) throw new Error(facebook.failure);
  return platform.facebookSignIn;
}

function readAccount({ authResponse }: FacebookStatus) {
  if (!authResponse) throw new Error(facebook.failure);
  return authResponse;
}

function explainFailure(failure: FacebookFailure): undefined {
  if (typeof failure === 'string') {
    if (failure !== 'User cancelled.') throw new Error(failure);
  } else if (failure.errorCode !== '4201') {
    throw new Error(failure.errorMessage || facebook.failure);
  }
}
