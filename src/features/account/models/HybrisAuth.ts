import {
  __,
  type AjaxCallback,
  type AjaxError,
  type Context,
  type Step,
  WithEvents,
} from '#framework';
import { credentialStore } from '#platform';
import { createUuid } from './createUuid';
import { SharedRequest } from './SharedRequest';
import type { UnfinishedSignIn } from './socialSignIn';
import {
  type LoginType,
  loginCodes,
  readTokenRecord,
  storeTokenRecord,
  type TokenRecord,
} from './TokenRecord';
import {
  installClientCertificate,
  sendTokenRequest,
  type TokenAnswer,
  type TokenFields,
} from './tokenRequests';

declare module '../../../framework/context' {
  interface Context {
    auth: HybrisAuth;
  }
}

interface HybrisAuthOptions {
  clientId: string;
  secret: string;
  /** Both addresses hold a query already. */
  tokenUrl: string;
  socialRegistrationUrl: string;
  /** The unit in which the server tells how long a token lives. */
  expireMeasure?: 'milliseconds' | 'seconds';
  /** Loads the user who has signed in. */
  fetchUser(context: Context, userId: string, done: FetchUserCallback): void;
}

/** A failed request, or the error of a social network. */
export type AuthError = Partial<AjaxError>;
export type FetchUserCallback = (error?: AuthError | null, userId?: string) => void;
export type TokenCallback = (error: AuthError | null, token?: string, userId?: string) => void;

/** Shoppers who give up get neither an error nor an answer. */
export type SignInCallback = (
  error: AuthError | null,
  answer?: string | UnfinishedSignIn,
  userId?: string,
) => void;

export interface Credentials {
  /** The e-mail address. */
  username: string;
  password: string;
}

interface SocialLoginOptions {
  /** What the "login" event calls the network. */
  type?: string;
  /** Without a "login" event. */
  silent?: boolean;
}

/** The name under which the server knows the app when a social network vouches for the shopper. */
const socialClientId = 'wpsubzqxxj_shtmsc';

/** How long a renewal waits when the device is online and still can't reach the server, in ms. */
const RETRY_DELAY = 5000;

/**
 * Signs shoppers in and out, and holds the tokens that every request to the commerce server needs.
 *
 * Triggers "login" (error of the user's load, token, user id, social network), "logout" (user), before
 * that "ended" when nobody has asked for it, and "expired" when an Apple sign-in has run out, which
 * only the shopper can renew.
 */
export class HybrisAuth extends WithEvents implements TokenRecord {
  /** For the requests of shoppers who aren't signed in. */
  anonymousToken?: string;
  anonymousTokenExpiresIn?: Date;

  userId?: string;
  authToken?: string;
  refreshToken?: string;
  authTokenExpiresIn?: Date;
  loginType?: LoginType;
  socialUserId?: string;
  socialAccessToken?: string;

  /** Somebody has a token, but the app doesn't know them yet: the server may still refuse it. */
  isSigningIn = false;

  private anonymousGrant = new SharedRequest<Parameters<TokenCallback>>();
  private refreshGrant = new SharedRequest<Parameters<TokenCallback>>();
  private socialGrant = new SharedRequest<Parameters<TokenCallback>>();

  static middleware(options: HybrisAuthOptions): Step {
    return async (context, next) => {
      if (context.auth) throw new Error('context.auth already defined');
      await installClientCertificate();
      context.auth = new HybrisAuth(context, options);
      next();
    };
  }

  constructor(
    private context: Context,
    readonly options: HybrisAuthOptions,
  ) {
    super();
    if (!options.clientId) throw new Error('HybrisAuth.clientId is required');
    if (!options.secret) throw new Error('HybrisAuth.secret is required');
    Object.assign(this, readTokenRecord());
  }

  isLoggedIn() {
    return this.authToken !== undefined && !this.isExpired(this.authTokenExpiresIn);
  }

  /** Whether somebody is signed in whose token has run out. */
  shouldRefreshToken() {
    return this.authToken !== undefined && this.isExpired(this.authTokenExpiresIn);
  }

  isExpired(instant?: Date) {
    return instant !== undefined && instant < new Date();
  }

  /** Answers the user's token, renewed if need be, or the anonymous one while nobody is signed in. */
  getToken(callback: TokenCallback) {
    if (this.isLoggedIn()) {
      callback(null, this.authToken);
    } else if (this.shouldRefreshToken()) {
      this.refresh((error, token) => {
        if (!error) return callback(null, token);
        // By now the user may have left, and another one may have come.
        if (this.shouldRefreshToken()) this.endSession();
        callback(createExpiredError()); // the server answers as if a password had been typed
      });
    } else if (this.hasAnonymousToken()) {
      callback(null, this.anonymousToken);
    } else {
      this.anonymousLogin(callback);
    }
  }

