/** The sign-in of Facebook's own library. No browser has it. */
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
