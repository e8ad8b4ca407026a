const commentsAndInstructions = /<!--.*?-->|<\?.*?\?>/gs;

/** Every tag (a quoted value may hold a ">"), and every other "<" that could begin one. */
const tags = /<(?:\/?([a-z][a-z0-9]*)((?:=\s*"[^"]*"|=\s*'[^']*'|[^>])*)>?|(?=[/!?<]|$))/gi;

/**
 * Removes the tags that aren't in `allowed`, such as "<br><b>", and keeps the text between them.
 * The result is safe to show as markup: allowed tags lose what would run a script, and no "<" is
 * left that could open another tag.
 */
export function stripTags(html: string, allowed = '') {
  return html
    .replace(commentsAndInstructions, '')
    .replace(tags, (tag: string, writtenName = '', attributes = '') => {
      const tagName = writtenName.toLowerCase();
      if (!tag.endsWith('>')) return tag.replaceAll('<', '&lt;');
      if (!allowed.toLowerCase().includes(`<${tagName}>`)) return '';
      if (tag.startsWith('</')) return `</${tagName}>`;
      return /[^\s/]/.test(attributes) ? removeScripts(tag, tagName) : tag;
    });
}

function removeScripts(tag: string, tagName: string) {
  const template = document.createElement('template'); // What it holds neither loads nor runs.
  template.innerHTML = tag;
  const element = template.content.firstElementChild;
  if (element?.localName !== tagName) return '';

  const scripts = [...element.attributes].filter(
    ({ name, value }) => name.startsWith('on') || isScriptAddress(value),
  );
  // With a further ">" in it, the tag may end earlier for the browser than it does here.
  if (scripts.length === 0 && tag.indexOf('>') === tag.length - 1) return tag;

  for (const { name } of scripts) element.removeAttribute(name);
  element.replaceChildren();
  return element.outerHTML.replace(/<\/[^>]*>$/, '');
}

/** Asks the browser, which overlooks blanks and control characters in an address. */
function isScriptAddress(value: string) {
  const link = document.createElement('a');
  link.href = value;
  return link.protocol === 'javascript:';
}