  /** Answers the anonymous token, from memory while it is valid. */
  anonymousLogin(callback: TokenCallback) {
    if (this.hasAnonymousToken()) {
      const { anonymousToken } = this; // which may be forgotten in a moment
      setTimeout(() => callback(null, anonymousToken));
      return;
    }
    this.anonymousGrant.ask(callback, done => {
      const fields = { grant_type: 'client_credentials' };
      this.requestToken('a', 'auth:anonymous', fields, (error, answer) => {
        if (!answer) return done(error);
        this.anonymousToken = answer.access_token;
        this.anonymousTokenExpiresIn = this.readExpiry(answer);
        done(null, this.anonymousToken);
      });
    });
  }

  private hasAnonymousToken() {
    return this.anonymousToken !== undefined && !this.isExpired(this.anonymousTokenExpiresIn);
  }

  /** The server has refused this token. */
  forgetAnonymousToken(token: string) {
    if (token === this.anonymousToken) this.anonymousToken = undefined;
  }

  login({ username, password }: Credentials, callback: SignInCallback, silent = false) {
    if (!username) return callback(new Error(__("Inserire l'indirizzo e-mail")));
    if (!password) return callback(new Error(__('Inserire la password')));

    this.requestPasswordGrant({ username, password }, (error, answer) => {
      const unfinished = error?.errors?.find(({ type }) => type === 'MinorsSocialLoginErrorData');
      if (unfinished) return callback(null, unfinished as unknown as UnfinishedSignIn);
      if (!answer) return callback(error);
      this.userId = username;
      this.loginType = 'HYBRIS';
      this.saveResponse(answer);
      this.finishSignIn(callback, { silent });
    });
  }

  /** Lets everybody hear of a silent sign-in, once nothing is left that they would disturb. */
  announceSignIn() {
    this.trigger('login', null, this.authToken, this.userId);
  }

  /**
   * Whether the shop lets somebody in with this password. Nobody is signed in by that; who is already
   * goes on with the new token.
   */
  async checkPassword(credentials: Credentials) {
    const answer = await new Promise<TokenAnswer | undefined>(resolve =>
      this.requestPasswordGrant(credentials, (_error, answer) => resolve(answer)),
    );
    if (answer && this.authToken && this.userId === credentials.username) this.saveResponse(answer);
    return answer !== undefined;
  }

  /** Agreed name. */
  facebookLogin(callback: SignInCallback) {
    this.signInWith('FACEBOOK', callback);
  }

  /** Agreed name. */
  googleLogin(callback: SignInCallback) {
    this.signInWith('GOOGLEPLUS', callback);
  }

  appleSignInLogin(callback?: SignInCallback) {
    this.signInWith('APPLE', callback);
  }

  /** Agreed name. */
  paypalSignInLogin(callback?: SignInCallback) {
    this.signInWith('PAYPAL', callback);
  }

  /** Ends a social sign-in: gets the token of the shopper for whom the network has vouched. */
  socialLogin({ type, silent }: SocialLoginOptions, callback: TokenCallback) {
    this.socialGrant.ask(callback, done => {
      const fields = {
        grant_type: 'social_authorization_code',
        client_id: socialClientId,
        socialNetworkCode: this.loginType,
        socialAuthorizationCode: this.socialAccessToken,
        appUserId: this.socialUserId,
        username: this.userId,
        scope: createUuid(),
      };
      const code = this.loginType ? loginCodes[this.loginType] : '';
      this.requestUserToken(`s${code}`, 'auth-social', fields, error => {
        if (error) done(error);
        else if (silent) done(null, this.authToken);
        else this.finishSignIn(done, { type });
      });
    });
  }

  /** Renews the user's token, in the way in which the user signed in. */
  refresh(callback: TokenCallback) {
    const { loginType } = this;
    if (hasLibrary(loginType)) this.refreshSocialToken(loginType, callback);
    else if (loginType === 'APPLE') this.refreshAppleToken(callback);
    else this.refreshHybrisToken(callback);
  }

  /**
   * The server doesn't accept the user any more, who hasn't asked for the sign-out. Whoever is only
   * signing in has no session yet, and hears that this has failed.
   */
  endSession() {
    if (!this.isSigningIn) this.trigger('ended');
    this.logout();
  }

  /** Forgets the user. Everybody hears of it by "logout", unless nobody was signed in. */
  logout({ silent = false } = {}, callback = () => {}) {
    const { user, cache } = this.context;
    const { loginType } = this;
    const wasSignedIn = this.authToken !== undefined;

    storeTokenRecord({});
    credentialStore.set({ user_temp_password: undefined });
    cache.set('check-temp-password', false);
    Object.assign(this, readTokenRecord()); // which is empty now
    delete this.context.user;

    if (wasSignedIn && !silent) this.trigger('logout', user);
    if (hasLibrary(loginType)) {
      loadSocialSignIn().then(
        ({ networks }) => networks[loginType].signOut(),
        () => {}, // the shop has forgotten the shopper all the same
      );
    }
    callback();
    return this;
  }

