import type { Context } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';

/** Fails as the commerce server does: the app decides by the type and shows the message. */
export function fail(
  context: Context,
  status: ContentfulStatusCode,
  type: string,
  message: string = type,
  /** The field of the form that the message is about. */
  subject?: string,
) {
  return context.json({ errors: [{ type, message, subject }] }, status);
}

export function refuseToken(context: Context) {
  return fail(context, 401, 'InvalidTokenError', 'Accesso scaduto');
}
