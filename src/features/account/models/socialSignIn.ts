import { ajax } from '#framework';
import type { AuthError, HybrisAuth, SignInCallback } from './HybrisAuth';
import { apple } from './socialNetworks/apple';
import { facebook } from './socialNetworks/facebook';
import { google } from './socialNetworks/google';
import { paypal } from './socialNetworks/paypal';
import type { SocialIdentity, SocialNetwork } from './socialNetworks/SocialNetwork';
import { loginCodes } from './TokenRecord';

export const networks = { FACEBOOK: facebook, GOOGLEPLUS: google, APPLE: apple, PAYPAL: paypal };

/** The server wants to know the shopper's date of birth before it lets them in. */
export interface UnfinishedSignIn {
  successfulLogin: false;
  /** Only the answer to a password has one. */
  type?: string;
  email: string;
  name?: string;
  birthday?: string;
  newUser?: boolean;
}

/** An account of the shop, found or made for somebody whom a social network knows. */
interface Registration {
  successfulLogin?: true;
  email?: string;
  /** The user id. */
  info?: string;
}

/** Asks the network who the shopper is, then the server for their account and its token. */
export async function signInWith(
  network: SocialNetwork,
  auth: HybrisAuth,
  callback: SignInCallback = () => {},
) {
  let identity: SocialIdentity | undefined;
  try {
    identity = await network.signIn();
  } catch (error) {
    return callback(error as AuthError);
  }
  if (!identity) return callback(null);

  auth.loginType = network.loginType;
  auth.socialUserId = identity.userId;
  auth.socialAccessToken = identity.token;
  register(network, identity, auth, (error, answer) => {
    if (!answer) return callback(error);
    if (answer.successfulLogin === false) {
      auth.userId = answer.email;
      return callback(null, answer);
    }
    auth.userId = answer.successfulLogin ? answer.email : answer.info;
    if (!auth.userId) return callback(new Error(network.failure));
    auth.socialLogin({ type: network.type }, callback);
  });
}

function register(
  { loginType }: SocialNetwork,
  { userId, token, names }: SocialIdentity,
  auth: HybrisAuth,
  callback: (error: AuthError | null, answer?: Registration | UnfinishedSignIn) => void,
) {
  auth.anonymousLogin((error, anonymousToken) => {
    if (error) return callback(error);
    const url = `${auth.options.socialRegistrationUrl}&access_token=${anonymousToken}&t=sr${loginCodes[loginType]}`;
    const body = JSON.stringify({
      token,
      socialNetwork: loginType,
      appUserId: userId ?? null,
      ...names,
    });
    const request = ajax(url, body, { contentType: 'application/json' }, callback);
    auth.addXhrToNetwork(`auth-${loginType.toLowerCase()}`, request);
  });
}
