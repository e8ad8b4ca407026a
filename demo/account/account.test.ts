import { Hono } from 'hono';
import { afterEach, expect, test, vi } from 'vitest';
import { askForToken, visit } from '../testShop.ts';
import { createToken, requireOwner, requireToken } from './access.ts';

const giulia = { grant_type: 'password', username: 'Giulia@example.com', password: 'Prova-1234' };

afterEach(() => {
  vi.useRealTimers();
});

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
  vi.useFakeTimers({ toFake: ['Date'] });
  const ask = await visit('giulia@example.com');
  expect((await ask('/onBoarding')).status).toBe(200);
  vi.advanceTimersByTime(3_600_001);
  expect((await ask('/onBoarding')).status).toBe(401);

  const { refresh_token } = await askForToken(giulia);
  const renewal = { grant_type: 'refresh_token', refresh_token };
  expect(await askForToken(renewal)).toHaveProperty('refresh_token');
  expect(await askForToken(renewal)).toHaveProperty('errors');
});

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
  const echo = new Hono()
    .use(requireToken)
    .use('/users/:user/*', requireOwner)
    .get('/users/:user/:resource', context => context.text(context.var.shopper));
  const { access_token } = createToken(shopper);
  const response = await echo.request(`/users/${path}?access_token=${access_token}`);
  expect(await response.text()).toContain(answer);
});
