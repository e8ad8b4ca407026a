/*
 * Sends the account routes requests as the app would, and judges them by status and content.
 * `askForToken` yields the parsed answer to a grant, `visit` a function that asks on behalf of one
 * shopper or, without a name, of a guest. Accounts outlive the test that changes them, so the
 * order counts: anna is refused for her old password in the first table and gets a new one further
 * down.
 */
import { Hono } from 'hono';
import { afterEach, expect, test, vi } from 'vitest';
import { askForToken, visit } from '../testShop.ts';
import { createToken, requireOwner, requireToken } from './access.ts';
import { createIdentityToken } from './identities.ts';

/**
 * The account is kept in small letters, so these fields also check that capitals in the name don't
 * count.
 */
const giulia = { grant_type: 'password', username: 'Giulia@example.com', password: 'Prova-1234' };

// Also after a failed test: later ones would otherwise get their times from a clock that stands
// still.
afterEach(() => {
  vi.useRealTimers();
});

// The last two give the right password: an old password and a missing birth date stop them.
// `constructor` is a name that plain objects inherit, so a lookup in one would find something
// where there is no account.
test.each([
  ['InvalidClientError', { client_secret: 'guess' }],
  ['InvalidGrantError', { ...giulia, password: 'guess' }],
  ['InvalidGrantError', { ...giulia, username: 'constructor' }],
  ['PswForcedRedirectError', { ...giulia, username: 'anna@example.com' }],
  ['MinorsSocialLoginErrorData', { ...giulia, username: 'marco+2@example.com' }],
])('answers %s to %j', async (type, fields) => {
  expect(await askForToken(fields)).toMatchObject({ errors: [{ type }] });
});

test('a token runs out, and can be renewed once', async () => {
  // Only the date is faked: timers that a request may wait for go on by themselves.
  vi.useFakeTimers({ toFake: ['Date'] });
  const ask = await visit('giulia@example.com');
  expect((await ask('/onBoarding')).status).toBe(200);
  // One millisecond past the 3600 seconds of a token: at exactly 3,600,000 `Date.now() > expiry`
  // is still false.
  vi.advanceTimersByTime(3_600_001);
  expect((await ask('/onBoarding')).status).toBe(401);

  const { refresh_token } = await askForToken(giulia);
  const renewal = { grant_type: 'refresh_token', refresh_token };
  expect(await askForToken(renewal)).toHaveProperty('refresh_token');
  // `takeRefreshToken` deletes what it finds, so the second try meets no shopper.
  expect(await askForToken(renewal)).toHaveProperty('errors');
});

// Each row holds the shopper of the token, the path and what the answer must contain. Without a
// shopper `createToken` takes the anonymous one, who has no "current". A name with a plus is
// another shopper, so giulia can't reach giulia+2.
test.each([
  ['giulia@example.com', 'giulia%40example.com/name', 'giulia@example.com'],
  ['giulia@example.com', 'Giulia@example.com/name', 'giulia@example.com'],
  ['giulia@example.com', 'current/name', 'giulia@example.com'],
  ['giulia@example.com', 'anonymous/name', 'anonymous'],
  ['giulia@example.com', 'luca@example.com/name', 'ForbiddenError'],
  ['giulia@example.com', 'giulia+2@example.com/name', 'ForbiddenError'],
  [undefined, 'anonymous/name', 'anonymous'],
  [undefined, 'current/name', 'ForbiddenError'],
  [undefined, 'luca@example.com/name', 'ForbiddenError'],
  [undefined, 'luca@example.com/forgotten-password', 'luca@example.com'],
])('for %s, users/%s is about %s', async (shopper, path, answer) => {
  // Answers with the shopper that `requireOwner` leaves in the context. `requireToken` must come
  // first, as it sets the shopper whom the other compares with the path.
  const echo = new Hono()
    .use(requireToken)
    .use('/users/:user/*', requireOwner)
    .get('/users/:user/:resource', context => context.text(context.var.shopper));
  const { access_token } = createToken(shopper);
  const response = await echo.request(`/users/${path}?access_token=${access_token}`);
  expect(await response.text()).toContain(answer);
});

