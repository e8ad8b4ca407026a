/**
 * Reads markup from a server and takes out whatever could run a script or lead the app away. Tags,
 * classes, styles and data attributes stay. Nothing in the result is loaded before it is put on the
 * page.
 */
export async function cleanHtml(html: string, allowedTags?: string[]) {
  const content = await sanitize(html, allowedTags);
  for (const link of content.querySelectorAll('a, area')) {
    // Where no view follows it.
    link.setAttribute('target', '_blank');
    link.setAttribute('rel', 'noopener');
  }
  const styles = content.querySelectorAll('style');
  for (const style of styles) style.textContent = limitToParent(style.textContent);
  content.prepend(...styles);
  return content;
}

async function sanitize(html: string, allowedTags?: string[]) {
  try {
    const { default: DOMPurify } = await import('dompurify'); // few screens need it
    return DOMPurify.sanitize(html, {
      RETURN_DOM_FRAGMENT: true,
      FORCE_BODY: true, // a style sheet at the beginning would get lost
      FORBID_TAGS: ['form'],
      ...(allowedTags && { ALLOWED_TAGS: allowedTags }),
    })!;
  } catch {
    return readText(html); // the code did not load
  }
}

function readText(html: string) {
  const { body } = new DOMParser().parseFromString(html, 'text/html');
  for (const code of body.querySelectorAll('style, script')) code.remove();
  const content = document.createDocumentFragment();
  content.append(body.textContent);
  return content;
}

/** The rules of a text are for that text, not for the app around it. */
function limitToParent(css: string) {
  const sheet = new CSSStyleSheet();
  sheet.replaceSync(css); // leaves no brace open that could end the scope
  return `@scope { ${[...sheet.cssRules].map(rule => rule.cssText).join('\n')} }`;
}