  /** Keeps the tokens of a signed-in user, also for the next start. */
  saveResponse(answer: TokenAnswer) {
    this.authToken = answer.access_token;
    this.refreshToken = answer.refresh_token;
    this.authTokenExpiresIn = this.readExpiry(answer);
    storeTokenRecord(this);
  }

  /** Loads the user who is signed in. */
  fetchUser(callback: FetchUserCallback) {
    if (this.userId && this.authToken) {
      this.options.fetchUser(this.context, this.userId, callback);
    } else {
      setTimeout(() => callback(new Error('HybrisAuth is not logged in')));
    }
  }

  /** Of two requests on the channel the later one is dropped. */
  addXhrToNetwork(channel: string, request: JQuery.jqXHR) {
    this.context.network.add(channel, request, { abortNewRequests: true });
  }

  private requestPasswordGrant(credentials: Credentials, callback: AjaxCallback<TokenAnswer>) {
    const fields = { grant_type: 'password', ...credentials, scope: createUuid() };
    this.requestToken('l', 'auth:login', fields, callback);
  }

  private refreshHybrisToken(callback: TokenCallback) {
    this.refreshGrant.ask(callback, done => {
      const fields = { grant_type: 'refresh_token', refresh_token: this.refreshToken };
      this.requestUserToken('r', 'auth:refresh', fields, error => {
        if (error) done(error);
        else done(null, this.authToken);
      });
    });
  }

  private async refreshSocialToken(loginType: 'FACEBOOK' | 'GOOGLEPLUS', callback: TokenCallback) {
    let type: string;
    try {
      const { networks } = await loadSocialSignIn();
      type = networks[loginType].type;
      this.socialAccessToken = await networks[loginType].renewToken();
    } catch (error) {
      if (this.context.online) return callback(error as AuthError);
      return this.waitForConnection(() => this.refresh(callback));
    }
    this.socialLogin({ type }, callback);
  }

  private refreshAppleToken(callback: TokenCallback) {
    this.endSession();
    this.trigger('expired');
    callback(createExpiredError());
  }

  private finishSignIn(callback: TokenCallback, { type, silent }: SocialLoginOptions) {
    this.isSigningIn = !this.context.user; // social networks renew a session in the same way
    this.fetchUser((error = null, userId) => {
      this.isSigningIn = false;
      // The server may have refused the new token, or the shopper has left already.
      if (!this.authToken) return callback(error ?? createExpiredError());
      if (!silent) this.trigger('login', error, this.authToken, userId, type);
      callback(error, this.authToken, userId);
    });
  }

  /**
   * Gets a new token for the user at hand. Without a connection a renewal waits for it; somebody
   * who is just signing in hears of it at once.
   */
  private requestUserToken(
    code: string,
    channel: string,
    fields: TokenFields,
    done: (error: AuthError | null) => void,
  ) {
    const { userId } = this;
    const send = () =>
      this.requestToken(code, channel, fields, (error, answer) => {
        if (this.userId !== userId) return done(createExpiredError()); // Signed out meanwhile.
        if (error?.status === 0 && this.authToken) return this.waitForConnection(send);
        if (answer) this.saveResponse(answer);
        done(error);
      });
    send();
  }

  private waitForConnection(onConnection: () => void) {
    if (this.context.online) setTimeout(onConnection, RETRY_DELAY);
    else this.context.network.once('online', onConnection);
  }

  private requestToken(
    code: string,
    channel: string,
    fields: TokenFields,
    callback: AjaxCallback<TokenAnswer>,
  ) {
    const { clientId, secret, tokenUrl } = this.options;
    const client = { client_id: clientId, client_secret: secret };
    const request = sendTokenRequest(`${tokenUrl}&t=${code}`, { ...client, ...fields }, callback);
    if (request) this.addXhrToNetwork(channel, request);
  }

  private readExpiry({ expires_in }: TokenAnswer) {
    const unit = this.options.expireMeasure === 'seconds' ? 1000 : 1;
    return new Date(Date.now() + expires_in * unit);
  }

  private async signInWith(loginType: SocialLoginType, callback: SignInCallback = () => {}) {
    try {
      const { signInWith, networks } = await loadSocialSignIn();
      signInWith(networks[loginType], this, callback);
    } catch (error) {
      callback(error as AuthError);
    }
  }
}

type SocialLoginType = Exclude<LoginType, 'HYBRIS'>;

/** Most shoppers sign in by password or not at all, and do without this code. */
const loadSocialSignIn = () => import('./socialSignIn');

/** These networks renew their token without asking the shopper, and want to hear of a sign-out. */
function hasLibrary(loginType?: LoginType) {
  return loginType === 'FACEBOOK' || loginType === 'GOOGLEPLUS';
}

/** For whoever was signed out while they waited. */
export function createExpiredError(): AuthError {
  return Object.assign(new Error(__('La tua sessione è scaduta')), { status: 401 });
}