const form = {
  email: 'Paola@example.com',
  emailConfirmation: 'Paola@example.com',
  pwd: 'Prova-1234',
  checkPwd: 'Prova-1234',
  firstName: 'Paola',
  lastName: 'Neri',
  phone: '+39 333 1234567',
  birthDate: '1990-05-31',
};

test('a new account can sign in, change its password and keep its preferences', async () => {
  const guest = await visit();
  expect((await guest('/users', form)).status).toBe(201);
  expect(await (await guest('/users', form)).json()).toMatchObject({
    errors: [{ subject: 'email' }],
  });

  const paola = await visit('paola@example.com');
  const own = '/users/paola@example.com';
  expect(await (await paola(`${own}/profile`)).json()).toMatchObject({ firstName: 'Paola' });
  await paola(`${own}/setmobileappinfo`, { cartCode: '7', info: '{"cartCode":"7"}' });
  expect(await (await paola(`${own}/getmobileappinfo`)).json()).toEqual({
    info: '{"cartCode":"7"}',
  });

  const newPassword = 'Nuova-1234';
  const change = { currentPassword: 'Prova-1234', newPassword, checkNewPassword: newPassword };
  expect((await paola(`${own}/update-password`, change)).status).toBe(200);
  expect(await (await paola(`${own}/update-password`, change)).json()).toMatchObject({
    errors: [{ subject: 'currentPassword' }],
  });
  // Both accounts began with the same password, so these fields hold the one just replaced.
  const signIn = { ...giulia, username: 'paola@example.com' };
  expect(await askForToken(signIn)).toHaveProperty('errors');
  expect(await askForToken({ ...signIn, password: newPassword })).toHaveProperty('access_token');
});

test('a forgotten password is replaced by the one in the mail', async () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  const guest = await visit();
  expect((await guest('/users/nobody@example.com/forgotten-password', {})).status).toBe(404);
  await guest('/users/anna@example.com/forgotten-password', {});
  // Searches only the first call, so nothing may be logged before the mail.
  const password = /Nuova-\w+/.exec(log.mock.calls[0]![0])![0];
  expect(await askForToken({ ...giulia, username: 'anna@example.com', password })).toHaveProperty(
    'access_token',
  );
});

test.each([
  ['giulia+3@example.com', undefined, { successfulLogin: true, info: 'giulia+3@example.com' }],
  ['new@example.com', '1990-05-31', { successfulLogin: true, info: 'new@example.com' }],
  ['newer@example.com', undefined, { successfulLogin: false, birthday: '', newUser: true }],
  ['marco+3@example.com', undefined, { successfulLogin: false, birthday: '', newUser: false }],
  ['young@example.com', '2019-05-31', { successfulLogin: false, birthday: '31/05/2019' }],
])('a social network vouches for %s, born %s', async (email, birthDate, answer: object) => {
  // An undefined birth date is left out of the JSON, as with a network that doesn't tell it.
  const token = createIdentityToken({ email, firstName: 'Eva', lastName: 'Neri', birthDate });
  const guest = await visit();
  const registration = await guest('/socialregistration', { token });
  expect(await registration.json()).toMatchObject(answer);

  const grant = {
    grant_type: 'social_authorization_code',
    client_id: 'wpsubzqxxj_shtmsc',
    username: email,
    socialAuthorizationCode: token,
  };
  expect(await askForToken(grant)).toHaveProperty('info' in answer ? 'access_token' : 'errors');
  // Only the two without a birth date go on: they can still fill the gap, and then the grant
  // refused above must succeed.
  if (!('newUser' in answer)) return;

  // The day comes first here, unlike in the token. An empty answer means that the date was
  // refused.
  const complete = async (birthday: string) =>
    (await guest('/users/anonymous/profileUpdate', { email, birthday })).text();
  expect(await complete('31/05/2019')).toBe('');
  expect(await complete('31/05/1990')).not.toBe('');
  expect(await askForToken(grant)).toHaveProperty('access_token');
});
