/** The sign-in that iPhones and iPads have built in. Browsers go to Apple's web page instead. */
export interface AppleSignIn {
  /** Rejects with an `AppleFailure`. */
  signIn(requestedScopes: ('fullName' | 'email')[]): Promise<AppleAccount>;
}

export interface AppleFailure {
  error?: string;
}

export interface AppleAccount {
  user: string;
  authorizationCode?: string;
  /** Apple tells it at the first sign-in only. */
  fullName?: { givenName?: string; familyName?: string };
}
