import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Cache, type Context, env, Network } from '#framework';
import { type BrowserPage, type Platform, recordPlatform } from '#platform';
import { holdRequests } from '../../../framework/requestsFixture';
import type { AppleAccount } from '../../../platform/appleSignIn';
import type { FacebookStatus } from '../../../platform/facebookSignIn';
import type { GoogleAccount } from '../../../platform/googleSignIn';
import { HybrisAuth } from './HybrisAuth';

const requests = holdRequests();
const context = { cache: new Cache() } as Context;
context.network = new Network(context);
let auth: HybrisAuth;

/** Test servers ask for a name and a password, which a browser may leave out of the address. */
const paypalReturn = 'https://tester:secret@shop.example/paypal';

type Operation = 'facebookLogin' | 'googleLogin' | 'appleSignInLogin' | 'paypalSignInLogin';

beforeEach(() => {
  requests.length = 0;
  Object.assign(env, {
    APPLE_SIGNIN_URL: 'https://apple.example/auth/authorize',
    APPLE_SIGNIN_REDIRECT_URI_FALLBACK: 'https://shop.example/apple',
    PAYPAL_SIGNIN_URL: 'https://paypal.example/signin?flowEntry=static',
    PAYPAL_SIGNIN_REDIRECT_URI_FALLBACK: paypalReturn,
  });
  auth = new HybrisAuth(context, {
    clientId: 'app',
    secret: 'secret',
    tokenUrl: '/token?site=zel',
    socialRegistrationUrl: '/registration?site=zel',
    fetchUser: (_context, userId, done) => done(null, userId),
  });
  auth.anonymousToken = 'anonymous';
});

afterEach(() => {
  context.network.clear();
  auth.logout();
});

async function takeRequest() {
  await vi.waitFor(() => expect(requests).not.toEqual([]), { interval: 1 });
  return requests.shift()!;
}

const withFacebook = (login: () => Promise<FacebookStatus>): Platform => ({
  facebookSignIn: { login, getLoginStatus: login, logout: async () => {} },
});

const withGoogle = (login: () => Promise<GoogleAccount>): Platform => ({
  googleSignIn: { login, trySilentLogin: login, logout: async () => {} },
});

const withApple = (signIn: () => Promise<AppleAccount>): Platform => ({ appleSignIn: { signIn } });

/**
 * A window in which the shopper goes from the sign-in page to the given address, if it can be
 * loaded, and then closes it.
 */
const withBrowser = (findNext: (start: URL) => string | undefined): Platform => ({
  inAppBrowser: {
    open(address) {
      const page = new EventTarget();
      const tell = (type: string, url?: string) =>
        page.dispatchEvent(Object.assign(new Event(type), { url }));
      queueMicrotask(() => {
        tell('loadstart', address);
        const next = findNext(new URL(address));
        tell(next ? 'loadstart' : 'loaderror', next);
        tell('exit');
      });
      return Object.assign(page, { close() {} }) as object as BrowserPage;
    },
  },
});

const returnToApp = (start: URL, state = start.searchParams.get('state')) =>
  `zelvaro://?success=true&state=${state}&code=proof&first_name=Giulia&last_name=Rossi`;

test.each([
  {
    operation: 'facebookLogin',
    platform: withFacebook(async () => ({ authResponse: { userID: '7', accessToken: 'proof' } })),
    registration: { socialNetwork: 'FACEBOOK', appUserId: '7' },
    code: 'f',
    type: 'facebook',
  },
  {
    operation: 'googleLogin',
    platform: withGoogle(async () => ({ userId: '7', idToken: 'proof' })),
    registration: { socialNetwork: 'GOOGLEPLUS', appUserId: '7' },
    code: 'g',
    type: 'google',
  },
  {
    operation: 'appleSignInLogin',
    platform: withApple(async () => ({ user: '7', authorizationCode: 'proof' })),
    registration: { socialNetwork: 'APPLE', appUserId: '7', firstName: '', lastName: '' },
    code: 'a',
    type: 'apple',
  },
  {
    operation: 'appleSignInLogin',
    platform: withBrowser(returnToApp),
    registration: {
      socialNetwork: 'APPLE',
      appUserId: null,
      firstName: 'Giulia',
      lastName: 'Rossi',
    },
    code: 'a',
    type: 'apple',
  },
  {
    operation: 'paypalSignInLogin',
    platform: withBrowser(() => 'https://shop.example/paypal?code=proof&profile=Giulia%20Rossi'),
    registration: { socialNetwork: 'PAYPAL', appUserId: null, fullName: 'Giulia Rossi' },
    code: 'p',
    type: 'paypal',
  },
] as const)('$operation signs in', async ({ operation, platform, registration, code, type }) => {
  recordPlatform(platform);
  const [callback, onLogin] = [vi.fn(), vi.fn()];
  auth.on('login', onLogin);
  auth[operation](callback);

  const register = await takeRequest();
  expect(register.url).toBe(`/registration?site=zel&access_token=anonymous&t=sr${code}`);
  expect(JSON.parse(register.data!)).toEqual({ token: 'proof', ...registration });
  register.answer({ successfulLogin: true, email: 'giulia@example.com' });

  const grant = await takeRequest();
  expect(grant.url).toBe(`/token?site=zel&t=s${code}`);
  expect(Object.fromEntries(new URLSearchParams(grant.data))).toMatchObject({
    grant_type: 'social_authorization_code',
    socialNetworkCode: registration.socialNetwork,
    socialAuthorizationCode: 'proof',
    username: 'giulia@example.com',
  });
  grant.answer({ access_token: 'token', refresh_token: 'renew', expires_in: 60_000 });
  expect(onLogin).toHaveBeenCalledWith(null, 'token', 'giulia@example.com', type);
  expect(callback.mock.calls).toEqual([[null, 'token', 'giulia@example.com']]);
});

