/** The sign-in of Google's own library. No browser has it. */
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
