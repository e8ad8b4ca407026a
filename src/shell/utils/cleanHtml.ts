/**
 * Reads markup from a server and takes out whatever could run a script. Tags, classes, styles and
 * data attributes stay. Nothing in the result is loaded before it is put on the page.
 */
export async function cleanHtml(html: string) {
  const { default: DOMPurify } = await import('dompurify'); // few screens need it
  // Without FORCE_BODY a style sheet at the beginning would get lost.
  return DOMPurify.sanitize(html, { RETURN_DOM_FRAGMENT: true, FORCE_BODY: true })!;
}
