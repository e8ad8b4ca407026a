import type { MiddlewareHandler } from 'hono';

/**
 * Records hold whole addresses of this server, but don't know what it is called from outside: they
 * write "{origin}", as the settings do.
 */
export const writeOrigin: MiddlewareHandler = async (context, next) => {
  await next();
  if (!context.res.headers.get('Content-Type')?.startsWith('application/json')) return;
  const { origin } = new URL(context.req.url);
  const text = await context.res.text();
  context.res = new Response(text.replaceAll('{origin}', origin), context.res);
};
