import { nothing } from 'lit-html';
import { guard } from 'lit-html/directives/guard.js';
import { until } from 'lit-html/directives/until.js';
import { cleanHtml } from './cleanHtml';

/** Markup from the server, without anything harmful. It is read anew only when it has changed. */
export function serverMarkup(
  markup: string,
  read: (markup: string) => Promise<unknown> = cleanHtml,
) {
  return guard([markup], () => until(read(markup), nothing));
}
