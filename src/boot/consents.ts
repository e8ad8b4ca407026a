import type { Context, Next } from '#framework';
import { whenStill } from '#shell';
import { HEAD_START } from './loadFeature';

/**
 * What holds until the service for consents answers. It comes after the first screen, as nobody is
 * measured before.
 */
export async function prepareConsents(context: Context, next: Next) {
  context.onetrustConsents = { C0001: 1, C0002: 0, C0003: 1, C0004: 0, C0005: 0 };
  context.onetrustConsentsTemp = {};
  next();
  await whenStill(HEAD_START);
  const code = await import('../features/analytics/models/onetrust').catch(() => {}); // nobody is asked
  code?.middleware()(context, () => {});
}
