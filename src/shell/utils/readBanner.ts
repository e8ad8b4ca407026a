import { getStaticUrl } from '../staticContent';
import { cleanHtml } from './cleanHtml';

/**
 * Reads a banner that the retailer has written for a web page, as far as it suits the app, with those
 * of its pictures that match the selector.
 */
export async function readBanner(markup: string, pictures = 'img') {
  const content = await cleanHtml(markup);
  for (const element of content.querySelectorAll('.mobile-hide')) element.remove();
  for (const link of content.querySelectorAll('a')) {
    link.removeAttribute('style');
    link.removeAttribute('class');
  }
  for (const picture of content.querySelectorAll('img')) {
    const path = picture.getAttribute('src') ?? '';
    const isOwnPath = /^\/(?!\/)/.test(path); // anything else could name another host
    if (isOwnPath && picture.matches(pictures)) {
      picture.loading = 'lazy';
      picture.src = getStaticUrl(path) + path;
    } else {
      picture.remove();
    }
  }
  return content;
}
