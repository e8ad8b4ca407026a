import { beforeEach, expect, test, vi } from 'vitest';
import config from '../config/config.json';
import { shop } from './server.ts';
import settings from './settings.json';

const tokenPath = '/b2ccommercews/oauth/token';
const client = {
  grant_type: 'client_credentials',
  client_id: config.API_CLIENT_ID,
  client_secret: settings.secrets.API_CLIENT_SECRET,
};

let access_token: string;

beforeEach(async () => {
  await fetch('/demo/switches', { method: 'DELETE' });
  access_token = (await askForToken()).access_token;
});

async function askForToken(fields = client) {
  const response = await fetch(tokenPath, { method: 'POST', body: new URLSearchParams(fields) });
  return response.json();
}

function get(path: string, token = access_token, options?: RequestInit) {
  return fetch(`/b2ccommercews/v2/zel${path}?access_token=${token}`, options);
}

function turn(fault: object) {
  return fetch('/demo/switches', { method: 'POST', body: JSON.stringify(fault) });
}

test('answers the requests that start the app', async () => {
  expect(await (await get('')).json()).toMatchObject({ storePickupEnabled: true });
  expect((await (await get('/onBoarding')).json()).onBoardingList).toHaveLength(3);
});

test('refuses a wrong client, and a token that it never gave', async () => {
  expect(await askForToken({ ...client, client_secret: 'guess' })).toEqual({
    errors: [{ type: 'InvalidClientError', message: 'Bad client credentials' }],
  });
  expect((await get('/onBoarding', 'guess')).status).toBe(401);
});

test('a token runs out', async () => {
  // The shop in this page, whose clock can be moved.
  vi.useFakeTimers({ toFake: ['Date'] });
  const answer = await shop.request(tokenPath, {
    method: 'POST',
    body: new URLSearchParams(client),
  });
  const { access_token, expires_in } = await answer.json();
  const read = () => shop.request(`/b2ccommercews/v2/zel/onBoarding?access_token=${access_token}`);
  expect((await read()).status).toBe(200);
  vi.advanceTimersByTime(expires_in * 1000 + 1);
  expect((await read()).status).toBe(401);
  vi.useRealTimers();
});

test.each([
  ['/users/anonymous/carts/17/entries', 'cart'],
  ['/users/giulia%40example.com/carts/17/checkout/placeorder', 'checkout'],
  ['/users/giulia%40example.com/profile', 'account'],
  ['/products/TV1/neareststores', 'stores'],
  ['/prudsys/trackproductview', 'analytics'],
  ['/storesandmore', '?'],
])('names the folder that should answer %s', async (path, folder) => {
  const response = await get(path);
  expect(response.status).toBe(501);
  expect((await response.json()).errors[0].message).toContain(`demo/${folder}/ should answer GET`);
});

test.each([
  [{ status: 500 }, 500, 'UnknownError'],
  [{ status: 401 }, 401, 'InvalidTokenError'],
  [{ status: 400, body: { errors: [{ type: 'ForbiddenError' }] } }, 400, 'ForbiddenError'],
])('the switch %j fails the next requests to its path', async (fault, status, type) => {
  await turn({ path: '/onBoarding', times: 2, ...fault });
  expect((await get('')).status).toBe(200);
  const response = await get('/onBoarding');
  expect(response.status).toBe(status);
  expect((await response.json()).errors[0].type).toBe(type);
  expect((await get('/onBoarding')).status).toBe(status);
  expect((await get('/onBoarding')).status).toBe(200);
});

test('a switch can ask for a newer app, answer late or never', async () => {
  await turn({ path: '/oauth/token', status: 426 });
  expect((await fetch(tokenPath, { method: 'POST' })).status).toBe(426);

  await turn({ path: '/onBoarding', delay: 200 });
  const start = performance.now();
  expect((await get('/onBoarding')).status).toBe(200);
  expect(performance.now() - start).toBeGreaterThan(190);

  await turn({ path: '/onBoarding', silent: true });
  const patience = { signal: AbortSignal.timeout(300) };
  await expect(get('/onBoarding', access_token, patience)).rejects.toThrow();
});
