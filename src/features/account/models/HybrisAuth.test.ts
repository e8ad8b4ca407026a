/*
 * Drives HybrisAuth through its middleware, with one context, cache and network for all tests.
 * startApp puts a new instance into the context before each test, and again within some of them to
 * play a restart; an earlier sign-in reaches the new instance only through the stored token
 * record. Operations answer by callback, which `call` turns into a promise of the arguments.
 * Logging out after each test keeps the next one from starting signed in.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AppModel, Cache, type Context, Network } from '#framework';
import { credentialStore } from '#platform';
import config from '../../../../config/config.json';
import { createIdentityToken } from '../../../../demo/account/identities';
import settings from '../../../../demo/settings.json';
import { HybrisAuth } from './HybrisAuth';
import { HybrisSync } from './HybrisSync';

// Signs in at the demo shop.

const context = { cache: new Cache() } as Context;
context.network = new Network(context);
const giulia = { username: 'giulia@example.com', password: 'Prova-1234' };
let auth: HybrisAuth;

/** Each call is a new start of the app. */
async function startApp() {
  // The middleware throws when `context.auth` is already there, so the former instance has to go
  // first.
  Reflect.deleteProperty(context, 'auth');
  const step = HybrisAuth.middleware({
    clientId: config.API_CLIENT_ID,
    secret: settings.secrets.API_CLIENT_SECRET,
    tokenUrl: '/b2ccommercews/oauth/token?site=zel',
    socialRegistrationUrl: '/b2ccommercews/v2/zel/socialregistration?site=zel',
    expireMeasure: 'seconds',
    // Loads nothing and hands the id straight back, so that is what callbacks and the "login"
    // event get as user id.
    fetchUser: (_context, userId, done) => done(null, userId),
  });
  // Opened before the step runs, because the constructor of HybrisAuth reads the stored token
  // record at once.
  await credentialStore.open();
  await new Promise<unknown>(next => step(context, next));
  auth = context.auth;
}

/** What the callback of an operation gets. */
function call(operation: (callback: (...answer: unknown[]) => void) => void) {
  // An error resolves too, as the first element of the list. A callback that is never called
  // leaves the test waiting until it times out.
  return new Promise<unknown[]>(resolve => operation((...answer) => resolve(answer)));
}

beforeEach(startApp);

afterEach(() => {
  vi.useRealTimers();
  auth.logout();
});

test('a shopper stays signed in after a restart, until they sign out', async () => {
  const onLogin = vi.fn();
  auth.on('login', onLogin);
  const [error, token, userId] = await call(done => auth.login(giulia, done));
  expect([error, token, userId]).toEqual([null, auth.authToken, giulia.username]);
  // The last argument would be the social network, which a sign-in by password doesn't have.
  expect(onLogin).toHaveBeenCalledWith(null, token, giulia.username, undefined);

  await startApp();
  expect(auth).toMatchObject({ authToken: token, userId: giulia.username, loginType: 'HYBRIS' });
  expect(auth.isLoggedIn()).toBe(true);

  const onLogout = vi.fn();
  auth.on('logout', onLogout);
  credentialStore.set({ user_temp_password: 'Prova-1234' });
  // The second call finds no authToken any more, so it triggers nothing.
  auth.logout().logout();
  expect(onLogout).toHaveBeenCalledOnce();

  await startApp();
  // Both are false only when there is no token at all: with an expired one, shouldRefreshToken
  // would be true.
  expect(auth.isLoggedIn() || auth.shouldRefreshToken()).toBe(false);
  expect(credentialStore.get('user_temp_password')).toBeUndefined();
});

test('a silent sign-in is not announced', async () => {
  const onLogin = vi.fn();
  auth.on('login', onLogin);
  await call(done => auth.login(giulia, done, true));
  expect(auth.isLoggedIn()).toBe(true);
  expect(onLogin).not.toHaveBeenCalled();
});

test('a password can be tried without signing anybody in or out', async () => {
  const wrong = { ...giulia, password: 'guess' };
  // Tried one after the other, not in parallel: both requests use the channel 'auth:login', which
  // drops the later of two.
  expect([await auth.checkPassword(giulia), await auth.checkPassword(wrong)]).toEqual([
    true,
    false,
  ]);
  expect(auth.isLoggedIn()).toBe(false);

  await call(done => auth.login(giulia, done));
  const { authToken } = auth;
  // A refusal brings no answer to save, so the session keeps its token.
  expect(await auth.checkPassword(wrong)).toBe(false);
  expect(auth.authToken).toBe(authToken);
  expect(await auth.checkPassword(giulia)).toBe(true);
  expect(auth.authToken).not.toBe(authToken); // a second session would be open beside it
});

