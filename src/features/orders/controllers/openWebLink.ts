import { context } from '#framework';
import { readUrl } from '#shell';

/** Whether a link of the server or of a carrier leads to a web page, and to nothing else. */
export function isWebLink(link?: string | null) {
  return /^https?:$/.test(readUrl(link ?? '')?.protocol ?? '');
}

export function openWebLink(link?: string | null) {
  if (isWebLink(link)) context.page.openUrl(link!, { trigger: true });
}
