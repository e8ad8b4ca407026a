import type { Context, Next } from '#framework';
import { PrivacyLabels } from './PrivacyLabels';

/** Reads the texts of the consents, again at each route until they are there. */
export function loadPrivacyLabel(context: Context, next: Next) {
  context.privacyLabels ??= new PrivacyLabels();
  const isMissing = Object.keys(context.privacyLabels.attributes).length === 0;
  if (isMissing) context.privacyLabels.fetch({ network: 'privacyLabels' });
  next();
}
