import { createNetworkAccount } from './networkAccount';

/** The sign-in of Google's own library. */
export interface GoogleSignIn {
  /** Fails with a text or with a number. */
  login(options: GoogleSignInOptions): Promise<GoogleAccount>;
  /** Signs in again without asking the shopper. */
  trySilentLogin(options: GoogleSignInOptions): Promise<GoogleAccount>;
  logout(): Promise<void>;
}

export interface GoogleSignInOptions {
  scopes: string;
  webClientId: string;
  offline: boolean;
}

export interface GoogleAccount {
  userId?: string;
  idToken?: string;
}

export function createGoogleSignIn(): GoogleSignIn {
  const account = createNetworkAccount('google');
  const trySilentLogin = async () => {
    const known = account.read();
    return known ? { userId: known.userId, idToken: known.token } : Promise.reject(4);
  };
  return {
    async login() {
      return (await account.ask()) ? trySilentLogin() : Promise.reject(12501);
    },
    trySilentLogin,
    logout: async () => account.forget(),
  };
}
