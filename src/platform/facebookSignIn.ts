/*
 * Builds the sign-in on a stored network account: the login asks for consent and then answers by
 * the same way as the status query, so both read what the store holds.
 */
import { createNetworkAccount } from './networkAccount';

/** The sign-in of Facebook's own library. */
export interface FacebookSignIn {
  /** Rejects with a `FacebookFailure`. */
  login(permissions: string[]): Promise<FacebookStatus>;
  getLoginStatus(): Promise<FacebookStatus>;
  logout(): Promise<void>;
}

export interface FacebookStatus {
  /** Missing while nobody is signed in. */
  authResponse?: { userID: string; accessToken: string };
}

export type FacebookFailure = string | { errorCode?: string; errorMessage?: string };

export function createFacebookSignIn(): FacebookSignIn {
  const account = createNetworkAccount('facebook');
  const getLoginStatus = async () => {
    const known = account.read();
    return { authResponse: known && { userID: known.userId, accessToken: known.token } };
  };
  return {
    async login() {
      // `ask` resolves only after the account is stored, so the status finds it; a closed page
      // gives undefined and ends as a rejection with a text.
      return (await account.ask()) ? getLoginStatus() : Promise.reject('User cancelled.');
    },
    getLoginStatus,
    logout: async () => account.forget(),
  };
}
