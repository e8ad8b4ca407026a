/** What a reader sees of some markup. It may hold "<" again, so write it as text only. */
export function toPlainText(html = '') {
  return new DOMParser().parseFromString(html, 'text/html').body.textContent;
}
