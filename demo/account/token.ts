/*
 * Hands out access tokens for four kinds of grant, once the client has proved its id and secret.
 * Each kind checks its own evidence: nothing more for the client itself, a password, a social
 * identity or a refresh token. Cases that fail break out of the switch and meet unknown grant
 * types at the shared refusal below it.
 */
import { type Context, Hono } from 'hono';
import config from '../../config/config.json' with { type: 'json' };
import { fail } from '../errors.ts';
import settings from '../settings.json' with { type: 'json' };
import { createToken, createUserToken, takeRefreshToken } from './access.ts';
import { accounts, findGap } from './accounts.ts';
import { findIdentity } from './identities.ts';

const socialClientId = 'wpsubzqxxj_shtmsc';

export const token = new Hono().post('/', async context => {
  const fields = (await context.req.parseBody()) as Record<string, string>;
  // The social grant comes with a client id of its own, but with the same secret as the others.
  const isSocial = fields.grant_type === 'social_authorization_code';
  if (
    fields.client_id !== (isSocial ? socialClientId : config.API_CLIENT_ID) ||
    fields.client_secret !== settings.secrets.API_CLIENT_SECRET
  ) {
    return fail(context, 401, 'InvalidClientError', 'Bad client credentials');
  }

  const username = fields.username?.toLowerCase() ?? '';
  switch (fields.grant_type) {
    case 'client_credentials':
      return context.json(createToken());
    case 'password':
      return enter(context, username, fields.password);
    case 'social_authorization_code': {
      const account = accounts.get(username);
      const isVouchedFor = findIdentity(fields.socialAuthorizationCode)?.email === username;
      // The identity behind the code must carry the very address that is asked for, and its
      // account must exist and have no gap; otherwise no token is given.
      if (!account || !isVouchedFor || findGap(username, account)) break;
      return context.json(createUserToken(username));
    }
    case 'refresh_token': {
      const shopper = takeRefreshToken(fields.refresh_token);
      if (!shopper) break;
      return context.json(createUserToken(shopper));
    }
  }
  return refuse(context);
});

/**
 * The password is checked first, so the request to reset an old one reaches only those who know
 * it. A gap in the account also withholds the token, and the answer then carries what `findGap`
 * has found.
 */
function enter(context: Context, username: string, password?: string) {
  const account = accounts.get(username);
  if (!account || !password || account.password !== password) return refuse(context);
  if (account.hasOldPassword) {
    const message = 'Per la tua sicurezza, reimposta la password';
    return fail(context, 400, 'PswForcedRedirectError', message);
  }
  const gap = findGap(username, account);
  if (!gap) return context.json(createUserToken(username));
  const type = 'MinorsSocialLoginErrorData';
  return context.json({ errors: [{ type, message: type, ...gap, newUser: false }] }, 400);
}

function refuse(context: Context) {
  return fail(context, 400, 'InvalidGrantError', 'Bad credentials');
}
