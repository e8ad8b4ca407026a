import { env } from '#framework';
import { stripTags } from '#shell';

/** Harmless markup of what the retailer has written. Its first rule only parts two days. */
export function readTimes(markup = '') {
  return stripTags(markup, `${env.ALOWED_HTML_TAGS_FROM_SERVER}<hr><hr/><p>`).replace(
    /<hr\b[^>]*>/i,
    '<br>',
  );
}

/** The retailer's markup without empty lines. */
export function readLines(markup?: string) {
  const lines = readTimes(markup).split(/<br\b[^>]*>/i);
  return lines.filter(line => line.trim()).join('<br>');
}
