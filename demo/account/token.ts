import { Hono } from 'hono';
import config from '../../config/config.json' with { type: 'json' };
import { fail } from '../errors.ts';
import settings from '../settings.json' with { type: 'json' };
import { createToken, createUserToken, takeRefreshToken } from './access.ts';
import { accounts } from './accounts.ts';

const socialClientId = 'wpsubzqxxj_shtmsc';

export const token = new Hono().post('/', async context => {
  const fields = (await context.req.parseBody()) as Record<string, string>;
  const isSocial = fields.grant_type === 'social_authorization_code';
  if (
    fields.client_id !== (isSocial ? socialClientId : config.API_CLIENT_ID) ||
    fields.client_secret !== settings.secrets.API_CLIENT_SECRET
  ) {
    return fail(context, 401, 'InvalidClientError', 'Bad client credentials');
  }

  const username = fields.username?.toLowerCase() ?? '';
  const account = accounts.get(username);
  switch (fields.grant_type) {
    case 'client_credentials':
      return context.json(createToken());
    case 'password':
      if (!account || account.password !== fields.password) break;
      if (account.obstacle) return context.json({ errors: [account.obstacle] }, 400);
      return context.json(createUserToken(username));
    case 'social_authorization_code':
      if (!account || !fields.socialAuthorizationCode) break;
      return context.json(createUserToken(username));
    case 'refresh_token': {
      const shopper = takeRefreshToken(fields.refresh_token);
      if (!shopper) break;
      return context.json(createUserToken(shopper));
    }
  }
  return fail(context, 400, 'InvalidGrantError', 'Bad credentials');
});
