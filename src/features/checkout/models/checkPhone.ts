import { env } from '#framework';
import { platform } from '#platform';

/**
 * Tells whether the phone's wallet can pay: "available", "not_supported" or "unsupported_cards". The
 * start asks, so this stands apart from the rest of `ApplePay`.
 */
export async function checkPhone(): Promise<{ code: string }> {
  const { walletSheet } = platform;
  if (walletSheet) return walletSheet.canMakePayments().catch(answer => answer);
  return { code: env.APP_ENV === 'development' ? 'available' : 'not_supported' };
}
