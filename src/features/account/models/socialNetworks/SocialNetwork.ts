import type { LoginType } from '../TokenRecord';

/** Another company whose account lets a shopper in. */
export interface SocialNetwork {
  loginType: LoginType;
  /** What the "login" event calls it. */
  type: string;
  /** What the shopper reads when the commerce server finds no account. */
  failure: string;
  /** Answers nothing when the shopper gave up. */
  signIn(): Promise<SocialIdentity | undefined>;
}

/** One that remembers the shopper on the device. */
export interface RememberingNetwork extends SocialNetwork {
  /** Gets a new token without asking the shopper. */
  renewToken(): Promise<string>;
  signOut(): void;
}

/** What the commerce server asks for to recognise the shopper. */
export interface SocialIdentity {
  userId?: string;
  token: string;
  names?: { fullName: string } | { firstName: string; lastName: string };
}
