import { unsafeHTML } from 'lit-html/directives/unsafe-html.js';
import { env } from '#framework';
import { stripTags } from './stripTags';

/**
 * A text of the retailer as part of a template: it keeps its line breaks and bold words, and the tags
 * in `moreTags`, such as "<h1>".
 */
export function richText(markup = '', moreTags = '') {
  return unsafeHTML(stripTags(markup, env.ALOWED_HTML_TAGS_FROM_SERVER + moreTags));
}
