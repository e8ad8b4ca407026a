import { __, ask, isCalledOff, pubsub } from '#framework';
import { coverApp } from '#shell';
import type { Failure } from '../../../shell/views/notifications/messages';
import type { Product } from './Product';

/** One that is no longer sold will never come, and another product may take its turn. */
export type LoadOutcome = 'loaded' | 'failed' | 'gone' | 'replaced';

/**
 * Reads the whole record of a product. It triggers no "change": whoever shows the product does so
 * when there is time to draw it.
 */
export async function loadProduct(product: Product, network = 'product'): Promise<LoadOutcome> {
  const reading = ask(options => product.fetch({ ...options, network, silent: true }));
  try {
    await coverApp(reading, { delay: 100 });
  } catch (failure) {
    if (isCalledOff(failure)) return 'replaced';
    const { responseJSON } = failure as Failure;
    if (!responseJSON?.errors?.[0]?.message?.includes('not found!')) return 'failed';
    pubsub.trigger('error', __('Ci dispiace, il prodotto non è più disponibile.'));
    return 'gone';
  }
  return 'loaded';
}
