/*
 * Checks what the password forms complain about, in wording and order, and which addresses and
 * body their requests have. The models validate and save without a server, since requests are only
 * held.
 */
import { expect, test } from 'vitest';
import { holdRequests } from '../../../framework/requestsFixture';
import { ForgottenPassword, Login, Password } from './Password';
import { User } from './User';

const requests = holdRequests();
const parent = new User({ uid: 'eva+shop@example.com' });

const missing = 'deve essere specificata';
const short = 'La password deve avere almeno 8 caratteri!';
const different = 'Le due password devono coincidere';

// Empty strings are not null, so the second row is told only that they are too short. In the
// third, the missing new password counts as null: not short, but different from its confirmation.
test.each([
  [{ currentPassword: 'a', newPassword: 'Prova-1234', checkNewPassword: 'Prova-1234' }, []],
  [
    { currentPassword: '', newPassword: '', checkNewPassword: '' },
    [`newPassword ${short}`, `checkNewPassword ${short}`],
  ],
  [
    { checkNewPassword: 'Prova-1234' },
    [
      `currentPassword La password corrente ${missing}`,
      `newPassword La nuova password ${missing}!`,
      `newPassword ${different}`,
      `checkNewPassword ${different}`,
    ],
  ],
])('a change to %j is told %j', (fields, expected) => {
  const password = new Password(fields, { parent });
  password.isValid();
  const errors: { field: string; message: string }[] = password.validationError ?? [];
  expect(errors.map(({ field, message }) => `${field} ${message}`)).toEqual(expected);
});

test('requests for a password name its shopper', () => {
  new Password({}, { parent }).save(
    { currentPassword: 'a', newPassword: 'Prova-1234', checkNewPassword: 'Prova-1234' },
    {},
  );
  // The slash and the question mark must be encoded, or they would split the address; "@" stays.
  // The body keeps the id unencoded.
  new ForgottenPassword({ userId: 'a/b?@example.com' }).save({ email: 'a/b?@example.com' });
  expect(requests.map(({ method, url }) => `${method} ${url.replace(/.*users/, '')}`)).toEqual([
    'POST /eva+shop@example.com/update-password',
    'POST /a%2Fb%3F@example.com/forgotten-password',
  ]);
  expect(JSON.parse(requests[1]!.data!)).toEqual({
    userId: 'a/b?@example.com',
    email: 'a/b?@example.com',
  });
  // Without options parent is undefined, and requireUser throws while the model is being built.
  expect(() => new Password()).toThrow('Password require user model');
});

test('a sign-in needs both fields', () => {
  // Here an empty string counts as missing, whereas Password accepts one as a current password.
  const login = new Login({ username: 'eva@example.com', password: '' });
  login.isValid();
  expect(login.validationError).toEqual([
    { field: 'password', message: 'La password è obbligatoria' },
  ]);
});
