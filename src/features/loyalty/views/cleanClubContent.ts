import { cleanHtml, getStaticAddress } from '#shell';

const headings = ['h1', 'h2', 'h3', 'h4'];
const blocks = ['div', 'section', 'p', 'ul', 'ol', 'li', 'hr', 'br', 'figure', 'figcaption'];
const tables = ['table', 'thead', 'tbody', 'tr', 'th', 'td'];
const parts = ['a', 'img', 'span', 'strong', 'b', 'em', 'i', 'u', 'small', 'sup', 'sub'];

/** What the retailer writes about the club: texts, lists, pictures and links, and nothing that acts. */
export async function cleanClubContent(markup: string) {
  const tags = [...headings, ...blocks, ...tables, ...parts, '#text'];
  const content = await cleanHtml(markup, tags);
  for (const { style } of content.querySelectorAll<HTMLElement>('[style]')) {
    for (const name of [...style]) {
      // A style must not load anything.
      if (/url\(|image/i.test(style.getPropertyValue(name))) style.removeProperty(name);
    }
  }
  for (const picture of content.querySelectorAll('img')) {
    const source = picture.getAttribute('src');
    if (source && !/^(data|https?):/.test(source)) picture.src = getStaticAddress(source);
  }
  return content;
}
