import { context } from '#framework';

/** All kinds of consent. */
export const categories = ['C0001', 'C0002', 'C0003', 'C0004', 'C0005'];

/** Such as "C0001:1,C0002:0", of those kinds of consent whose state is known. */
export function describeConsents() {
  const { onetrustConsents = {} } = context;
  return categories
    .filter(id => id in onetrustConsents)
    .map(id => `${id}:${onetrustConsents[id]}`)
    .join(',');
}

/** Whether the shopper has agreed to be measured at all; nothing while nobody has asked. */
export function readOptIn() {
  const stored = context.settings.get('privacy:consentGranted');
  return stored === undefined ? undefined : Boolean(stored);
}
