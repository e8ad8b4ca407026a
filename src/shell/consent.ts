import { context } from '#framework';

/** Whether the shopper has agreed to advertising. Before the consent service is there, nobody has. */
export function hasAdvertisingConsent() {
  return Number(context.onetrustConsents?.C0004) > 0;
}
