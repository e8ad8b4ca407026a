/** The sign-in that iPhones and iPads have built in. No browser has it. */
export interface AppleSignIn {
  /** Fails with {error}. */
  signIn(requestedScopes: ('fullName' | 'email')[]): Promise<AppleAccount>;
}

export interface AppleAccount {
  user: string;
  authorizationCode?: string;
  /** Apple tells it at the first sign-in only. */
  fullName?: { givenName?: string; familyName?: string };
}
