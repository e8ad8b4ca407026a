import { __, RetryView } from '#framework';

/** What a page shows while its text could not be loaded. */
export function createRetry(retry: () => void) {
  const text = __('Non siamo riusciti a caricare la pagina.');
  return new RetryView({ text, retry });
}