test.each<[string, Operation, Platform, string | undefined]>([
  ['no library', 'facebookLogin', {}, 'Facebook auth failed'],
  ['no library', 'googleLogin', {}, 'Google plus auth failed'],
  ['a cancel', 'facebookLogin', withFacebook(() => Promise.reject('User cancelled.')), undefined],
  [
    'a cancel',
    'facebookLogin',
    withFacebook(() => Promise.reject({ errorCode: '4201' })),
    undefined,
  ],
  [
    'a failure',
    'facebookLogin',
    withFacebook(() => Promise.reject({ errorMessage: 'Offline' })),
    'Offline',
  ],
  ['a cancel', 'googleLogin', withGoogle(() => Promise.reject(12501)), undefined],
  ['a failure', 'googleLogin', withGoogle(() => Promise.reject(7)), 'Google plus auth failed'],
  [
    'a page that can not be loaded',
    'paypalSignInLogin',
    withBrowser(() => undefined),
    'Si è verificato un imprevisto, riprova più tardi',
  ],
  ['no proof', 'googleLogin', withGoogle(async () => ({})), 'Google plus auth failed'],
  ['no proof', 'appleSignInLogin', withApple(async () => ({ user: '7' })), 'Apple Sign in failed'],
  [
    "somebody else's answer",
    'appleSignInLogin',
    withBrowser(start => returnToApp(start, 'forged')),
    undefined,
  ],
  [
    'a cancel',
    'paypalSignInLogin',
    withBrowser(() => `https://shop.example/paypal?code=x&error_uri=${paypalReturn}`),
    undefined,
  ],
  [
    "somebody else's answer",
    'paypalSignInLogin',
    withBrowser(() => 'https://shop.example/paypal?code=x&state=forged'),
    undefined,
  ],
  [
    'a look-alike address',
    'paypalSignInLogin',
    withBrowser(() => 'https://shop.example/paypal.attacker.example/?code=x'),
    undefined,
  ],
])('%s ends %s', async (_case, operation, platform, message) => {
  recordPlatform(platform);
  const callback = vi.fn();
  auth[operation](callback);
  await vi.waitFor(() => expect(callback).toHaveBeenCalledOnce(), { interval: 1 });
  expect(callback.mock.lastCall![0]?.message).toBe(message);
  expect(requests).toEqual([]);
});

test('a shopper without a date of birth signs in later, with what the network told', async () => {
  recordPlatform(withGoogle(async () => ({ userId: '7', idToken: 'proof' })));
  const callback = vi.fn();
  auth.googleLogin(callback);
  const answer = { successfulLogin: false, email: 'marco@example.com', birthday: '' };
  (await takeRequest()).answer(answer);
  expect(callback.mock.calls).toEqual([[null, answer]]);

  auth.socialLogin({ type: 'google' }, callback);
  const { data } = await takeRequest();
  expect(data).toContain('socialAuthorizationCode=proof');
  expect(data).toContain('username=marco%40example.com');
});

test('a registration that names no account has failed', async () => {
  recordPlatform(withGoogle(async () => ({ userId: '7', idToken: 'proof' })));
  const callback = vi.fn();
  auth.googleLogin(callback);
  (await takeRequest()).answer({});
  expect(callback.mock.lastCall![0]).toMatchObject({ message: 'Google plus auth failed' });
});

test('a Google sign-in is renewed by Google, an Apple one by the shopper', async () => {
  const calls = recordPlatform(withGoogle(async () => ({ userId: '7', idToken: 'newer proof' })));
  Object.assign(auth, { authToken: 'old', loginType: 'GOOGLEPLUS', userId: 'giulia@example.com' });
  const callback = vi.fn();
  auth.refresh(callback);
  (await takeRequest()).answer({ access_token: 'new', expires_in: 60_000 });
  expect(callback.mock.calls).toEqual([[null, 'new', 'giulia@example.com']]);
  expect(calls.map(([name]) => name)).toContain('googleSignIn.trySilentLogin');

  const onExpired = vi.fn();
  auth.on('expired', onExpired);
  auth.loginType = 'APPLE';
  auth.refresh(callback);
  expect(onExpired).toHaveBeenCalledOnce();
  expect(callback).toHaveBeenLastCalledWith(expect.objectContaining({ status: 401 }));
  expect(auth.isLoggedIn()).toBe(false);
});

test('a Google sign-in is not renewed before the device is online', async () => {
  let answer = Promise.reject<GoogleAccount>('Offline');
  recordPlatform(withGoogle(() => answer));
  Object.assign(auth, { authToken: 'old', loginType: 'GOOGLEPLUS', userId: 'giulia@example.com' });
  window.dispatchEvent(new Event('offline'));
  const callback = vi.fn();
  auth.refresh(callback);
  await answer.catch(() => {});
  answer = Promise.resolve({ userId: '7', idToken: 'newer proof' });
  window.dispatchEvent(new Event('online'));
  (await takeRequest()).answer({ access_token: 'new', expires_in: 60_000 });
  expect(callback.mock.calls).toEqual([[null, 'new', 'giulia@example.com']]);
});
