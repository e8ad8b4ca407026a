import type { MiddlewareHandler } from 'hono';
import config from '../../config/config.json' with { type: 'json' };
import { fail, refuseToken } from '../errors.ts';

declare module 'hono' {
  interface ContextVariableMap {
    /** The user name of the shopper whose data a request is about, or "anonymous". */
    shopper: string;
  }
}

const anonymous = config.API_USER_ANONYMOUS;
const lifetimeInSeconds = 3600;

/** The tokens handed out, with the time at which each runs out. */
const tokens = new Map<string, { expiry: number; shopper: string }>();
/** Each renews the token of its shopper once. */
const refreshTokens = new Map<string, string>();

export function createToken(shopper = anonymous) {
  const access_token = crypto.randomUUID();
  tokens.set(access_token, { expiry: Date.now() + lifetimeInSeconds * 1000, shopper });
  return { access_token, token_type: 'bearer', expires_in: lifetimeInSeconds };
}

export function createUserToken(shopper: string) {
  const refresh_token = crypto.randomUUID();
  refreshTokens.set(refresh_token, shopper);
  return { ...createToken(shopper), refresh_token };
}

/** The shopper it was made for. */
export function takeRefreshToken(refreshToken = '') {
  const shopper = refreshTokens.get(refreshToken);
  refreshTokens.delete(refreshToken);
  return shopper;
}

export const requireToken: MiddlewareHandler = async (context, next) => {
  const token = tokens.get(context.req.query('access_token') ?? '');
  if (!token || Date.now() > token.expiry) return refuseToken(context);
  context.set('shopper', token.shopper);
  await next();
};

/**
 * Keeps what lies under "users/{user}" for that shopper, who may also be called "current". What is
 * under "anonymous" is open to all: whoever signs in goes on with the cart they have there.
 */
export const requireOwner: MiddlewareHandler = async (context, next) => {
  const user = context.req.param('user')!.toLowerCase();
  const { shopper } = context.var;
  // Who has forgotten the password can't sign in first.
  const isOpen = user === anonymous || /\/users\/[^/]+\/forgotten-password$/.test(context.req.path);
  const isOwn = shopper !== anonymous && (user === 'current' || user === shopper);
  if (!isOpen && !isOwn) return fail(context, 403, 'ForbiddenError', 'Access is denied');
  if (isOpen) context.set('shopper', user);
  await next();
};