// The first two rows fail in `login` itself, which checks the name before the password and sends
// nothing. The other two compare only the listed fields of the error.
test.each([
  ['', '', { message: "Inserire l'indirizzo e-mail" }],
  ['giulia@example.com', '', { message: 'Inserire la password' }],
  ['giulia@example.com', 'guess', { status: 400, errors: [{ message: 'Bad credentials' }] }],
  ['anna@example.com', 'Prova-1234', { errors: [{ type: 'PswForcedRedirectError' }] }],
])('%j with the password %j is refused', async (username, password, expected) => {
  const [error] = await call(done => auth.login({ username, password }, done));
  expect(error).toMatchObject(expected);
  expect(auth.isLoggedIn()).toBe(false);
});

test('a missing date of birth is no error, and nobody is signed in yet', async () => {
  const credentials = { username: 'marco@example.com', password: 'Prova-1234' };
  // `login` passes the error of type MinorsSocialLoginErrorData on as the answer, with null as the
  // error, and returns before it saves a token.
  expect(await call(done => auth.login(credentials, done))).toEqual([
    null,
    expect.objectContaining({ successfulLogin: false, email: 'marco@example.com' }),
  ]);
  expect(auth.isLoggedIn()).toBe(false);
});

test('the shop lets in whom a social network vouches for', async () => {
  const identity = { email: giulia.username, firstName: 'Giulia', lastName: 'Ferretti' };
  const socialAccessToken = createIdentityToken(identity);
  const proof = { loginType: 'GOOGLEPLUS', socialUserId: '7', socialAccessToken };
  // socialLogin builds its request from these fields of `auth`, not from its arguments, so they
  // must be set first. They are stored along with the token, which is why the restart below finds
  // them.
  Object.assign(auth, { userId: giulia.username, ...proof });
  await call(done => auth.socialLogin({ type: 'google' }, done));
  await startApp();
  expect(auth).toMatchObject({ userId: giulia.username, ...proof });
  expect(auth.isLoggedIn()).toBe(true);
});

test('a token that ran out while the app was closed is renewed', async () => {
  await call(done => auth.login(giulia, done));
  const oldToken = auth.authToken;
  // Goes 3,601 seconds ahead. A lifetime of 3600 seconds, for example, becomes 3,600,000 ms in
  // readExpiry and would be over by one second. Only Date is faked, so timers and requests go on
  // as usual.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 3_601_000 });
  await startApp();
  expect([auth.isLoggedIn(), auth.shouldRefreshToken()]).toEqual([false, true]);

  // The restored loginType is 'HYBRIS', so `refresh` uses the stored refresh token.
  const [error, token] = await call(done => auth.refresh(done));
  expect(error).toBeNull();
  expect(token).not.toBe(oldToken);
  expect(auth).toMatchObject({ authToken: token, userId: giulia.username });
  expect(auth.isLoggedIn()).toBe(true);
});

test('the anonymous token is fetched once, however many ask for it', async () => {
  const [, token] = await call(done => auth.anonymousLogin(done));
  expect(await call(done => auth.anonymousLogin(done))).toEqual([null, token]);
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 3_601_000 });
  // Both ask before either has an answer, so the second one shares the request of the first.
  const answers = await Promise.all([1, 2].map(() => call(done => auth.anonymousLogin(done))));
  expect(answers[0]![1]).not.toBe(token);
  expect(answers[1]).toEqual(answers[0]);
});

test('a read succeeds though the shop has forgotten the token', async () => {
  new HybrisSync(context).inject();
  const [, token] = await call(done => auth.anonymousLogin(done));
  // The expiry stays as it was, so hasAnonymousToken still takes this token for valid, and only
  // the server can refuse it.
  auth.anonymousToken = 'forgotten';
  const slides = new AppModel();
  slides.url = () => '/b2ccommercews/v2/zel/onBoarding';
  // Success and failure both end the wait; the list checked next tells them apart.
  await call(done => slides.fetch({ success: done, error: done }));
  expect(slides.get('onBoardingList')).toHaveLength(3);
  // Neither the false token nor the first one is left, so a new one was fetched along the way.
  expect(['forgotten', token]).not.toContain(auth.anonymousToken);
});
