import config from '../config/config.json';
import { commerce } from './addresses.ts';
import { shop } from './server.ts';
import settings from './settings.json';

/** What the shop in this page answers: it starts anew with each test file, and has its clock. */
export async function askForToken(fields: Record<string, string> = {}) {
  const response = await shop.request('/b2ccommercews/oauth/token', {
    method: 'POST',
    body: new URLSearchParams({
      grant_type: 'client_credentials',
      client_id: config.API_CLIENT_ID,
      client_secret: settings.secrets.API_CLIENT_SECRET,
      ...fields,
    }),
  });
  return response.json();
}

/** Asks the commerce server as this shopper, or as one who hasn't signed in. */
export async function visit(username?: string) {
  const { access_token } = await askForToken(
    username ? { grant_type: 'password', username, password: 'Prova-1234' } : {},
  );
  return (path: string, body?: object, method = body ? 'POST' : 'GET') => {
    const separator = path.includes('?') ? '&' : '?';
    const options = { method, body: JSON.stringify(body) };
    return shop.request(`${commerce}${path}${separator}access_token=${access_token}`, options);
  };
}
