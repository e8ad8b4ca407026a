import { html, nothing } from 'lit-html';
import { until } from 'lit-html/directives/until.js';
import { cleanText, toPlainText } from '../../shell';

/** A text of the retailer with its line breaks and bold words, as part of a template. */
export function richText(markup = '') {
  return /[<&]/.test(markup) ? until(cleanText(markup), listLines(markup)) : markup;
}

/** Stands in for the first frame: a text that came later would move what is below it. */
function listLines(markup: string) {
  const lines = markup.split(/<br[^>]*>/i);
  return lines.map((line, index) => [index > 0 ? html`<br>` : nothing, toPlainText(line)]);
}
