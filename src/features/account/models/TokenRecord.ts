import { credentialStore } from '#platform';

/** Who is signed in, and how. It outlives the app's run. */
export interface TokenRecord {
  /** The e-mail address of the account. */
  userId?: string;
  authToken?: string;
  refreshToken?: string;
  authTokenExpiresIn?: Date;
  loginType?: LoginType;
  /** What the social network calls the shopper; PayPal, and Apple on the web, don't tell. */
  socialUserId?: string;
  socialAccessToken?: string;
}

/** The ways to sign in, each with its letter in the addresses of the token requests. */
export const loginCodes = { HYBRIS: '', FACEBOOK: 'f', GOOGLEPLUS: 'g', APPLE: 'a', PAYPAL: 'p' };

export type LoginType = keyof typeof loginCodes;

export function readTokenRecord(): TokenRecord {
  const expiry = credentialStore.get('expires_in');
  return {
    userId: credentialStore.get('user_id'),
    authToken: credentialStore.get('auth_token'),
    refreshToken: credentialStore.get('refresh_token'),
    authTokenExpiresIn: expiry ? new Date(expiry) : undefined,
    loginType: credentialStore.get('login_type') as LoginType | undefined,
    socialUserId: credentialStore.get('social_user_id'),
    socialAccessToken: credentialStore.get('social_access_token'),
  };
}

/** An empty record removes the stored one. */
export function storeTokenRecord(record: TokenRecord) {
  credentialStore.set({
    user_id: record.userId,
    auth_token: record.authToken,
    refresh_token: record.refreshToken,
    expires_in: record.authTokenExpiresIn?.toISOString(),
    login_type: record.loginType,
    social_user_id: record.socialUserId,
    social_access_token: record.socialAccessToken,
  });
}
