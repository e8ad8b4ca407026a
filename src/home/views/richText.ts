import { nothing } from 'lit-html';
import { until } from 'lit-html/directives/until.js';
import { cleanText } from '../../shell';

/** A text of the retailer with its line breaks and bold words, as part of a template. */
export function richText(markup = '') {
  return /[<&]/.test(markup) ? until(cleanText(markup), nothing) : markup;
}
