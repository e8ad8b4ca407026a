import { Hono, type MiddlewareHandler } from 'hono';
import config from '../../config/config.json' with { type: 'json' };
import { fail, refuseToken } from '../errors.ts';
import settings from '../settings.json' with { type: 'json' };

interface Account {
  /** The e-mail address in small letters. */
  username: string;
  password: string;
  /** Why the server doesn't let this shopper in, though the password is right. */
  obstacle?: { type: string; message: string; [detail: string]: unknown };
}

/** Who can sign in: by password, or because a social network vouches for the address. */
export const accounts: Account[] = [
  { username: 'giulia@example.com', password: 'Prova-1234' },
  {
    username: 'marco@example.com',
    password: 'Prova-1234',
    obstacle: {
      type: 'MinorsSocialLoginErrorData',
      message: 'Data di nascita mancante',
      successfulLogin: false,
      email: 'marco@example.com',
      name: 'Marco',
      birthday: '',
      newUser: false,
    },
  },
  {
    username: 'anna@example.com',
    password: 'Prova-1234',
    obstacle: {
      type: 'PswForcedRedirectError',
      message: 'Per la tua sicurezza, reimposta la password',
    },
  },
];

const socialClientId = 'wpsubzqxxj_shtmsc';
const lifetimeInSeconds = 3600;

/** The tokens handed out, with the time at which each runs out. */
const tokens = new Map<string, number>();
/** Each renews a token once. */
const refreshTokens = new Set<string>();

export const token = new Hono().post('/', async context => {
  const fields = (await context.req.parseBody()) as Record<string, string>;
  const isSocial = fields.grant_type === 'social_authorization_code';
  if (
    fields.client_id !== (isSocial ? socialClientId : config.API_CLIENT_ID) ||
    fields.client_secret !== settings.secrets.API_CLIENT_SECRET
  ) {
    return fail(context, 401, 'InvalidClientError', 'Bad client credentials');
  }

  const account = accounts.find(({ username }) => username === fields.username?.toLowerCase());
  switch (fields.grant_type) {
    case 'client_credentials':
      return context.json(createToken());
    case 'password':
      if (!account || account.password !== fields.password) break;
      if (account.obstacle) return context.json({ errors: [account.obstacle] }, 400);
      return context.json(createUserToken());
    case 'social_authorization_code':
      if (!account || !fields.socialAuthorizationCode) break;
      return context.json(createUserToken());
    case 'refresh_token':
      if (!refreshTokens.delete(fields.refresh_token ?? '')) break;
      return context.json(createUserToken());
  }
  return fail(context, 400, 'InvalidGrantError', 'Bad credentials');
});

export const requireToken: MiddlewareHandler = async (context, next) => {
  const expiry = tokens.get(context.req.query('access_token') ?? '');
  if (!expiry || Date.now() > expiry) return refuseToken(context);
  await next();
};

function createToken() {
  const access_token = crypto.randomUUID();
  tokens.set(access_token, Date.now() + lifetimeInSeconds * 1000);
  return { access_token, token_type: 'bearer', expires_in: lifetimeInSeconds };
}

function createUserToken() {
  const refresh_token = crypto.randomUUID();
  refreshTokens.add(refresh_token);
  return { ...createToken(), refresh_token };
}
